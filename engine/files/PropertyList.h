#pragma once

#include <string_view>

#include "core/Dictionary.h"

namespace eng {

/// Reads an XML property list whose outermost value is a dictionary; null when it is missing or damaged.
/// Plain values come as String, "1" and "0" for true and false. Works on every thread.
Ref<Dictionary> readPropertyList(std::string_view name);

}  // namespace eng
