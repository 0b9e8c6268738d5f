/*
 * Parses and writes JSON with JsonCpp and looks into the values. Both parsers go through read and
 * differ in their rules and in whether they log a failure. A JsonView only points into a value; a
 * lookup that finds nothing gives a view of the shared null, so a chain of lookups can go on. The
 * find functions return nothing for a kind that doesn't fit, and Field then supplies the default.
 */
#include "utils/Json.h"

#include <json/reader.h>
#include <json/writer.h>

#include <algorithm>
#include <memory>

#include "core/Log.h"
#include "core/Text.h"

JsonView JsonView::operator[](int index) const {
    // The kind is checked first because JsonCpp does not allow an index into an object, text or
    // number. A negative index would turn into a huge unsigned one.
    bool isElement = m_value->isArray() && index >= 0 && m_value->isValidIndex(Json::ArrayIndex(index));
    return isElement ? JsonView((*m_value)[index]) : JsonView();
}

JsonView JsonView::find(std::string_view member) const {
    auto found = m_value->isObject() ? m_value->find(member.data(), member.data() + member.size()) : nullptr;
    return found ? JsonView(*found) : JsonView();
}

std::vector<std::string> JsonView::names() const {
    return m_value->isObject() ? m_value->getMemberNames() : std::vector<std::string>();
}

std::optional<int64_t> JsonView::findInteger() const {
    if (m_value->isBool()) return m_value->asBool();
    if (m_value->isInt64()) return m_value->asInt64();
    if (m_value->isString()) return eng::findInteger(m_value->asString());
    if (!m_value->isDouble()) return {};
    // Beyond this, a double holds no 64-bit number.
    constexpr double kLimit = 9223372036854774784.0;
    double number = m_value->asDouble();
    // The limit is 2^63 - 1024, the last double before 2^63, and casting a larger one would be
    // undefined. Fractions are cut, so 2.9 gives 2 and -2.9 gives -2. NaN fails the comparison and
    // gives nothing.
    return std::abs(number) <= kLimit ? std::optional(int64_t(number)) : std::nullopt;
}

std::optional<double> JsonView::findDecimal() const {
    if (m_value->isNumeric() || m_value->isBool()) return m_value->asDouble();
    if (m_value->isString()) return eng::findDecimal(m_value->asString());
    return {};
}

std::optional<bool> JsonView::findBool() const {
    // Goes by the decimal, not the integer, so that 0.5 is true.
    if (auto number = findDecimal()) return *number != 0;
    return {};
}

std::optional<std::string> JsonView::findText() const {
    // asString would throw for an array or object and turn null into an empty text, which would
    // hide that the value is missing.
    if (!exists() || isContainer()) return {};
    return m_value->asString();
}

namespace {

bool read(const Json::CharReaderBuilder& rules, std::string_view text, Json::Value& value,
          std::string& fault) {
    // The reader throws for texts that are nested too deeply.
    try {
        std::unique_ptr<Json::CharReader> reader(rules.newCharReader());
        return reader->parse(text.data(), text.data() + text.size(), &value, &fault);
    } catch (const std::exception& error) {
        fault = error.what();
        return false;
    }
}

}  // namespace

Json::Value parseStrictJson(std::string_view text) {
    static const Json::CharReaderBuilder strict = [] {
        Json::CharReaderBuilder builder;
        // Without this, "1 abc" would be read as 1.
        builder["failIfExtra"] = true;
        builder["allowComments"] = false;
        return builder;
    }();
    Json::Value value;
    std::string fault;
    // The reader would take a zero byte for the end.
    if (text.find('\0') != text.npos || !read(strict, text, value, fault)) return {};
    return value;
}

Json::Value parseJson(std::string_view text) {
    static const Json::CharReaderBuilder lenient;
    Json::Value value;
    std::string fault;
    if (read(lenient, text, value, fault)) return value;
    // The reader's message runs over several lines; this keeps it to one in the log.
    std::replace(fault.begin(), fault.end(), '\n', ' ');
    eng::logError("not a JSON text: %s", fault.c_str());
    return {};
}

std::string writeJson(const Json::Value& value) {
    static const Json::StreamWriterBuilder compact = [] {
        Json::StreamWriterBuilder builder;
        builder["indentation"] = "";
        builder["emitUTF8"] = true;
        return builder;
    }();
    return Json::writeString(compact, value) + "\n";
}
