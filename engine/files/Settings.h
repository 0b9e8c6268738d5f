#pragma once

#include <map>
#include <string>
#include <string_view>

namespace eng {

/// Small values that survive restarts, kept in one file of the writable path; main thread only. What is set
/// reaches the file with the next frame, or at once with `flush`.
class Settings {
public:
    static Settings& shared();

    bool getBool(std::string_view key, bool standard = false);
    int getInt(std::string_view key, int standard = 0);
    float getFloat(std::string_view key, float standard = 0);
    std::string getText(std::string_view key, std::string_view standard = "");

    void setBool(std::string_view key, bool value);
    void setInt(std::string_view key, int value);
    void setFloat(std::string_view key, float value);
    void setText(std::string_view key, std::string_view value);

    void flush();
    /// Writes what is new and gives the memory back; the next use reads the file again.
    void purge();

private:
    const std::string* find(std::string_view key);
    void load();

    /// Empty until the file was read.
    std::string m_path;
    std::map<std::string, std::string, std::less<>> m_values;
    bool m_changed = false;
};

}  // namespace eng
