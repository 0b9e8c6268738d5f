/*
 * Switches between the guide, the gift codes and the way home. navCallBack() takes the tapped
 * tab's tag, marks the tab and puts the matching page into m_pContainer. The guide's web page lies
 * over the game, so it is opened and removed as StrategyView enters and leaves the scene.
 */
#include "scenes/game/strategy/Strategy.h"

#include "model/platform/PlatformModel.h"
#include "scenes/game/Game.h"

namespace {

// The values are the tags of the menu's items in the layout and must stay equal to them.
enum Tab : int { kGuide = 1, kGiftCodes, kHome };

}  // namespace

// --- the guide ---

void StrategyView::onEnter() {
    DLayer::onEnter();
    m_page->showWebView(platformModel()->getConfig().getPqtrvURL(), m_container);
}

void StrategyView::onExit() {
    DLayer::onExit();
    m_page->removeWebView();
}

// --- gift codes ---

bool StrategyExchange::init() {
    if (!DLayer::init() || !addLayout(this, "ui/ccb/strategy/strategyInput")) return false;
    m_field = GiftCodeField::addTo(m_pContainer, {0, 0, 0});
    whenTapped(m_pSubmitButton, m_field.get(), &GiftCodeField::submit);
    return true;
}

// --- the page ---

bool Strategy::init() {
    if (!DLayer::init() || !addLayout(this, "ui/ccb/strategy/strategy")) return false;
    // Opens the guide as if its tab had been tapped, so the tab is marked as well.
    navCallBack(m_pMenu->getChildByTag(kGuide));
    return true;
}

void Strategy::onEnter() {
    DLayer::onEnter();
    postToGame("strategy show");
}

void Strategy::onExit() {
    postToGame("strategy hide");
    DLayer::onExit();
}

void Strategy::navCallBack(Object* sender) {
    // The chosen tab is disabled, so it cannot be tapped twice; the one before becomes usable
    // again.
    enableIf(m_selected, true);
    m_selected = eng::as<MenuItem>(sender);
    enableIf(m_selected, false);
    switch (tagOf(sender)) {
        case kGuide:
            return showStrategyView();
        case kGiftCodes:
            return showStrategyExchange();
        case kHome:
            return game()->NavigateTo(navigation::kNavHome);
    }
}

void Strategy::showStrategyView() {
    // The container must be known before the page enters the scene, because onEnter() places the
    // web page by it.
    createOnce(m_guide)->setContainer(m_pWebContainer);
    fill(m_pContainer, m_guide);
}

void Strategy::showStrategyExchange() {
    fill(m_pContainer, createOnce(m_exchange));
}
