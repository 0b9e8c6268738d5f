#pragma once

#include "model/force/ForceInfo.h"
#include "scenes/game/BackKeyInterface.h"
#include "scenes/game/common/DetailHolder.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/common/gui/ItemBox.h"
#include "scenes/game/force/ForceTalent.h"
#include "scenes/game/match/MatchPlay.h"
#include "scenes/game/warrior/WarriorSelectDelegate.h"

/// The contest of the factions. In the hour before a fight the player sends a warrior and bets on a side;
/// then he can watch the fight, and an hour later he sees who has won.
class ForceView : public DLayer, public LayoutOwner, public BackKeyInterface, public WarriorSelectDelegate {
public:
    bool init() override;
    void onEnter() override;
    void onBackKey() override;
    void setSelectedWarrior(warrior::WarriorCurInfo* warrior) override;
    void setSelectedWarriorMore(eng::Array*, uint8_t) override {}

private:
    // --- the clock ---
    void onDownTime();
    void askForMatch();

    // --- what is shown ---
    void FreshView();
    void updateVsInfo();
    void updateBet();
    void updateTalent();
    void showWarrior(uint32_t warriorId);

    // --- the player's warrior ---
    void onIconClick();
    void showWarriorSelectList();
    void onHeroChange(const Json::Value&, const Json::Value& answer);
    void onTalentClick();

    // --- the bet ---
    void chooseSide(Force::Side side);
    void onBetLeft() { chooseSide(Force::kSideLeft); }
    void onBetRight() { chooseSide(Force::kSideRight); }
    void onSend();
    void onSpendCall(MessageType answer, DMessageBox*);
    void onBetCallBack(const Json::Value&, const Json::Value& answer);

    void onLook();
    void onShowForm();
    void showInstruction() { showIf(m_pBookPopup, true); }
    void hideBook() { showIf(m_pBookPopup, false); }

    Force::Side m_betSide = Force::kSideNone;
    Ref<warrior::WarriorCurInfo> m_selectedWarrior;
    Ref<DetailHolder> m_popups;
    Ref<ForceTalent> m_talentView;

    // Both sides, the left one first.
    Members<MatchPlay, 2> m_pPlays{this, "m_pPlay", 1};
    Members<BitmapLabel, 2> m_pServerTTFs{this, "m_pServerTTF", 1};
    Members<Node, 2> m_pWins{this, "m_pWin", 1};
    Members<Node, 2> m_pBeteds{this, "m_pBeted", 1};
    /// The one that is disabled is chosen.
    Members<DButton, 2> m_pBetBtns{this, {"m_pBetLeftBtn", "m_pBetRightBtn"}};
    Members<Node, 2> m_pBetTxts{this, {"m_pBetLeftTxt", "m_pBetRightTxt"}};
    /// Shown while neither side has a head.
    Member<Node> m_pNpc{this, "m_pNpc"};

    // What belongs to the phases.
    Member<Node> m_pMain{this, "m_pMain"};
    Member<Node> m_pNoMatch{this, "m_pNoMatch"};
    Member<Node> m_pTimeBox{this, "m_pTimeBox"};
    Member<Node> m_pFormBox{this, "m_pFormBox"};
    Member<Node> m_pLookBox{this, "m_pLookBox"};
    Member<Node> m_pBetBtnBox{this, "m_pBetBtnBox"};
    Member<Node> m_pSendBox{this, "m_pSendBox"};
    Member<Node> m_pAddBox{this, "m_pAddBox"};
    Member<Node> m_pBetAdd{this, "m_pBetAdd"};
    Member<Node> m_pBet{this, "m_pBet"};
    Member<Node> m_pBetWin{this, "m_pBetWin"};
    Member<Node> m_pBetLose{this, "m_pBetLose"};

    Member<Label> m_pTime{this, "m_pTime"};
    Member<ItemBox> m_pHeroBox{this, "m_pHeroBox"};
    /// What the contest favours, what the player's warrior adds of it, and the most that one can add.
    Member<Label> m_pBetAddTxt{this, "m_pBetAddTxt"};
    Member<Label> m_pAddTxt{this, "m_pAddTxt"};
    Member<Label> m_pAddMax{this, "m_pAddMax"};

    Member<DButton> m_pFormBtn{this, "m_pFormBtn"};
    Member<DButton> m_pSendBtn{this, "m_pSendBtn"};
    Member<ImageMenuItem> m_pLookBtn{this, "m_pLookBtn"};
    Member<ImageMenuItem> m_pTalentBtn{this, "m_pTalentBtn"};
    Member<ImageMenuItem> m_pInstructionButton{this, "m_pInstructionButton"};
    Member<Node> m_pBookPopup{this, "m_pBookPopup"};
    Member<DButton> m_pConfirmButton{this, "m_pConfirmButton"};
};
