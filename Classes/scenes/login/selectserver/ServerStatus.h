#pragma once

#include "model/platform/ServerInfo.h"
#include "scenes/game/common/Screen.h"

/// The mark of a server that is busy (1), new (2) or under maintenance (3).
class ServerStatus : public Node, public LayoutOwner {
public:
    void setStatus(uint32_t status) { showOnly(m_marks, int64_t(status) - 1); }

private:
    Members<Node, 3> m_marks{this, {"m_pFireStatus", "m_pNewStatus", "m_pMaintainStatus"}};
};

/// For an owner whose layout shows a server's number, name and mark.
class ServerDisplay : public LayoutOwner {
protected:
    void showServer(const platform::ServerInfo* server) {
        setLabel(m_pServerId, tr("Server%d", server->getSID()));
        setLabel(m_pServerName, server->getName());
        m_pStatus->setStatus(server->getStatus());
    }

private:
    Member<Label> m_pServerId{this, "m_pServerId"};
    Member<Label> m_pServerName{this, "m_pServerName"};
    Member<ServerStatus> m_pStatus{this, "m_pStatus"};
};
