#pragma once

#include <string>
#include <string_view>

// Passwords and tokens are kept in protected form only: enciphered and sealed with a key of this device.

std::string protectText(std::string_view plain);
/// Gives nothing for a text that was changed or comes from another device.
std::string revealText(std::string_view protectedText);
