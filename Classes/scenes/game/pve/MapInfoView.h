#pragma once

#include "components/DEffectNode.h"
#include "model/pve/MapInfo.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/pve/PveDelegate.h"
#include "scenes/game/pve/RewardItemBox.h"

/// One map: its scene, its boss, how far the player has walked, and the button that takes the next step. When
/// today's explorations are used up it gives way to the list of maps.
class MapInfoView : public DLayer, public LayoutOwner {
public:
    ~MapInfoView() override;
    bool init() override;
    void onEnter() override;
    void onExit() override;

    void setDelegate(PveDelegate* delegate) { m_delegate = delegate; }
    pve::MapInfo* getMapInfo() const { return m_map; }
    pve::ChapterInfo* getChapterInfo() const { return m_chapter; }
    /// Also notes in the model that this map is the one to come back to.
    void setMapInfo(pve::MapInfo* map);
    void updateView();

    /// What the latest step has brought. Its panel stays until the next step.
    void showResult();
    void hideResult();

    /// Gets each line of a story, and shows none.
    void playDialog(const pve::MapDialogInfo*) {}
    /// While set, the view stays though no explorations are left.
    bool getisShowingDialog() const { return m_isShowingDialog; }
    void setisShowingDialog(bool showing) { m_isShowingDialog = showing; }

private:
    static constexpr uint32_t kPoints = 5;

    void binding();
    void unbinding();
    void onMapInfoUpdated();
    void showAwards();
    void showPresAdd();
    void AdjustExplorePoint();
    void showBattleIfNeeded();

    void onTouchExplore();
    void displayExploreAnimation();
    void exploreEnd(Object*);
    void onTouchArrow();
    void onTouchItem1();
    void touchElite();
    void callBackWonder();

    WeakRef<PveDelegate> m_delegate;
    Ref<pve::MapInfo> m_map;
    Ref<pve::ChapterInfo> m_chapter;
    bool m_isShowingDialog = false;
    Ref<DEffectLayer> m_effects;
    /// What the walk measures the scene's place from.
    Point m_basePosition;
    float m_baseScale = 1;

    Member<Node> m_pIconContainer{this, "m_pIconContainer"};
    Member<Node> m_pExplorerEffect{this, "m_pExplorerEffect"};
    Member<Label> m_pTTFDes{this, "m_pTTFDes"};
    Member<RichLabelTTF> m_pSuggestLevel{this, "m_pSuggestLevel"};
    Member<Node> m_pNodeHead{this, "m_pNodeHead"};
    Member<Node> m_pNodeViewOrEvade{this, "m_pNodeViewOrEvade"};

    /// Disabled once passed, selected where the player stands.
    Members<MenuItem, kPoints> m_pBtnProgress{this, "m_pBtnProgress", 0};
    /// Selected while they lie ahead.
    Members<MenuItem, kPoints - 1> m_pBtnPaths{this, "m_pBtnPath", 0};
    Member<Node> m_pNodeExplore{this, "m_pNodeExplore"};
    Member<Node> m_pNodeFight{this, "m_pNodeFight"};
    Member<Node> m_pNodeGot{this, "m_pNodeGot"};
    Member<BitmapLabel> m_pBMFCoins{this, "m_pBMFCoins"};
    Member<BitmapLabel> m_pBMFExp{this, "m_pBMFExp"};
    Member<UIAnimate> m_pAnimateResult{this, "m_pAnimateResult"};

    Member<RewardItemBox> m_pBoxPlan{this, "m_pBoxPlan"};
    Member<BitmapLabel> m_pLblPlan{this, "m_pLblPlan"};
    Member<Node> m_pButtonAnimationSW{this, "m_pButtonAnimationSW"};
    Member<MenuItem> m_pBtnPve{this, "m_pBtnPve"};
    Member<MenuItem> m_pBtnElite{this, "m_pBtnElite"};
    Member<MenuItem> m_pBtnWonder{this, "m_pBtnWonder?"};
    Callbacks m_callbacks{
        this,
        {{"onTouchArrow", &MapInfoView::onTouchArrow}, {"onTouchExplore", &MapInfoView::onTouchExplore}}};
};
