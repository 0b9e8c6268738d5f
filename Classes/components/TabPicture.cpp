/*
 * Builds the menu that carries a tab's picture and finds the picture again by following the same
 * tag twice, from the cell to the menu and from there to the item.
 */
#include "components/TabPicture.h"

using namespace eng;

namespace {

/// The menu in its cell and the picture in that menu.
constexpr int kPictureTag = 123;

}  // namespace

Menu* createTabMenu(const std::string& normal, const std::string& selected, const std::string& disabled) {
    auto picture = ImageMenuItem::create(normal, selected, disabled);
    picture->setAnchorPoint({0, 0});
    picture->setTag(kPictureTag);
    auto menu = Menu::create({picture});
    // This disables the menu alone; the item keeps its own flag, by which showTabSelected
    // recognises a disabled tab.
    menu->setEnabled(false);
    menu->setAnchorPoint({0, 0});
    menu->setTag(kPictureTag);
    return menu;
}

MenuItem* getTabPicture(Node* cell) {
    Node* menu = cell ? cell->getChildByTag(kPictureTag) : nullptr;
    return menu ? as<MenuItem>(menu->getChildByTag(kPictureTag)) : nullptr;
}

void showTabSelected(Node* cell, bool selected) {
    MenuItem* picture = getTabPicture(cell);
    if (picture && picture->isEnabled()) picture->setSelected(selected);
}
