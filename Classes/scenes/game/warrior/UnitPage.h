#pragma once

#include "managers/TipsManager.h"
#include "model/warrior/PetCurInfo.h"
#include "model/warrior/WarriorCurInfo.h"
#include "scenes/game/common/Screen.h"

/// A page that is kept and shown for one warrior or pet after another. It redraws each time that it enters
/// the scene, and whenever the one that it shows has changed.
template <class Unit>
class UnitPage : public DLayer, public LayoutOwner {
public:
    void setWarrior(Unit* unit) {
        if (m_warrior == unit) return;
        if (m_warrior) m_warrior->removeAllObservers(this);
        m_warrior = unit;
        if (isRunning()) follow();
    }
    void onEnter() override {
        DLayer::onEnter();
        follow();
    }

protected:
    /// There is one to show, and the tables know it.
    virtual void updateWarriorInfo() = 0;

    Ref<Unit> m_warrior;

private:
    void follow() {
        if (m_warrior)
            m_warrior->observeOnScene(this, &UnitPage::redraw, "update warriorInfo");
        else
            redraw();
    }
    void redraw() {
        if (m_warrior && m_warrior->getBaseInfo()) return updateWarriorInfo();
        constexpr bool isPet = std::is_same_v<Unit, warrior::PetCurInfo>;
        BaseTips::error(tr(isPet ? "PetInfoError" : "WarriorInfoError"));
    }
};

using WarriorPage = UnitPage<warrior::WarriorCurInfo>;
using PetPage = UnitPage<warrior::PetCurInfo>;
