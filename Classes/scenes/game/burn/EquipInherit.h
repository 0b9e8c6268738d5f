#pragma once

#include <array>

#include "scenes/game/BackKeyInterface.h"
#include "scenes/game/common/DetailHolder.h"
#include "scenes/game/common/gui/EquipTypeMark.h"
#include "scenes/game/common/gui/ItemBox.h"
#include "scenes/game/equip/EquipSelectDelegates.h"
#include "utils/Json.h"

/// A washed bonus with its value.
class EquipInheritTypeMark : public EquipTypeMark {
public:
    void setEquipInheritType(equip::EquipPropType type) { setEquipType(type); }
    void setEquipInheritType(equip::TreasurePropType type, float value);

private:
    Member<BitmapLabel> m_pValue{this, "m_pValue?"};
};

using EquipInheritTypeMarkLoader = eng::LoaderOf<EquipInheritTypeMark>;

/// A piece of equipment passes its levels and bonuses on to another one of its kind.
class EquipInheritView : public DLayer,
                         public LayoutOwner,
                         public EquipInheritDelegate,
                         public BackKeyInterface {
public:
    bool init() override;
    void onEnter() override;
    /// Closes the picker, or else leaves the screen.
    void onBackKey() override;
    void onSelectConfirm(equip::EquipCurInfo* piece) override;

private:
    enum Side : uint8_t { kSource, kTarget };
    static constexpr size_t kLines = 4;
    using Lines = Members<EquipInheritTypeMark, kLines>;

    void onIconClick(Object* sender);
    void showSelectList();
    void setDefault();
    void updateInfo(Side side);

    void selectfreeInherit();
    void selectInherit();
    void onEquipInherit(MessageType answer, DMessageBox* box);
    void inherit(bool isFree);
    void inheritCallBack(const Json::Value& request, const Json::Value& answer);
    void inheritBeginAni(size_t stage);

    void closeCallBack();
    void openBookCallBack();

    /// The side that the picker is open for.
    Side m_side = kSource;
    std::array<Ref<equip::EquipCurInfo>, 2> m_pieces;
    DetailHolder* m_details = nullptr;
    /// Follow one another, each in its place.
    std::array<Ref<sp::Armature>, 3> m_effects;

    Members<ItemBox, 2> m_boxes{this, {"m_pItemBoxUp", "m_pItemBoxDown"}};
    Members<BitmapLabel, 2> m_levels{this, {"m_pLv", "m_pLv1"}};
    Members<BitmapLabel, 2> m_refineLevels{this, {"m_pRefineLv", "m_pRefineLv1"}};
    Lines m_pCurProperties{this, "m_pCurProperty", 1};
    Lines m_pTargetProperties{this, "m_pTargetProperty", 1};
    Members<Node, 3> m_effectPlaces{this, {"m_pAniContainer", "m_pAniContainer2", "m_pAniContainer1"}};
    Member<DButton> m_pBtnFreeInherit{this, "m_pBtnFreeInherit"};
    Member<DButton> m_pBtnInherit{this, "m_pBtnInherit"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    /// The rules, with the buttons that open and close them.
    Member<Node> m_pHideNode{this, "m_pHideNode"};
    Member<MenuItem> m_pBook{this, "m_pBook"};
    Member<DButton> m_pConfirmButton{this, "m_pConfirmButton"};
    Callbacks m_callbacks{this, {{"openBookCallBack", &EquipInheritView::openBookCallBack}}};
};
