/*
 * Lets prepare run init until it has succeeded once; m_loading stops nested calls.
 */
#include "model/Model.h"

bool Model::init() {
    if (!Notification::init()) return false;
    m_inited = true;
    postNotification("init model");
    return true;
}

void Model::prepare() {
    if (getInited() || m_loading) return;
    m_loading = true;
    init();
    m_loading = false;
}
