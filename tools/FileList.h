#pragma once

#include <filesystem>
#include <set>
#include <string>

/// The place of the list in the resources.
inline constexpr const char* kFileList = "platform/version.txt.brova";

/// The enciphered table by which the game finds what an update has changed: path, MD5 and size of each of the
/// folder's `files`. Only those are read that are `changed` or missing from the folder's present list.
std::string makeFileList(const std::filesystem::path& folder, const std::set<std::string>& files,
                         const std::set<std::string>& changed);
