package com.vemoras.kesucb.and;

import android.content.Context;

/** The application's activity, as far as the game knows it. */
public final class KesuTaiwan {
    private KesuTaiwan() {}

    private static native void passAppContext(Context context);

    /** Once the game's library is loaded. */
    public static void onCreate() { passAppContext(new Context()); }
}
