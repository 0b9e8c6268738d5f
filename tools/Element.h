#pragma once

#include <string>
#include <string_view>
#include <vector>

class Mistakes;

/// An XML element that is easy to copy and to change, and that knows its line in the source.
struct Element {
    using Attribute = std::pair<std::string, std::string>;

    std::string kind;
    std::vector<Attribute> attributes = {};
    std::vector<Element> children = {};
    int line = 0;

    static Element parse(std::string_view xml, Mistakes& mistakes);
    /// Every element stands on the line that it came from, so that whoever reads this can point there.
    std::string toXml() const;

    const std::string* find(std::string_view name) const;
    std::string text(std::string_view name, std::string_view otherwise = "") const;
    float number(std::string_view name, float otherwise = 0) const;
    /// Of a value like "10,20" or "1,2 3,4".
    std::vector<float> numbers(std::string_view name) const;
    bool isOn(std::string_view name) const { return text(name) == "true"; }

    void set(std::string_view name, std::string value);
    void remove(std::string_view name);
    /// The new child stays where it is until the next one is added.
    Element& add(Element child) { return children.emplace_back(std::move(child)); }
};

/// What stands between blanks.
std::vector<std::string> wordsOf(std::string_view text);
/// As short as it can be written: "12", "0.5".
std::string toText(double number);
