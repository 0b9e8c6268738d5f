package it.partytrack.sdk;

import android.content.Context;
import zelk.plugin.Journal;

/** Stands in for the outside tracker and tells nobody. */
public final class Track {
    private Track() {}

    public static void start(Context context, int application, String key) {
        Journal.note("Track.start", context != null, application, key);
    }

    public static void event(int id) { Journal.note("Track.event", id); }

    public static void payment(String item, float price, String currency, int count) {
        Journal.note("Track.payment", item, price, currency, count);
    }
}
