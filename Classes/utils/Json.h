#pragma once

#include <json/value.h>

#include <string>
#include <string_view>
#include <vector>

#include "utils/Field.h"

/// Reads a JSON value that may hold anything, see Field. What is missing, at any depth, is an empty view:
///
///     m_name = answer["data"]["user"]["name"];
///     for (JsonView item : answer["data"]["items"]) add(item);
///
/// Numbers and booleans read as each other and as texts, and a text as the number that it begins with: some
/// servers send all their numbers that way. The value must outlive the view.
class JsonView : public Field<JsonView> {
public:
    JsonView() : JsonView(Json::Value::nullSingleton()) {}
    JsonView(const Json::Value& value) : m_value(&value) {}
    JsonView(Json::Value&&) = delete;

    JsonView operator[](const char* member) const { return find(member); }
    JsonView operator[](const std::string& member) const { return find(member); }
    JsonView operator[](int index) const;

    /// False for null and for what is missing.
    bool exists() const { return !m_value->isNull(); }
    bool has(std::string_view member) const { return find(member).exists(); }
    /// The number of elements or members.
    size_t size() const { return isContainer() ? m_value->size() : 0; }
    bool empty() const { return size() == 0; }
    /// The names of the members in ascending order.
    std::vector<std::string> names() const;
    bool operator==(std::string_view text) const { return this->text() == text; }
    const Json::Value& json() const { return *m_value; }

    /// Walks the elements, or the values of the members.
    class Iterator {
    public:
        Iterator(Json::Value::const_iterator at) : m_at(at) {}
        JsonView operator*() const { return *m_at; }
        Iterator& operator++() {
            ++m_at;
            return *this;
        }
        bool operator!=(const Iterator& other) const { return m_at != other.m_at; }

    private:
        Json::Value::const_iterator m_at;
    };
    Iterator begin() const { return m_value->begin(); }
    Iterator end() const { return m_value->end(); }

    std::optional<int64_t> findInteger() const;
    std::optional<double> findDecimal() const;
    std::optional<bool> findBool() const;
    std::optional<std::string> findText() const;

private:
    JsonView find(std::string_view member) const;
    bool isContainer() const { return m_value->isArray() || m_value->isObject(); }

    const Json::Value* m_value;
};

/// The value that a text stands for; null, with a line in the log, when it is no JSON.
Json::Value parseJson(std::string_view text);
/// For bytes that may as well be something else: null, without a word, unless all of them are one JSON value.
Json::Value parseStrictJson(std::string_view text);
/// The compact text of a value, with a line feed at its end.
std::string writeJson(const Json::Value& value);
