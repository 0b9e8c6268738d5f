#include "scenes/login/Login.h"

#include "managers/TipsManager.h"

bool Login::init() {
    if (!BaseScenes::init()) return false;
    BaseTips::sharedTips()->setParent(this);
    return true;
}
