#pragma once

#include "managers/TipsManager.h"
#include "model/warrior/PetCurInfo.h"
#include "model/warrior/WarriorCurInfo.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/warrior/WarriorDelegate.h"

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
    /// Opens and closes the pages.
    void setDelegate(WarriorDelegate* delegate) { m_delegate = delegate; }
    void onEnter() override {
        DLayer::onEnter();
        follow();
    }

protected:
    /// There is one to show, and the tables know it.
    virtual void updateWarriorInfo() = 0;
    /// Says that there is none; null for nothing.
    virtual const char* errorText() const {
        return std::is_same_v<Unit, warrior::PetCurInfo> ? "PetInfoError" : "WarriorInfoError";
    }
    void redraw() {
        if (m_warrior && m_warrior->getBaseInfo()) return updateWarriorInfo();
        if (const char* text = errorText()) BaseTips::error(tr(text));
    }
    /// Without a delegate, the page takes itself off.
    void closeAs(WarriorViewType type) { m_delegate ? m_delegate->closeInfoView(type) : removeFromParent(); }

    /// Its body takes what is free on this screen, and begins at its top.
    static void fitScrollView(const Member<eng::ScrollView>& view) {
        constexpr float kHeight = 910;
        view->setViewSize({kDesignSize.width, kHeight - heightShortfall()});
        view->setContentOffset(view->minContainerOffset());
    }

    Ref<Unit> m_warrior;
    WeakRef<WarriorDelegate> m_delegate;

private:
    void follow() {
        if (m_warrior)
            m_warrior->observeOnScene(this, &UnitPage::redraw, "update warriorInfo");
        else
            redraw();
    }
};

using WarriorPage = UnitPage<warrior::WarriorCurInfo>;
using PetPage = UnitPage<warrior::PetCurInfo>;
