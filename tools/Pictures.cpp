/*
 * Draws pictures from their descriptions in elements, and packs canvases into sheets and bitmap
 * fonts. The parts of a picture are painted in the order of the source, so later ones cover
 * earlier ones, and the effects of the whole come last. A part can be a picture itself: it is
 * scaled by rewriting its numbers, drawn on a canvas of its own by the same function and then laid
 * onto the outer one. Mistakes are collected on the way while the drawing goes on with a
 * substitute or without the part. Ridges and scattered pictures take their chance from a seed in
 * the element.
 */
#include "Pictures.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <random>
#include <sstream>
#include <tuple>

#include "Glyphs.h"
#include "Mistakes.h"
#include "core/Text.h"

using eng::Point;

namespace {

constexpr float kLongestSide = 4096;
// A new row starts when the next picture would reach beyond this. A single wider picture still
// gets in and makes the whole sheet wider.
constexpr int kSheetWidth = 512;
// Keeps neighbours from shining through at the edges.
constexpr int kSheetGap = 2;
constexpr float kPi = std::numbers::pi_v<float>;

/// "#rrggbb" or "0xrrggbb", maybe with two more digits for the alpha.
Pixel colorOf(std::string_view text, int line, Mistakes& mistakes) {
    // A text with neither prefix is cut to nothing, so that it fails the test below. "ff0000"
    // without its # is therefore a mistake.
    std::string digits(text.substr(text.starts_with('#') ? 1 : text.starts_with("0x") ? 2 : text.size()));
    if (digits.size() == 6) digits += "ff";
    if (digits.size() != 8 || !std::ranges::all_of(digits, [](uint8_t c) { return std::isxdigit(c); }))
        mistakes.add(line, "no colour: \"" + std::string(text) + '"');
    int64_t value = eng::toInteger(digits, 16);
    auto part = [&](int shift) { return float(value >> shift & 0xff) / 255; };
    // The colour is multiplied by its alpha: "#ff000080" becomes about 0.5, 0, 0, 0.5, as 80 is
    // 128 of 255.
    return Pixel{part(24), part(16), part(8), 1} * part(0);
}

// Every word of the attribute is one colour of the gradient. `alpha`, from 0 to 255, comes on top
// of the alpha in the colours: 128 halves them all. Without a colour the paint is white, and
// without a known direction it runs down.
Paint paintOf(const Element& element, Mistakes& mistakes, const char* name = "color") {
    std::string way = element.text("gradient");
    Paint paint{{},
                way == "right" ? Paint::Way::Right
                : way == "out" ? Paint::Way::Outwards
                               : Paint::Way::Down};
    for (auto& color : wordsOf(element.text(name)))
        paint.colors.push_back(colorOf(color, element.line, mistakes) * (element.number("alpha", 255) / 255));
    if (paint.colors.empty()) paint.colors = {Pixel{1, 1, 1, 1} * (element.number("alpha", 255) / 255)};
    return paint;
}

/// Room for the outline and for letters that reach beyond their advance.
int marginOf(const Element& style) {
    // Size 24 with an outline of 2 gives 2 + 2.4, rounded up to 5. drawFont() takes the same
    // margin off again, so both have to get it from here.
    return int(std::ceil(style.number("outline") + style.number("size", 24) / 10));
}

// Letters that the font lacks give a canvas of one pixel, so that callers still have something to
// place and drawFont() keeps one canvas per character.
Canvas drawText(std::u32string_view text, const Element& style, Mistakes& mistakes) {
    auto letters =
        drawLetters(text, style.text("font", "Lato:bold"), style.number("size", 24), marginOf(style));
    if (!letters) {
        mistakes.add(style.line, "the font cannot write \"" + eng::toUtf8(text) + '"');
        return {1, 1};
    }
    letters->repaint(paintOf(style, mistakes));
    if (style.number("outline") <= 0) return *letters;
    // The outline is a thicker copy of the letters in its own colour, with the letters drawn over
    // it.
    Canvas outlined = letters->grown(style.number("outline"));
    outlined.repaint({{colorOf(style.text("outlineColor", "#000000"), style.line, mistakes)}});
    outlined.draw(*letters, 0, 0);
    return outlined;
}

/// The same picture drawn larger or smaller, with edges as sharp.
Element resized(Element element, float scale) {
    // Only these attributes are measured in pixels; colours, angles, counts and shares stay as
    // they are. A new attribute that is a length has to be added, or it keeps its size when its
    // picture is scaled. `scale` must stay out: the lengths of an inner picture are rewritten by
    // the recursion below, and it would then count twice.
    constexpr std::string_view lengths[] = {
        "width", "height",  "points", "course", "inset", "radius", "stroke",  "blur",    "at",   "foot",
        "size",  "outline", "shadow", "y",      "span",  "depth",  "patches", "horizon", "above"};
    for (auto& [name, value] : element.attributes) {
        if (std::ranges::find(lengths, name) == std::end(lengths)) continue;
        std::string numbers;
        for (float number : element.numbers(name))
            numbers += (numbers.empty() ? "" : ",") + toText(number * scale);
        value = numbers;
    }
    for (auto& child : element.children) child = resized(std::move(child), scale);
    return element;
}

/// The same part further down in its picture.
Element lowered(Element part, float distance) {
    // With a distance of 100, the course "10,20,5,30,40,5" becomes "10,120,5,30,140,5". The
    // children are left alone, because their places are measured in the canvas of their own
    // picture.
    for (auto& [name, value] : part.attributes) {
        // How many numbers belong to a place, of which the second is its height.
        size_t places = name == "course"                                     ? 3
                        : name == "points" || name == "at" || name == "foot" ? 2
                        : name == "y" || name == "horizon"                   ? 1
                                                                             : 0;
        if (places == 0) continue;
        // Copied out first, as the text that the numbers are read from is cleared below.
        std::vector<float> numbers = part.numbers(name);
        for (size_t i = places == 1 ? 0 : 1; i < numbers.size(); i += places) numbers[i] += distance;
        value.clear();
        for (float number : numbers) value += (value.empty() ? "" : ",") + toText(number);
    }
    return part;
}

void applyEffects(Canvas& canvas, const Element& element, Mistakes& mistakes) {
    // Grey comes before the tint, so that both together give a picture in shades of the tint. The
    // other way round, the grey would wipe the tint out.
    if (element.isOn("grey")) canvas.makeGrey();
    if (element.isOn("mirror")) canvas.mirror();
    if (element.isOn("grain")) canvas.roughen();
    if (auto tint = element.find("tint")) canvas.multiply(colorOf(*tint, element.line, mistakes));
    if (auto veil = element.find("veil")) canvas.veil(colorOf(*veil, element.line, mistakes));
}

// Draws onto a canvas that belongs to the caller and has to outlive this. A part that gives no
// place of its own goes to the middle of that canvas.
class Painter {
public:
    Painter(Canvas& canvas, Mistakes& mistakes)
        : m_canvas(canvas),
          m_mistakes(mistakes),
          m_middle(float(canvas.width()) / 2, float(canvas.height()) / 2) {}

    void draw(const Element& part) {
        if (part.kind == "shape") return shape(part);
        if (part.kind == "ridge") return ridge(part);
        if (part.kind == "glyph") return glyph(part);
        if (part.kind == "text") return text(part);
        if (part.kind == "picture") return picture(part, part.number("scale", 1));
        if (part.kind == "scatter") return scatter(part);
        m_mistakes.add(part.line, "a picture has no " + part.kind);
    }

private:
    static std::vector<Point> pointsOf(const Element& part) {
        // A course goes before points. The result is empty if there is neither, and shape() then
        // picks an outline itself. A number left over at the end of `points` is ignored.
        if (part.find("course")) return banksOf(part.numbers("course"));
        std::vector<Point> points;
        auto numbers = part.numbers("points");
        for (size_t i = 0; i + 1 < numbers.size(); i += 2) points.push_back({numbers[i], numbers[i + 1]});
        return points;
    }

    /// Of a road or river that winds through places, each with its x, its y and half the width there.
    static std::vector<Point> banksOf(const std::vector<float>& course) {
        constexpr int kSteps = 5;
        const int places = int(course.size() / 3);
        // The first and the last place are repeated beyond the ends, so the curve has the four
        // numbers it needs there too.
        auto at = [&](int place, int value) {
            return course[size_t(3 * std::clamp(place, 0, places - 1) + value)];
        };
        // A smooth curve through the second and the third of four numbers.
        auto between = [&](int place, int value, float t) {
            float a = at(place - 1, value), b = at(place, value), c = at(place + 1, value),
                  d = at(place + 2, value);
            // At t = 0 this is b and at t = 1 it is c, so the curve runs through every place.
            return b + t / 2 * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)));
        };
        std::vector<Point> left, right;
        // The last place is included: three places give 2 * 5 + 1 = 11 points on each bank.
        for (int step = 0; step <= (places - 1) * kSteps; ++step) {
            int place = step / kSteps;
            float t = float(step % kSteps) / kSteps, half = between(place, 2, t);
            Point middle(between(place, 0, t), between(place, 1, t));
            // The direction is taken from a spot slightly further along. At the last place, where
            // no section follows, it is taken from slightly before.
            Point way = Point(between(place, 0, t + 0.1f), between(place, 1, t + 0.1f)) - middle;
            if (place == places - 1) way = middle - Point(between(place, 0, -0.1f), between(place, 1, -0.1f));
            // Keeps the division below from failing where two places coincide.
            float length = std::max(0.001f, std::hypot(way.x, way.y));
            // At a right angle to the way and half the width long: for a way straight to the right
            // and a half of 5 it is 0, 5.
            Point side(-way.y * half / length, way.x * half / length);
            left.push_back(middle + side);
            right.push_back(middle - side);
        }
        // The second bank is added backwards, so the outline goes down one side and comes back up
        // the other instead of crossing over.
        left.insert(left.end(), right.rbegin(), right.rend());
        return left;
    }

    static Patches patchesOf(const Element& part) {
        Patches standard;
        // The values are assigned by position, so their order has to match the members of Patches.
        // What the element leaves out comes from `standard`.
        return {part.number("patches"),
                part.number("flat", standard.flat),
                part.number("share", standard.share),
                part.number("soft", standard.soft),
                part.number("horizon", standard.horizon),
                unsigned(part.number("seed", 1))};
    }

    void shape(const Element& part) {
        Shape shape{pointsOf(part), part.number("radius"), part.number("stroke"), part.number("blur"),
                    patchesOf(part)};
        // Written points go first, then rays, and a shape with neither fills the picture.
        if (shape.points.empty()) shape.points = part.find("rays") ? rays(part) : corners(part, shape.radius);

        // `turn` is in degrees about the middle of the canvas, not of the shape. As y grows
        // downwards, it turns clockwise: at 90, a point 10 to the right of the middle ends up 10
        // below it.
        float angle = part.number("turn") * kPi / 180, sine = std::sin(angle), cosine = std::cos(angle);
        for (Point& point : shape.points) {
            Point way = point - m_middle;
            if (angle != 0)
                point = m_middle + Point(way.x * cosine - way.y * sine, way.x * sine + way.y * cosine);
        }
        m_canvas.draw(shape, paintOf(part, m_mistakes));
    }

    /// Of a shape that fills the picture but for its insets: one for all sides, or left, top, right, bottom.
    std::vector<Point> corners(const Element& part, float radius) const {
        auto inset = part.numbers("inset");
        // The last number given stands for the missing ones: "10" gives 10 on all sides, "10,20"
        // gives 10, 20, 20, 20.
        inset.resize(4, inset.empty() ? 0.f : float(inset.back()));
        // The points are drawn in by the radius as well. In a canvas 100 wide, an inset of 10 and
        // a radius of 5 put them at 15 and 85.
        float left = inset[0] + radius, right = 2 * m_middle.x - inset[2] - radius;
        float top = inset[1] + radius, bottom = 2 * m_middle.y - inset[3] - radius;
        return {{left, top}, {right, top}, {right, bottom}, {left, bottom}};
    }

    /// Beams from the middle to the picture's edge, as wide as the gaps between them.
    std::vector<Point> rays(const Element& part) const {
        std::vector<Point> points;
        int count = std::clamp(int(part.number("rays")), 1, 100);
        for (int edge = 0; edge < 2 * count; ++edge) {
            // Half a step back, so that the first beam points straight up. With 4 rays the edges
            // lie at -22.5, 22.5, 67.5 degrees and so on. The middle is added before every second
            // edge, which makes each beam a triangle of three points.
            float angle = (float(edge) - 0.5f) * kPi / float(count);
            if (edge % 2 == 0) points.push_back(m_middle);
            points.push_back(m_middle + Point(std::sin(angle) * m_middle.x, -std::cos(angle) * m_middle.y));
        }
        return points;
    }

    /// A range of mountains: waves with sharp crests, each half as high and twice as many as the last.
    void ridge(const Element& part) {
        // The seed fixes all that follows, so the same element gives the same ridge. One more or
        // one less call of random() changes everything after it.
        std::minstd_rand random(unsigned(part.number("seed", 1)) * 7919 + 1);
        float foot = part.number("y"), height = part.number("height", 100), span = part.number("span", 300);
        std::vector<float> heights(size_t(m_canvas.width()), foot);
        // The shares run 0.55, 0.26, 0.12, 0.06, 0.03, which makes five waves. The length is at
        // least 1 at the start because it is divided by.
        for (float share = 0.55f, length = std::max(span, 1.f); share > 0.02f;
             share /= 2.1f, length /= 1.9f) {
            float start = float(random() % 1000), other = float(random() % 1000);
            for (size_t x = 0; x < heights.size(); ++x) {
                float phase = float(x) / length * kPi, wave = std::sin(phase + start);
                // Highest, about 0.86, where the sine passes through 0, and about 0 where it is 1
                // or -1: that makes the crests pointed. The 0.02 blunts their tips a little.
                float crest = 1 - std::sqrt(wave * wave + 0.02f);
                // Subtracted, since y grows downwards. The second, slower sine varies the height
                // between 0.55 and 1.45 times, so the crests are not all alike.
                heights[x] -= height * share * crest * (1 + 0.45f * std::sin(phase * 0.73f + other));
            }
        }
        m_canvas.drawBelow(heights, foot + part.number("depth", 60), paintOf(part, m_mistakes));
    }

    void glyph(const Element& part) {
        // By default nine tenths of the shorter side: 54 in a canvas of 100 by 60.
        float size = part.number("size", 2 * std::min(m_middle.x, m_middle.y) * 0.9f);
        auto glyph = drawColorGlyph(part.text("string"), size);
        if (!glyph)
            return m_mistakes.add(part.line, "no single colour glyph: \"" + part.text("string") + '"');
        // Without a colour of its own in the element, the glyph keeps the colours it comes with.
        if (part.find("color")) glyph->repaint(paintOf(part, m_mistakes));
        put(std::move(*glyph), part);
    }

    void text(const Element& part) {
        Canvas text = drawText(eng::toUtf32(part.text("string")), part, m_mistakes);
        // Text that is too wide is shrunk to fit and narrower text is left alone: 300 pixels in a
        // room of 150 are scaled by 0.5.
        float room = part.number("width", 2 * m_middle.x);
        put(float(text.width()) > room && room >= 1 ? text.scaled(room / float(text.width())) : text, part);
    }

    /// One within this, with its middle at `at` or standing on `foot`.
    void picture(const Element& part, float scale) {
        Element drawn = resized(part, scale);
        Canvas inner = drawPicture(drawn, m_mistakes);
        // Read from `part` and not from `drawn`: the place is measured in the outer picture and
        // must not be scaled along.
        auto foot = part.numbers("foot");
        if (foot.size() != 2) return put(std::move(inner), part);
        m_canvas.draw(inner, int(std::lround(foot[0])) - inner.width() / 2,
                      int(std::lround(foot[1])) - inner.height());
    }

    /// Pictures standing about an area, well apart, from the small ones at its top to the large ones below.
    void scatter(const Element& part) {
        constexpr int kMost = 1000, kTries = 8;
        std::vector<Point> area = pointsOf(part), places;
        std::minstd_rand random(unsigned(part.number("seed", 1)) * 7919 + 1);
        auto chance = [&] { return float(random() % 10000) / 10000; };
        if (part.children.empty() || area.size() < 3)
            return m_mistakes.add(part.line, "a scatter needs an area of three points, and pictures");
        auto [west, east] = std::ranges::minmax(area, {}, &Point::x);
        auto [north, south] = std::ranges::minmax(area, {}, &Point::y);
        for (int i = std::min(kMost, int(part.number("count", 20))); i > 0; --i) {
            Point best;
            // Each picture gets the try that lies furthest from its nearest neighbour. If no try
            // falls inside the area, this stays below 0 and the picture is left out, so there may
            // be fewer than `count`.
            float widest = -1;
            for (int attempt = 0; attempt < kTries; ++attempt) {
                Point place(std::lerp(west.x, east.x, chance()), std::lerp(north.y, south.y, chance()));
                if (!isInside(area, place)) continue;
                float gap = INFINITY;
                // Distances up and down count double, so pictures may stand closer behind one
                // another than side by side. The first one has no neighbours and keeps the
                // infinite gap.
                for (Point other : places)
                    gap = std::min(gap, std::hypot(place.x - other.x, 2 * (place.y - other.y)));
                if (gap > widest) std::tie(widest, best) = std::pair(gap, place);
            }
            if (widest >= 0) places.push_back(best);
        }
        // Drawn from top to bottom, so that the lower, nearer ones cover those behind.
        std::ranges::sort(places, {}, &Point::y);
        // The first number is the scale at the top of the area, the second at the bottom; a single
        // one holds for both.
        auto sizes = part.numbers("scale");
        sizes.resize(2, sizes.empty() ? 1 : sizes[0]);
        for (Point place : places) {
            const Element& one = part.children[random() % part.children.size()];
            // 0 at the top of the area and 1 at the bottom; the lower limit keeps a flat area from
            // dividing by zero.
            float near = (place.y - north.y) / std::max(1.f, south.y - north.y);
            Canvas drawn = drawPicture(
                resized(one, std::lerp(sizes[0], sizes[1], near) * (0.85f + 0.3f * chance())), m_mistakes);
            if (random() % 2) drawn.mirror();
            // The place is where the picture stands, so its bottom middle goes there.
            m_canvas.draw(drawn, int(place.x) - drawn.width() / 2, int(place.y) - drawn.height());
        }
    }

    void put(Canvas drawn, const Element& part) {
        // A picture has applied them itself.
        if (part.kind != "picture") applyEffects(drawn, part, m_mistakes);
        auto at = part.numbers("at");
        Point middle = at.size() == 2 ? Point(at[0], at[1]) : m_middle;
        int left = int(std::lround(middle.x)) - drawn.width() / 2,
            top = int(std::lround(middle.y)) - drawn.height() / 2;
        if (int drop = int(part.number("shadow")); drop > 0) {
            // Shrinking to a quarter and enlarging again blurs the shape. The shadow is drawn
            // before the picture, which then covers all but what sticks out below and around.
            Canvas shadow = drawn.scaled(0.25f).scaled(4);
            shadow.repaint({{{0, 0, 0, 0.45f}}});
            m_canvas.draw(shadow, left, top + drop);
        }
        m_canvas.draw(drawn, left, top);
    }

    Canvas& m_canvas;
    Mistakes& m_mistakes;
    // Also half of the width and the height, so twice this gives the sides of the canvas.
    Point m_middle;
};

}  // namespace

// Both sides are held between 1 and kLongestSide, so there is at least one pixel to draw on.
// `above` only moves the parts down; the height has to include that room already.
Canvas drawPicture(const Element& picture, Mistakes& mistakes) {
    auto side = [&](const char* name) { return int(std::clamp(picture.number(name), 1.f, kLongestSide)); };
    Canvas canvas(side("width"), side("height"));
    Painter painter(canvas, mistakes);
    float above = picture.number("above");
    for (auto& part : picture.children) painter.draw(above > 0 ? lowered(part, above) : part);
    applyEffects(canvas, picture, mistakes);
    return canvas;
}

// Fills rows from left to right in the order given, so places[i] belongs to pictures[i]. A new row
// starts below the lowest edge so far: of two pictures 300 wide, the second would end at 602 and
// goes to the next row.
Sheet::Sheet(const std::vector<Canvas>& pictures) {
    int x = 0, y = 0, width = 1, height = 1;
    for (auto& picture : pictures) {
        // Without the test of x, a picture wider than the sheet would start a new row even when
        // its own is still empty.
        if (x > 0 && x + picture.width() > kSheetWidth) {
            x = 0;
            y = height + kSheetGap;
        }
        places.emplace_back(x, y);
        width = std::max(width, x + picture.width());
        height = std::max(height, y + picture.height());
        x += picture.width() + kSheetGap;
    }
    // Made only now, when the places have shown how large it has to be.
    canvas = Canvas(width, height);
    for (size_t i = 0; i < pictures.size(); ++i) canvas.draw(pictures[i], places[i].first, places[i].second);
}

namespace {

/// The first row with ink and how many there are to the last; without ink, a third of all.
std::pair<int, int> inkOf(const Canvas& letter) {
    auto hasInk = [&](int y) {
        for (int x = 0; x < letter.width(); ++x)
            if (letter.get(x, y).a > 0) return true;
        return false;
    };
    int top = 0, bottom = letter.height();
    while (top < bottom && !hasInk(top)) ++top;
    // A blank such as the space still needs a height for its entry in the font. Past this line
    // there is a row with ink, so the loop from below ends by itself.
    if (top == bottom) return {0, letter.height() / 3};
    while (!hasInk(bottom - 1)) --bottom;
    return {top, bottom - top};
}

}  // namespace

BitmapFontFiles drawFont(const Element& font, const std::string& pictureFile, Mistakes& mistakes) {
    std::u32string characters = eng::toUtf32(font.text("characters"));
    // Without a list the font gets the 95 printable ASCII characters, so there is always a first
    // glyph for the line height below.
    if (characters.empty())
        for (char32_t character = ' '; character <= '~'; ++character) characters += character;
    std::vector<Canvas> glyphs;
    for (char32_t character : characters) glyphs.push_back(drawText({&character, 1}, font, mistakes));
    Sheet sheet(glyphs);

    int margin = marginOf(font), spacing = int(font.number("outline") / 2);
    std::ostringstream text;
    text << "common lineHeight=" << glyphs[0].height() - 2 * margin << " scaleW=" << sheet.canvas.width()
         << " scaleH=" << sheet.canvas.height() << " pages=1\npage id=0 file=\"" << pictureFile << "\"\n";
    for (size_t i = 0; i < glyphs.size(); ++i) {
        // `top` goes into both y and yoffset: the cut rows are skipped in the picture, and the
        // letter moves down by as many, so it stays on its line.
        auto [top, height] = font.isOn("tight") ? inkOf(glyphs[i]) : std::pair(0, glyphs[i].height());
        // The offsets take the margin back, so it does not shift the letter. The advance leaves
        // out both margins and adds half the outline: a glyph 30 wide with a margin of 5 and an
        // outline of 2 advances by 30 - 10 + 1 = 21.
        text << "char id=" << uint32_t(characters[i]) << " x=" << sheet.places[i].first
             << " y=" << sheet.places[i].second + top << " width=" << glyphs[i].width()
             << " height=" << height << " xoffset=" << -margin << " yoffset=" << top - margin
             << " xadvance=" << glyphs[i].width() - 2 * margin + spacing << '\n';
    }
    return {text.str(), std::move(sheet.canvas)};
}
