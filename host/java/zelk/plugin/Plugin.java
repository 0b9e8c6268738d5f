package zelk.plugin;

import java.lang.reflect.InvocationTargetException;
import java.lang.reflect.Method;
import java.util.Map;

/**
 * A service of the publisher. Its kind is the interface that it implements. The game calls public methods by
 * name, with parameters that are Integer, Float, Boolean, String or Map; the answer is a String, a Boolean or
 * null.
 */
public abstract class Plugin {
    /** Its result codes: 0 logged in, 2 logged out, 3 and 4 e-mail fetch begun and done, 5 a guest login. */
    public interface Account {
        void login();

        Boolean isLoggedIn();

        String getSessionId();
    }

    /** Its result codes: 0 and 4 let the game ask its server for the points, 1 is a failure. */
    public interface Payment {
        void pay(Map<String, String> product);
    }

    public interface Analytics {
        void startSession(String key);

        void stopSession();

        void logEvent(String name, Map<String, String> details);

        void beginTimedEvent(String name);

        void endTimedEvent(String name);

        void logError(String type, String message);
    }

    /** Its result codes: 0 shared, 1 an invite was sent. */
    public interface Share {
        void share(Map<String, String> content);

        void invite(Map<String, String> content);

        String getInvitedFriends();
    }

    public interface Advertising {
        void showAds(Map<String, String> details, Integer position);

        void hideAds(Map<String, String> details);
    }

    protected Map<String, String> developerInfo = Map.of();

    /** False for a service that this application goes without. */
    boolean isInstalled() { return true; }

    /** Tells the game's listener how an action ended. Any thread may call it. */
    protected final void report(int code, String message) { Plugins.report(this, code, message, Map.of()); }

    protected final void report(int code, String message, Map<String, String> product) {
        Plugins.report(this, code, message, product);
    }

    /** Tells the game how many points an advertisement brought the player. */
    protected final void reportPoints(int points) {
        Plugins.nativeOnPoints(getClass().getSimpleName(), points);
    }

    Object call(String name, Object... parameters) throws ReflectiveOperationException {
        for (Method method : getClass().getMethods()) {
            if (!method.getName().equals(name) || !accepts(method, parameters)) continue;
            try {
                return method.invoke(this, parameters);
            } catch (InvocationTargetException error) {
                throw new IllegalStateException(error.getCause());
            }
        }
        throw new NoSuchMethodException(getClass().getSimpleName() + "." + name);
    }

    private static boolean accepts(Method method, Object[] parameters) {
        Class<?>[] types = method.getParameterTypes();
        if (types.length != parameters.length) return false;
        for (int i = 0; i < types.length; ++i) {
            if (!types[i].isInstance(parameters[i])) return false;
        }
        return true;
    }
}
