package zelk.lib;

import java.io.IOException;
import java.net.NetworkInterface;
import java.net.SocketException;
import java.nio.charset.StandardCharsets;
import java.nio.file.Files;
import java.nio.file.Path;
import java.util.Collections;
import java.util.Timer;
import java.util.TimerTask;

/** The services of the device, as the game calls them. */
public final class ZelkHelper {
    private static final String VERSION = "1.0.0";
    private static final int VIDEO_FRAMES = 60;
    private static final int NO_NETWORK = 0;
    private static final int WIRED_NETWORK = 1;
    private static final int MOBILE_DATA = 2;

    private static Timer notifications;
    private static Runnable videoEnd;
    /** Of the open text dialog, in characters; any length unless above 0. */
    private static int longestText;
    /** Answers the text dialogs when nobody can type; null leaves the texts as they are. */
    static String typedText;

    private ZelkHelper() {}

    private static native void nativeSetMultiEditTextDialogResult(byte[] text);

    private static native void nativeHideEditMultiText();

    private static native void nativeOnVideoPlayedFinished();

    public static String getDeviceInfo() {
        return System.getProperty("os.name") + " " + System.getProperty("os.version") + " "
            + System.getProperty("os.arch");
    }

    public static String getVerSionName() { return VERSION; }

    /** With -Dzelk.mobileData=true the desktop plays a phone on the road. */
    public static int getNetworkType() {
        if (Boolean.getBoolean("zelk.mobileData")) return MOBILE_DATA;
        try {
            for (NetworkInterface each : Collections.list(NetworkInterface.getNetworkInterfaces())) {
                if (each.isUp() && !each.isLoopback()) return WIRED_NETWORK;
            }
        } catch (SocketException error) {
            Desktop.log("network unknown: %s", error);
        }
        return NO_NETWORK;
    }

    // Memory is told in megabytes.
    public static double getAvailMemory() { return readMemory("MemAvailable:"); }

    public static double getUseMemory() { return getTotalMemory() - getAvailMemory(); }

    /** With -Dzelk.smallMemory=true the desktop plays a weak phone. */
    public static double getTotalMemory() {
        return Boolean.getBoolean("zelk.smallMemory") ? 1024 : readMemory("MemTotal:");
    }

    private static double readMemory(String name) {
        try {
            for (String line : Files.readAllLines(Path.of("/proc/meminfo"))) {
                if (line.startsWith(name)) return Double.parseDouble(line.split("\\s+")[1]) / 1024;
            }
        } catch (IOException | RuntimeException error) {
            Desktop.log("memory unknown: %s", error);
        }
        return 0;
    }

    public static void setScreenLock(boolean on) {
        if (Desktop.hasWindow) Desktop.keepScreenOn(on);
    }

    public static synchronized void customizeNotification(String text, double seconds) {
        if (notifications == null) notifications = new Timer("notifications", true);
        TimerTask task = new TimerTask() {
            @Override
            public void run() {
                Desktop.log("notification: %s", text);
            }
        };
        notifications.schedule(task, (long) (Math.max(0, seconds) * 1000));
    }

    public static synchronized void cancelNotificationTask() {
        if (notifications != null) notifications.cancel();
        notifications = null;
    }

    /** Only web addresses leave the game: other ones could start any program. */
    public static void openUrl(String url) {
        Desktop.log("open %s", url.replaceAll("[?#].*", ""));
        if (!Desktop.hasWindow || !url.matches("https?://.*")) return;
        try {
            new ProcessBuilder("xdg-open", url).redirectErrorStream(true).start();
        } catch (IOException error) {
            Desktop.log("no browser: %s", error);
        }
    }

    public static void copyStringToClipBoard(String text) {
        if (Desktop.hasWindow) Desktop.copyText(text);
    }

    public static void fullScreen(boolean on) {
        if (Desktop.hasWindow) Desktop.showFullScreen(on);
    }

    public static void quitGame() { GameRenderer.finish(); }

    public static void showAlert(String title, String message) {
        Desktop.log("%s: %s", title, message);
        if (Desktop.hasWindow) Desktop.showAlert(title, message);
    }

    // --- text dialog ---

    private static final int PASSWORD = 0;

    public static void showEditTextDialog(String text, boolean multiLine, int inputMode, int inputFlag,
        int returnType, int maxLength, int x, int y, int width, int height, int fontSize, int red, int green,
        int blue) {
        longestText = maxLength;
        if (Desktop.hasWindow) {
            Desktop.editText(text, x, y, width, height, fontSize, red << 16 | green << 8 | blue,
                inputFlag == PASSWORD);
            GameRenderer.queueEvent(1, ZelkHelper::nativeHideEditMultiText);
        } else {
            GameRenderer.queueEvent(1, () -> finishEditText(typedText != null ? typedText : text));
        }
    }

    static void finishEditText(String text) {
        if (longestText > 0 && text.codePointCount(0, text.length()) > longestText)
            text = text.substring(0, text.offsetByCodePoints(0, longestText));
        nativeSetMultiEditTextDialogResult(text.getBytes(StandardCharsets.UTF_8));
    }

    // --- video and web ---

    /** Nothing is shown; the end comes after a moment. */
    public static void playVideo(String path) {
        finishVideoEnforce();
        Desktop.log("video %s", path);
        videoEnd = GameRenderer.queueEvent(VIDEO_FRAMES, ZelkHelper::nativeOnVideoPlayedFinished);
    }

    public static void finishVideoEnforce() { GameRenderer.dropEvent(videoEnd); }

    public static void displayWebView(int x, int y, int width, int height) {
        Desktop.log("web view at %d, %d, size %d x %d", x, y, width, height);
    }

    public static void updateURL(String url) { openUrl(url); }

    public static void removeWebView() { Desktop.log("web view closed"); }
}
