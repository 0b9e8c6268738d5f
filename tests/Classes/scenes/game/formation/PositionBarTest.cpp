/*
 * Tests the bar that turns the formation page and the lists that go with it: the fates and the
 * overview of equipment. Page plays both delegates and notes what it is told, while giveLineUp()
 * fills the models with a line-up for a chosen level. The bar does not follow the models by itself
 * here, so a test calls updateView() after each change and then counts the cells.
 */
#include "model/formation/FormationModel.h"
#include "model/otherformation/OtherFormationModel.h"
#include "model/warrior/WarriorModel.h"
#include "scenes/game/formation/FormationEquipView.h"
#include "scenes/game/formation/FormationListView.h"
#include "scenes/game/formation/RiravuFateListView.h"
#include "scenes/game/friend/FriendFormationListView.h"
#include "support/FeatureTest.h"

using namespace testing;

namespace {

// The current page is always 0, so a tap on any later cell is a turn of the page. Calls that hide
// the partners are not noted.
struct Page : Object, FormationViewDelegate, FormationEquipDelegate {
    void setCurrentPage(uint8_t page) override { asked.push_back("page " + std::to_string(page)); }
    uint8_t getCurrentPage() const override { return 0; }
    void showPartnerView(bool show) override {
        if (show) asked.push_back("partners");
    }
    void showMatrixView() override { asked.push_back("array"); }
    void showSwordView(bool) override { asked.push_back("sword"); }
    // The sender's tag tells the slots apart.
    void onClick(Object* sender) override { asked.push_back("slot " + std::to_string(tagOf(sender))); }
    void onClose() override { asked.push_back("close"); }

    std::vector<std::string> asked;
};

struct PositionBarTest : FeatureTest {
    /// The first position holds a reborn warrior with a bow.
    void giveLineUp(int level) {
        std::string positions;
        // Nine positions are given whatever the level, with warriors in places 1 and 4 and a wid
        // of 0 in the rest. A comma goes before each entry but the first.
        for (int place : {1, 4, 5, 8, 9, 12, 13, 16, 17})
            positions +=
                eng::format(R"(%s{"id":%d,"wid":%d,"pid":%d,"pstatus":1})", place > 1 ? "," : "", place,
                            place == 1   ? 101
                            : place == 4 ? 106
                                         : 0,
                            place);
        give(eng::format(R"({"user":{"lv":%d},"warriors":[{"wid":101,"lv":10,"up":12,"reborn":1},
            {"wid":106,"lv":5}],"formations":[%s],"equips":[{"id":1,"eid":1001,"lv":1,"object":1,"pid":1}]})",
                         level, positions));
    }
    /// A page turns by its bar, which is open to touches.
    void showOnPage(DLayer* view) {
        auto host = eng::create<DLayer>();
        view->setPosition(90, 500);
        host->addChild(view);
        show(host);
    }
    static int cells(PositionBar* bar) {
        // The table is the bar's first child. Adding 0.5 rounds to the nearest whole number, so a
        // quotient of 7.99 counts as 8 cells and not as 7.
        auto strip = eng::as<TableView>(*bar->getChildren().begin());
        return int(strip->getContentSize().width / PositionBar::kCellSize.width + 0.5f);
    }

    eng::Ref<Page> page = eng::make<Page>();
};

}  // namespace

TEST_F(PositionBarTest, ItNamesTheNextPositionAndLeadsToTheOtherPages) {
    eng::Ref<FormationListView> bar = eng::create<FormationListView>();
    bar->setDelegate(page);
    giveLineUp(10);
    showOnPage(bar);
    bar->updateView();
    EXPECT_EQ(cells(bar), 8);
    EXPECT_TRUE(stage.find("m_pWarrior"));
    // The bar starts at x 90, so this is 232.5, the middle of the second cell. Pages count from 0,
    // which makes it page 1.
    stage.tap(90 + 95 * 1.5f, 580);
    EXPECT_THAT(page->asked, ElementsAre("page 1"));
    // Moves the last cells into reach and gives the bar two seconds to come to rest. The drag
    // itself must not turn the page, so the next expectation still has a single "page 1".
    stage.drag({500, 580}, {100, 580}, 0.2f);
    stage.step(2);
    tap("Partners");
    tap("Sword");
    EXPECT_THAT(page->asked, ElementsAre("page 1", "partners", "sword"));

    // The same positions at level 50 give four more cells than at level 10.
    giveLineUp(50);
    bar->updateView();
    EXPECT_EQ(cells(bar), 12);
}

TEST_F(PositionBarTest, OnlyTheFirstFourGradesColourANameAmongTheFates) {
    const eng::Ref<FateCell> row = eng::create<FateCell>();
    show(row);
    const auto* name = eng::as<RichLabelTTF>(stage.find("m_pWarrirorName"));
    // The row's own colour has to be read before the first warrior is shown, since a grade may
    // change it.
    const eng::Color3 own = name->getColor();
    // The row is used for one after another.
    for (const auto& [warriorId, hasColour] : {std::pair(103, true), {110, false}, {111, true}}) {
        // Both callbacks answer no, so no fate counts as fulfilled and no warrior as present.
        row->show(
            warriors()->getWarriorBaseByWID(uint32_t(warriorId)), [](warrior::FateInfo*) { return false; },
            [](uint32_t) { return false; });
        EXPECT_EQ(name->getColor() != own, hasColour) << warriorId;
    }
}

TEST_F(PositionBarTest, FatesAndEquipmentOfTheLineUpAreTold) {
    giveLineUp(50);
    eng::Ref<RiravuFateListView> fates = RiravuFateListView::create({370, 560});
    showOnPage(fates);
    EXPECT_THAT(texts(), Contains(HasSubstr("Ash Ronin")));

    eng::Ref<FormationEquipView> overview = eng::create<FormationEquipView>();
    overview->setDelegate(page);
    overview->setPositionInfo(lineUp()->getPositionInfoById(1));
    show(overview);
    EXPECT_THAT(texts(), IsSupersetOf({"Ash Ronin", "0", "1", "+20"}))
        << "the first bonus needs all four pieces";
    // The boxes are named from 1 but their tags count from 0, so the first one is slot 0.
    tap("m_pBox1");
    // Position 5 has a wid of 0. Given to an overview that is already open, it makes the overview
    // ask to be closed.
    overview->setPositionInfo(lineUp()->getPositionInfoById(5));
    EXPECT_THAT(page->asked, ElementsAre("slot 0", "close")) << "an empty position has nothing to show";
}
