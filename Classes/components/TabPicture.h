#pragma once

#include <string>

#include "ui/Menu.h"
#include "ui/MenuItem.h"

// What strips of tabs have in common. The cell of a tab holds a menu, which shows the tab's picture and never
// reacts itself: the strip reports the taps.

eng::Menu* createTabMenu(const std::string& normal, const std::string& selected, const std::string& disabled);

/// The item with the picture, in the cell of a tab; null when there is none.
eng::MenuItem* getTabPicture(eng::Node* cell);

/// Disabled tabs keep their look.
void showTabSelected(eng::Node* cell, bool selected);
