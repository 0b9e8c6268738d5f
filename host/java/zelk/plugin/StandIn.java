package zelk.plugin;

/**
 * Stands in for a service that the desktop does not have: every call is logged, what it lacks does nothing.
 */
abstract class StandIn extends Plugin {
    /** The code that the developer information asks for under "result", to try failures with. */
    final int result(int usual) {
        return Integer.parseInt(developerInfo.getOrDefault("result", String.valueOf(usual)));
    }

    @Override
    Object call(String name, Object... parameters) throws ReflectiveOperationException {
        // The parameters stay out of the log: they carry passwords.
        System.err.println("J/" + getClass().getSimpleName() + "." + name);
        Journal.note(getClass().getSimpleName() + "." + name, parameters);
        try {
            return super.call(name, parameters);
        } catch (NoSuchMethodException missing) {
            return null;
        }
    }
}
