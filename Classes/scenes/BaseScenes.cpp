#include "scenes/BaseScenes.h"

#include "utils/SystemUtil.h"

bool BaseScenes::init() {
    if (!DRoot::init()) return false;
    setKeypadEnabled(true);
    return true;
}

void BaseScenes::keyBackClicked() {
    DRoot::keyBackClicked();
    SystemUtil::quitGame();
}
