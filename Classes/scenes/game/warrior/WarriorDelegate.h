#pragma once

#include "model/warrior/PetCurInfo.h"
#include "model/warrior/WarriorCurInfo.h"

/// The views of a warrior or a pet, by which they ask their host for one another.
enum WarriorViewType : uint32_t {
    kWarriorNone,
    /// The details of an own warrior. The object may be a `Bool`: true offers to exchange his souls.
    kWarriorInfo,
    /// The details of any warrior, without the ways to make him stronger.
    kSoulInfo,
    kPromotionView,
    kTransForceView,
    kDevelopView,
    kTransSettleView,
    kDevSettleView,
    kRecruitSettleView,
    /// The object is the skill's id.
    kSkillInfoView,
    kSkillUpgradeView,
    /// The object is the position of the line-up that a warrior is picked for.
    kFormationSelectView,
    /// For a warrior, and for a pet as well.
    kUpgradeView,
    kDressView,
    kGemStoreView,
    kPetUpgradeView,
    /// The object is the position that a pet is picked for.
    kPetSelectView,
};

/// A screen that shows the views of warriors and pets. The default keeps what is shown; screens open and
/// close their views around it.
class WarriorDelegate {
public:
    virtual ~WarriorDelegate() = default;
    virtual void closeInfoView(WarriorViewType type);
    virtual void showInfoView(WarriorViewType type, warrior::WarriorCurInfo* warrior, eng::Object* object);
    virtual void showPetInfoView(WarriorViewType type, warrior::PetCurInfo* pet, eng::Object* object);
    virtual void showPictureExchangeView(warrior::WarriorCurInfo*) {}

protected:
    eng::Ref<warrior::WarriorCurInfo> m_shownWarrior;
    eng::Ref<warrior::PetCurInfo> m_shownPet;
    eng::Ref<eng::Object> m_shownObject;
    WarriorViewType m_viewType = kWarriorNone, m_previousViewType = kWarriorNone;

private:
    void keep(WarriorViewType type, eng::Object* object);
};
