#pragma once

#include "model/equip/EquipTypes.h"
#include "scenes/game/BackKeyInterface.h"
#include "scenes/game/common/DetailHolder.h"
#include "scenes/game/common/Screen.h"

/// The frame of the equipment bag and of the jiwu bag: a list for each type under tabs, the player's bar, and
/// over them the details of one piece. The back key closes what is open before it leads home.
class PieceBag : public DLayer, public LayoutOwner, public BackKeyInterface {
public:
    bool init() override;
    void onEnter() override;
    void onBackKey() override;

protected:
    static constexpr size_t kTabs = equip::kEquipTypeCount;

    virtual Node* createList(equip::EquipType type, Size size) = 0;
    /// By type, the first one for all.
    virtual std::array<std::string, kTabs> tabTitles() const = 0;
    /// Shows the lists again. False when nothing lay over them.
    virtual bool showEquipList();

    Ref<DTabView> m_tabs;
    Ref<DetailHolder> m_details;

    Member<ImageMenuItem> m_pSellButton{this, "m_pSellButton"};

private:
    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<Node> m_pTableNode{this, "m_pTableNode"};
};
