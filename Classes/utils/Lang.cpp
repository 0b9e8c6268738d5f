/*
 * Keeps one table of localised texts, read from a CSV file on first use, and answers look-ups by
 * key. The file name and the instance are separate: a name set later is read only once the
 * instance has been purged and is asked for again. Both look-ups go through sharedLang and find,
 * and a missing key falls back to its own text.
 */
#include "utils/Lang.h"

#include "core/EventCenter.h"
#include "core/Log.h"
#include "core/Shared.h"
#include "core/Text.h"
#include "core/Values.h"
#include "utils/CSVDecoder.h"

namespace {

constexpr size_t kLongestText = 102'399;

eng::StaticRef<Lang> instance;
std::string langFile;

/// An unknown key is its own text.
std::string unknown(std::string key) {
    if (!key.empty()) eng::logWarning("no text for the key %s", key.c_str());
    return key;
}

}  // namespace

Lang* Lang::sharedLang() {
    // The table may refer to texts while it is read: it finds this instance.
    return eng::obtain(instance, [](Lang* lang) { lang->loadFile(langFile); });
}

void Lang::purgeLang() {
    instance = nullptr;
}

void Lang::setLangFile(std::string_view table) {
    langFile = table;
}

std::string Lang::getLocalString(const std::string& key) {
    auto text = sharedLang()->find(key);
    if (!text) return unknown(key);
    // Copied before the post, because a listener that purges the table would leave the pointer
    // dangling.
    std::string result = *text;
    eng::ReleasePool pool;
    eng::EventCenter::shared().post("find_local_string", eng::String::create(key));
    return result;
}

std::string Lang::getLocalStringWithoutNoti(std::string_view key) {
    auto text = sharedLang()->find(key);
    return text ? *text : unknown(std::string(key));
}

void Lang::loadFile(std::string_view table) {
    eng::ReleasePool pool;
    parseLocal(*CSVDecoder::create(table));
}

void Lang::parseLocal(const CSVDecoder& table) {
    for (auto& row : table.getData()) {
        // The cell holds a backslash and an n as two characters; together they become one line
        // break.
        std::string text = eng::replaceAll(eng::replaceAll(row[1], "\\n", "\n"), "\\x20", " ");
        // When a key occurs twice, the later row wins.
        m_texts.insert_or_assign(row[0], std::move(text));
    }
}

const std::string* Lang::find(std::string_view key) const {
    auto found = m_texts.find(key);
    return found == m_texts.end() ? nullptr : &found->second;
}

std::string Lang::shorten(std::string text) {
    text.resize(eng::cut(text, kLongestText).size());
    return text;
}
