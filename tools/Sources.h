#pragma once

#include <filesystem>
#include <map>
#include <optional>
#include <set>
#include <string>

class Kit;

/// The files that one source gives, by their paths in the resources.
using MadeFiles = std::map<std::filesystem::path, std::string>;

/// What becomes of a source depends on its kind:
///
///     tables (.txt), scripts (.lua)    enciphered; tables may be written with plain line feeds
///     .xml around a <skeleton>         the armature file of that name, see ArmatureWriter
///     .xml around <resources>          beside it, each <picture>, <font>, <animation>, <sound> and <layout>
///     .xml around <pictures>           the same
///     other .xml                       a layout, compiled and enciphered, see LayoutCompiler
///     everything else                  copied
///
/// `asked` gets the names of the kit that the result depends on. A mistake gives nothing and a line in the
/// log.
std::optional<MadeFiles> makeFiles(const std::filesystem::path& path, const std::string& content,
                                   const Kit& kit, std::set<std::string>& asked);
