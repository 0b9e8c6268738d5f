#pragma once

#include "core/Array.h"
#include "model/warrior/SoulInfo.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/common/gui/WarriorHeads.h"
#include "scenes/game/warrior/WarriorDelegate.h"

/// The player's souls of one warrior, and whether they are enough to recruit him.
class SoulCell : public TableCell, public LayoutOwner {
public:
    bool init() override { return initWithLayout("SN_ui/ccb/sn_hero/SN_hero_hp_cell"); }
    warrior::SoulInfo* getSoul() const { return m_soul; }
    /// Shown anew each time, since the warrior may have been recruited.
    void setSoul(warrior::SoulInfo* soul);
    void setDelegate(WarriorDelegate* delegate) { m_delegate = delegate; }

protected:
    bool initWithLayout(const char* layout);

private:
    void updateView();
    void onRecruitClick();
    void viewCallBack();

    Ref<warrior::SoulInfo> m_soul;
    WeakRef<WarriorDelegate> m_delegate;

    Member<Label> m_pName{this, "m_pName"};
    Member<Node> m_pAvatorContainer{this, "m_pAvatorContainer"};
    Members<Node, 5> m_grades{this, {"gradeGreen", "gradeBlue", "gradePurple", "gradeOrange", "gradeRed"}};
    Member<BitmapLabel> m_pAmount{this, "m_pAmount"};
    Member<WarriorTypeMark> m_pWarriorTypeMark{this, "m_pWarriorTypeMark"};
    Member<Node> m_pRecruitContainer{this, "m_pRecruitContainer"};
    Member<DButton> m_pRecruitButton{this, "m_pRecruitButton"};
    Member<Node> m_pNotEnough{this, "m_pNotEnough"};
    Member<Node> m_pRecruited{this, "m_pRecruited"};
    Callbacks m_callbacks{this, {{"viewCallBack", &SoulCell::viewCallBack}}};
};

/// A list of the player's souls, which follows them. A subclass makes the rows.
class SoulListTable : public DLayer {
public:
    void onEnter() override;
    virtual void updateView();

protected:
    bool initWithSize(Size size);
    virtual bool isListed(warrior::SoulInfo*) { return true; }
    virtual SoulCell* rowFor(TableView* table, warrior::SoulInfo* soul) = 0;

    Ref<DList> m_table;

private:
    Ref<eng::Array> m_souls = eng::Array::create();
};

/// The page with the player's souls, where he recruits warriors.
class SoulListView : public SoulListTable {
public:
    static SoulListView* create(WarriorDelegate* delegate, Size size) {
        return eng::create<SoulListView>(&SoulListView::initWithDelegate, delegate, size);
    }
    bool initWithDelegate(WarriorDelegate* delegate, Size size);
    void onEnter() override;

private:
    SoulCell* rowFor(TableView* table, warrior::SoulInfo* soul) override;
    void onWarriorRecruit(Object* warrior);

    WeakRef<WarriorDelegate> m_delegate;
};

/// They are enough for a warrior.
bool canRecruit(const warrior::SoulInfo* souls);
