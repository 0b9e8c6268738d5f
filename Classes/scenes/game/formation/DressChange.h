#pragma once

#include "scenes/game/common/gui/GradeFrames.h"
#include "scenes/game/formation/DressCells.h"
#include "scenes/game/warrior/UnitPage.h"

namespace mall {
class ProductInfo;
}

/// The dresses of one warrior, which the player buys, puts on and takes off.
class DressChange : public WarriorPage {
public:
    bool init() override;
    void setWarriorInfo(warrior::WarriorCurInfo* warrior) { setWarrior(warrior); }

private:
    void updateWarriorInfo() override;
    const char* errorText() const override { return nullptr; }
    void showFigure();

    void onDressTapped(unsigned index);
    void onSelectClick();
    void onTouchFlash();
    /// Null when the shop does not sell the chosen dress.
    const mall::ProductInfo* product() const;
    uint32_t price() const;
    void ask();
    void BuyDress();
    void buyCallback(const Json::Value& request, const Json::Value& answer);
    void closeCallback() { closeAs(kDressView); }

    Ref<eng::Array> m_dresses = eng::Array::create(), m_bonuses = eng::Array::create();
    Ref<DList> m_dressList, m_bonusList;
    /// The one that is being bought.
    Ref<avatar::AvatarBaseInfo> m_chosen;
    Ref<sp::Armature> m_figure;

    Member<Node> m_pAvatarContainer{this, "m_pAvatarContainer"};
    Member<MenuItem> m_pMenuTouch{this, "m_pMenuTouch"};
    Member<WarriorGradeBg> m_pWarriorGradeBg{this, "m_pWarriorGradeBg"};
    Member<Label> m_pCount{this, "m_pCount"};
    Member<Node> m_pTableContainer{this, "m_pTableContainer"};
    Member<Node> m_pPropertyTable{this, "m_pPropertyTable"};
    Member<DButton> m_pSelectButton{this, "m_pSelectButton"};
    Member<DButton> m_pConfirmButton{this, "m_pConfirmButton"};
};
