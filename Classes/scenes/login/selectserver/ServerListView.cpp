/*
 * Fills the server page with two lists, one of all servers and one of the account's own. Rows read
 * their servers from the platform model, whose notices make both lists reload. A tapped server
 * travels as the user object of its touch menu to selectCallBack, which hands it to the login
 * scene and closes the page.
 */
#include "scenes/login/selectserver/ServerListView.h"

using platform::ServerInfo;

namespace {

bool addServerLayout(Node* owner, const char* layout) {
    return addLayout(owner, layout,
                     {loaderOf<ServerCell>("ServerCell"), loaderOf<ServerStatus>("ServerStatus")});
}

}  // namespace

void ServerCell::setServerInfo(ServerInfo* server) {
    showServer(server);
    m_pTouchMenu->setUserObject(server);
}

bool ServerListCell::init() {
    return TableCell::init() && addServerLayout(this, "SN_ui/ccb/sn_denglu/SN_denglu_xuanfu");
}

void ServerListCell::showRow(const eng::Array* servers, unsigned row, const eng::SenderCallback& onSelect) {
    for (unsigned index = row * kServers; const auto& cell : m_pServerCells) {
        // With 5 servers, row 2 asks for indexes 4 and 5; there is no sixth server, so the second
        // cell is hidden and skipped.
        ServerInfo* server = servers->at<ServerInfo>(index++);
        showIf(cell, server);
        if (!server) continue;
        cell->setServerInfo(server);
        whenTapped(cell->getTouchMenu(), onSelect);
    }
}

bool ServerListView::init() {
    if (!DLayer::init() || !addServerLayout(this, "SN_ui/ccb/sn_denglu/SN_serverlist")) return false;
    m_allServers = addServers(m_pContainer, &PlatformModel::getServerList);
    m_myServers = addServers(m_pContainer2, &PlatformModel::getMyServerList);
    return true;
}

DList* ServerListView::addServers(Node* host, Servers servers) {
    // Asks the model again on each call, so a reload works on the list that the model has by then.
    auto list = [servers] { return (platformModel()->*servers)(); };
    // Rounds up: 5 servers take 3 rows, 4 take 2.
    return addList<ServerListCell>(
        host, {400, 60}, [list] { return (list()->count() + 1) / ServerListCell::kServers; },
        [this, list](ServerListCell* cell, unsigned row) {
            cell->showRow(list(), row, {this, &ServerListView::selectCallBack});
        });
}

void ServerListView::onEnter() {
    DLayer::onEnter();
    platformModel()->syncMyServerList();
    platformModel()->observeOnScene(this, &ServerListView::updateView, "on get my server list",
                                    "on get server list");
}

void ServerListView::updateView() {
    m_allServers->reloadData();
    m_myServers->reloadData();
}

void ServerListView::selectCallBack(Object* sender) {
    auto server = eng::as<ServerInfo>(eng::as<Node>(sender)->getUserObject());
    // Such a server is not selected: the list is refreshed and the page stays open.
    if (server->isUnderMaintenance()) {
        platformModel()->refreshServerList();
        return tip("$weihutips");
    }
    if (LoginDelegate* scene = getDelegate()) scene->selectServer(server);
    closeCallBack();
}
