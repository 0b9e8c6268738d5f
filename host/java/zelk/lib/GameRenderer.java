package zelk.lib;

import java.util.ArrayList;
import java.util.List;

/** Hands the surface's life, its frames and the player's input to the game, all on the drawing thread. */
public final class GameRenderer {
    static { System.loadLibrary("game"); }

    private static final class Event {
        final Runnable work;
        int frames;

        Event(Runnable work, int frames) {
            this.work = work;
            this.frames = frames;
        }
    }

    private static final List<Event> events = new ArrayList<>();

    private static boolean finished;

    private GameRenderer() {}

    /** The folders of the shipped resources and of the files that the game writes. */
    public static native void nativeSetPaths(String resources, String writable);

    /** The surface exists, for the first time or again. */
    public static native void nativeInit(int width, int height);

    public static native void nativeRender();

    // Touches are told in pixels from the surface's upper left corner.
    public static native void nativeTouchesBegin(int id, float x, float y);

    public static native void nativeTouchesMoved(int id, float x, float y);

    public static native void nativeTouchesEnd(int id, float x, float y);

    public static native void nativeTouchesCancel(int id, float x, float y);

    /** Android's key codes: 4 is back, 82 is menu. */
    public static native void nativeKeyDown(int key);

    public static native void nativeOnPause();

    public static native void nativeOnResume();

    /** Draws one frame, after the events that are due. False once the game has ended itself. */
    public static boolean drawFrame() {
        runEvents();
        nativeRender();
        return !finished;
    }

    static void finish() { finished = true; }

    /** Runs the work on the drawing thread, a number of frames from now. */
    static synchronized Runnable queueEvent(int frames, Runnable work) {
        events.add(new Event(work, frames));
        return work;
    }

    static synchronized void dropEvent(Runnable work) { events.removeIf(event -> event.work == work); }

    public static void runEvents() {
        for (Runnable work : takeDueEvents()) work.run();
    }

    private static synchronized List<Runnable> takeDueEvents() {
        List<Runnable> due = new ArrayList<>();
        events.removeIf(event -> --event.frames <= 0 && due.add(event.work));
        return due;
    }
}
