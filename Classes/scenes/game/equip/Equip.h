#pragma once

#include "scenes/game/equip/EquipMultiSelect.h"
#include "scenes/game/equip/EquipPage.h"
#include "scenes/game/equip/PieceBag.h"

/// The equipment bag. The details of a piece lie over the list; the pages that make it stronger take its
/// place, one at a time.
class Equip : public PieceBag, public EquipDelegate, public EquipMultiSelecteDelegate {
public:
    bool init() override;

    void showInfoView(EquipViewType type, equip::EquipCurInfo* equip, Object* object) override;
    void closeInfoView(EquipViewType) override { showEquipList(); }
    /// A page that can be open has its own use for the key.
    void onBackKey() override;

    /// Opens the page on which equipment is sold.
    void sellCallBack();
    void selectedEquips(eng::Array* pieces) override;
    void onGradeSelect(std::vector<equip::EquipGrade> grades) override;

private:
    Node* createList(equip::EquipType type, Size size) override;
    std::array<std::string, kTabs> tabTitles() const override;
    bool showEquipList() override;
    void showPage(Node* page);
    /// The page, about that piece.
    EquipPage* about(equip::EquipCurInfo* piece, EquipPage* page);

    EquipMultiSelect* salePage() { return m_pages->kept<EquipMultiSelect>(); }

    void burnCallBack();

    Ref<DetailHolder> m_pages;
};
