#pragma once

#include "core/Array.h"
#include "scenes/game/BackKeyInterface.h"
#include "scenes/game/common/DetailHolder.h"
#include "scenes/game/common/gui/GradeFrames.h"
#include "scenes/game/wish/WishCell.h"

/// Lanterns are sent up for souls, best of all those of the warriors whom the player has put into his slots.
/// For a single one a light runs around the ring and stops where the soul belongs.
class Wish : public DLayer, public LayoutOwner, public WishDelegate, public BackKeyInterface {
public:
    bool init() override;
    void onEnter() override;
    void onExit() override;
    void onBackKey() override;
    void showWarriorSelectList(WarriorSelectDelegate* slot) override;

private:
    static constexpr size_t kCells = 10;

    void fetchAnew();
    void updateView();
    void updateLanterns();

    void onWishClick();
    void onWishTenClick();
    void enableWishes(bool enabled);
    void showWishRes();
    void showDrop();

    // A single result, in the order of its steps.
    void startLight(uint32_t warriorId);
    void showSingleRes();
    bool hasArrived();
    void showAnimation();
    void showOneDrop();

    /// Of `drop::Drop`s.
    Ref<eng::Array> m_drops = eng::Array::create();
    WishResult m_result;
    /// The light stands on the cell that this counts up to, around and around.
    unsigned m_light = 6;
    unsigned m_stepsLeft = 0, m_refusals = 0;
    /// What the light waits for runs here.
    Ref<Node> m_runner = Node::create();
    Ref<DetailHolder> m_picker = addDetails(this);

    Member<BitmapLabel> m_pLaternNum{this, "m_pLaternNum"};
    Member<DButton> m_pWishButton{this, "m_pWishButton"};
    Member<DButton> m_pWishTenButton{this, "m_pWishTenButton"};
    Member<Node> m_pAnimation{this, "m_pAnimation"};
    Member<WarriorGradeBg> m_pWarriorGradeBg{this, "m_pWarriorGradeBg"};
    Member<Node> m_pCenterNode{this, "m_pCenterNode"};
    Member<Node> m_pAvatorContainer{this, "m_pAvatorContainer"};
    Members<WishCell, kCells> m_pCells{this, "m_pCell", 1};
};
