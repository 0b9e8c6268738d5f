#pragma once

#include "scenes/game/alchemy/PillRow.h"
#include "scenes/game/common/DetailHolder.h"

class AlchemyView;

/// A pill with the buttons that lead to what can be done with it. Open, it stands higher, over its buttons.
class AlchemyViewCell : public PillRow {
public:
    enum CellStatus : uint8_t { kFolded, kUnfolded };
    static Size sizeFor(CellStatus status) { return {640, status == kUnfolded ? 215.f : 125.f}; }

    bool init() override;
    void setList(AlchemyView* list) { m_list = list; }
    void adjust(CellStatus status);

private:
    const char* errorText() const override { return "AlchemyInfoError"; }
    void showButtons() override;

    void onTouch();
    void onTouchInfo();
    void onTouchEnhance();
    void sellCallBack();

    WeakRef<AlchemyView> m_list;

    Member<Node> m_pInfoContainer{this, "m_pInfoContainer"};
    Member<Node> m_pExtNode{this, "m_pExtNode"};
    Member<MenuItem> m_pSelectButton{this, "m_pSelectButton"};
    Member<MenuItem> m_pSelectInfoButton{this, "m_pSelectInfoButton"};
    Member<DButton> m_pEnhanceButton{this, "m_pEnhanceButton"};
    Member<DButton> m_pSellButton{this, "m_pSellButton"};
};

/// All pills of the player. One row at most stands open.
class AlchemyView : public DLayer, public LayoutOwner {
public:
    bool init() override;
    void onEnter() override;

    /// Opens the row, or folds it when it is the open one.
    void toggle(AlchemyViewCell* row);
    void showInfo(alchemy::AlchemyCurInfo* pill);
    void showEnhancing(alchemy::AlchemyCurInfo* pill);
    /// False when nothing lay over the list.
    bool closeDetails() { return m_details->close(); }

private:
    AlchemyViewCell::CellStatus statusOf(unsigned index) const {
        return int(index) == m_unfolded ? AlchemyViewCell::kUnfolded : AlchemyViewCell::kFolded;
    }
    void updateAlchemyView();
    void decomposeCallBack();
    void closeBtnCallBack() { removeFromParent(); }

    DListOf<DTableView>* m_table = nullptr;
    Ref<DetailHolder> m_details;
    Ref<eng::Array> m_pills;
    /// The index of the open row, or -1.
    int m_unfolded = -1;

    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<DButton> m_pResolveButton{this, "m_pResolveButton"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
};

/// A list of pills has three fifths of what the screen lacks less room than its layout gives it.
ListHost pillListHost(Node* container);
