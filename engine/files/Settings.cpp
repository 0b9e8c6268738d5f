/*
 * Keeps the entries in m_values and mirrors them to one file. The first find loads the file, and a
 * non-empty m_path marks that as done. Setters end in setText, which marks a change and queues a
 * flush; flush writes all entries anew.
 */
#include "files/Settings.h"

#include <zlib.h>

#include <algorithm>
#include <charconv>
#include <cstdio>

#include "core/Log.h"
#include "core/MainThread.h"
#include "core/Text.h"
#include "files/Files.h"

namespace eng {

namespace {

// The file: a line with the checksum of all that follows, then two lines for each entry, key and value, in
// which "\n" stands for a line feed and "\\" for a backslash.
constexpr size_t kChecksumLine = 9;

std::string checksumLine(std::string_view text) {
    // Eight hexadecimal digits, the line feed and the closing zero.
    char line[kChecksumLine + 1];
    auto sum = crc32_z(0, reinterpret_cast<const Bytef*>(text.data()), text.size());
    std::snprintf(line, sizeof line, "%08x\n", unsigned(sum));
    return line;
}

void appendLine(std::string& out, std::string_view text) {
    for (char c : text) {
        if (c == '\n')
            out += "\\n";
        else if (c == '\\')
            out += "\\\\";
        else
            out += c;
    }
    out += '\n';
}

std::string takeLine(std::string_view& text) {
    std::string line;
    size_t at = 0;
    for (; at < text.size() && text[at] != '\n'; ++at) {
        // Undoes appendLine: a backslash followed by n becomes a line feed, and before another
        // character it gives that character. A lone backslash at the very end is kept.
        bool escaped = text[at] == '\\' && at + 1 < text.size();
        if (escaped) ++at;
        line += escaped && text[at] == 'n' ? '\n' : text[at];
    }
    text.remove_prefix(std::min(at + 1, text.size()));
    return line;
}

}  // namespace

Settings& Settings::shared() {
    static Settings settings;
    return settings;
}

void Settings::load() {
    m_path = Files::shared().writablePath() + "settings";
    // m_path is already set, so a missing or damaged file is not looked for again at each access.
    if (!Files::shared().exists(m_path)) return;
    std::string file = Files::shared().readText(m_path);
    // substr throws when the start lies behind the end, as it would in a file shorter than nine
    // bytes.
    std::string_view entries = std::string_view(file).substr(std::min(kChecksumLine, file.size()));
    if (!file.starts_with(checksumLine(entries))) {
        logError("settings are damaged and start anew: %s", m_path.c_str());
        return;
    }
    while (!entries.empty()) {
        std::string key = takeLine(entries);
        m_values[key] = takeLine(entries);
    }
}

const std::string* Settings::find(std::string_view key) {
    if (m_path.empty()) load();
    auto found = m_values.find(key);
    return found == m_values.end() ? nullptr : &found->second;
}

bool Settings::getBool(std::string_view key, bool standard) {
    auto value = find(key);
    return value ? toBool(*value) : standard;
}

int Settings::getInt(std::string_view key, int standard) {
    auto value = find(key);
    // The standard stands in for a missing key only; a stored text that is no number gives 0.
    return value ? int(toInteger(*value)) : standard;
}

float Settings::getFloat(std::string_view key, float standard) {
    auto value = find(key);
    return value ? toFloat(*value) : standard;
}

std::string Settings::getText(std::string_view key, std::string_view standard) {
    auto value = find(key);
    return value ? *value : std::string(standard);
}

void Settings::setBool(std::string_view key, bool value) {
    setText(key, value ? "true" : "false");
}

void Settings::setInt(std::string_view key, int value) {
    setText(key, std::to_string(value));
}

void Settings::setFloat(std::string_view key, float value) {
    char text[32];
    // Writes the shortest digits that identify the float, "0.1" for 0.1f, whatever the locale. No
    // zero is added, hence the length below.
    auto end = std::to_chars(text, text + sizeof text, value).ptr;
    setText(key, {text, size_t(end - text)});
}

void Settings::setText(std::string_view key, std::string_view value) {
    // find also loads the file first. Without that, flush would replace the stored entries with
    // the new one alone.
    if (auto old = find(key); old && *old == value) return;
    m_values.insert_or_assign(std::string(key), std::string(value));
    m_changed = true;
    // After several changes in a row the first flush writes them all, and the others find
    // m_changed false.
    runOnMainThread([] { shared().flush(); });
}

void Settings::flush() {
    if (!m_changed) return;
    std::string entries;
    for (auto& [key, value] : m_values) {
        appendLine(entries, key);
        appendLine(entries, value);
    }
    // After a failed write the mark stays, so that a later flush tries again.
    m_changed = !Files::shared().writeFile(m_path, checksumLine(entries) + entries);
}

void Settings::purge() {
    flush();
    // The write has failed and the memory holds the only copy of the changes, so it is kept.
    if (m_changed) return;
    m_values.clear();
    m_path.clear();
}

}  // namespace eng
