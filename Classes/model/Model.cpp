#include "model/Model.h"

bool Model::init() {
    if (!Notification::init()) return false;
    m_inited = true;
    postNotification("init model");
    return true;
}
