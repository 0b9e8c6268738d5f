/*
 * Keeps one shared maintenance page, which opens its web view on entering a scene and gives up the
 * shared reference on closing.
 */
#include "scenes/login/systemmaintain/SystemMaintain.h"

#include "core/Shared.h"
#include "model/platform/PlatformModel.h"

namespace {

eng::StaticRef<SystemMaintain> s_notice;

}  // namespace

SystemMaintain* SystemMaintain::sharedSystemMaintain() {
    return eng::obtain(s_notice, &SystemMaintain::init);
}

void SystemMaintain::purgeSystemMaintain() {
    s_notice = nullptr;
}

bool SystemMaintain::init() {
    if (!Layer::init() || !addLayout(this, "ui/ccb/system/SystemMaintain")) return false;
    whenTapped(m_pCloseButton, this, &SystemMaintain::close);
    return true;
}

void SystemMaintain::onEnter() {
    Layer::onEnter();
    if (m_pContainer) m_webView->showWebView(platformModel()->getMaintainURL(), m_pContainer);
}

void SystemMaintain::close() {
    // Purging drops the shared reference; without this one the page could be destroyed before
    // removeFromParent runs.
    Ref<SystemMaintain> hold(this);
    purgeSystemMaintain();
    removeFromParent();
}
