#pragma once

#include <map>
#include <string>
#include <string_view>

#include "core/Format.h"
#include "core/Ref.h"

/// The localised texts. An unknown key is its own text, so that it can be seen on the screen:
///
///     label->setString(Lang::getLocalString("BuyTimes", times));
class Lang : public eng::Object {
public:
    static Lang* sharedLang();
    /// The texts are read again on the next use.
    static void purgeLang();
    /// Takes effect with the next reading.
    static void setLangFile(std::string_view table);

    /// Fills the placeholders of the text with the arguments; "%%" stands for "%". Tells the sound manager,
    /// which may speak the text.
    template <class... Args>
    static std::string getLocalString(const char* key, const Args&... args) {
        return shorten(eng::format(getLocalString(std::string(key ? key : "")), args...));
    }
    template <class First, class... Rest>
    static std::string getLocalString(const std::string& key, const First& first, const Rest&... rest) {
        return getLocalString(key.c_str(), first, rest...);
    }
    /// The text as it is.
    static std::string getLocalString(const std::string& key);
    /// The text as it is, and nobody is told.
    static std::string getLocalStringWithoutNoti(std::string_view key);

private:
    void loadFile(std::string_view table);
    void parseLocal(const class CSVDecoder& table);
    const std::string* find(std::string_view key) const;
    static std::string shorten(std::string text);

    std::map<std::string, std::string, std::less<>> m_texts;
};
