/*
 * Gives a scene its back key and its layers for message boxes, tips and the busy overlay. The
 * layers are made once, at the first `takeOverlays`; later calls only bring the shared parts back
 * to them.
 */
#include "scenes/BaseScenes.h"

#include "components/DMessageBox.h"
#include "managers/TipsManager.h"
#include "network/BusyLayer.h"
#include "network/HttpClient.h"
#include "utils/SystemUtil.h"

namespace {
// The busy layer lies above the tips, and both above message boxes at their default order of 66.
enum ZOrder { kTips = 70, kBusy = 80 };
}

bool BaseScenes::init() {
    if (!DRoot::init()) return false;
    setKeypadEnabled(true);
    return true;
}

void BaseScenes::keyBackClicked() {
    DRoot::keyBackClicked();
    SystemUtil::quitGame();
}

eng::Node* BaseScenes::addOverlay(int zOrder) {
    auto overlay = eng::Node::create();
    overlay->setContentSize(getContentSize());
    return addCentered(overlay, zOrder);
}

void BaseScenes::takeOverlays(int messageBoxOrder) {
    if (!m_messageBoxes) {
        m_messageBoxes = addOverlay(messageBoxOrder);
        m_tips = addOverlay(kTips);
        // On a wide screen, too, the tips stand in its middle.
        m_tips->setContentSize(kDesignSize);
        m_busy = addOverlay(kBusy);
    }
    DMessageBox::setContainer(m_messageBoxes);
    BaseTips::sharedTips()->setParent(m_tips);
    if (BusyLayer* busy = gameServer()->getBusyLayer()) {
        // A node has only one parent, so it leaves the former one first; without cleanup its
        // running actions go on.
        busy->removeFromParentAndCleanup(false);
        m_busy->addChild(busy);
    }
}

bool BaseScenes::hasOverlays() const {
    // False again once another scene has made its own layer the container.
    return m_messageBoxes && DMessageBox::getContainer() == m_messageBoxes;
}
