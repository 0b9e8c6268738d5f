#include "scenes/login/Login.h"

void Login::onEnter() {
    takeOverlays();
    BaseScenes::onEnter();
}
