package zelk.lib;

import java.awt.BasicStroke;
import java.awt.Color;
import java.awt.Font;
import java.awt.FontFormatException;
import java.awt.Graphics2D;
import java.awt.RenderingHints;
import java.awt.font.FontRenderContext;
import java.awt.font.LineBreakMeasurer;
import java.awt.font.LineMetrics;
import java.awt.font.TextLayout;
import java.awt.geom.AffineTransform;
import java.awt.image.BufferedImage;
import java.awt.image.ConvolveOp;
import java.awt.image.DataBufferInt;
import java.awt.image.Kernel;
import java.io.File;
import java.io.IOException;
import java.text.AttributedString;
import java.util.ArrayList;
import java.util.Arrays;
import java.util.HashMap;
import java.util.List;
import java.util.Map;
import javax.swing.text.StyleContext;

/** Draws marked-up texts into pictures. */
public final class RichLabelBitmap {
    private static final int LARGEST_SIDE = 4096;
    private static final int RIGHT = 2;
    private static final int BOTTOM = 2;
    private static final int CENTER = 3;
    private static final FontRenderContext CONTEXT = new FontRenderContext(null, true, true);
    private static final Map<String, Font> fonts = new HashMap<>();

    private static final class Line {
        final TextLayout layout;
        final float ascent;
        final float height;

        Line(TextLayout layout) {
            this.layout = layout;
            this.ascent = layout.getAscent();
            this.height = layout.getAscent() + layout.getDescent() + layout.getLeading();
        }

        Line(LineMetrics empty) {
            this.layout = null;
            this.ascent = empty.getAscent();
            this.height = empty.getHeight();
        }

        float width() { return layout == null ? 0 : layout.getVisibleAdvance(); }
    }

    /** Draws on top of what is there, with the lines' first baseline origin moved by (x, y). */
    private interface Pen {
        void draw(Graphics2D graphics, TextLayout layout, float x, float y);
    }

    private final List<Line> lines = new ArrayList<>();
    private final int alignment;
    private final int width;
    private final int height;
    private final float margin;

    private RichLabelBitmap(RichText text, Font font, int alignment, int width, int height, float margin) {
        this.alignment = alignment;
        this.margin = margin;
        breakLines(text, font, width > 0 ? Math.max(width - 2 * margin, 1) : LARGEST_SIDE);
        float widest = 0;
        float total = 0;
        for (Line line : lines) {
            widest = Math.max(widest, line.width());
            total += line.height;
        }
        this.width = side(width > 0 ? width : widest + 2 * margin);
        this.height = side(height > 0 ? height : total + 2 * margin);
    }

    private static int side(double length) {
        return (int) Math.max(1, Math.min(Math.ceil(length), LARGEST_SIDE));
    }

    private static native void nativeInitBitmapDC(int width, int height, byte[] pixels);

    public static void createRichLabelBitmap(String text, String fontName, int fontSize, float red,
        float green, float blue, int alignment, int width, int height, boolean shadow, float shadowX,
        float shadowY, int shadowColor, float shadowBlur, boolean stroke, float strokeRed, float strokeGreen,
        float strokeBlue, float strokeSize, float contentScale) {
        Font font = findFont(fontName).deriveFont((float) fontSize);
        RichText rich = new RichText(text, new Color(red, green, blue));
        float margin = stroke ? strokeSize : 0;
        RichLabelBitmap label = new RichLabelBitmap(rich, font, alignment, width, height, margin);

        BufferedImage picture = label.newPicture();
        if (shadow) label.drawShadow(picture, shadowX, shadowY, new Color(shadowColor, true), shadowBlur);
        if (stroke) label.draw(picture, outline(new Color(strokeRed, strokeGreen, strokeBlue), strokeSize));
        label.draw(picture, (graphics, layout, x, y) -> layout.draw(graphics, x, y));
        nativeInitBitmapDC(label.width, label.height, toPixels(picture));
    }

    private static synchronized Font findFont(String name) {
        return fonts.computeIfAbsent(name, RichLabelBitmap::loadFont);
    }

    private static Font loadFont(String name) {
        File file = new File(name);
        if (!file.isFile()) {
            // The faces of a phone, for which each machine has something else.
            String family = name.equals("Helvetica") || name.equals("Arial") ? "Lato" : name;
            // Unlike a new Font, this one borrows the letters that it lacks.
            return StyleContext.getDefaultStyleContext().getFont(family, Font.PLAIN, 1);
        }
        try {
            return Font.createFont(Font.TRUETYPE_FONT, file);
        } catch (FontFormatException | IOException error) {
            Desktop.log("font %s cannot be used: %s", name, error);
            return new Font(Font.DIALOG, Font.PLAIN, 1);
        }
    }

    private void breakLines(RichText text, Font font, float room) {
        for (AttributedString paragraph : text.paragraphs(font)) {
            if (paragraph == null) {
                lines.add(new Line(font.getLineMetrics(" ", CONTEXT)));
                continue;
            }
            LineBreakMeasurer measurer = new LineBreakMeasurer(paragraph.getIterator(), CONTEXT);
            int end = paragraph.getIterator().getEndIndex();
            while (measurer.getPosition() < end) lines.add(new Line(measurer.nextLayout(room)));
        }
    }

    private BufferedImage newPicture() {
        return new BufferedImage(width, height, BufferedImage.TYPE_INT_ARGB_PRE);
    }

    private void draw(BufferedImage picture, Pen pen) {
        Graphics2D graphics = picture.createGraphics();
        graphics.setRenderingHint(RenderingHints.KEY_ANTIALIASING, RenderingHints.VALUE_ANTIALIAS_ON);
        graphics.setRenderingHint(
            RenderingHints.KEY_TEXT_ANTIALIASING, RenderingHints.VALUE_TEXT_ANTIALIAS_ON);
        graphics.setRenderingHint(
            RenderingHints.KEY_FRACTIONALMETRICS, RenderingHints.VALUE_FRACTIONALMETRICS_ON);
        float y = margin + top();
        for (Line line : lines) {
            if (line.layout != null) pen.draw(graphics, line.layout, left(line), y + line.ascent);
            y += line.height;
        }
        graphics.dispose();
    }

    private float top() {
        float room = height - 2 * margin;
        for (Line line : lines) room -= line.height;
        return share(room, alignment >> 4, BOTTOM);
    }

    private float left(Line line) {
        return margin + share(width - 2 * margin - line.width(), alignment & 15, RIGHT);
    }

    /** The part of the free room that lies before the text; a text without room begins at the edge. */
    private static float share(float room, int alignment, int far) {
        if (room <= 0) return 0;
        return alignment == far ? room : alignment == CENTER ? room / 2 : 0;
    }

    private static Pen outline(Color color, float size) {
        BasicStroke stroke = new BasicStroke(2 * size, BasicStroke.CAP_ROUND, BasicStroke.JOIN_ROUND);
        return (graphics, layout, x, y) -> {
            graphics.setColor(color);
            graphics.setStroke(stroke);
            graphics.draw(layout.getOutline(AffineTransform.getTranslateInstance(x, y)));
        };
    }

    private void drawShadow(BufferedImage picture, float moveX, float moveY, Color color, float blur) {
        BufferedImage shadow = newPicture();
        draw(shadow, (graphics, layout, x, y) -> {
            graphics.setColor(color);
            graphics.fill(layout.getOutline(AffineTransform.getTranslateInstance(x + moveX, y + moveY)));
        });
        Graphics2D graphics = picture.createGraphics();
        graphics.drawImage(blurred(shadow, Math.min(Math.round(blur), 16)), 0, 0, null);
        graphics.dispose();
    }

    private static BufferedImage blurred(BufferedImage picture, int radius) {
        if (radius <= 0) return picture;
        int length = 2 * radius + 1;
        float[] weights = new float[length];
        Arrays.fill(weights, 1f / length);
        BufferedImage rows = new ConvolveOp(new Kernel(length, 1, weights)).filter(picture, null);
        return new ConvolveOp(new Kernel(1, length, weights)).filter(rows, null);
    }

    private static byte[] toPixels(BufferedImage picture) {
        int[] colors = ((DataBufferInt) picture.getRaster().getDataBuffer()).getData();
        byte[] pixels = new byte[colors.length * 4];
        for (int i = 0, place = 0; i < colors.length; ++i) {
            int color = colors[i];
            pixels[place++] = (byte) (color >> 16);
            pixels[place++] = (byte) (color >> 8);
            pixels[place++] = (byte) color;
            pixels[place++] = (byte) (color >>> 24);
        }
        return pixels;
    }
}
