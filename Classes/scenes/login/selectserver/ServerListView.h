#pragma once

#include "scenes/login/LoginParts.h"
#include "scenes/login/selectserver/ServerStatus.h"

/// One server of a list. Its touch menu carries the server.
class ServerCell : public Node, public ServerDisplay {
public:
    void setServerInfo(platform::ServerInfo* server);
    MenuItem* getTouchMenu() const { return m_pTouchMenu; }

private:
    Member<MenuItem> m_pTouchMenu{this, "m_pTouchMenu"};
};

/// A row of two servers.
class ServerListCell : public TableCell, public LayoutOwner {
public:
    static constexpr unsigned kServers = 2;

    bool init() override;
    void showRow(const eng::Array* servers, unsigned row, const eng::SenderCallback& onSelect);

private:
    Members<ServerCell, kServers> m_pServerCells{this, "m_pServerCell", 0};
};

/// All servers, and those on which the account has played.
class ServerListView : public DLayer, public LayoutOwner, public LoginPart {
public:
    bool init() override;
    void onEnter() override;

private:
    using Servers = eng::Array* (PlatformModel::*)() const;
    DList* addServers(Node* host, Servers servers);
    void updateView();
    void selectCallBack(Object* sender);
    void closeCallBack() { removeFromParentAndCleanup(false); }

    Ref<DList> m_allServers, m_myServers;

    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<Node> m_pContainer2{this, "m_pContainer2"};
    Callbacks m_callbacks{this, {{"closeCallBack", &ServerListView::closeCallBack}}};
};
