#pragma once

#include <vector>

#include "model/equip/EquipCurInfo.h"

/// The views of a piece of equipment, by which they ask their host for one another.
enum EquipViewType : int32_t {
    kEquipNone,
    kEquipInfo,
    kEquipEnhance,
    kEquipRefine,
    kEquipDecompose,
    /// Choosing pieces for sale by their grades.
    kEquipDelete,
    kEquipWash,
    kEquipUpStar,
};

/// A screen that shows the views of equipment. The default keeps what is shown; screens open and close their
/// views around it.
class EquipDelegate {
public:
    virtual ~EquipDelegate() = default;
    virtual void closeInfoView(EquipViewType type);
    virtual void showInfoView(EquipViewType type, equip::EquipCurInfo* equip, eng::Object* object);
    /// The grades that were chosen for sale.
    virtual void onGradeSelect(std::vector<equip::EquipGrade>) {}

protected:
    eng::Ref<equip::EquipCurInfo> m_shownEquip;
    eng::Ref<eng::Object> m_equipObject;
    EquipViewType m_equipViewType = kEquipNone;
};
