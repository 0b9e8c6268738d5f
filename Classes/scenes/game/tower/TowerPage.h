#pragma once

#include "model/tower/TowerModel.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/tower/TowerDelegate.h"
#include "utils/Json.h"

/// The base of the tower's pages and popups, which follow the state of the run.
class TowerPage : public DLayer, public LayoutOwner, public TowerChildDelegate {
public:
    void onEnter() override;
    void SetDelegate(TowerDelegate* delegate) override { m_delegate = delegate; }

protected:
    bool initWithLayout(std::string_view layout);
    /// Shows everything anew: on entering, and whenever the tower has changed.
    virtual void UpdateInfo() {}

    static tower::TowerInfo* run() { return towerModel()->getTowerInfo(); }
    TowerDelegate* getDelegate() const { return m_delegate; }
    /// False after a refusal, and when the player has left the page meanwhile.
    bool leadsOn(const Json::Value& answer) const;
    void goTo(tower::NavigationType target);
    void onTouchBack();

private:
    WeakRef<TowerDelegate> m_delegate;
};

/// A page of a run: its floor, and the bonuses that it has gathered.
class TowerRunPage : public TowerPage {
protected:
    void UpdateInfo() override;

private:
    Member<BitmapLabel> m_MissionName{this, "m_MissionName"};
    Member<BitmapLabel> m_attackAdd{this, "m_attackAdd"};
    Member<BitmapLabel> m_defenseAdd{this, "m_defenseAdd"};
    Member<BitmapLabel> m_hpAdd{this, "m_hpAdd"};
};

/// The same with the way through the floor's group of five. Every third floor of the tower has a mark.
class TowerFloorPage : public TowerRunPage {
protected:
    void UpdateInfo() override;

private:
    /// From the fifth floor on, which comes before the first.
    Members<MenuItem, 5> m_points{this, "m_point", 0};
    /// From the first floor on.
    Members<Node, 5> m_tips{this, "m_tips_", 0};
};
