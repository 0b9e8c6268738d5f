/*
 * Turns XML text into Element trees and back. Parsing copies the elements of a tinyxml2 document,
 * with attributes and line numbers, into values that outlive the document; text and comments
 * between the tags are dropped. Writing adds line feeds to bring the elements back to their lines.
 * The other methods search or change the attribute list, which keeps its order.
 */
#include "Element.h"

#include <tinyxml2.h>

#include <algorithm>
#include <cstdio>

#include "Mistakes.h"
#include "core/Text.h"

namespace {

Element copyOf(const tinyxml2::XMLElement* source) {
    Element element{.kind = source->Name(), .line = source->GetLineNum()};
    for (auto attribute = source->FirstAttribute(); attribute; attribute = attribute->Next())
        element.attributes.emplace_back(attribute->Name(), attribute->Value());
    for (auto child = source->FirstChildElement(); child; child = child->NextSiblingElement())
        element.add(copyOf(child));
    return element;
}

// `line` is the line reached so far, shared by the whole recursion. An element with a smaller
// number, such as 0, gets no line feed and stays on the current line.
void write(const Element& element, std::string& xml, int& line) {
    for (; line < element.line; ++line) xml += '\n';
    xml += '<' + element.kind;
    for (auto& [name, value] : element.attributes) {
        xml += ' ' + name + "=\"";
        for (char c : value) {
            // An unescaped line feed would push later elements off their lines without `line`
            // counting it.
            if (c == '"' || c == '&' || c == '<' || c == '\n')
                xml += "&#" + std::to_string(int(c)) + ';';
            else
                xml += c;
        }
        xml += '"';
    }
    xml += '>';
    for (auto& child : element.children) write(child, xml, line);
    xml += "</" + element.kind + '>';
}

}  // namespace

Element Element::parse(std::string_view xml, Mistakes& mistakes) {
    tinyxml2::XMLDocument document;
    if (document.Parse(xml.data(), xml.size()) == tinyxml2::XML_SUCCESS && document.RootElement())
        return copyOf(document.RootElement());
    mistakes.add(document.ErrorLineNum(), std::string("no XML: ") + document.ErrorName());
    return {};
}

std::string Element::toXml() const {
    std::string xml;
    int firstLine = 1;
    write(*this, xml, firstLine);
    return xml;
}

const std::string* Element::find(std::string_view name) const {
    for (auto& attribute : attributes)
        if (attribute.first == name) return &attribute.second;
    return nullptr;
}

std::string Element::text(std::string_view name, std::string_view otherwise) const {
    auto value = find(name);
    return value ? *value : std::string(otherwise);
}

float Element::number(std::string_view name, float otherwise) const {
    auto value = find(name);
    return value ? eng::toFloat(*value) : otherwise;
}

std::vector<float> Element::numbers(std::string_view name) const {
    std::string list = text(name);
    // Pairs are flattened: "1,2 3,4" gives 1, 2, 3, 4. A missing attribute gives an empty list.
    std::ranges::replace(list, ',', ' ');
    std::vector<float> numbers;
    for (auto& word : wordsOf(list)) numbers.push_back(eng::toFloat(word));
    return numbers;
}

void Element::set(std::string_view name, std::string value) {
    auto known = std::ranges::find(attributes, name, &Attribute::first);
    if (known == attributes.end())
        attributes.emplace_back(name, std::move(value));
    else
        known->second = std::move(value);
}

void Element::remove(std::string_view name) {
    std::erase_if(attributes, [&](auto& attribute) { return attribute.first == name; });
}

std::vector<std::string> wordsOf(std::string_view text) {
    constexpr const char* kBlanks = " \t\r\n";
    std::vector<std::string> words;
    for (size_t start, end = 0; (start = text.find_first_not_of(kBlanks, end)) != text.npos;) {
        // After the last word `end` is npos: substr stops at the end of the text, and the next
        // search from there finds nothing, which ends the loop.
        end = text.find_first_of(kBlanks, start);
        words.emplace_back(text.substr(start, end - start));
    }
    return words;
}

std::string toText(double number) {
    char text[32];
    // Adding 0.0 turns -0.0 into 0.0, which would otherwise print as "-0". Seven significant
    // digits hide rounding noise: 0.1 + 0.2 gives "0.3".
    std::snprintf(text, sizeof text, "%.7g", number + 0.0);
    return text;
}
