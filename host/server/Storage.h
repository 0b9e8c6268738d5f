#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

/// The files of the servers.
namespace storage {

std::optional<std::string> read(const std::filesystem::path& file);
/// Whenever the process ends, the old or the new content is there. Makes the folder when it is missing.
bool replace(const std::filesystem::path& file, std::string_view content);
/// The file of that name in the folder; none for a name that leads out of it.
std::optional<std::filesystem::path> inside(const std::filesystem::path& folder, std::string_view name);

}  // namespace storage
