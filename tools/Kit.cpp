/*
 * Expands XML written with reusable pieces into plain elements. Kit::add collects the pieces and
 * constants first; Kit::expand then runs an Expander over a source, which repeats, skips and fills
 * in elements and puts a piece's parts where the piece is used. Pieces can use other pieces, so
 * expandOnce, usePiece and placeChildren call each other, handing a Scope down. The first mistake
 * stops further expansion. `asked` gathers the kinds and names looked for in the kit, and
 * definitionOf gives their definitions as text.
 */
#include "Kit.h"

#include <algorithm>
#include <charconv>
#include <functional>
#include <optional>

#include "Mistakes.h"
#include "core/Text.h"

namespace {

using Values = std::map<std::string, std::string>;
using Attributes = std::vector<Element::Attribute>;

constexpr int kMaxDepth = 40;
// The distance from the first number to the last, so "0..5000" stops at 1000, after 1001 turns.
constexpr int kMaxRange = 1000;

bool isNameLetter(char c) {
    return std::isalnum(uint8_t(c)) || c == '_';
}

/// Works out sums and products of numbers and names, with brackets.
class Formula {
public:
    using Lookup = std::function<std::string(const std::string&)>;
    Formula(std::string_view text, Lookup lookup) : m_rest(text), m_lookup(std::move(lookup)) {}

    std::optional<double> result() {
        double value = sum();
        return m_sound && eng::trim(m_rest).empty() ? std::optional(value) : std::nullopt;
    }

private:
    bool take(char sign) {
        m_rest = eng::trim(m_rest);
        if (!m_rest.starts_with(sign)) return false;
        m_rest.remove_prefix(1);
        return true;
    }
    double sum() {
        double value = product();
        // Goes from left to right, so 7-2-1 gives 4. `plus` is false when it was the minus that
        // was taken.
        for (bool plus; (plus = take('+')) || take('-');) value += plus ? product() : -product();
        return value;
    }
    double product() {
        double value = factor();
        for (bool times; (times = take('*')) || take('/');) {
            double other = factor();
            // A division by zero spoils the whole formula: once false, `m_sound` stays false and
            // result() gives nothing.
            m_sound &= times || other != 0;
            if (m_sound) value = times ? value * other : value / other;
        }
        return value;
    }
    double factor() {
        if (take('-')) return -factor();
        if (take('(')) {
            double value = sum();
            m_sound &= take(')');
            return value;
        }
        auto end = std::ranges::find_if(m_rest, [](char c) { return !isNameLetter(c) && c != '.'; });
        std::string word(m_rest.begin(), end);
        m_rest.remove_prefix(word.size());
        if (!word.empty() && std::isalpha(uint8_t(word[0]))) word = m_lookup(word);
        double value = 0;
        auto [last, error] = std::from_chars(word.data(), word.data() + word.size(), value);
        // The number must fill the whole word, so "12px", an empty word and a name whose value is
        // "red" are all unsound.
        m_sound &= error == std::errc() && last == word.data() + word.size();
        return value;
    }

    std::string_view m_rest;
    Lookup m_lookup;
    bool m_sound = true;
};

/// "1..3 7:red" gives 1, 2, 3, and 7 with "red". A "_" in a field stands for a blank.
std::vector<std::vector<std::string>> turnsOf(std::string_view list) {
    std::vector<std::vector<std::string>> turns;
    for (auto& word : wordsOf(list)) {
        auto fields = eng::split(word, ":");
        for (size_t i = 1; i < fields.size(); ++i) std::ranges::replace(fields[i], '_', ' ');
        auto ends = eng::split(fields[0], "..");
        if (ends.size() != 2) {
            turns.push_back(fields);
            continue;
        }
        int64_t first = eng::toInteger(ends[0]), last = std::min(eng::toInteger(ends[1]), first + kMaxRange);
        // The other fields go with each number: "1..2:red" gives 1 and 2, both with "red". A range
        // that runs backwards gives no turns.
        for (int64_t number = first; number <= last; ++number) {
            fields[0] = std::to_string(number);
            turns.push_back(fields);
        }
    }
    return turns;
}

void forgetLines(Element& element) {
    element.line = 0;
    for (auto& child : element.children) forgetLines(child);
}

// Whether the piece itself or an element at any depth in it has a "rest" attribute, whatever its
// value.
bool marksRest(const Element& element) {
    return element.find("rest") || std::ranges::any_of(element.children, marksRest);
}

}  // namespace

class Kit::Expander {
public:
    Expander(const Kit& kit, std::set<std::string>& asked, Mistakes& mistakes)
        : m_kit(kit), m_asked(asked), m_mistakes(mistakes) {}

    struct Use;
    /// What the names in an element mean.
    struct Scope {
        // Attributes of the piece being expanded and the names of the current turn. They are not
        // passed into the pieces used inside.
        Values own = {};
        /// What the pieces around have set for all that is inside them.
        Values inherited = {};
        // Null outside of any piece; "children" and "rest" then have no special meaning.
        Use* use = nullptr;
        int depth = 0;
    };
    /// A piece at the place where it is used.
    struct Use {
        // These references point to the caller's objects, so a Use must not outlive the usePiece
        // call that it is made for.
        const Element& element;
        const Scope& scope;
        Attributes rest = {};
        bool placedChildren = false;
    };

    void expand(const Element& source, const Scope& scope, Element& parent, const Attributes& added = {}) {
        // What comes out of a piece counts as written where the piece is used.
        if (source.line) m_line = source.line;
        if (m_mistakes.any()) return;
        if (!source.find("each")) return expandOnce(source, scope, parent, added);
        int index = 0;
        for (auto& fields : turnsOf(fill(source.text("each"), scope))) {
            Scope turn = scope;
            turn.own["i"] = std::to_string(index++);
            size_t field = 0;
            for (const char* name : {"n", "a", "b", "c", "d"}) {
                // Names without a field are set too, so that they hide outer values of the same
                // name: "7:red" sets `n` to 7 and `a` to "red", and leaves `b`, `c` and `d` empty.
                turn.own[name] = field < fields.size() ? fields[field] : "";
                ++field;
            }
            expandOnce(source, turn, parent, added);
        }
    }

private:
    void expandOnce(const Element& source, const Scope& scope, Element& parent, const Attributes& added) {
        // Set again because the children of the turn before may have moved the line on.
        if (source.line) m_line = source.line;
        if (source.find("if") && !holds(source.text("if"), scope)) return;
        if (source.find("unless") && holds(source.text("unless"), scope)) return;

        Element element{.kind = source.kind, .line = m_line};
        for (auto& [name, value] : source.attributes) {
            if (name == "each" || name == "if" || name == "unless" || name == "rest") continue;
            std::string filled = fill(value, scope);
            // An attribute that becomes empty by filling is left out, so a piece falls back on its
            // standard value. One that was written empty stays.
            if (!filled.empty() || value.empty()) element.set(name, std::move(filled));
        }
        // Set last, so these win over attributes of the same name on the element.
        for (auto& [name, value] : source.find("rest") && scope.use ? scope.use->rest : added)
            element.set(name, value);

        if (source.kind == "children" && scope.use) return placeChildren(element, scope, parent);
        // Noted before the search, so kinds that are no pieces are in `asked` as well.
        m_asked.insert(source.kind);
        if (auto piece = m_kit.m_pieces.find(source.kind); piece != m_kit.m_pieces.end())
            return usePiece(piece->second.element, element, {source, scope}, parent);
        // A group vanishes and its children go straight to the parent. The reference into the
        // parent's list stays valid, since only the holder's own list grows below.
        Element& holder = source.kind == "group" ? parent : parent.add(std::move(element));
        for (auto& child : source.children) expand(child, scope, holder);
    }

    void usePiece(const Element& piece, const Element& arguments, Use use, Element& parent) {
        // Starts without the caller's own names: a piece sees its attributes, the inherited values
        // and the constants.
        Scope scope{.inherited = use.scope.inherited, .use = &use, .depth = use.scope.depth + 1};
        if (scope.depth > kMaxDepth) return fail(piece.kind + " is made of itself");
        for (auto& [name, standard] : piece.attributes) {
            auto given = arguments.find(name);
            if (!given && standard == "?") fail(piece.kind + " needs \"" + name + '"');
            // Given values were filled in the caller's scope already. A standard value is filled
            // here and can use attributes declared before it, as in width="10" height="{width}".
            std::string value = given ? *given : fill(standard, scope);
            scope.own[name] = std::move(value);
        }
        for (auto& argument : arguments.attributes)
            if (!piece.find(argument.first)) use.rest.push_back(argument);

        // Attributes that the piece does not declare go to the elements marked "rest", or, without
        // such a mark, to each of its direct parts.
        for (auto& part : piece.children)
            expand(part, scope, parent, marksRest(piece) ? Attributes() : use.rest);
        if (!use.placedChildren && !use.element.children.empty()) fail(piece.kind + " takes no children");
    }

    void placeChildren(const Element& place, const Scope& scope, Element& parent) {
        Use& use = *scope.use;
        use.placedChildren = true;
        // The children were written outside the piece, so they keep the names and the Use of that
        // place. Only the inherited values come from inside the piece, with the attributes of the
        // "children" element on top.
        Scope outer = use.scope;
        outer.inherited = scope.inherited;
        for (auto& [name, value] : place.attributes) outer.inherited[name] = value;
        for (auto& child : use.element.children) expand(child, outer, parent);
        // Expanding the children moved the line to theirs; what follows in the piece belongs to
        // its own place again.
        m_line = place.line;
    }

    bool holds(const std::string& condition, const Scope& scope) {
        std::string value = fill(condition, scope);
        // Only an empty value and "false" fail; "0" holds.
        return !value.empty() && value != "false";
    }

    /// Replaces what stands in braces, from the inside out.
    std::string fill(std::string_view text, const Scope& scope) {
        std::string result;
        std::vector<size_t> open;
        for (char c : text) {
            if (c == '{') open.push_back(result.size());
            if (c != '}' || open.empty()) {
                result += c;
                continue;
            }
            // `open` holds where braces begin in `result`. With n = 2 and a2 = 5, "{a{n}}" becomes
            // "{a2" and then "5". Inserted values are not searched for braces, and unmatched
            // braces stay as they are.
            std::string value = evaluate(result.substr(open.back() + 1), scope);
            result.replace(open.back(), result.npos, value);
            open.pop_back();
        }
        return result;
    }

    std::string evaluate(const std::string& text, const Scope& scope) {
        // A lone name gives its value as text, which need not be a number. Anything else is worked
        // out, so digits alone, as in "{12}", are looked up as a name.
        if (std::ranges::all_of(text, isNameLetter)) return lookUp(text, scope);
        auto value = Formula(text, [&](const std::string& name) { return lookUp(name, scope); }).result();
        if (!value) fail("cannot be worked out: {" + text + '}');
        return toText(value.value_or(0));
    }

    std::string lookUp(const std::string& name, const Scope& scope) {
        for (const Values* values : {&scope.own, &scope.inherited})
            if (auto found = values->find(name); found != values->end()) return found->second;
        // Names found in a scope do not get here; names that the kit lacks are noted too.
        m_asked.insert(name);
        if (auto found = m_kit.m_constants.find(name); found != m_kit.m_constants.end()) return found->second;
        fail("no such value: {" + name + '}');
        return "";
    }

    void fail(const std::string& mistake) { m_mistakes.add(m_line, mistake); }

    const Kit& m_kit;
    std::set<std::string>& m_asked;
    Mistakes& m_mistakes;
    int m_line = 0;
};

void Kit::add(const Element& definitions, Mistakes& mistakes) {
    for (Element definition : definitions.children) {
        int line = definition.line;
        if (definition.kind == "constants") {
            for (auto& constant : definition.attributes)
                if (!m_constants.insert(constant).second)
                    mistakes.add(line, "defined twice: " + constant.first);
            continue;
        }
        // Done on a copy and before toXml, so the stored text does not depend on where the
        // definition stands. The line was saved above for the message. Of two definitions with one
        // name the first stays.
        forgetLines(definition);
        if (!m_pieces.try_emplace(definition.kind, definition, definition.toXml()).second)
            mistakes.add(line, "defined twice: " + definition.kind);
    }
}

Element Kit::expand(const Element& source, std::set<std::string>& asked, Mistakes& mistakes) const {
    Element holder;
    Expander(*this, asked, mistakes).expand(source, {}, holder);
    // There may be none, after a mistake or a failed "if", or several, from an "each" or a group
    // at the root.
    if (holder.children.size() == 1) return std::move(holder.children[0]);
    mistakes.add(source.line, "a file has one root");
    return {};
}

std::string Kit::definitionOf(const std::string& name) const {
    auto piece = m_pieces.find(name);
    auto constant = m_constants.find(name);
    // A piece and a constant can share a name; then both are in the text, the constant after '='.
    return (piece == m_pieces.end() ? "" : piece->second.xml) +
           (constant == m_constants.end() ? "" : '=' + constant->second);
}
