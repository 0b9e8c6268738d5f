#pragma once

#include "scenes/game/NavigationDelegate.h"
#include "scenes/game/common/Screen.h"

/// The hub's button for the weekly feature that is open. Should there be several, they share one place.
class WeeklyMenu : public Menu {
public:
    static WeeklyMenu* create() { return eng::create<WeeklyMenu>(); }
    void onEnter() override;

    virtual NavigationDelegate* getDelegate() const { return m_delegate; }
    virtual void setDelegate(NavigationDelegate* delegate) { m_delegate = delegate; }

private:
    void updateNavNodes();
    void addButton(navigation::NavigationType feature);
    void menuCallBack(Object* sender);

    WeakRef<NavigationDelegate> m_delegate;
};
