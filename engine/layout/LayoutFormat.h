#pragma once

#include <cstdint>
#include <string_view>

namespace eng::layout {

// What the reader and the compiler of layouts share; FORMAT.md describes the file.

inline constexpr std::string_view kMagic = "LAY";
inline constexpr uint8_t kVersion = 1;

/// What a property's value is; each kind has its own call in the loaders.
enum class Kind : uint8_t {
    Text,
    String,
    Font,
    Float,
    ScaledFloat,
    Integer,
    IntegerLabeled,
    Point,
    Size,
    Color,
    Byte,
    Check,
    BlendFunc,
    SpriteFrame,
    LayoutFile,
    MenuCallback,
    ControlCallback,
};

/// How a value goes on from one key of a timeline to the next.
enum class Easing : uint8_t { Linear, Hold, In, Out, InOut, BackOut };

// Flags of a file.
/// Scripts get its named members and callbacks.
inline constexpr uint8_t kScriptControlled = 1;
/// Its names belong to its own root in place of the owner of the reading.
inline constexpr uint8_t kNamesForRoot = 2;

}  // namespace eng::layout
