package zelk.lib;

/** Where a phone keeps the key of the protected texts. */
final class KeyStorage {
    private KeyStorage() {}

    /** The desktop has no such place: the game keeps a key in a file of its own. */
    static String getKey() { return ""; }
}
