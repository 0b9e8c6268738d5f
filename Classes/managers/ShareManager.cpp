/*
 * Connects the game with the sharing plug-ins, which are looked up by name. init sets up the
 * plug-in of each configured network and keeps the networks whose plug-in loads for the popup that
 * share opens. Sharing and inviting go through send, which arms the common listener before it
 * calls the plug-in. The answer comes back to that listener, which turns it into a message to the
 * game or a tip.
 */
#include "managers/ShareManager.h"

#include "core/Log.h"
#include "core/Shared.h"
#include "core/Values.h"
#include "managers/DataManager.h"
#include "managers/Shortcuts.h"
#include "model/share/ShareModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/account/ShareAward.h"

using namespace eng;
using share::ShareInfo;

namespace {

// The codes of success, 0 and 1; onShareResult takes any other as a failure.
enum ShareResult { kShared, kInvited };

StaticRef<ShareManager> s_shareManager;

}  // namespace

ShareManager* ShareManager::sharedShareManager() {
    return obtain(s_shareManager, &ShareManager::init);
}

void ShareManager::purgeShareManager() {
    s_shareManager = nullptr;
}

bool ShareManager::init() {
    log("ShareManager::init");
    m_targets = Array::create();
    Array* configured = models()->getShareModel()->getArrayForShare();
    log("ShareManager::init array size = %d", int(configured->count()));
    for (auto target : configured->each<ShareInfo>()) {
        auto plugin = Plugin::load<SharePlugin>(target->getKey());
        log("ShareManager::init %s", target->getKey().c_str());
        // A network without its plug-in stays out of m_targets, so the popup of share is not given
        // it and the destructor has nothing to unload for it.
        if (!plugin) {
            log("ShareManager::init NULL %s", target->getKey().c_str());
            continue;
        }
        plugin->setDeveloperInfo({{"AppID", target->getAppKey()}, {"ShareURL", target->getShareUrl()}});
        plugin->setResultListener(m_listener);
        m_targets->add(target);
    }
    return true;
}

ShareManager::~ShareManager() {
    for (auto target : m_targets->each<ShareInfo>()) {
        // The listener is held by this manager, so the plug-in has to let go of it before the
        // manager is gone.
        if (auto plugin = Plugin::load<SharePlugin>(target->getKey())) plugin->setResultListener(nullptr);
        Plugin::unload(target->getKey());
    }
}

void ShareManager::send(const std::string& name, Request request, const TextMap& content) {
    // Raised before the call, so that a result given during the request itself counts as well.
    m_listener->expectResult();
    if (auto plugin = Plugin::load<SharePlugin>(name)) (plugin->*request)(content);
}

void ShareManager::share(const std::string& text, const std::string& link) {
    game()->openPopup(ShareAward::create(text, link, m_targets));
}

void ShareManager::doShare(const std::string& name, const std::string& text, const std::string& link) {
    send(name, &SharePlugin::share, {{"SharedText", text}, {"SharedURL", link}});
}

void ShareManager::doShareWithParam(const std::string& name, const std::string& text, const std::string& link,
                                    const std::string& otherKey, const std::string& title) {
    log("ShareManager::doShareWithParam 11:30");
    log("ShareManager::doShareWithParam otherKey = %s", otherKey.c_str());
    log("ShareManager::doShareWithParam SharedText = %s", text.c_str());
    log("ShareManager::doShareWithParam sharedTitle = %s", title.c_str());
    send(name, &SharePlugin::share,
         {{"SharedText", text}, {"SharedURL", link}, {"otherKey", otherKey}, {"sharedTitle", title}});
}

void ShareManager::doInvite(const std::string& name, const std::string& text, const std::string& link) {
    send(name, &SharePlugin::invite, {{"SharedText", text}, {"SharedURL", link}});
}

std::string ShareManager::getInvitedFriendsId(const std::string& name, const std::string&) {
    // Answered at once, without the listener; an absent plug-in gives an empty string.
    auto plugin = Plugin::load<SharePlugin>(name);
    return plugin ? plugin->getInvitedFriends() : "";
}

void MyShareResultListener::onShareResult(int code, const std::string& message) {
    log("MyShareResultListener::onShareResult %d , %s", code, message.c_str());
    // The flag falls with the first result, so code 0 reported twice for one request posts "shared
    // msg suc" only once.
    if (!std::exchange(m_isPending, false)) return;
    if (code == kShared) return postToGame("shared msg suc");
    if (code == kInvited) return postToGame("invite msg suc", String::create(message));
    log("share failed:%s,%d", message.c_str(), code);
    tip("ShareFailed!");
}
