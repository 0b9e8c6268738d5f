#pragma once

#include <json/value.h>

#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "core/Array.h"
#include "net/WebRequest.h"
#include "script/ScriptFunction.h"

/// Hears a server's answer: the parameters of the request and the answer itself.
using AnswerCallback = eng::Callback<void(const Json::Value& request, const Json::Value& answer)>;
/// Whether the server did what it was asked. When it did not, the player has already been told.
bool succeeded(const Json::Value& answer);

/// Percent-encodes every byte but letters, digits and "-._~/".
std::string urlEncode(std::string_view text);

/// Numbers, most of them ids.
struct IntList {
    IntList(std::vector<uint32_t> values) : values(std::move(values)) {}
    IntList(std::initializer_list<uint32_t> values) : values(values) {}
    /// The integers among the elements; none for null.
    IntList(const eng::Array* array);
    IntList(const eng::Array& array) : IntList(&array) {}

    std::vector<uint32_t> values;
};

/// The parameters of a request: `{{"mid", mid}}`, or keys and values in turn, `json_serializer() << "mid" <<
/// mid`.
class json_serializer {
public:
    struct Member {
        /// Numbers, booleans and enumerations are all sent as unsigned numbers.
        template <class T>
        requires std::is_integral_v<T> || std::is_enum_v<T> Member(const char* key, T number)
            : key(key), value(unsigned(number)) {}
        Member(const char* key, const char* text) : key(key), value(text ? text : "") {}
        Member(const char* key, std::string_view text) : key(key), value(std::string(text)) {}
        Member(const char* key, const std::string& text) : key(key), value(text) {}
        Member(const char* key, const Json::Value& value) : key(key), value(value) {}
        Member(const char* key, const IntList& list);

        const char* key;
        Json::Value value;
    };

    json_serializer() = default;
    json_serializer(std::initializer_list<Member> members);

    json_serializer& operator<<(const char* text);
    json_serializer& operator<<(const std::string& text) { return *this << text.c_str(); }
    /// Every number is sent as an unsigned one.
    json_serializer& operator<<(std::integral auto value) { return *this << Json::Value(unsigned(value)); }
    json_serializer& operator<<(const Json::Value& value);

    const Json::Value& root() const { return m_root; }
    /// "{}" when nothing was written.
    std::string toString() const;

private:
    Json::Value m_root;
    std::string m_key;
};

/// One call to a server, with what its completion needs to know. Its body is never sent: it names the request
/// ("sm") and keeps the parameters ("a").
class HttpRequest : public eng::WebRequest {
public:
    HttpRequest();

    virtual bool getAutoSaveData() const { return m_autoSaveData; }
    virtual void setAutoSaveData(bool save) { m_autoSaveData = save; }
    virtual bool getShowBusy() const { return m_showBusy; }
    virtual void setShowBusy(bool show) { m_showBusy = show; }

    /// Who hears the answer is held until the request goes.
    void setAnswer(const AnswerCallback& answer);
    const AnswerCallback& getAnswer() const { return m_selector; }
    const eng::ScriptFunction& getLuaHandler() const { return m_luaHandler; }
    void setLuaHandler(int function) { m_luaHandler = eng::ScriptFunction(function); }
    /// Counts the requests of this process from 1; a request that is sent again keeps its number.
    int getUuid() const { return m_uuid; }
    /// Tells the requests of a player who has logged out from those of the next.
    unsigned getSession() const { return m_session; }
    void setSession(unsigned session) { m_session = session; }
    /// Sent because the server has refused another one.
    bool getFollowsRefusal() const { return m_followsRefusal; }
    void setFollowsRefusal(bool follows) { m_followsRefusal = follows; }

private:
    unsigned m_session = 0;
    bool m_autoSaveData = true;
    bool m_showBusy = false;
    bool m_followsRefusal = false;
    eng::Ref<eng::Object> m_target;
    AnswerCallback m_selector;
    eng::ScriptFunction m_luaHandler;
    int m_uuid;
};
