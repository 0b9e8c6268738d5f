package zelk.plugin;

import java.util.Map;

/** An account that lets everybody in. */
public class DesktopAccount extends StandIn implements Plugin.Account {
    private static final int LOGGED_IN = 0;
    private static final int GUEST = 5;
    private static final int GUEST_TYPE = 1;

    private boolean loggedIn;

    private void finishLogin(int code) {
        loggedIn = true;
        report(code, "");
    }

    @Override
    public void login() {
        finishLogin(LOGGED_IN);
    }

    @Override
    public Boolean isLoggedIn() {
        return loggedIn;
    }

    @Override
    public String getSessionId() {
        return loggedIn ? "desktop-session" : "";
    }

    public void loginWithType(Integer type) { finishLogin(type == GUEST_TYPE ? GUEST : LOGGED_IN); }

    public void loginForbrova(Map<String, String> account) { finishLogin(LOGGED_IN); }

    public String getUserId() { return AccountWrapper.getDeviceId(); }

    public String getPlatName() { return "desktop"; }

    public String getPlatType() { return "desktop"; }

    public String getUsrEmail() { return ""; }

    public String getFacebookName() { return ""; }

    public Boolean openFaceBookURL(String first, String second) { return true; }
}
