/*
 * Lets one finger at a time choose among the menu's items. A touch that begins on an item starts
 * tracking, moves change the selection, and release activates the item selected last. Ending,
 * cancelling and leaving the scene all go through stopTracking, which makes the menu ready for
 * another touch.
 */
#include "ui/Menu.h"

#include "ui/MenuItem.h"

namespace eng {

Menu* Menu::create(std::initializer_list<MenuItem*> items) {
    Menu* menu = eng::create<Menu>();
    for (MenuItem* item : items) menu->addChild(item);
    return menu;
}

MenuItem* Menu::itemForTouch(Touch* touch) {
    sortAllChildren();
    // Runs from the last child to the first, so the later of two overlapping items wins; hidden or
    // disabled ones let the touch through.
    for (size_t i = getChildren().count(); i-- > 0;) {
        auto item = as<MenuItem>(getChildren().at(i));
        if (item && item->isVisible() && item->isEnabled() && item->isHit(touch->getLocation())) return item;
    }
    return nullptr;
}

void Menu::selectItem(MenuItem* item) {
    if (item == m_selected) return;
    Ref<MenuItem> before = m_selected;
    m_selected = item;
    if (before) before->setSelected(false);
    if (item) item->setSelected(true);
}

bool Menu::onTouchBegan(Touch* touch, Event*) {
    if (m_state != State::Waiting || !m_enabled || !isSeen()) return false;
    MenuItem* item = itemForTouch(touch);
    if (!item) return false;
    m_state = State::Tracking;
    selectItem(item);
    return true;
}

void Menu::onTouchMoved(Touch* touch, Event*) {
    if (m_state == State::Tracking) selectItem(itemForTouch(touch));
}

void Menu::stopTracking() {
    if (m_state != State::Tracking) return;
    m_state = State::Waiting;
    selectItem(nullptr);
}

void Menu::onTouchEnded(Touch*, Event*) {
    // Taken before stopTracking, which clears the selection.
    Ref<MenuItem> item = m_state == State::Tracking ? m_selected : nullptr;
    stopTracking();
    // It may have left the menu or been hidden while the finger was down.
    if (item && item->getParent() == this && item->isSeen()) item->activate();
}

void Menu::onTouchCancelled(Touch*, Event*) {
    stopTracking();
}

void Menu::onExit() {
    stopTracking();
    Layer::onExit();
}

}  // namespace eng
