#pragma once

#include "core/Dictionary.h"
#include "java/Plugin.h"
#include "scene/Node.h"

/// The game does not care what becomes of an advertisement.
class MyAdsListener : public eng::Object, public eng::AdsListener {
public:
    void onAdsResult(int, const std::string&) override {}
};

/// Shows the advertisements of the publisher's services, when the game server allows them.
class AdsManager : public eng::Object {
public:
    static AdsManager* sharedAdsManager();
    static void purgeAdsManager();
    ~AdsManager() override;
    bool init();

    virtual bool getEnableAd() const { return m_enableAd; }
    virtual void setEnableAd(bool enable) { m_enableAd = enable; }
    /// With 0 seconds they stay until `hideAds`.
    void showAds(float seconds);
    void hideAds();
    /// Calls the method of that name on every plug-in, whether advertisements are allowed or not.
    void callFuncWithParam(const char* method, const eng::Plugin::Parameters& parameters = {});

private:
    /// Held, because this bridge outlives the models, which end at each logout.
    eng::Ref<eng::Dictionary> m_plugins;
    eng::Ref<MyAdsListener> m_listener = eng::Ref<MyAdsListener>::adopt(new MyAdsListener);
    bool m_enableAd = false;
    bool m_isShowing = false;
    /// Belongs to no scene, so that the time runs on when scenes change.
    eng::Ref<eng::Node> m_timer;
};
