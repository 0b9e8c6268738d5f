package zelk.plugin;

import java.util.Arrays;
import java.util.Map;
import java.util.TreeMap;
import java.util.stream.Collectors;

/**
 * Lets a test see what the stand-ins are asked. It is closed otherwise, because parameters carry passwords.
 */
public final class Journal {
    private static StringBuilder lines;

    private Journal() {}

    static synchronized void open() { lines = new StringBuilder(); }

    /** A line for each call since it was opened. */
    static synchronized String close() {
        String text = lines == null ? "" : lines.toString();
        lines = null;
        return text;
    }

    public static synchronized void note(String method, Object... parameters) {
        if (lines == null) return;
        lines.append(method).append(
            Arrays.stream(parameters).map(Journal::describe).collect(Collectors.joining(", ", "(", ")\n")));
    }

    private static String describe(Object value) {
        if (value instanceof Map) return new TreeMap<Object, Object>((Map<?, ?>) value).toString();
        return value instanceof String ? "'" + value + "'" : String.valueOf(value);
    }
}
