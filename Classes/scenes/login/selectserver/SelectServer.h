#pragma once

#include "scenes/login/selectserver/ServerListView.h"

/// The last page before the game: the account, the current server and the button that enters it.
class SelectServer : public DLayer, public LoginBackKeyInterface, public ServerDisplay, public LoginPart {
public:
    bool init() override;
    void onEnter() override;
    bool onBackKey() override;

private:
    enum Button { kAccount, kServerList, kEnter };

    void startPlatformLogin();
    void showAccount();
    void updateView();
    /// Also leads the game's requests to that server and asks it about maintenance.
    void showMyServer();
    void delayUpdateMyServer();
    void updateMyServer();

    void loginServerCallBack(Object* sender);
    void changeServerCallBack();
    void enterGameCallBack();
    void showUserCenter() { publisher()->showUserCenter(); }

    Ref<ServerListView> m_serverList;

    Member<Node> m_pMyServerContainer{this, "m_pMyServerContainer"};
    Member<Node> m_pUserNameNode{this, "m_pUserNameNode"};
    Member<Label> m_pUserName{this, "m_pUserName"};
    Member<ImageMenuItem> m_pUsernameMenuItem{this, "m_pUsernameMenuItem"};
    Member<Node> m_pUserCenterNode{this, "m_pUserCenterNode"};
    Member<MenuItem> m_pUserCenter{this, "m_pUserCenter"};
    Callbacks m_callbacks{this, {{"loginServerCallBack", &SelectServer::loginServerCallBack}}};
};
