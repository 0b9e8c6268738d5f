/*
 * Tests one cell of the fight popup, which has the player's side on the left and an enemy on the
 * right. A small screen loads the cell from its layout, acts as its delegate and notes the index
 * of each place that asks for an assistant. The test fills the left side in different ways, taps
 * it and checks both the notes and the unchanged enemy.
 */
#include "scenes/game/kingtomb/KingTombfightCell.h"

#include "support/FeatureTest.h"

using namespace testing;

namespace {

/// A screen around one cell.
struct PlaceOnly : DLayer, eng::LayoutOwner, KingTombfightCellDelegate {
    bool init() override {
        // The cell belongs to the loaded layout, and the screen keeps a plain pointer to it. If
        // the cell is missing, init fails and the test stops at once.
        cell = eng::as<KingTombfightCell>(
            addLayout(this, "SN_ui/ccb/sn_banghui/fight_for_tomb", {fightCellLoader()}));
        return DLayer::init() && cell;
    }
    void addAttack(unsigned index) override { asked.push_back(index); }

    KingTombfightCell* cell = nullptr;
    std::vector<unsigned> asked;
};

struct KingTombfightCellTest : FeatureTest {};

TEST_F(KingTombfightCellTest, OnlyAPlaceThatMayChangeAsksForAnAssistant) {
    eng::Ref<PlaceOnly> screen = eng::create<PlaceOnly>();
    ASSERT_TRUE(screen);
    KingTombfightCell* cell = screen->cell;
    cell->setPosition({320, 600});
    cell->setDelegate(screen);
    // The index comes back through the delegate, so the notes are expected to hold a 2.
    cell->setIndex(2);
    show(screen);
    cell->attackIsFight(false);
    cell->enemyIsFight(true);
    eng::Ref<kingTomb::userData> fighter = eng::make<kingTomb::userData>();
    fighter->setName("Quiet Heron");
    fighter->setSid(103);
    fighter->setLv(41);
    cell->setEnemyData(fighter);
    // The cases run in order on the same cell, so each also has to clear away what the one before
    // has left.
    const struct {
        const char* place;
        std::function<void()> fill;
        size_t asked;
    } cases[] = {
        {"a closed place", [&] { cell->isActivate(false); }, 0},
        {"a recorded attacker", [&] { cell->setAttackData(fighter); }, 0},
        {"the player", [&] { cell->setMyData(); }, 0},
        {"an empty place", [&] { cell->setAttackData(nullptr); }, 1},
        {"a chosen assistant", [&] { cell->setAttackData(fighter, true); }, 1},
    };
    for (auto& [place, fill, count] : cases) {
        screen->asked.clear();
        fill();
        settle();
        stage.tap(100, 600);
        settle();
        // The expected list holds the index as often as the place should ask: a count of 0 gives
        // an empty list, 1 gives a single 2.
        EXPECT_THAT(screen->asked, ElementsAreArray(std::vector<unsigned>(count, 2))) << place;
        EXPECT_THAT(texts(), Contains("Quiet Heron")) << "the other side stays: " << place;
    }
    cell->setAttackData(nullptr);
    EXPECT_THAT(texts(), Not(Contains("0"))) << "nobody has no level";
    // Goes through the drawing of a fallen attacker as well; the test just needs it to settle.
    fighter->setDie(true);
    cell->setAttackData(fighter);
    settle();
}

}  // namespace
