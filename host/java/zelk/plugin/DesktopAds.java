package zelk.plugin;

import java.util.Map;

/** Has no ads to show. */
public class DesktopAds extends StandIn implements Plugin.Advertising {
    @Override
    public void showAds(Map<String, String> details, Integer position) {}

    @Override
    public void hideAds(Map<String, String> details) {}
}
