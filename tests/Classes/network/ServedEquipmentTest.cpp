// The models of equipment against the rules of the desktop's servers.
#include <map>

#include "core/Values.h"
#include "managers/Shortcuts.h"
#include "model/avatar/AvatarPropertyInfo.h"
#include "model/burn/BurnModel.h"
#include "model/equip/EquipModel.h"
#include "model/item/ItemModel.h"
#include "model/user/UserModel.h"
#include "network/HttpClient.h"
#include "support/ServedGameTest.h"

using namespace equip;
using testing::ElementsAre;
using testing::SizeIs;

namespace {

/// On the world of the veteran, who owns a piece in every state.
struct ServedEquipmentTest : ServedGameTest {
    // Logs in for every test, so none depends on pieces that another has used up or changed.
    ServedEquipmentTest() { logIn(kElderPeak); }

    static EquipCurInfo* piece(uint32_t id) { return equips()->getEquipCurInfoByID(id); }
    // The first piece of that kind and exact level that nobody wears, or null if there is none.
    // Once a piece has risen it no longer matches, so tests keep its id and look it up again with
    // piece().
    static EquipCurInfo* spare(uint32_t kind, uint32_t level = 1) {
        return equips()->getEquipList()->find<EquipCurInfo>([=](auto* piece) {
            return !piece->isEquiped() && piece->getEquipId() == kind && piece->getLevel() == level;
        });
    }
    /// Changes the piece on the server and has the game hear of it.
    void set(uint32_t id, const std::string& changes) {
        // `changes` is Lua that runs with the found entry as `piece`. The client is not told by
        // this call, hence initData() and the wait for its answer.
        onServer("local piece = require('lists').find(player.equips, 'id', " + std::to_string(id) + ") " +
                 changes);
        gameServer()->initData();
        settle();
    }
    /// Asks for what only a screen would do in the game, too.
    void askWithoutScreen(const std::function<void()>& request) {
        // settle() belongs inside, so that the answers arrive while the requests are still left
        // out.
        ledger().leaveOut([&] {
            request();
            settle();
        });
    }
    static Json::Value ids(std::initializer_list<EquipCurInfo*> pieces) {
        Json::Value ids;
        for (auto* piece : pieces) ids.append(piece->getId());
        return ids;
    }
    // Type and value of each line, in order, so two states can be compared as a whole. Empty for a
    // piece that has never been washed.
    static std::vector<std::pair<uint32_t, float>> washedLines(uint32_t id) {
        std::vector<std::pair<uint32_t, float>> lines;
        if (auto* washed = piece(id)->getWashProperty())
            for (auto* line : washed->each<avatar::AvatarPropertyInfo>())
                lines.emplace_back(line->getPropertyType(), line->getFloatValue());
        return lines;
    }
};

}  // namespace

TEST_F(ServedEquipmentTest, EnhancingTakesWhatTheLevelsCost) {
    const uint32_t bow = spare(1002)->getId();
    const auto coins = player()->getCoins();
    EXPECT_EQ(int(equips()->computeEquipInfo(piece(bow))), 45);
    gameServer()->enhanceEquip(bow, {}, false);
    settle();
    EXPECT_EQ(int(equips()->computeEquipInfo(piece(bow))), 49);
    // The step from level 1 costs 40, and every further level 40 more.
    EXPECT_EQ(player()->getCoins(), coins - 40);

    // One level, three and five: from 80 to 400 coins.
    gameServer()->autoEnhanceEquip(bow, {}, false);
    settle();
    EXPECT_EQ(piece(bow)->getLevel(), 11);
    // The nine steps from level 2 to 11 cost 40 * (2 + 3 + ... + 10) = 2160; with the 40 from
    // before that is 2200.
    EXPECT_EQ(player()->getCoins(), coins - 2200);

    // Level 12 costs 440 and level 13 480.
    onServer("player.user.coin = 900");
    // 900 - 440 leaves 460, which is too little for the next level. It stops there and keeps what
    // was gained instead of refusing the whole request.
    gameServer()->autoEnhanceEquip(bow, {}, false);
    settle();
    restart();
    EXPECT_EQ(piece(bow)->getLevel(), 12);
    EXPECT_EQ(player()->getCoins(), 460u);

    set(bow, "piece.lv = 150");
    gameServer()->enhanceEquip(bow, {}, false);
    settle();
    EXPECT_THAT(texts(), testing::Contains("That cannot be done now."));
}

TEST_F(ServedEquipmentTest, RefiningStopsAtEveryTenthLevel) {
    const uint32_t bow = spare(1002)->getId();
    // Refining to 3 needs level 30, so level 29 gets nothing while level 30 rises. In the third
    // row 100 items give 50 each: 150 + 5000 = 5150, but the level still stops at 3. In the fourth
    // 750 + 29 * 10 = 1040 is not enough for the next one.
    const struct {
        int level, refining, experience;
        uint32_t item, count;
        int refinedTo, experienceThen;
    } cases[] = {
        {29, 2, 150, 2006, 1, 2, 150},     // refused
        {30, 2, 150, 2006, 8, 3, 310},     // twice 10 from each
        {30, 2, 150, 2072, 100, 3, 5150},  // enough for more, which must wait
        {60, 5, 750, 2006, 29, 5, 1040},   // 10 from each
        {110, 10, 2750, 2072, 1, 10, 2750},
    };
    for (auto& row : cases) {
        // The final experience differs in every row, so it names the row that fails.
        SCOPED_TRACE(row.experienceThen);
        set(bow, "piece.lv, piece.refining, piece.refiningExp = " + std::to_string(row.level) + ", " +
                     std::to_string(row.refining) + ", " + std::to_string(row.experience));
        const uint32_t held = itemsHeld(row.item);
        gameServer()->refineEquip(bow, row.item, row.count);
        settle();
        EXPECT_EQ(piece(bow)->getRefineLevel(), row.refinedTo);
        EXPECT_EQ(int(piece(bow)->getRefineExp()), row.experienceThen);
        // A refused request must leave the items alone; an accepted one uses all of them, even if
        // the experience has to wait.
        EXPECT_EQ(held - itemsHeld(row.item), row.experienceThen == row.experience ? 0 : row.count);
    }
}

TEST_F(ServedEquipmentTest, AWashWaitsForTheChoice) {
    const uint32_t blades = spare(1006, 60)->getId();
    const auto before = washedLines(blades);
    ASSERT_THAT(before, SizeIs(4));
    const uint32_t water = itemsHeld(EquipModel::kWashItemId), spent = piece(blades)->getWashCost();
    // Ten common washes and one of property use 53 water together. It is paid when washing,
    // whether or not the result is taken.
    gameServer()->equipWash(blades, "common", 10);
    gameServer()->equipWash(blades, "property", 1);
    settle();
    // The new lines are only on offer; the old ones remain in force until the choice.
    EXPECT_EQ(washedLines(blades), before);
    EXPECT_EQ(water - itemsHeld(EquipModel::kWashItemId), 53u);
    EXPECT_EQ(piece(blades)->getWashCost(), spent + 53);

    // The offer has to survive a restart, as the choice is made only afterwards.
    restart();
    EXPECT_EQ(washedLines(blades), before);
    gameServer()->equipWashOperate(blades, "replace");
    settle();
    const auto after = washedLines(blades);
    EXPECT_THAT(after, SizeIs(4));
    EXPECT_NE(after, before);
    for (auto [type, value] : after) EXPECT_LE(value, equips()->getWashMaxValue(piece(blades), type));

    gameServer()->equipWash(blades, "advanced", 5);
    gameServer()->equipWashOperate(blades, "cancel");
    // After the cancel there is nothing to put in place, so this must leave the lines as they
    // were.
    gameServer()->equipWashOperate(blades, "replace");
    settle();
    EXPECT_EQ(washedLines(blades), after);
}

TEST_F(ServedEquipmentTest, PiecesAreUsedUpForStarsAndTreasures) {
    // 100 of 450 are there, and each copy gives 100.
    const uint32_t trident = spare(1004, 40)->getId();
    Json::Value copies;
    // Only unworn copies at level 1 are taken, which keeps the trident at level 40 out of its own
    // food.
    for (auto* copy : equips()->getEquipCurInfosByEquipID(1004)->each<EquipCurInfo>())
        if (!copy->isEquiped() && copy->getLevel() == 1) copies.append(copy->getId());
    ASSERT_EQ(copies.size(), 4u);
    askWithoutScreen([&] { gameServer()->equipUpStar(trident, copies); });
    EXPECT_EQ(piece(trident)->getStar(), 3);
    // 100 + 4 * 100 = 500; the star takes 450 and 50 are carried over.
    EXPECT_EQ(piece(trident)->getExp(), 50u);

    // Now it needs a breach, for which only a copy will do.
    const uint32_t shield = spare(1014, 40)->getId(), copy = spare(1014)->getId();
    // Three refusals: feeding for stars while a breach is due, a breach with another kind of
    // piece, and one with the shield itself. The copy has to survive them, since the valid breach
    // below uses it.
    gameServer()->equipUpStar(shield, ids({piece(copy)}));
    gameServer()->equipUpBreach(shield, spare(1006)->getId());
    gameServer()->equipUpBreach(shield, shield);
    settle();
    EXPECT_EQ(piece(shield)->getBreach(), 0);
    askWithoutScreen([&] { gameServer()->equipUpBreach(shield, copy); });
    EXPECT_EQ(piece(shield)->getBreach(), 1);

    // 500 short of the last level: 100 from a blue one, 300 from a purple and 1,000 from a red.
    const uint32_t art = spare(1103, 14)->getId(), fed = spare(1101)->getId();
    // 100 + 300 = 400 falls short of the 500, so the level stays at 14. The red one then carries
    // it over.
    askWithoutScreen([&] { gameServer()->treasureBurn(art, ids({piece(fed), spare(1105)})); });
    EXPECT_EQ(piece(art)->getLevel(), 14);
    askWithoutScreen([&] { gameServer()->treasureBurn(art, ids({spare(1104)})); });

    restart();
    EXPECT_EQ(piece(art)->getLevel(), 15);
    EXPECT_EQ(piece(shield)->getBreach(), 1);
    // What was used up must be gone on the server as well. The ids were noted beforehand, as the
    // pieces can no longer be found by kind.
    for (uint32_t gone : {copies[0].asUInt(), copy, fed}) EXPECT_FALSE(piece(gone));
}

TEST_F(ServedEquipmentTest, SmeltingGivesWhatWasShown) {
    for (auto* piece : {spare(1012), spare(1006, 60), spare(1103, 14), spare(1024, 60)})
        refinery()->addToList(piece->getId(), BurnModel::kBurnTypeEquip);
    // The preview is copied before the sale, so the gains are measured against what the player was
    // promised.
    std::map<uint32_t, uint64_t> shown, held;
    for (auto& entry : *refinery()->getEquipPreview())
        shown[entry.id] = refinery()->getEquipPreview()->get<eng::Integer>(entry.id)->getUnsigned();
    EXPECT_EQ(shown.size(), 5u) << "coins, two essences, stones and water";
    const uint32_t kCoins = 2011;
    // Coins appear in the preview under an id like an item, but are held in the player's account.
    auto count = [&](uint32_t id) { return id == kCoins ? player()->getCoins() : itemsHeld(id); };
    for (auto [id, _] : shown) held[id] = count(id);

    equips()->sellEquip(refinery()->getEquipList());
    settle();
    // The first round checks what the client has booked, the second what the server sends after a
    // restart.
    for (bool isRestarted : {false, true}) {
        if (isRestarted) restart();
        for (auto [id, gain] : shown) EXPECT_EQ(count(id), held[id] + gain) << id;
        EXPECT_FALSE(spare(1006, 60));
    }
}

TEST_F(ServedEquipmentTest, ARuneThatRisesComesOff) {
    auto* rune = equips()->getJiwuEquipedByWidAndType(101, kEquipTypeWeapon);
    const uint32_t id = rune->getId();
    const auto coins = player()->getCoins();
    // Raising the rune costs 2000 coins and takes it off its wearer, so it is found by id below
    // and no longer through warrior 101.
    askWithoutScreen([&] { gameServer()->jiwuUp(id); });
    EXPECT_EQ(player()->getCoins(), coins - 2000);
    restart();
    EXPECT_EQ(equips()->getJiwuCurInfoByID(id)->getLevel(), 11);
    EXPECT_FALSE(equips()->getJiwuEquipedByWidAndType(101, kEquipTypeWeapon));

    // The risen rune is free, so another warrior can put it on.
    askWithoutScreen([&] { gameServer()->jiwuEquip(int(id), 102); });
    restart();
    EXPECT_EQ(equips()->getJiwuEquipedByWidAndType(102, kEquipTypeWeapon)->getId(), id);
}
