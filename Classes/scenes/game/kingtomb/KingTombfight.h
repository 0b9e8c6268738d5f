#pragma once

#include "scenes/game/kingtomb/KingTombDelegate.h"
#include "scenes/game/kingtomb/KingTombfightCell.h"

/// Before the fight for a tomb: the player with up to two assistants, and who defends it. It stays open while
/// the fight takes further battles.
class KingTombfight : public DPopup, public LayoutOwner, public KingTombfightCellDelegate {
public:
    bool init() override;
    void onEnter() override;
    void onBackKey() override;
    void setDelegate(KingTombDelegate* delegate) { m_delegate = delegate; }

    void setData(unsigned place);
    void addAttack(unsigned index) override;

private:
    static constexpr size_t kSideSize = 3;

    void updateView();
    void finish();
    void showOwnSide(const kingTomb::kingTombInfo* tomb, uint32_t fightNum);
    void showAttackers(const eng::Array* attackers);
    void showAssistant(unsigned index);
    void showDefenders(const eng::Array* defenders);
    void fightCallBack();
    void backBtnCallBack();

    unsigned m_place = 0;
    WeakRef<KingTombDelegate> m_delegate;

    Member<RichLabelTTF> m_pNameTf{this, "m_pNameTf"};
    Members<KingTombfightCell, kSideSize> m_pfightCell{this, "m_pfightCell", 1};
    Members<Node, kSideSize> m_pIndex{this, "m_pIndex", 0};
    Member<DButton> m_pLeft{this, "m_pLeft"};
    Member<DButton> m_pRight{this, "m_pRight"};
};
