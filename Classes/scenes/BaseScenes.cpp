#include "scenes/BaseScenes.h"

#include "components/DMessageBox.h"
#include "managers/GameManager.h"
#include "managers/TipsManager.h"
#include "network/BusyLayer.h"
#include "network/HttpClient.h"
#include "utils/SystemUtil.h"

namespace {
enum ZOrder { kMessageBoxes = 1000, kBusy };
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

void BaseScenes::takeOverlays() {
    if (!m_messageBoxes) {
        m_messageBoxes = eng::Node::create();
        addChild(m_messageBoxes, kMessageBoxes);
    }
    DMessageBox::setContainer(m_messageBoxes);
    BaseTips::sharedTips()->setParent(this);
    if (BusyLayer* busy = GameManager::sharedGameManager()->getHttpClient()->getBusyLayer()) {
        busy->removeFromParentAndCleanup(false);
        addChild(busy, kBusy);
    }
}
