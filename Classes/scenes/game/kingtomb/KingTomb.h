#pragma once

#include <array>

#include "components/DSlideView.h"
#include "model/kingtomb/KingTombInfo.h"
#include "scenes/game/Features.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/common/gui/ItemBox.h"
#include "scenes/game/guild/GuildDelegates.h"
#include "scenes/game/kingtomb/KingTombDelegate.h"
#include "scenes/game/kingtomb/KingTombMine.h"

/// The player's six places for tombs, side by side on a map. Below it stands all about the tomb of the chosen
/// one: it is searched for, won in a fight, works for the player and is emptied.
class KingTomb : public DLayer,
                 public LayoutOwner,
                 public eng::TableViewDelegate,
                 public KingTombDelegate,
                 public BattleResultView {
public:
    bool init() override;
    void onEnter() override;
    void onExit() override;
    bool showsBattleResult() const override { return m_tapCatcher->isVisible(); }
    void setDelegate(GuildKingTombDelegate* delegate) { m_delegate = delegate; }

    void openFightPanel() override;
    void openGuildListPanel(unsigned index) override;
    void scrollViewDidScroll(eng::ScrollView* map) override;

private:
    static constexpr unsigned kPlaces = 6;

    // --- the chosen place: KingTomb.cpp ---
    void syncTombs();
    kingTomb::kingTombInfo* chosenTomb() const;
    void pageCallBack(Object* sender);
    void choose(unsigned page);
    void updateView();
    void showPlaceMark();
    void onSecond(float);
    void upDataAimView();
    void upDataBtnView();
    void showPlace();
    void showTomb(const kingTomb::kingTombInfo* tomb);
    void showTimeLeft(const kingTomb::kingTombInfo* tomb);
    void upDataItemView(const kingTomb::kingTombInfo* tomb);
    void upDataOutPutView(const kingTomb::kingTombInfo* tomb);
    void setOutPutNumBmTf(const kingTomb::kingTombInfo* tomb, uint32_t amount);
    void upDataSpeedNumView(const kingTomb::kingTombBaseInfo* work);
    void upDataSpeedBtnView(const kingTomb::kingTombInfo* tomb);
    void showLeftovers(const kingTomb::kingTombInfo* tomb);
    void upDataViewIsNone();

    // --- what its buttons do: KingTombDeeds.cpp ---
    void bindButtons();
    void searchBtnCallBack();
    bool isSearching() const { return m_pAnimate->isVisible(); }
    void playSearch();
    void animationComplete();
    void animationOver();
    void requestFailed();
    void speedUpBtnCallBack();
    void onConfirm(MessageType answer, DMessageBox* box);
    void getRewordBtnCallBack();
    void fightBtnCallBack();
    void hideCallBack();
    void ruleBtnCallBack();
    void historyBtnCallBack();
    void rankBtnCallBack();

    WeakRef<GuildKingTombDelegate> m_delegate;
    Ref<DSlideView> m_map;
    std::array<Ref<KingTombMine>, kPlaces> m_pages;
    /// Takes the tap that ends a fight's result.
    Ref<Node> m_tapCatcher;
    /// From 1 on.
    unsigned m_place = 1;
    /// Of the tomb's work, as last drawn.
    uint32_t m_minutesLeft = 0;
    /// The map is being dragged to another place.
    bool m_isDragged = false;
    /// A search waits for its answer.
    bool m_isWaiting = false;

    // --- the map ---
    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<Node> m_pKingTombBack{this, "m_pKingTombBack"};
    Member<Node> m_pKingTombFore{this, "m_pKingTombFore"};
    Members<ImageMenuItem, kPlaces> m_pD{this, "m_pD", 0};
    Member<DButton> m_pRuleBtn{this, "m_pRuleBtn"};
    Member<DButton> m_pHistoryBtn{this, "m_pHistoryBtn"};
    Member<DButton> m_pRankBtn{this, "m_pRankBtn"};

    // --- a place to search: the first row of an empty one, the second of one with a tomb ---
    Member<Node> m_pVip{this, "m_pVip"};
    Member<BitmapLabel> m_pVipBmTf{this, "m_pVipBmTf"};
    Member<Node> m_BtnStateFriest{this, "m_BtnStateFriest"};
    Member<Node> m_BtnState{this, "m_BtnState"};
    Members<DButton, 2> m_searchButtons{this, {"m_pSearchButtonFirst", "m_pSearchButton"}};
    Members<BitmapLabel, 2> m_freeFinds{this, {"m_pNumBMTf1", "m_pNumBMTf"}};
    Members<Node, 2> m_pFont_free{this, "m_pFont_free", 1};
    Members<BitmapLabel, 2> m_pYuanBMFindTf{this, "m_pYuanBMFindTf", 1};
    Members<Node, 2> m_pFindYuan{this, "m_pFindYuan", 1};

    // --- its tomb ---
    Member<Node> m_pInfos{this, "m_pInfos"};
    Member<RichLabelTTF> m_pAwardName{this, "m_pAwardName"};
    Member<BitmapLabel> m_pTimeBmTf{this, "m_pTimeBmTf"};
    Member<Node> m_punOpenTip{this, "m_punOpenTip"};
    Member<Node> m_pDoneTip{this, "m_pDoneTip"};
    Member<Node> m_pIsOkImg{this, "m_pIsOkImg"};
    Member<Node> m_pSnatch{this, "m_pSnatch"};
    Member<DButton> m_pQiangButton{this, "m_pQiangButton"};
    Member<Node> m_pSpeedUp{this, "m_pSpeedUp"};
    Member<DButton> m_pSpeedUpBtn{this, "m_pSpeedUpBtn"};
    Member<BitmapLabel> m_pYuanBMTf{this, "m_pYuanBMTf"};
    Member<Node> m_pSpeedYuan{this, "m_pSpeedYuan"};
    Member<Node> m_pFisish{this, "m_pFisish"};
    Member<DButton> m_pCompleteBtn{this, "m_pCompleteBtn"};

    // --- what the tomb has made; `m_fightItemImg` says that a win takes it from another player ---
    Member<Node> m_pReward{this, "m_pReward"};
    Member<Node> p_pOutPut{this, "p_pOutPut"};
    Member<Node> m_fightItemImg{this, "m_fightItemImg"};
    Member<Node> m_pBoxNodeLeft{this, "m_pBoxNodeLeft"};
    Member<ItemBox> m_pItemIconLeft{this, "m_pItemIconLeft"};
    Member<Node> m_pBoxNodeRight{this, "m_pBoxNodeRight"};
    Member<ItemBox> m_pItemIcon{this, "m_pItemIcon"};
    Member<Node> m_pRightSpeedNode{this, "m_pRightSpeedNode"};
    Member<BitmapLabel> m_pSpeedNumBmTf{this, "m_pSpeedNumBmTf"};
    Member<BitmapLabel> m_pItemSpeed{this, "m_pItemSpeed"};

    // --- effects ---
    Member<UIAnimate> m_pAnimate{this, "m_pAnimate"};
    Members<UIAnimate, 2> m_results{this, {"m_pDefeatAim", "m_pSuccessAim"}};
    Callbacks m_callbacks{this, {{"pageCallBack", &KingTomb::pageCallBack}}};
};
