package zelk.lib;

import java.awt.Color;
import java.awt.Font;
import java.awt.font.TextAttribute;
import java.text.AttributedString;
import java.util.ArrayDeque;
import java.util.ArrayList;
import java.util.Deque;
import java.util.List;
import java.util.regex.Matcher;
import java.util.regex.Pattern;

/**
 * A marked-up text, taken apart: [color=AARRGGBB]…[/color] and [b]…[/b] may nest, a backslash keeps a square
 * bracket. Brackets that are no tag stay in the text.
 */
final class RichText {
    private static final Pattern TAG = Pattern.compile("\\[(?:color=([0-9a-fA-F]{8})|(/color)|(b)|(/b))\\]");
    private static final String TAB = "    ";

    private static final class Run {
        final int start;
        final int end;
        final Color color;
        final boolean bold;

        Run(int start, int end, Color color, boolean bold) {
            this.start = start;
            this.end = end;
            this.color = color;
            this.bold = bold;
        }
    }

    private final StringBuilder text = new StringBuilder();
    private final List<Run> runs = new ArrayList<>();

    RichText(String source, Color color) {
        Deque<Color> colors = new ArrayDeque<>();
        colors.push(color);
        int bold = 0;
        int start = 0;
        Matcher tag = TAG.matcher(source);
        for (int i = 0; i < source.length();) {
            char c = source.charAt(i);
            if (c == '[' && tag.region(i, source.length()).lookingAt()) {
                runs.add(new Run(start, text.length(), colors.peek(), bold > 0));
                start = text.length();
                if (tag.group(1) != null)
                    colors.push(new Color((int) Long.parseLong(tag.group(1), 16), true));
                if (tag.group(2) != null && colors.size() > 1) colors.pop();
                if (tag.group(3) != null) ++bold;
                if (tag.group(4) != null && bold > 0) --bold;
                i = tag.end();
                continue;
            }
            if (c == '\\' && i + 1 < source.length() && "[]".indexOf(source.charAt(i + 1)) >= 0)
                c = source.charAt(++i);
            if (c == '\t') {
                text.append(TAB);
            } else if (c != '\r') {
                text.append(c);
            }
            ++i;
        }
        runs.add(new Run(start, text.length(), colors.peek(), bold > 0));
    }

    /** The lines as the line feeds cut them, each with its fonts and colours; an empty line is null. */
    List<AttributedString> paragraphs(Font font) {
        List<AttributedString> paragraphs = new ArrayList<>();
        int start = 0;
        for (String line : text.toString().split("\n", -1)) {
            paragraphs.add(line.isEmpty() ? null : paragraph(line, start, font));
            start += line.length() + 1;
        }
        return paragraphs;
    }

    private AttributedString paragraph(String line, int start, Font font) {
        AttributedString result = new AttributedString(line);
        for (Run run : runs) {
            int from = Math.max(run.start - start, 0);
            int to = Math.min(run.end - start, line.length());
            if (from >= to) continue;
            result.addAttribute(TextAttribute.FOREGROUND, run.color, from, to);
            setFonts(result, line, from, to, run.bold ? font.deriveFont(Font.BOLD) : font);
        }
        return result;
    }

    /** Characters that the font lacks come from the system's fonts. */
    private static void setFonts(AttributedString result, String line, int from, int to, Font font) {
        Font substitute = new Font(Font.DIALOG, font.getStyle(), 1).deriveFont(font.getSize2D());
        for (int i = from; i < to;) {
            boolean known = font.canDisplay(line.codePointAt(i));
            int end = i;
            while (end < to && font.canDisplay(line.codePointAt(end)) == known) {
                end += Character.charCount(line.codePointAt(end));
            }
            end = Math.min(end, to);
            result.addAttribute(TextAttribute.FONT, known ? font : substitute, i, end);
            i = end;
        }
    }
}
