/*
 * Builds what a request carries: percent-encoded text, parameters as a JSON object, and the
 * request's own number and listener. The serializer collects members in a JSON value, either from
 * a list or by streaming keys and values in turn, and toString turns them into text.
 */
#include "network/HttpRequest.h"

#include "core/Values.h"
#include "utils/Json.h"

bool succeeded(const Json::Value& answer) {
    return JsonView(answer)["code"] == "0000";
}

std::string urlEncode(std::string_view text) {
    constexpr std::string_view kept = "-._~/";
    constexpr char digits[] = "0123456789ABCDEF";
    std::string encoded;
    encoded.reserve(text.size() * 3);
    for (char c : text) {
        bool isPlain = (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
        // A space (0x20) becomes "%20", and a two-byte letter C3 A9 becomes "%C3%A9". The cast to
        // uint8_t below matters where char is signed: a negative value shifted right would give a
        // negative index.
        if (isPlain || kept.find(c) != kept.npos)
            encoded += c;
        else
            encoded += {'%', digits[uint8_t(c) >> 4], digits[c & 15]};
    }
    return encoded;
}

IntList::IntList(const eng::Array* array) {
    if (!array) return;
    for (auto number : array->each<eng::Integer>())
        if (number) values.push_back(number->getUnsigned());
}

json_serializer::Member::Member(const char* key, const IntList& list) : key(key), value(Json::arrayValue) {
    for (uint32_t number : list.values) value.append(number);
}

json_serializer::json_serializer(std::initializer_list<Member> members) {
    for (const Member& member : members) m_root[member.key] = member.value;
}

json_serializer& json_serializer::operator<<(const char* text) {
    if (!text) text = "";
    // Text is a value while a key is waiting, otherwise it becomes the next key.
    if (!m_key.empty()) return *this << Json::Value(text);
    m_key = text;
    return *this;
}

json_serializer& json_serializer::operator<<(const Json::Value& value) {
    m_root[m_key] = value;
    m_key.clear();
    return *this;
}

std::string json_serializer::toString() const {
    return m_root.isNull() ? "{}" : writeJson(m_root);
}

HttpRequest::HttpRequest() {
    static int count = 0;
    m_uuid = ++count;
}

void HttpRequest::setAnswer(const AnswerCallback& answer) {
    m_selector = answer;
    // The counted reference keeps the listener alive as long as this request holds it.
    m_target = answer.target();
}
