package zelk.lib;

/** The window around the game. Without one the native methods have no answer. */
final class Desktop {
    static boolean hasWindow;

    private Desktop() {}

    static void log(String format, Object... arguments) {
        System.err.println("J/" + String.format(format, arguments));
    }

    /**
     * Lets the player edit the text; ends in {@link ZelkHelper#finishEditText}. It is drawn over its field, whose
     * upper left corner is x, y in pixels, upwards, in a colour of red, green and blue. Of a secret one only the length
     * shows.
     */
    static native void editText(
        String text, int x, int y, int width, int height, int fontSize, int color, boolean isSecret);

    static native void copyText(String text);

    static native void showFullScreen(boolean on);

    static native void keepScreenOn(boolean on);

    static native void showAlert(String title, String message);
}
