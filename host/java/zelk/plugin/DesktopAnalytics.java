package zelk.plugin;

import java.util.Map;

/** Counts nothing. */
public class DesktopAnalytics extends StandIn implements Plugin.Analytics {
    @Override
    public void startSession(String key) {}

    @Override
    public void stopSession() {}

    @Override
    public void logEvent(String name, Map<String, String> details) {}

    @Override
    public void beginTimedEvent(String name) {}

    @Override
    public void endTimedEvent(String name) {}

    @Override
    public void logError(String type, String message) {}
}
