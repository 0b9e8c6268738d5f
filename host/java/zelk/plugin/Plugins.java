package zelk.plugin;

import java.util.HashMap;
import java.util.Map;

/** The plug-ins by name, a name being that of a class in this package. */
final class Plugins {
    private static final Class<?>[] KINDS = {Plugin.Account.class, Plugin.Payment.class,
        Plugin.Analytics.class, Plugin.Share.class, Plugin.Advertising.class};
    private static final Map<String, Plugin> loaded = new HashMap<>();

    private Plugins() {}

    private static native void nativeOnResult(String plugin, int code, String message, String[] product);

    static native void nativeOnPoints(String plugin, int points);

    /** Gives the place of the plug-in's kind among KINDS, counted from 1, or 0 for none. */
    static synchronized int load(String name) {
        try {
            Object plugin = Class.forName("zelk.plugin." + name).getDeclaredConstructor().newInstance();
            if (!((Plugin) plugin).isInstalled()) return 0;
            for (int kind = 0; kind < KINDS.length; ++kind) {
                if (!KINDS[kind].isInstance(plugin)) continue;
                loaded.put(name, (Plugin) plugin);
                return kind + 1;
            }
        } catch (ReflectiveOperationException | LinkageError | ClassCastException error) {
            System.err.println("J/no plug-in " + name + ": " + error);
        }
        return 0;
    }

    static synchronized void unload(String name) { loaded.remove(name); }

    private static synchronized Plugin find(String name) { return loaded.get(name); }

    static void configure(String name, String[] info) { find(name).developerInfo = toMap(info); }

    static void call(String name, String method, Object[] parameters) throws ReflectiveOperationException {
        answer(name, method, parameters);
    }

    static String callText(String name, String method, Object[] parameters)
        throws ReflectiveOperationException {
        return (String) answer(name, method, parameters);
    }

    static boolean callBoolean(String name, String method, Object[] parameters)
        throws ReflectiveOperationException {
        return Boolean.TRUE.equals(answer(name, method, parameters));
    }

    private static Object answer(String name, String method, Object[] parameters)
        throws ReflectiveOperationException {
        for (int i = 0; i < parameters.length; ++i) {
            if (parameters[i] instanceof String[]) parameters[i] = toMap((String[]) parameters[i]);
        }
        return find(name).call(method, parameters);
    }

    static void report(Plugin plugin, int code, String message, Map<String, String> product) {
        String[] keysAndValues = new String[product.size() * 2];
        int place = 0;
        for (Map.Entry<String, String> entry : product.entrySet()) {
            keysAndValues[place++] = entry.getKey();
            keysAndValues[place++] = entry.getValue();
        }
        nativeOnResult(plugin.getClass().getSimpleName(), code, message, keysAndValues);
    }

    private static Map<String, String> toMap(String[] keysAndValues) {
        Map<String, String> map = new HashMap<>();
        for (int i = 0; i + 1 < keysAndValues.length; i += 2) map.put(keysAndValues[i], keysAndValues[i + 1]);
        return map;
    }
}
