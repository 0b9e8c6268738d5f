/*
 * Passes requests to show and hide advertisements to the plug-ins that the platform model lists.
 * The instance is built on first access, and init then gives each plug-in its key and the shared
 * listener. A timed showAds leads to hideAds through m_timer, and destruction hides, detaches and
 * unloads the plug-ins.
 */
#include "managers/AdsManager.h"

#include <cfloat>
#include <cmath>

#include "action/Actions.h"
#include "core/Shared.h"
#include "managers/PluginList.h"
#include "model/platform/PlatformModel.h"

using namespace eng;

namespace {
StaticRef<AdsManager> s_adsManager;
}

AdsManager* AdsManager::sharedAdsManager() {
    return obtain(s_adsManager, &AdsManager::init);
}

void AdsManager::purgeAdsManager() {
    s_adsManager = nullptr;
}

bool AdsManager::init() {
    m_plugins = platformModel()->getDictForAds();
    forEachPlugin<AdsPlugin>(m_plugins, [&](AdsPlugin& plugin, const std::string& key) {
        plugin.setDeveloperInfo({{"AppID", key}});
        plugin.setAdsListener(m_listener);
    });
    if (m_timer) m_timer->stopAllActions();
    m_timer = Node::create();
    // No scene will enter this node, so it is entered by hand.
    m_timer->onEnter();
    return true;
}

AdsManager::~AdsManager() {
    forEachPlugin<AdsPlugin>(m_plugins, [](AdsPlugin& plugin) {
        plugin.hideAds({});
        plugin.setAdsListener(nullptr);
        Plugin::unload(plugin.getName());
    });
    if (m_timer) m_timer->stopAllActions();
}

void AdsManager::showAds(float seconds) {
    if (!m_enableAd || m_isShowing) return;
    forEachPlugin<AdsPlugin>(m_plugins, [](AdsPlugin& plugin) { plugin.showAds({}, 0); });
    // 0 sets the flag, which blocks further calls until hideAds; 5 leaves it unset and hides after
    // five seconds.
    if (std::abs(seconds) < FLT_EPSILON)
        m_isShowing = true;
    else
        m_timer->runAction(
            Sequence::create({Delay::create(seconds), Call::create(this, &AdsManager::hideAds)}));
}

void AdsManager::hideAds() {
    m_isShowing = false;
    forEachPlugin<AdsPlugin>(m_plugins, [](AdsPlugin& plugin) { plugin.hideAds({}); });
    // Drops a pending timed hide, which could otherwise cut a later showing short.
    m_timer->stopAllActions();
}

void AdsManager::callFuncWithParam(const char* method, const Plugin::Parameters& parameters) {
    forEachPlugin<AdsPlugin>(m_plugins, [&](AdsPlugin& plugin) { plugin.call(method, parameters); });
}
