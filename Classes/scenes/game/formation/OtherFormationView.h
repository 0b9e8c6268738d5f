// Only the older friends screen shows this, which nothing here opens.
#pragma once

#include <vector>

#include "components/DPageView.h"
#include "scenes/game/common/gui/EquipBox.h"
#include "scenes/game/common/gui/SkillBox.h"
#include "scenes/game/formation/OtherFormationListView.h"
#include "scenes/game/formation/OtherFormationWarriorInfoView.h"

/// Another player's line-up, to be looked at one warrior at a time. It asks the server when the record is
/// empty or old:
///
///     auto view = eng::create<OtherFormationView>();
///     view->setFormationInfo(models()->getOtherFormationModel()->getForamtionInfoByUid(userId));
///     game()->openPopup(view);
class OtherFormationView : public DPopup, public LayoutOwner, public DPageViewDataSource {
public:
    using DPopup::init;
    bool init() override;
    void onEnter() override;
    void onExit() override;

    otherFormation::FormationInfo* getFormationInfo() const { return m_formation; }
    void setFormationInfo(otherFormation::FormationInfo* formation) { m_formation = formation; }
    unsigned getCurrentPage() const { return m_currentPage; }
    void setCurrentPage(unsigned page);

    Size cellSizeForTable(DPageView*) override { return {370, hostSize(m_pWarriorInfoContainer).height}; }
    Node* cellAtIndex(DPageView*, unsigned index) override;
    unsigned numberOfCellsInTableView(DPageView*) override { return unsigned(m_pages.size()); }

private:
    using Warrior = otherFormation::WarriorPropInfo;
    static constexpr size_t kEquipSlots = 4, kFateSlots = 6;

    void addPager();
    void disableBoxes();
    bool isFresh() const { return m_formation && m_formation->isFresh(); }

    void updateFormation();
    void showFormations();
    void updateView();
    // Each takes null for a page without a warrior.
    void showProperties(const Warrior* warrior);
    void showSkills(const Warrior* warrior);
    void showEquipment(const Warrior* warrior);
    void showFates(const Warrior* warrior);

    Ref<otherFormation::FormationInfo> m_formation;
    unsigned m_currentPage = 0;
    std::vector<Ref<OtherFormationWarriorInfoView>> m_pages;
    Ref<DPageView> m_pager;
    Ref<OtherFormationListView> m_heads;

    Member<Node> m_pWarriorListContainer{this, "m_pWarriorListContainer"};
    Member<Node> m_pWarriorInfoContainer{this, "m_pWarriorInfoContainer"};
    Member<Node> m_pUpLevel{this, "m_pUpLevel"};
    Member<BitmapLabel> m_pAttack{this, "m_pAttack"};
    Member<BitmapLabel> m_pDefence{this, "m_pDefence"};
    Member<BitmapLabel> m_pHp{this, "m_pHp"};
    Member<BitmapLabel> m_pSpeed{this, "m_pSpeed"};
    Member<BitmapLabel> m_pPrice{this, "m_pPrice"};
    Member<BitmapLabel> m_pTotalPrice{this, "m_pTotalPrice"};
    /// His own skill, and the one that he has with his partners.
    Members<SkillBox, 2> m_pSkillBoxes{this, {"m_pSkillBox", "m_pSkillBoxSP"}};
    Members<EquipBox, kEquipSlots> m_pEquipBoxes{this, "m_pEquipBox", 1};
    Members<Node, kEquipSlots> m_pEquipNones{this, "m_pEquipNone", 1};
    Members<Label, kFateSlots> m_pFates{this, "m_pFate", 0};
    Members<Label, kFateSlots> m_pFateHighlights{this, "m_pFateHighlight", 0};
    Callbacks m_callbacks{this, {{"closeCallBack", &DPopup::doClosePopup}}};
};
