#pragma once

#include "scenes/game/equip/EquipPage.h"
#include "scenes/game/equip/PieceBag.h"

/// The equipment bag. The details of a piece lie over the list; the pages that make it stronger take its
/// place, one at a time.
class Equip : public PieceBag, public EquipDelegate {
public:
    bool init() override;

    void showInfoView(EquipViewType type, equip::EquipCurInfo* equip, Object* object) override;
    void closeInfoView(EquipViewType) override { showEquipList(); }

private:
    Node* createList(equip::EquipType type, Size size) override;
    std::array<std::string, kTabs> tabTitles() const override;
    bool showEquipList() override;
    void showPage(Node* page);
    /// The page, about that piece.
    EquipPage* about(equip::EquipCurInfo* piece, EquipPage* page);

    void burnCallBack();

    Ref<DetailHolder> m_pages;
};
