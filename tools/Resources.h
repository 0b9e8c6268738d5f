#pragma once

#include <string>

/// Makes the files that the game reads of a folder with their readable sources, in the same places of another
/// folder. What becomes of a file depends on its kind:
///
///     tables (.txt), scripts (.lua)    enciphered; tables may be written with plain line feeds
///     .xml around a <skeleton>         the armature file of that name, see ArmatureWriter
///     .xml around <pictures>           a picture file beside it for each <picture>, drawn as shapes
///     other .xml                       a layout, compiled and enciphered, see LayoutCompiler
///     everything else                  copied
///
/// False, after a line in the log, when a source has a mistake.
bool makeResources(const std::string& source, const std::string& target);
