/*
 * Fills one array per grade from the pill model and shows each in its own tabbed list. A tap on a
 * row changes m_ticked, and the rows are then reloaded and read their ticks from it. A change of
 * tab and an update of the model's list both empty m_ticked, which keeps it to pills of the shown
 * tab. Confirming hands that array to the model.
 */
#include "scenes/game/alchemy/AlchemyMultiSelect.h"

#include "model/alchemy/AlchemyModel.h"

using namespace alchemy;

bool AlchemyMultiSelect::init() {
    if (!DLayer::init()) return false;
    addShade(this, 190);
    if (!addLayout(this, "SN_ui/ccb/sn_neidan/sn_neidan_decomposeListSelect")) return false;
    whenTapped(m_pConfirmButton, this, &AlchemyMultiSelect::confirmCallback);
    for (Node* button : NodeList{m_pCancelButton, m_pCloseButton})
        whenTapped(button, this, &AlchemyMultiSelect::closeViewCallback);

    constexpr const char* kTitles[kGrades] = {"lvse", "lanse", "zise", "chengse", "hongse"};
    // With a shortfall of 100, y grows by 40 and the page loses 50 of its height, so the sum of
    // the two falls by 10.
    const Point corner = m_pContainer->getPosition() + Point{0, heightShortfall() * 2 / 5};
    Size page = hostSize(m_pContainer);
    page.height -= heightShortfall() / 2;
    m_tabs = DTabView::create({corner.x, corner.y, page.width, page.height}, 5);
    m_tabs->setTopMenuisLeftAlignment(true);
    m_tabs->setDelegate(this);
    for (size_t i = 0; i < kGrades; ++i) {
        // The array must exist before createPage, which hands it to the list. Later updates refill
        // this same array.
        m_pills[i] = eng::Array::create();
        m_tabs->addTab(createPage(i, page), "", kSmallTabs.normal, kSmallTabs.selected, "",
                       eng::format("SN_ui/neidan/neidan_btn_%s.png", kTitles[i]));
    }
    addChild(m_tabs);
    return true;
}

Node* AlchemyMultiSelect::createPage(size_t tab, Size size) {
    auto page = eng::create<DLayer>();
    ListHost host(page);
    host.size = size;
    m_lists[tab] = addList<AlchemySelectViewCell>(host, {640, 134}, m_pills[tab],
                                                  [this](AlchemySelectViewCell* row, AlchemyCurInfo* pill) {
                                                      row->setListDelegate(this);
                                                      row->setAlchemyInfo(pill);
                                                      // Asked anew each time a row is filled, so a row
                                                      // that gets another pill does not keep the old tick.
                                                      row->setSelected(m_ticked->contains(pill));
                                                  });
    return page;
}

void AlchemyMultiSelect::onEnter() {
    updateAlchemyList();
    DLayer::onEnter();
    m_tabs->selectedTab(0);
    pills()->listenOnScene(this, &AlchemyMultiSelect::alchemyListUpdate, "update alchemyList");
}

void AlchemyMultiSelect::updateAlchemyList() {
    if (!pills()->isSynced) return;
    // Grades count from 1 and the arrays from 0: m_pills[0] gets grade 1, m_pills[4] grade 5.
    for (uint32_t grade = 1; eng::Array * ofGrade : m_pills) {
        pills()->getAlchemyListByGradeIgnoreID(grade++, 0, ofGrade);
        ofGrade->refill<AlchemyCurInfo>(ofGrade, [](auto* pill) { return !pill->isEquiped(); });
    }
}

void AlchemyMultiSelect::alchemyListUpdate() {
    updateAlchemyList();
    // The old ticks may belong to pills that have left the lists, so they go before the rows ask
    // for them.
    m_ticked->clear();
    reloadPage();
}

void AlchemyMultiSelect::SelectTabAtIndex(DTabView*, unsigned tab) {
    m_ticked->clear();
    m_lists[tab]->reloadFromStart();
    updateSelectAll();
}

void AlchemyMultiSelect::setSelectedCell(AlchemySelectViewCell* cell) {
    AlchemyCurInfo* pill = cell->getAlchemyInfo();
    // isSelectAll compares counts alone, so a pill must not be in m_ticked twice, nor may a row
    // without a pill add anything.
    if (m_ticked->contains(pill))
        m_ticked->remove(pill);
    else if (pill)
        m_ticked->add(pill);
    updateSelectAll();
    reloadPage();
}

void AlchemyMultiSelect::selectAllCallback() {
    // Read before the clearing, which would change the answer. With three of eight ticked it is
    // false and all eight get ticked; the next tap finds eight of eight and leaves none.
    const bool wereAllTicked = isSelectAll();
    m_ticked->clear();
    if (!wereAllTicked) m_ticked->addAll(shownPills());
    reloadPage();
    updateSelectAll();
}

void AlchemyMultiSelect::confirmCallback() {
    pills()->decomposeAlchemy(m_ticked);
}
