#pragma once

#include <tinyxml2.h>

#include <cstdint>
#include <span>
#include <string>

namespace sp {

/// Reads an armature file: a picture with two compressed documents appended, the skeleton and the texture
/// atlas. The skeleton comes with the atlas as its last section, and is empty when its block is damaged.
/// Returns the picture's bytes. The path only serves the log.
std::span<const uint8_t> readArmatureFile(std::span<const uint8_t> file, tinyxml2::XMLDocument& skeleton,
                                          const std::string& path);

}  // namespace sp
