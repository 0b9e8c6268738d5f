/*
 * Turns the XML tree into nested dictionaries, arrays and strings. readValue picks the reader by
 * the element's name, and the readers for dict and array call it again for their contents. One
 * unreadable value makes its container null, and so on up to the root, so a caller gets the whole
 * list or nothing.
 */
#include "files/PropertyList.h"

#include <tinyxml2.h>

#include "core/Array.h"
#include "core/Log.h"
#include "core/Values.h"
#include "files/Files.h"

namespace eng {

namespace {

using tinyxml2::XMLElement;

// Nothing here is released automatically: the pool of a worker would still hold what already belongs to the
// main thread.
template <class T, class... Args>
Ref<T> fresh(Args&&... args) {
    return Ref<T>::adopt(new T(std::forward<Args>(args)...));
}

std::string_view nameOf(const XMLElement* element) {
    return element->Name();
}

std::string textOf(const XMLElement* element) {
    const char* text = element->GetText();
    // GetText gives null for an element without text, such as an empty string element; that is a
    // valid value and not damage.
    return text ? text : "";
}

Ref<Object> readValue(const XMLElement* element);

Ref<Dictionary> readDictionary(const XMLElement* element) {
    auto dictionary = fresh<Dictionary>();
    // Children come in pairs of key and value, so each round moves on by two elements. A key
    // without a value, or another element in a key's place, ends the reading with null.
    for (auto key = element->FirstChildElement(); key;) {
        auto value = key->NextSiblingElement();
        Ref<Object> object = value && nameOf(key) == "key" ? readValue(value) : nullptr;
        if (!object) return {};
        dictionary->set(textOf(key), object);
        key = value->NextSiblingElement();
    }
    return dictionary;
}

Ref<Array> readArray(const XMLElement* element) {
    auto array = fresh<Array>();
    for (auto item = element->FirstChildElement(); item; item = item->NextSiblingElement()) {
        Ref<Object> object = readValue(item);
        if (!object) return {};
        array->add(object);
    }
    return array;
}

/// Null for what no property list holds.
Ref<Object> readValue(const XMLElement* element) {
    std::string_view kind = nameOf(element);
    if (kind == "dict") return readDictionary(element);
    if (kind == "array") return readArray(element);
    if (kind == "true") return fresh<String>("1");
    if (kind == "false") return fresh<String>("0");
    // The text is kept as written: numbers are not parsed and data is not decoded here.
    for (auto plain : {"string", "integer", "real", "date", "data"})
        if (kind == plain) return fresh<String>(textOf(element));
    return {};
}

}  // namespace

Ref<Dictionary> readPropertyList(std::string_view name) {
    std::string text = Files::shared().readText(name);
    // Returns without the message below, since readText itself reports what it could not read.
    if (text.empty()) return {};
    tinyxml2::XMLDocument document;
    document.Parse(text.data(), text.size());
    auto root = document.Error() ? nullptr : document.FirstChildElement("plist");
    auto content = root ? root->FirstChildElement("dict") : nullptr;
    Ref<Dictionary> dictionary = content ? readDictionary(content) : nullptr;
    if (!dictionary) logError("damaged property list: %.*s", int(name.size()), name.data());
    return dictionary;
}

}  // namespace eng
