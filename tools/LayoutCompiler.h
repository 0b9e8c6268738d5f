#pragma once

#include <optional>
#include <string>
#include <string_view>

/// Turns the source of a layout into the file that the game reads; engine/layout/FORMAT.md describes both. A
/// mistake gives nothing and a line in the log: "menu.xml:12: no number: 1o".
std::optional<std::string> compileLayout(std::string_view source, std::string_view fileName);
