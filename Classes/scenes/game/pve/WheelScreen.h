#pragma once

#include <functional>

#include "components/SNWheelView.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/pve/PveDelegate.h"
#include "scenes/game/pve/RewardItemBox.h"
#include "scenes/game/pve/WheelCell.h"

class PveModel;

/// The base of the campaign's four lists, which share one layout. The rows stand on a wheel, the newest
/// first, and the row in its centre is the chosen one.
class WheelScreen : public DLayer,
                    public LayoutOwner,
                    public eng::TableViewDataSource,
                    public SNWheelViewDelegate {
public:
    bool init() override;
    void setDelegate(PveDelegate* delegate) { m_pDelegate = delegate; }
    PveDelegate* getDelegate() const { return m_pDelegate; }
    /// Brings a row into the centre at once. Positions count from the last row, which is 1.
    virtual void rotateTo(int position);
    /// The text of the activity's countdowns.
    static std::string daysAndTime(uint32_t seconds);

    Size cellSizeForTable(TableView*) override { return {574, kRowHeight}; }
    TableCell* tableCellAtIndex(TableView*, unsigned index) final;

    void SNWheelViewTouched(SNWheelView*) override;
    void SNWheelViewCenterIdxChanged(SNWheelView*, unsigned index) override;
    void SNWheelViewStartWheeling(SNWheelView*, unsigned index) override;
    void SNWheelViewStopWheeling(SNWheelView*, unsigned index) override;
    void SNWheelViewBouncePercent(SNWheelView*, float percent) override;

protected:
    static constexpr float kRowHeight = 64;
    static constexpr float kExitTime = 0.2f;
    /// What slides in and out waits this far from its place.
    static constexpr Point kAside{640, 0};
    static constexpr int kLayoutOrder = 2;

    static PveModel* model();
    /// The row at the index, showing its record: `m_wheel->reuseOrCreate<Row>(this)` gives one.
    virtual WheelCell* rowAt(unsigned index) = 0;
    unsigned rowCount() { return numberOfCellsInTableView(m_wheel); }
    void rotateToNewest() { m_wheel->setContentOffset(m_wheel->minContainerOffset()); }

    /// Marks the tab of this screen.
    static void showAsCurrent(MenuItem* tab);
    static void putAside(Node* node);
    static void slideBack(Node* node, float seconds);
    static void slideIn(Node* node, float seconds);
    /// Moves a part of the layout out of the way while the screen leaves.
    static void slideAway(Node* node, Point to);
    /// Slides the rows out and then asks the root, if there is one, for the next view.
    void leave(std::function<void(PveDelegate&)> next);
    /// Leaves for the maps of a chapter, unless that is locked.
    void leaveForChapter(uint32_t cid);

    WeakRef<PveDelegate> m_pDelegate;
    Ref<SNWheelView> m_wheel;
    /// Where the highlight stands in the centre row.
    Point m_highlightPlace{290, 65};

    Member<Node> m_pNodeContainer{this, "m_pNodeContainer"};
    Member<Node> m_pNodeWheel{this, "m_pNodeWheel"};
    Member<Node> m_pNodeBg{this, "m_pNodeBg"};
    Member<Node> m_pNodeDraggingDown{this, "m_pNodeDraggingDown"};
    Member<Node> m_pNodeDraggingUp{this, "m_pNodeDraggingUp"};
    Member<MenuItem> m_pBtnPve{this, "m_pBtnPve"};
    Member<MenuItem> m_pBtnElite{this, "m_pBtnElite"};
    Member<Node> m_pNodeBack{this, "m_pNodeBack"};
    Member<Node> m_pNodeFame{this, "m_pNodeFame"};
    Member<BitmapLabel> m_pLblPlan{this, "m_pLblPlan"};
    Member<RewardItemBox> m_pBoxPlan{this, "m_pBoxPlan"};
    Member<Node> m_pNodeAllStar{this, "m_pNodeAllStar"};
    Member<Node> m_pNodeDrop{this, "m_pNodeDrop"};
    Member<Node> m_pCoinTip{this, "m_pCoinTip"};
    Member<MenuItem> m_pBtnRush{this, "m_pBtnRush"};
    Member<BitmapLabel> m_RushTimeT{this, "m_RushTimeT"};

private:
    void showRowState(WheelCell* row, unsigned index);
    void showRowStates();
    void addArmatureToCell(WheelCell* row);

    void onTouchEquip(Object* sender);
    void touchElite();
    void callBackWonder();

    Ref<sp::Armature> m_highlight;
    bool m_isTouching = false, m_isWheeling = false;
    /// How far the wheel was pulled past an end, in the direction of the latest pull.
    float m_farthestPull = 0;

    Member<Node> m_pNodeRotation{this, "m_pNodeRotation"};
    Member<MenuItem> m_pBtnWonder{this, "m_pBtnWonder?"};
};
