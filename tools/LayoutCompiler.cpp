/*
 * Translates the XML source of a layout into the bytes of a binary layout. A compiler object walks
 * the element tree, appends to byte buffers and replaces names and texts by their indices in two
 * tables. The sequences are handled before the nodes, since timelines refer to them by number, and
 * the tables are written out once both have filled them. A mistake does not stop the walk: the
 * first one is remembered, something is still written in its place or left out, and at the end the
 * whole result is dropped and the mistake logged with its line.
 */
#include "LayoutCompiler.h"

#include <tinyxml2.h>

#include <algorithm>
#include <charconv>
#include <map>
#include <vector>

#include "core/Geometry.h"
#include "core/Log.h"
#include "core/Text.h"
#include "graphics/Quad.h"
#include "layout/AnimationManager.h"
#include "layout/LayoutFormat.h"

using namespace eng::layout;
using eng::Timeline;
using tinyxml2::XMLAttribute;
using tinyxml2::XMLElement;

namespace {

// One entry of the two tables below. Both are searched from the front by exact name, so of two
// entries with the same name the first would win.
struct KindName {
    std::string_view name;
    Kind kind;
};

/// The properties whose values do not show what they are.
constexpr KindName kProperties[] = {
    {"position", Kind::Point},
    {"anchor", Kind::Point},
    {"scale", Kind::Point},
    {"skew", Kind::Point},
    {"UV", Kind::Point},
    {"size", Kind::Size},
    {"dimensions", Kind::Size},
    {"preferedSize", Kind::Size},
    {"designSize", Kind::Size},
    {"capOrigin", Kind::Point},
    {"capSize", Kind::Size},
    {"shadowOffset", Kind::Size},
    {"tag", Kind::Integer},
    {"zOrder", Kind::Integer},
    {"shadowColor", Kind::Integer},
    {"cascadeColor", Kind::Check},
    {"direction", Kind::IntegerLabeled},
    {"horizontalAlignment", Kind::IntegerLabeled},
    {"verticalAlignment", Kind::IntegerLabeled},
    {"opacity", Kind::Byte},
    {"fontName", Kind::Font},
    {"fontFile", Kind::Font},
    {"fontSize", Kind::ScaledFloat},
    {"string", Kind::Text},
    {"sound", Kind::String},
    {"animateName", Kind::String},
    {"blendFunc", Kind::BlendFunc},
    {"ccbFile", Kind::LayoutFile},
    {"container", Kind::LayoutFile},
    {"onClick", Kind::MenuCallback},
    {"onControl", Kind::ControlCallback},
};

/// What may stand behind a property's name to say what its value is: `speed.integer="3"`.
constexpr KindName kKinds[] = {
    {"text", Kind::Text},           {"string", Kind::String}, {"float", Kind::Float},
    {"integer", Kind::Integer},     {"point", Kind::Point},   {"size", Kind::Size},
    {"color", Kind::Color},         {"byte", Kind::Byte},     {"check", Kind::Check},
    {"picture", Kind::SpriteFrame},
};

struct Label {
    std::string_view name;
    int value;
};
// One list serves all properties of the kind IntegerLabeled, so words share numbers: "left" and
// "top" are both 0. A word that is missing here is read as a number instead.
constexpr Label kLabels[] = {
    {"left", 0},  {"center", 1},     {"right", 2},    {"top", 0},  {"bottom", 2},
    {"none", -1}, {"horizontal", 0}, {"vertical", 1}, {"both", 2},
};

// The position in this list is the byte that a key carries, 3 for "out" for example. Reordering
// the list would change the meaning of files already compiled. "linear" has to stay at 0, because
// that is also what a key without an easing gets.
constexpr std::string_view kEasings[] = {"linear", "hold", "in", "out", "inOut", "backOut"};

// Gives a pointer into the table itself, or null when the name is not there, so callers can test
// the result like a flag.
template <class Entries>
auto find(const Entries& entries, std::string_view name) {
    auto found = std::find_if(std::begin(entries), std::end(entries),
                              [name](const auto& entry) { return entry.name == name; });
    return found == std::end(entries) ? nullptr : &*found;
}

class Output {
public:
    // Keeps the low eight bits only; varint() relies on that.
    void byte(unsigned value) { m_bytes += char(value); }
    // Seven bits to a byte, the lowest first, with the top bit set while more bytes follow. 300
    // becomes AC 02: the low seven bits, 2C, with 80 added, then 300 >> 7 = 2.
    void varint(uint32_t value) {
        for (; value > 0x7f; value >>= 7) byte(value | 0x80);
        byte(value);
    }
    // Folds the sign into the lowest bit, so that small negative numbers stay short: 0, -1, 1, -2
    // become 0, 1, 2, 3. Without it the -1 that stands for "none" would take five bytes.
    void signedVarint(int32_t value) { varint(uint32_t(value) << 1 ^ uint32_t(value >> 31)); }
    // Narrows to a float and copies its bytes in the order of the machine that runs this, so a
    // reader has to expect the same order.
    void real(double value) {
        float number = float(value);
        m_bytes.append(reinterpret_cast<const char*>(&number), sizeof number);
    }
    void bytes(std::string_view bytes) { m_bytes += bytes; }
    // The length in front lets a reader step over the bytes without understanding them.
    void sized(std::string_view bytes) {
        varint(uint32_t(bytes.size()));
        m_bytes += bytes;
    }
    const std::string& result() const { return m_bytes; }

private:
    std::string m_bytes;
};

/// Texts in the order of their first use.
class Table {
public:
    // A text that is already there keeps its index, as emplace then changes nothing. For a new one
    // the size is taken before the insertion, so the indices run 0, 1, 2 without gaps.
    uint32_t add(std::string_view text) {
        return m_index.emplace(text, uint32_t(m_index.size())).first->second;
    }
    // The map is sorted by text, so the texts are first put back in the order of their indices.
    // The views point into the keys of the map, which does not change meanwhile.
    void write(Output& output) const {
        std::vector<std::string_view> texts(m_index.size());
        for (const auto& [text, index] : m_index) texts[index] = text;
        output.varint(uint32_t(texts.size()));
        for (auto text : texts) output.sized(text);
    }

private:
    std::map<std::string, uint32_t, std::less<>> m_index;
};

// Serves a single document: the tables, the sequences and the first mistake pile up in the members
// and are not reset by compile().
class Compiler {
public:
    std::string compile(const XMLElement* root) {
        unsigned flags = 0;
        if (isMarked(root, "script", "true", "false")) flags |= kScriptControlled;
        if (isMarked(root, "names", "root", "owner")) flags |= kNamesForRoot;
        // Has to come before the nodes, because it fills m_sequences, in which the timelines look
        // up their sequence.
        std::string sequences = writeSequences(root);
        std::string tree = writeNode(root);

        Output file;
        file.bytes(kMagic);
        file.byte(kVersion);
        file.byte(flags);
        // The tables stand before the bytes that refer to them, but are complete only now, after
        // both parts have been built. Anything that still adds a name or text has to run before
        // this.
        m_names.write(file);
        m_texts.write(file);
        file.bytes(sequences);
        file.sized(tree);
        return file.result();
    }

    /// The first one, or empty.
    const std::string& mistake() const { return m_mistake; }
    int mistakeLine() const { return m_mistakeLine; }

private:
    // An empty m_mistake means that there was none, so a mistake must not be an empty text.
    // Callers carry on after this, and what they write then is thrown away.
    void fail(int line, std::string mistake) {
        if (!m_mistake.empty()) return;
        m_mistake = std::move(mistake);
        m_mistakeLine = line;
    }

    // A missing attribute counts as off without complaint. Any word but the two allowed is a
    // mistake, and it counts as off too.
    bool isMarked(const XMLElement* root, const char* name, std::string_view on, std::string_view off) {
        const char* value = root->Attribute(name);
        if (value && value != on && value != off) fail(root->GetLineNum(), quoted(name, value));
        return value && value == on;
    }
    static std::string quoted(std::string_view name, std::string_view value) {
        return std::string(name) + "=\"" + std::string(value) + "\" makes no sense";
    }

    // --- sequences ---

    std::string writeSequences(const XMLElement* root) {
        std::vector<const XMLElement*> sequences;
        // All names are gathered before anything is written, since `next` may name a sequence
        // further down. A sequence without a name still gets an entry, so that the position in
        // m_sequences stays its id.
        for (auto one = root->FirstChildElement("sequence"); one; one = one->NextSiblingElement("sequence")) {
            sequences.push_back(one);
            m_sequences.emplace_back(one->Attribute("name") ? one->Attribute("name") : "");
        }
        Output output;
        // Stays -1 if no sequence is marked; if several are, the last one wins.
        int autoPlay = -1;
        output.varint(uint32_t(sequences.size()));
        for (size_t id = 0; id < sequences.size(); ++id) {
            const XMLElement* sequence = sequences[id];
            const char* next = sequence->Attribute("next");
            output.varint(m_texts.add(m_sequences[id]));
            output.real(sequence->FloatAttribute("duration"));
            output.signedVarint(next ? sequenceId(sequence, next) : -1);
            if (sequence->BoolAttribute("autoPlay")) autoPlay = int(id);
        }
        output.signedVarint(autoPlay);
        return output.result();
    }

    // The id is the position among the sequences, the first one if a name occurs twice. A null
    // name looks for the sequence without a name, so a <keys> that names none belongs to that one,
    // and it is a mistake if there is no such sequence.
    int sequenceId(const XMLElement* element, const char* name) {
        auto found = std::find(m_sequences.begin(), m_sequences.end(), name ? name : "");
        if (found != m_sequences.end()) return int(found - m_sequences.begin());
        fail(element->GetLineNum(), "no such sequence: " + std::string(name ? name : ""));
        return -1;
    }

    // --- nodes ---

    std::string writeNode(const XMLElement* element) {
        Output output;
        output.varint(m_names.add(element->Name()));
        writeProperties(output, element);
        writeNames(output, element);
        writeTimelines(output, element);
        // The children are built before they are written, because their count and the length of
        // each stand in front of them. The count leaves out the elements that are no nodes.
        std::vector<std::string> children;
        for (auto child = element->FirstChildElement(); child; child = child->NextSiblingElement())
            if (!isNoNode(child)) children.push_back(writeNode(child));
        output.varint(uint32_t(children.size()));
        for (auto& child : children) output.sized(child);
        return output.result();
    }
    // These elements are skipped with all that is in them: writeSequences() reads the ones,
    // writeTimelines() the others.
    static bool isNoNode(const XMLElement* element) {
        std::string_view name = element->Name();
        return name == "sequence" || name == "keys";
    }

    // Splits the attributes between two methods: writeProperties() skips exactly the ones that
    // writeNames() takes, so none is written twice.
    static bool isOwnName(std::string_view name) { return name == "name" || name.starts_with("custom."); }
    // The parent of the root is the document, for which ToElement() gives null. On an element
    // further down, "script" and "names" are therefore ordinary properties.
    static bool isMark(const XMLElement* element, std::string_view name) {
        return !element->Parent()->ToElement() && (name == "script" || name == "names");
    }

    void writeProperties(Output& output, const XMLElement* element) {
        uint32_t count = 0;
        // A new picture or file brings its own size, so it comes before a size that is written. A text comes
        // when all is there that it is measured with.
        Output first, properties, last;
        for (auto attribute = element->FirstAttribute(); attribute; attribute = attribute->Next()) {
            std::string_view name = attribute->Name();
            if (isOwnName(name) || isMark(element, name)) continue;
            // Comes before the name is written, as it cuts the kind off the name: `speed.integer`
            // goes into the table as "speed".
            Kind kind = takeKind(name, attribute);
            Output& place = kind == Kind::SpriteFrame || kind == Kind::LayoutFile ? first
                            : kind == Kind::Text                                  ? last
                                                                                  : properties;
            place.varint(m_names.add(name));
            place.byte(unsigned(kind));
            writeValue(place, kind, name, attribute);
            ++count;
        }
        output.varint(count);
        // Within each of the three groups the properties keep the order of the source.
        for (const Output& part : {first, properties, last}) output.bytes(part.result());
    }

    void writeNames(Output& output, const XMLElement* element) {
        const char* name = element->Attribute("name");
        output.varint(m_texts.add(name ? name : ""));
        uint32_t count = 0;
        Output properties;
        for (auto attribute = element->FirstAttribute(); attribute; attribute = attribute->Next()) {
            std::string_view name = attribute->Name();
            if (!name.starts_with("custom.")) continue;
            name.remove_prefix(name.find('.') + 1);
            // The kind comes from the value alone here: custom.tag="3" is a Float, although the
            // property `tag` is an Integer. Only the first dot is cut at, so "custom.a.b" is
            // called "a.b".
            Kind kind = guessKind(attribute->Value());
            properties.varint(m_texts.add(name));
            properties.byte(unsigned(kind));
            writeValue(properties, kind, name, attribute);
            ++count;
        }
        output.varint(count);
        output.bytes(properties.result());
    }

    /// The kind of a property; one that was written behind its name is taken off.
    Kind takeKind(std::string_view& name, const XMLAttribute* attribute) {
        // A kind that is written out goes before everything that is known or guessed about the
        // name. An unknown one is a mistake and goes on as a String.
        if (size_t dot = name.find('.'); dot != name.npos) {
            auto kind = find(kKinds, name.substr(dot + 1));
            if (!kind) fail(attribute->GetLineNum(), "no such kind of value: " + std::string(name));
            name = name.substr(0, dot);
            return kind ? kind->kind : Kind::String;
        }
        // The list is asked before the endings below, as it holds exceptions to them:
        // `shadowColor` is an Integer and `cascadeColor` a Check, though both end in "Color".
        if (auto property = find(kProperties, name)) return property->kind;
        // The comparison minds the case, so the bare name with its small s needs a test of its
        // own.
        if (name.ends_with("SpriteFrame") || name == "spriteFrame") return Kind::SpriteFrame;
        if (name.ends_with("Color") || name == "color") return Kind::Color;
        return guessKind(attribute->Value());
    }
    static Kind guessKind(std::string_view value) {
        if (value == "true" || value == "false") return Kind::Check;
        double number;
        auto [end, error] = std::from_chars(value.data(), value.data() + value.size(), number);
        // Only a text that is a number to its very end counts as one: "12" is a Float, while
        // "12px", "1,2" and an empty text are Strings.
        return error == std::errc() && end == value.data() + value.size() ? Kind::Float : Kind::String;
    }

    // --- values ---

    void writeValue(Output& output, Kind kind, std::string_view name, const XMLAttribute* attribute) {
        std::string_view value = attribute->Value();
        // The helpers below get only the text of the value, so the line for their mistakes is left
        // here for them.
        m_line = attribute->GetLineNum();
        switch (kind) {
            case Kind::Text:
            case Kind::String:
            case Kind::Font:
            case Kind::SpriteFrame:
            case Kind::LayoutFile:
            case Kind::MenuCallback:
                // These kinds are all written alike, as an index into the texts. The kind byte in
                // front is what tells them apart.
                return output.varint(m_texts.add(value));
            case Kind::Float:
            case Kind::ScaledFloat:
                return output.real(number(value));
            case Kind::Integer:
                return output.signedVarint(integer(value));
            case Kind::IntegerLabeled: {
                auto label = find(kLabels, value);
                // A number may be written in place of a word, so "1" and "center" give the same.
                return output.signedVarint(label ? label->value : integer(value));
            }
            case Kind::Point:
            case Kind::Size:
                // Only for `scale` may a single number stand for both sides; a position needs two.
                return writePoint(output, value, name == "scale");
            case Kind::Color:
                return writeColor(output, value);
            case Kind::Byte:
                // Limited before the cast, which would otherwise turn 256 into 0.
                return output.byte(uint8_t(std::clamp(integer(value), 0, 255)));
            case Kind::Check:
                if (value != "true" && value != "false") fail(m_line, quoted(name, value));
                return output.byte(value == "true");
            case Kind::BlendFunc:
                return writeBlend(output, value);
            case Kind::ControlCallback: {
                // "onHold 512": the function and the bits of the events, at first "touch up inside".
                auto words = eng::split(value, " ");
                output.varint(m_texts.add(words[0]));
                return output.varint(words.size() > 1 ? uint32_t(integer(words[1])) : 32);
            }
        }
    }

    // Takes the blanks around the number and one plus sign away, as from_chars accepts neither in
    // front; the plus occurs in sides such as "50%+20". The number has to reach to the end of the
    // text: "1o" is a mistake, though a 1 was read.
    double number(std::string_view text) {
        text = eng::trim(text);
        if (text.starts_with('+')) text.remove_prefix(1);
        double number = 0;
        auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
        if (error != std::errc() || end != text.data() + text.size())
            fail(m_line, "no number: \"" + std::string(text) + "\"");
        return number;
    }
    // Decimals go through number() and lose their fraction towards zero: "2.9" gives 2 and "-2.9"
    // gives -2. Hexadecimal needs its own way, since number() would stop at the x.
    int32_t integer(std::string_view text) {
        if (!text.starts_with("0x")) return int32_t(number(text));
        return int32_t(eng::toInteger(text.substr(2), 16));
    }

    /// One side of a point: "20", "50%" of the parent's side, or both added, "100%-20".
    struct Side {
        // `part` is a share and not a percentage: 0.5 for "50%".
        double length = 0, part = 0;
    };
    // The percentage has to come first. "100%-20" is cut at the sign into the part 1 and the
    // length -20, while in "20+50%" the text before the sign, "20+50", is no number and so a
    // mistake.
    Side side(std::string_view text) {
        size_t percent = text.find('%');
        if (percent == text.npos) return {number(text), 0};
        std::string_view rest = eng::trim(text.substr(percent + 1));
        return {rest.empty() ? 0 : number(rest), number(text.substr(0, percent)) / 100};
    }

    // A byte first says whether two or four floats follow: both lengths, then both parts if one of
    // them is not 0. "100%-20,30" is written as 1, -20, 30, 1, 0 and "10,20" as 0, 10, 20.
    void writePoint(Output& output, std::string_view value, bool oneForBoth) {
        auto parts = eng::split(value, ",");
        if (parts.size() == 1 && oneForBoth) parts.push_back(parts[0]);
        if (parts.size() != 2) return fail(m_line, "no pair of numbers: \"" + std::string(value) + "\"");
        Side x = side(parts[0]), y = side(parts[1]);
        bool relative = x.part != 0 || y.part != 0;
        output.byte(relative);
        output.real(x.length);
        output.real(y.length);
        if (!relative) return;
        output.real(x.part);
        output.real(y.part);
    }

    // Writes three bytes, red, green and blue, from either form: "#ff8000" and "255,128,0" give
    // the same. Numbers beyond 0 to 255 are limited, not refused.
    void writeColor(Output& output, std::string_view value) {
        auto parts = eng::split(value, ",");
        if (value.starts_with('#') && value.size() == 7) {
            auto rgb = uint32_t(eng::toInteger(value.substr(1), 16));
            for (int shift : {16, 8, 0}) output.byte(rgb >> shift & 0xff);
        } else if (parts.size() == 3) {
            for (auto& part : parts) output.byte(uint8_t(std::clamp(integer(part), 0, 255)));
        } else {
            fail(m_line, "no colour: \"" + std::string(value) + "\"");
        }
    }

    // "premultiplied" is what a BlendFunction is from the start, so that word only has to be
    // accepted and sets nothing.
    void writeBlend(Output& output, std::string_view value) {
        eng::BlendFunction blend;
        if (value == "additive")
            blend = eng::BlendFunction::additive();
        else if (value == "alpha")
            blend = eng::BlendFunction::alpha();
        else if (value != "premultiplied")
            fail(m_line, quoted("blendFunc", value));
        output.varint(blend.source);
        output.varint(blend.destination);
    }

    // --- timelines ---

    void writeTimelines(Output& output, const XMLElement* element) {
        uint32_t count = 0;
        Output timelines;
        // Each attribute but `sequence` becomes a timeline of its own. An unknown one is passed
        // over before the count goes up, so the count matches what is written.
        for (auto keys = element->FirstChildElement("keys"); keys; keys = keys->NextSiblingElement("keys")) {
            int sequence = sequenceId(keys, keys->Attribute("sequence"));
            for (auto attribute = keys->FirstAttribute(); attribute; attribute = attribute->Next()) {
                std::string_view name = attribute->Name();
                if (name == "sequence") continue;
                auto property = Timeline::propertyNamed(name);
                if (!property) {
                    fail(attribute->GetLineNum(), "no timeline for " + std::string(name));
                    continue;
                }
                // A sequence that was not found would arrive here as a huge number, but the
                // mistake is noted by then and the result is dropped.
                timelines.varint(uint32_t(sequence));
                timelines.byte(unsigned(*property));
                writeKeys(timelines, *property, attribute);
                ++count;
            }
        }
        output.varint(count);
        output.bytes(timelines.result());
    }

    /// "0: 10,20; 0.5: 30,40 out": times with values and how each goes on to the next.
    void writeKeys(Output& output, Timeline::Property property, const XMLAttribute* attribute) {
        m_line = attribute->GetLineNum();
        auto keys = eng::split(attribute->Value(), ";");
        output.varint(uint32_t(keys.size()));
        double last = 0;
        for (std::string_view key : keys) {
            size_t colon = key.find(':');
            if (colon == key.npos) return fail(m_line, "no time: \"" + std::string(key) + "\"");
            double time = number(key.substr(0, colon));
            // Two keys may share a time, but it must not fall. As `last` starts at 0, a negative
            // first time is a mistake too.
            if (time < last) fail(m_line, "times go back");
            last = time;
            std::string_view value = eng::trim(key.substr(colon + 1));
            output.real(time);
            // Has to run before the value is written, since it cuts the easing off `value`.
            output.byte(takeEasing(value));
            writeKeyValue(output, property, value);
        }
    }

    /// The easing behind a value; it is taken off.
    static unsigned takeEasing(std::string_view& value) {
        // "30,40 out" gives 3 and leaves "30,40". In "30, 40" the last word is no easing, so the
        // value stays whole and the answer is 0. The caller trims the value first, as a blank at
        // its end would hide the easing.
        size_t blank = value.rfind(' ');
        if (blank == value.npos) return 0;
        auto found = std::find(std::begin(kEasings), std::end(kEasings), value.substr(blank + 1));
        if (found == std::end(kEasings)) return 0;
        value = eng::trim(value.substr(0, blank));
        return unsigned(found - std::begin(kEasings));
    }

    // No kind is written here, so the property's byte alone tells a reader what follows. The forms
    // differ from those in writeValue(): opacity is a float without limits here, and a byte there.
    void writeKeyValue(Output& output, Timeline::Property property, std::string_view value) {
        using enum Timeline::Property;
        switch (property) {
            case Position:
                return writePoint(output, value, false);
            case Scale:
            case Skew: {
                // With a single number the first and the last part are the same one, so "2" stands
                // for both sides.
                auto parts = eng::split(value, ",");
                output.real(number(parts.front()));
                return output.real(number(parts.back()));
            }
            case Color:
                return writeColor(output, value);
            case SpriteFrame:
                return output.varint(m_texts.add(value));
            case Visible:
                // Goes out as a float, 1 or 0, and anything but "true" counts as 0.
                return output.real(value == "true");
            case Rotation:
            case Opacity:
                return output.real(number(value));
        }
    }

    // m_names holds what elements and properties are called. m_texts holds text values, the `name`
    // attributes, and the names of sequences and custom properties. An index only makes sense in
    // its own table.
    Table m_names, m_texts;
    std::vector<std::string> m_sequences;
    // The line of the attribute being written; writeValue() and writeKeys() set it before they
    // call a helper that may fail.
    int m_line = 0;
    std::string m_mistake;
    int m_mistakeLine = 0;
};

}  // namespace

std::optional<std::string> compileLayout(std::string_view source, std::string_view fileName) {
    // A view need not end in a zero, which %s in the log needs.
    std::string file(fileName);
    tinyxml2::XMLDocument document;
    if (document.Parse(source.data(), source.size()) != tinyxml2::XML_SUCCESS) {
        eng::logError("%s:%d: %s", file.c_str(), document.ErrorLineNum(), document.ErrorName());
        return std::nullopt;
    }
    Compiler compiler;
    std::string layout = compiler.compile(document.RootElement());
    if (compiler.mistake().empty()) return layout;
    eng::logError("%s:%d: %s", file.c_str(), compiler.mistakeLine(), compiler.mistake().c_str());
    return std::nullopt;
}
