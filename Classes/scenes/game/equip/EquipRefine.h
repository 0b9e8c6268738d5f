#pragma once

#include "scenes/game/equip/Celebration.h"
#include "scenes/game/equip/EquipPage.h"
#include "scenes/game/equip/EquipRefineItemCell.h"

/// A piece is fed items and rises in its refine level. Its experience grows at once; the server hears of a
/// whole hold when that has ended, and a refusal undoes it.
class EquipRefine : public EquipPage, public EquipRefineDelegate {
public:
    bool init() override;
    void onEnter() override;

    void itemUseCallBack(uint32_t itemId) override { itemKeepUseEndCallBack(itemId, 1); }
    void itemKeepUseEndCallBack(uint32_t itemId, uint32_t count) override;
    RefineState checkLevel(bool flash) override;
    void addExp(uint32_t exp) override;

private:
    /// What was fed since the last request, or with it.
    struct Fed {
        Ref<equip::EquipCurInfo> piece;
        uint32_t exp = 0;
    };

    void loadLayer() override;
    void updateEquipInfo() override { updateInfo(false); }
    const char* errorText() const override { return "WarriorInfoError"; }
    void updateInfo(bool flash);
    void updateProperties();
    void updateProgress(bool flash);
    void updateItems() { m_itemList->reloadData(); }

    void upgradeResultCallBack(const Json::Value& request, const Json::Value& answer);
    void closeCallBack() { close(kEquipRefine); }

    Fed m_fed, m_sent;
    Ref<eng::Array> m_items;
    Ref<DList> m_itemList;
    Ref<Celebration> m_celebration;

    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Member<BitmapLabel> m_pUpLevel{this, "m_pUpLevel"};
    Member<BitmapLabel> m_pFight{this, "m_pFight"};
    Members<DProgressBar, 4> m_bars{
        this, {"m_pProgressBar1", "m_pProgressBar2", "m_pProgressBar", "m_pProgressBar4"}};
    Member<Node> m_pTableNode{this, "m_pTableNode"};

    // The two properties that refining raises, now and at the next level.
    Members<EquipTypeMark, 2> m_pTypes{this, {"m_pTypeLeft", "m_pTypeRight"}};
    Members<EquipTypeMark, 2> m_pTypesDown{this, {"m_pTypeLeftDown", "m_pTypeRightDown"}};
    Member<BitmapLabel> m_pProperty{this, "m_pProperty"};
    Member<BitmapLabel> m_pPropertyResult{this, "m_pPropertyResult"};
    Member<BitmapLabel> m_pResist{this, "m_pResist"};
    Member<BitmapLabel> m_pResistResult{this, "m_pResistResult"};
};
