package zelk.lib;

/** The window around the game. Without one the native methods have no answer. */
final class Desktop {
    static boolean hasWindow;

    private Desktop() {}

    static void log(String format, Object... arguments) {
        System.err.println("J/" + String.format(format, arguments));
    }

    /** Lets the player edit the text; ends in {@link ZelkHelper#finishEditText}. */
    static native void editText(String text);

    static native void copyText(String text);

    static native void showFullScreen(boolean on);

    static native void keepScreenOn(boolean on);

    static native void showAlert(String title, String message);
}
