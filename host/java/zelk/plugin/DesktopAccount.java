package zelk.plugin;

import java.util.Map;

/** An account that lets everybody in. */
public class DesktopAccount extends StandIn implements Plugin.Account {
    static final int GUEST_TYPE = 1;
    private static final int FACEBOOK_TYPE = 2;

    private static final int LOGGED_IN = 0;
    private static final int LOGGED_OUT = 2;
    private static final int FETCHING_EMAIL = 3;
    private static final int FETCHED_EMAIL = 4;
    private static final int GUEST = 5;

    /** Null while nobody is logged in; a guest is the game's own business. */
    private String name;

    private void logIn(String name) {
        this.name = name;
        report(LOGGED_IN, "");
    }

    @Override
    public void login() {
        logIn("desktop");
    }

    @Override
    public Boolean isLoggedIn() {
        return name != null;
    }

    @Override
    public String getSessionId() {
        return isLoggedIn() ? "desktop-session" : "";
    }

    public void loginWithType(Integer type) {
        if (type == FACEBOOK_TYPE) {
            report(FETCHING_EMAIL, "");
            report(FETCHED_EMAIL, "");
        }
        if (type == GUEST_TYPE)
            report(GUEST, "");
        else
            logIn("desktop");
    }

    public void loginForbrova(Map<String, String> account) { logIn(account.getOrDefault("userName", "")); }

    /** All that this account centre does is to log out. */
    public void showCenter() {
        name = null;
        report(LOGGED_OUT, "");
    }

    public String getUserId() { return AccountWrapper.getDeviceId(); }

    public String getPlatName() { return isLoggedIn() ? name : "desktop"; }

    public String getPlatType() { return "desktop"; }

    public String getUsrEmail() { return ""; }

    public String getFacebookName() { return ""; }

    public Boolean openFaceBookURL(String first, String second) { return true; }
}
