#pragma once

#include <string>

/// Enciphers every table (.txt), script (.lua) and layout (.ccbi) of a folder tree into the same places of
/// another one, under the names that the game opens. Tables may be written with plain line feeds.
bool encipherFolder(const std::string& source, const std::string& target);
