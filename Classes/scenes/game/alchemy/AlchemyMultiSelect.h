#pragma once

#include "scenes/game/alchemy/AlchemySelectView.h"

/// The player ticks pills that nobody wears and dissolves them at once. Each grade has a tab, and what is
/// ticked belongs to the one that shows.
class AlchemyMultiSelect : public DLayer,
                           public LayoutOwner,
                           public DTabViewDelegate,
                           public AlchemyListTableDelegate {
public:
    bool init() override;
    void onEnter() override;

    void SelectTabAtIndex(DTabView* view, unsigned index) override;
    void setSelectedCell(AlchemySelectViewCell* cell) override;

private:
    static constexpr size_t kGrades = 5;

    Node* createPage(size_t tab, Size size);
    size_t shownTab() const { return size_t(m_tabs->getSelectedIndex()); }
    const Ref<eng::Array>& shownPills() const { return m_pills[shownTab()]; }
    void updateAlchemyList();
    void alchemyListUpdate();
    void reloadPage() { m_lists[shownTab()]->reloadData(); }

    bool isSelectAll() const { return !shownPills()->empty() && m_ticked->count() == shownPills()->count(); }
    void updateSelectAll() { selectIf(m_pSelectButton, isSelectAll()); }
    void selectAllCallback();
    void confirmCallback();
    void closeViewCallback() { removeFromParent(); }

    /// By grade, from the lowest.
    std::array<Ref<eng::Array>, kGrades> m_pills;
    std::array<Ref<DList>, kGrades> m_lists;
    /// In the order of the taps.
    Ref<eng::Array> m_ticked = eng::Array::create();
    DTabView* m_tabs = nullptr;

    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<DButton> m_pSelectButton{this, "m_pSelectButton"};
    Member<DButton> m_pConfirmButton{this, "m_pConfirmButton"};
    Member<DButton> m_pCancelButton{this, "m_pCancelButton"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Callbacks m_callbacks{this, {{"selectAllCallback", &AlchemyMultiSelect::selectAllCallback}}};
};
