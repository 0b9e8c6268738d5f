package zelk.plugin;

import java.util.Map;

/** A network on which every share and invite succeeds. */
public class DesktopShare extends StandIn implements Plugin.Share {
    private static final int SHARED = 0;
    private static final int INVITED = 1;

    @Override
    public void share(Map<String, String> content) {
        report(result(SHARED), "");
    }

    @Override
    public void invite(Map<String, String> content) {
        report(INVITED, content.getOrDefault("SharedText", ""));
    }

    @Override
    public String getInvitedFriends() {
        return "";
    }
}
