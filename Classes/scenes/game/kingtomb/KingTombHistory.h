#pragma once

#include "core/Array.h"
#include "model/kingtomb/KingTombInfo.h"
#include "scenes/game/common/Screen.h"

/// A reward for having assisted, which the player still has to take.
class KingTombAssistBonusCell : public TableCell, public LayoutOwner {
public:
    bool init() override;
    void setAssistBonusInfo(kingTomb::AssistBonusInfo* bonus);

private:
    void receiveCallBack();

    Ref<kingTomb::AssistBonusInfo> m_bonus;
    Member<Label> m_pContent{this, "m_pContent"};
    Member<MenuItem> m_pBtnAdd{this, "m_pBtnAdd"};
};

/// What the player has won from another player, or lost.
class KingTombLogCell : public TableCell, public LayoutOwner {
public:
    bool init() override;
    void setLogInfo(kingTomb::LogInfo* entry);

private:
    Member<Label> m_pContent{this, "m_pContent"};
};

/// The rewards for assisting members of the guild, and the log of the player's own tombs.
class KingTombHistory : public DPopup, public LayoutOwner {
public:
    bool init() override;
    void onEnter() override;

private:
    void rewardCallBack() { showTab(true); }
    void logCallBack() { showTab(false); }
    void showTab(bool ofBonuses);
    void markSeen();
    void updateReward();
    void updateLog();
    void receiveCallBack();

    Ref<eng::Array> m_bonuses = eng::Array::create(), m_entries = eng::Array::create();
    Ref<DTableView> m_bonusList, m_logList;

    Member<MenuItem> m_pBtnReward{this, "m_pBtnReward"};
    Member<MenuItem> m_pBtnLog{this, "m_pBtnLog"};
    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<Node> m_pBtnNodeReward{this, "m_pBtnNodeReward"};
    Member<Node> m_pBtnNodeLog{this, "m_pBtnNodeLog"};
    Member<DButton> m_pBtnReceive{this, "m_pBtnReceive"};
    Member<DButton> m_pBtnCancel{this, "m_pBtnCancel"};
    Member<DButton> m_pBtnCancel1{this, "m_pBtnCancel1"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
};
