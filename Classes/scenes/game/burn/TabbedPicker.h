#pragma once

#include "scenes/game/common/PickerScreen.h"

/// The frame of a picker whose lists lie under tabs. It can also refine all of one colour at once.
class TabbedPicker : public PickerScreen {
public:
    void onExit() override;

protected:
    /// Of a list.
    Size pageSize() const { return shortened(m_pContainer).size; }
    DTabView* addPages(const TabLook& look, const std::vector<Tab>& pages,
                       DTabViewDelegate* delegate = nullptr) {
        return addTabs(m_pTabContainer, m_pContainer, look, pages, delegate);
    }
    /// The player's equipment, a tab for each kind. The picker says how it titles the treasures.
    std::vector<Tab> equipmentTabs(const char* treasures) const;
    /// For equipment.
    static constexpr TabLook kEquipmentTabs{kSmallTabs.normal, kSmallTabs.selected, kSmallTabs.margin, 8, 18};

    struct OneColour {
        /// The keys of what the player is asked first, and told when he has nothing of that colour.
        const char *question, *nothing;
        std::function<bool(uint32_t colour)> hasAny;
        std::function<void(uint32_t colour)> refine;
    };
    /// Lets the button open the choice of a colour.
    void offerColours(Node* button, OneColour offer);

private:
    void showCallBack() { showIf(m_pBurnPopup, true); }
    void closeCallBack() { showIf(m_pBurnPopup, false); }
    void onSelectClick(Object* sender) { showOnly(m_pSelecteds, tagOf(sender) - 1); }
    /// 0 for none.
    uint32_t chosenColour() const;
    void burnCallBack();
    void doConfirm(MessageType answer, DMessageBox* box);

    OneColour m_offer{};

    Member<Node> m_pTabContainer{this, "m_pTabContainer"};
    Member<Node> m_pBurnPopup{this, "m_pBurnPopup"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Member<DButton> m_pBtnBurn{this, "m_pBtnBurn"};
    Members<Node, 3> m_pSelecteds{this, "m_pSelected", 1};
    Callbacks m_callbacks{this, {{"onClick", &TabbedPicker::onSelectClick}}};
};
