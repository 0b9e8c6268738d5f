package zelk.plugin;

/**
 * The one account service that knows guests. It has no login page here and lets a new player in as a guest.
 *
 * <p>The sample names it, but it is there only with `run --publisher`, which sets zelk.publisherAccounts.
 * Without it the game shows its own dialogs: for guests and named accounts, to register and to bind.
 */
public class UserTaiwan extends DesktopAccount {
    @Override
    boolean isInstalled() {
        return Boolean.getBoolean("zelk.publisherAccounts");
    }

    @Override
    public void login() {
        loginWithType(GUEST_TYPE);
    }
}
