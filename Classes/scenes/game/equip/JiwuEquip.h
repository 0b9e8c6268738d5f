#pragma once

#include "scenes/game/equip/JiwuEquipDelegate.h"
#include "scenes/game/equip/PieceBag.h"

/// The bag of the jiwu, which warriors wear.
class JiwuEquip : public PieceBag, public JiwuEquipDelegate {
public:
    bool init() override;
    /// The details are also where a piece rises.
    void showInfoView(EquipViewType type, equip::JiwuCurInfo* piece, Object* object) override;

private:
    Node* createList(equip::EquipType type, Size size) override;
    std::array<std::string, kTabs> tabTitles() const override;
};
