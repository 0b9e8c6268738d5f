#pragma once

#include <string>

#include "core/Array.h"
#include "java/Plugin.h"

/// Tells the whole game how a request ended: "shared msg suc", or "invite msg suc" with the plug-in's
/// message.
class MyShareResultListener : public eng::Object, public eng::ShareListener {
public:
    /// Only the first result after a request counts.
    void expectResult() { m_isPending = true; }
    void onShareResult(int code, const std::string& message) override;

private:
    bool m_isPending = false;
};

/// The bridge to the social networks on which the player can share. Each is named by its plug-in.
class ShareManager : public eng::Object {
public:
    static ShareManager* sharedShareManager();
    static void purgeShareManager();
    ~ShareManager() override;
    bool init();

    /// The `share::ShareInfo` of each network whose plug-in is there.
    eng::Array* getTargets() const { return m_targets; }

    /// Lets the player choose the network.
    void share(const std::string& text, const std::string& link);
    void doShare(const std::string& name, const std::string& text, const std::string& link);
    void doShareWithParam(const std::string& name, const std::string& text, const std::string& link,
                          const std::string& otherKey, const std::string& title);
    void doInvite(const std::string& name, const std::string& text, const std::string& link);
    std::string getInvitedFriendsId(const std::string& name, const std::string& = {});

private:
    using Request = void (eng::SharePlugin::*)(const eng::TextMap&);
    void send(const std::string& name, Request request, const eng::TextMap& content);

    eng::Ref<eng::Array> m_targets;
    eng::Ref<MyShareResultListener> m_listener = eng::make<MyShareResultListener>();
};
