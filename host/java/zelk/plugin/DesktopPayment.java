package zelk.plugin;

import java.util.Map;

/** A shop in which every payment succeeds. */
public class DesktopPayment extends StandIn implements Plugin.Payment {
    @Override
    public void pay(Map<String, String> product) {
        report(result(0), "", product);
    }
}
