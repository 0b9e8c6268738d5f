/*
 * Builds dimmed windows and shows them one at a time. A popup puts its dimming and a content node
 * straight into the layer, then sends later children into the content. The layer shows a popup at
 * once when it is empty, running and visible, and otherwise files it by priority. A popup that
 * leaves its parent makes the queue go on in the same call, so the next one need not wait for a
 * frame. The delegate hears of a close before the removal in closePopup, but after it in the
 * default answer to the back key.
 */
#include "components/DPopup.h"

#include <algorithm>

#include "action/Actions.h"
#include "components/DCCBReader.h"
#include "core/Log.h"
#include "scene/Director.h"
#include "ui/Menu.h"
#include "utils/DesignSize.h"

using namespace eng;

void DPopupDelegate::onPopupBack(DPopup* popup) {
    // The removal may drop the last other reference, and the popup is still handed to onPopupClose
    // afterwards.
    Ref<DPopup> hold(popup);
    popup->removeFromParent();
    onPopupClose(popup);
}

bool DPopup::init(bool animate) {
    if (!Layer::init()) return false;
    // Also on screens that are higher than the design.
    float height = std::max(kDesignSize.height, visibleHeight());
    m_dim = ColorLayer::create({0, 0, 0, 205}, {Director::shared().getWinSize().width, height});
    Layer::addChild(m_dim, 0, kNoTag);
    Ref<Node> content = Node::create();
    content->setContentSize(kDesignSize);
    content->setAnchorPoint({0.5f, 0.5f});
    content->setPosition(kDesignSize.width / 2, kDesignSize.height / 2);
    Layer::addChild(content, 0, kNoTag);
    // From here on children go into it.
    m_content = content;
    m_animate = animate;
    setPositionY(heightShortfall() / 2);
    return true;
}

void DPopup::addChild(Node* child) {
    if (m_content)
        addChild(child, 0, 0);
    else
        Layer::addChild(child);
}

void DPopup::addChild(Node* child, int zOrder, int tag) {
    if (m_content)
        m_content->addChild(child, zOrder, tag);
    else
        Layer::addChild(child, zOrder, tag);
}

void DPopup::removeAllChildrenWithCleanup(bool cleanup) {
    // Empties the content only; the dimming and the close menu are children of the layer itself
    // and stay.
    if (m_content) m_content->removeAllChildrenWithCleanup(cleanup);
}

void DPopup::removeFromParentAndCleanup(bool cleanup) {
    // A waiting popup has no parent to leave, so it must be taken from the queue here. Once it has
    // been shown, withdraw finds nothing and returns.
    if (m_queue) m_queue->withdraw(this);
    leaveQueue(this, [&] { Layer::removeFromParentAndCleanup(cleanup); });
}

void DPopup::onEnter() {
    BaseLayer::setChildrenTouchDisable(this);
    Layer::onEnter();
    if (m_delegate) m_delegate->onPopupOpen(this);
    if (m_animate) showAnimate();
}

void DPopup::closePopup() {
    Ref<DPopup> hold(this);
    if (m_delegate) m_delegate->onPopupClose(this);
    removeFromParent();
}

void DPopup::onBackKey() {
    if (!m_backKeyEnabled) return;
    if (m_delegate)
        m_delegate->onPopupBack(this);
    else
        removeFromParent();
}

void DPopup::showAnimate() {
    constexpr int kGrowthTag = 7001;
    // It may have left the scene while it was still growing.
    m_content->stopActionByTag(kGrowthTag);
    m_content->setScale(0);
    auto growth = Ease::backOut(ScaleTo::create(0.3f, 1));
    growth->setTag(kGrowthTag);
    m_content->runAction(growth);
}

void DPopup::createCloseMenu() {
    auto item = TextMenuItem::create("close", {this, &DPopup::doClosePopup});
    Size size = item->getContentSize();
    item->setPosition(kDesignSize.width - size.width, kDesignSize.height - size.height);
    m_closeItem = item;
    auto menu = Menu::create({item});
    menu->setTouchEnabled(false);
    menu->setPosition(0, 0);
    Layer::addChild(menu, 1000, kNoTag);
}

// --- layer ---

void DPopupLayer::openPopup(DPopup* popup) {
    if (!popup || lacksLayout(popup->m_content)) return;
    if (getChildrenCount() == 0 && isRunning() && isVisible()) return show(popup);
    // Finds the first popup with a higher number, so equals keep their order: with 0, 1, 1, 2
    // waiting, a new 1 goes to index 3.
    auto later = std::find_if(m_waiting.begin(), m_waiting.end(), [&](const Ref<Node>& other) {
        return static_cast<DPopup*>(other.get())->getPriority() > popup->getPriority();
    });
    popup->m_queue = this;
    wait(popup, size_t(later - m_waiting.begin()));
}

DPopup* DPopupLayer::getPopingUp() const {
    return isRunning() && isVisible() ? as<DPopup>(getChildren().last()) : nullptr;
}

void DPopupLayer::addChild(Node*, int, int) {
    assertion("plz use addNode");
}

void DPopupLayer::setVisible(bool visible) {
    DQueueLayer::setVisible(visible);
    if (!visible) return unscheduleUpdate();
    if (m_waiting.empty()) return;
    // Scheduled before update is called, because update unschedules again when it takes the last
    // waiting popup.
    scheduleUpdate();
    update(0);
}

void DPopupLayer::onEnter() {
    DQueueLayer::onEnter();
    update(0);
}
