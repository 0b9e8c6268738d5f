#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "Element.h"

/// Makes an armature file of a readable source; empty, with a line in the log, when the source is no XML. The
/// source is the skeleton document that the game reads, with one more section, the pictures as shapes:
///
///     <skeleton name="ring" frameRate="24">
///       <pictures>
///         <picture name="ring_dot" width="16" height="16" pX="8" pY="8">
///           <shape points="8,8" radius="7" color="0x40c0ff"/>
///         </picture>
///       </pictures>
///       <armatures> … </armatures>
///       <animations> … </animations>
///     </skeleton>
///
/// Loaded files share the names of their pictures, and the first of a name counts: begin them with the
/// file's.
std::vector<uint8_t> writeArmature(const std::string& source);
std::vector<uint8_t> writeArmature(Element skeleton, Mistakes& mistakes);

/// Puts the parts of an armature file together.
std::vector<uint8_t> joinArmature(std::span<const uint8_t> picture, std::string_view skeleton,
                                  std::string_view atlas);
