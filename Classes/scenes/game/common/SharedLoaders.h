#pragma once

#include <string_view>

#include "layout/LoaderLibrary.h"

namespace eng {
class Data;
class Node;
}  // namespace eng

/// A fresh library for the layouts of the game's screens: the toolkit's widgets and those that screens share.
eng::LoaderLibrary* sharedLoaders();

/// Builds a layout in a screen, a popup or a cell, which gets its named nodes and buttons. False when there
/// is no such layout: `if (!addLayout(this, "SN_ui/ccb/mail/mail")) return false;`.
bool addLayout(eng::Node* owner, std::string_view file);
/// The same for the cells of a list, which share what `DCCBReader::load` gives.
bool addLayout(eng::Node* owner, const eng::Data* layout);
