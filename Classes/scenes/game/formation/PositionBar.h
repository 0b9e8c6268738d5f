#pragma once

#include "scenes/game/common/Screen.h"
#include "scenes/game/common/gui/WarriorHeads.h"
#include "scenes/game/formation/FormationViewDelegate.h"

enum WarriorBoxState : uint32_t {
    kWarriorBoxLocked,
    kWarriorBoxEmpty,
    kWarriorBoxOccupied,
    /// Empty, and not to be filled by whoever looks at it.
    kWarriorBoxReadOnly
};

/// A place in the bar over a line-up: a warrior's head, a lock, or the way to another page.
class PositionCell : public TableCell, public LayoutOwner {
public:
    bool init() override;

    void setWarriorBoxState(WarriorBoxState state);
    void setUnLockInfo(unsigned level) { setLabel(m_pUnlockLevel, level); }
    void setLock(bool isLocked);
    void setHighlight(bool isHighlighted);
    // The marks of the ways to other pages. Such a cell has no lock and invites nobody.
    void showPartner(bool shown) { showMark(m_pParterIcon, shown); }
    void showMatrix(bool shown) { showMark(m_pMatrixIcon, shown); }
    void showSword(bool shown) { showMark(m_pSwordIcon, shown); }

protected:
    const Member<WarriorHeadSmall>& head() const { return m_pWarrior; }
    void showFrame(int grade, bool isReborn);

private:
    void showMark(Node* mark, bool shown);
    void updateTapItem();

    Member<WarriorHeadSmall> m_pWarrior{this, "m_pWarrior"};
    Member<WarriorHeadGradeBg> m_pWarriorHeadGradeBg{this, "m_pWarriorHeadGradeBg"};
    Member<Node> m_pUnlock{this, "m_pUnlock"};
    Member<BitmapLabel> m_pUnlockLevel{this, "m_pUnlockLevel"};
    Member<Sprite> m_pHighLight{this, "m_pHighLight"};
    Member<Node> m_pSoundItem{this, "m_pSoundItem"};
    Member<Node> m_pParterIcon{this, "m_pParterIcon"};
    Member<Node> m_pMatrixIcon{this, "m_pMatrixIcon"};
    Member<Node> m_pSwordIcon{this, "m_pSwordIcon"};
    Member<Node> m_pRebornMark{this, "m_pRebornMark"};
};

/// The bar over a line-up: its positions, and behind them the ways to the partners, the sword and the battle
/// array. The cell of the page that is shown is lit.
class PositionBar : public DLayer {
public:
    static constexpr Size kCellSize{95, 130};

    FormationViewDelegate* getDelegate() const { return m_delegate; }
    void setDelegate(FormationViewDelegate* delegate) { m_delegate = delegate; }
    /// Also brings the lit cell into view.
    void updateView();

protected:
    enum class Kind { Position, Locked, Partner, Matrix, Sword };

    bool initWithWidth(float width);
    virtual unsigned count() const = 0;
    virtual Kind kindAt(unsigned index) const = 0;
    /// Out of use or new, with its position or without a warrior.
    virtual PositionCell* cellFor(TableView* table, Kind kind, unsigned index) = 0;
    virtual void openMatrix() = 0;
    virtual void openPosition(unsigned index) { m_delegate->setCurrentPage(uint8_t(index)); }

    Ref<DList> m_strip;

private:
    TableCell* showCell(TableView* table, unsigned index);
    void open(unsigned index);
    void scrollTo(unsigned page);

    WeakRef<FormationViewDelegate> m_delegate;
};
