#pragma once

#include <string>
#include <vector>

#include "components/DPageView.h"
#include "scenes/game/NavigationDelegate.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/common/gui/WarriorHeads.h"

/// The warriors of the line-up in the middle of the hub, a page each. Now and then one of them says a line.
class HeroShowView : public DLayer,
                     public DPageViewDataSource,
                     public eng::ScrollViewDelegate,
                     public LayoutOwner {
public:
    bool init() override;
    void onEnter() override;

    virtual NavigationDelegate* getDelegate() const { return m_delegate; }
    virtual void setDelegate(NavigationDelegate* delegate) { m_delegate = delegate; }
    /// The node that shows the speech bubble; without one nobody talks.
    virtual Node* getDialogEffect() const { return m_dialogEffect; }
    virtual void setDialogEffect(Node* node) { m_dialogEffect = node; }
    void hideHeroTalk();

    Size cellSizeForTable(DPageView*) override;
    Node* cellAtIndex(DPageView*, unsigned index) override { return m_pages[index]; }
    unsigned numberOfCellsInTableView(DPageView*) override { return unsigned(m_pages.size()); }
    void scrollViewDidScroll(eng::ScrollView*) override;

private:
    void addPageView();
    void addFormationButton();
    void onFormationUpdate();
    void addPage(uint32_t warriorId, uint32_t figureId);
    void updateInfo();
    void showHeroTalk(const std::string& line);
    void viewCallback(Object* sender);

    WeakRef<NavigationDelegate> m_delegate;
    Ref<DPageViewLoop> m_pageView;
    /// Each has its warrior's id as its tag.
    std::vector<Ref<Node>> m_pages;
    size_t m_currentIndex = 0;

    Ref<Node> m_dialogEffect;
    Ref<sp::Armature> m_bubble;
    Ref<Label> m_talkLabel;
    bool m_talking = false;

    Member<BitmapLabel> m_pLevel{this, "m_pLevel"};
    Member<Label> m_pName{this, "m_pName"};
    Member<WarriorTypeMark> m_pWarriorTypeMark{this, "m_pWarriorTypeMark"};
    Member<Node> m_pFormationContainer{this, "m_pFormationContainer"};
};
