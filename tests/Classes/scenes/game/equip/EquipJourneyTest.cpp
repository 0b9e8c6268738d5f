// How a veteran makes his gear stronger, by taps and against the desktop's servers.
#include <map>

#include "core/Array.h"
#include "core/Values.h"
#include "model/burn/BurnModel.h"
#include "model/equip/EquipModel.h"
#include "model/item/ItemModel.h"
#include "model/user/UserModel.h"
#include "scenes/game/Game.h"
#include "support/ServedGameTest.h"

using namespace testing;

namespace {

// Logs in at the same stage of the game for each test, so the pieces and coins the tests count on
// are there from the start.
struct EquipJourneyTest : ServedGameTest {
    explicit EquipJourneyTest(int height = usualHeight()) : ServedGameTest({.height = height}) {
        logIn(kElderPeak);
    }

    /// The id of a piece that nobody wears.
    static uint32_t spare(uint32_t kind, uint16_t level) {
        // Matches the kind and the exact level and skips what is worn. Such a piece has to exist,
        // as the result is used directly.
        auto* piece =
            equips()->getEquipList()->find<equip::EquipCurInfo>([&](const equip::EquipCurInfo* piece) {
                return piece->getEquipId() == kind && piece->getLevel() == level && !piece->isEquiped();
            });
        return piece->getId();
    }
    // Gives the anchor point of a node in world coordinates. The node must be on the stage
    // already.
    eng::Point placeOf(const char* target) { return stage.find(target)->convertToWorldSpaceAR({}); }
    void tapAt(eng::Point place) {
        stage.tap(place.x, place.y);
        settle();
    }
    void openTab(const char* title) {
        tap(eng::format("SN_ui/beibao/sn_bb_btn_wenzi_%s.png", title));
        scrollToSpares();
    }
    /// They come after the pieces that are worn.
    void scrollToSpares() {
        // Each drag moves the list by 600 points and settles before the next one, so four of them
        // take it well past the worn pieces.
        for (int turn = 0; turn < 4; ++turn) {
            stage.drag({300, 300}, {300, 900}, 0.1f);
            settle();
        }
    }
    /// Scrolls back to the row that shows the text.
    eng::Point bringBack(const char* text) {
        // Moves back 200 points at a time and stops as soon as the text is found, after ten turns
        // at the latest. The text must be on the stage by then, because its place is returned.
        for (int turn = 0; turn < 10 && !stage.find(text); ++turn) {
            stage.drag({300, 600}, {300, 400}, 0.5f);
            settle();
        }
        return placeOf(text);
    }
    /// The lowest one of that name.
    void openDetails(const char* piece) { tapAt(placeOf(piece) - eng::Point{66, 36}); }
    // Only the height follows the title of the piece. The button is always at 556 across and 36
    // below that title.
    void openRow(const char* piece) { tapAt({556, placeOf(piece).y - 36}); }
};

struct ShortEquipJourneyTest : EquipJourneyTest {
    ShortEquipJourneyTest() : EquipJourneyTest(960) {}
};

TEST_F(EquipJourneyTest, EquipmentBecomesStrongerInEveryWay) {
    // The ids are taken first, because the steps below change the levels by which spare() finds
    // the pieces. They remain valid after restart().
    const auto bow = spare(1002, 1), trident = spare(1004, 40), book = spare(1103, 14);
    tap("SN_ui/home/gear.png");
    openTab("wuqi");
    openDetails("Marsh Bow");
    EXPECT_THAT(texts(), IsSupersetOf({"Strung with the sinew of a boar.", "+45"}));
    tap("Enhance");
    tap("m_pEnhanceButton");
    pass(3);
    // One level of the bow costs 40 coins and raises its value from 45 to 49.
    EXPECT_EQ(player()->getCoins(), 2000000u - 40);
    EXPECT_THAT(texts(), Contains("+49"));
    tap("Automatic");
    // The steps of the automatic enhancement are shown one after another, so time has to pass for
    // each before the page is closed.
    for (int step = 0; step < 3; ++step) pass(3);
    tap("m_pCloseButton");

    openRow("Marsh Bow");
    tap("Refine");
    tap("m_pTouchMenu");
    pass(3);
    // Ends the celebration.
    tapAt({320, 700});
    tap("m_pCloseButton");
    tap("Wash");
    tap("Good");
    tap("m_pLeftButton");
    pass(3);
    tap("Replace");
    pass(3);
    tap("m_pCloseButton");

    // The one of level 40.
    tapAt({80, bringBack("40").y});
    tap("Stars");
    tap("Fill");
    tap("Add a star");
    pass(3);
    tap("m_pCloseButton");

    openTab("miji");
    // The landmark here is the label with the level and not the title, so the offset differs from
    // that in openRow().
    tapAt({545, bringBack("14").y + 16});
    // The first four are not enough.
    for (int meal = 0; meal < 2; ++meal) {
        tap("Fill");
        tap("m_pButtonRight");
    }
    tap("OK");
    pass(3);
    tap("m_pCloseButton");

    // What follows is read after a new start, so it proves what the servers kept and not just what
    // the pages showed.
    restart();
    const auto piece = [](uint32_t id) { return equips()->getEquipCurInfoByID(id); };
    // One level came from the single step and nine from the automatic one: 1 + 1 + 9 = 11.
    EXPECT_EQ(piece(bow)->getLevel(), 11);
    EXPECT_EQ(piece(bow)->getRefineLevel(), 1);
    // Asserted, because the next line reads through this pointer.
    ASSERT_TRUE(piece(bow)->getWashProperty());
    EXPECT_EQ(piece(bow)->getWashProperty()->count(), 1u);
    EXPECT_EQ(piece(trident)->getStar(), 3);
    EXPECT_EQ(piece(book)->getLevel(), 15);
}

// In the script below, "and" binds tighter than "or". It therefore keeps everything that is worn,
// robes of kind 1012 at level 1, and blades of kind 1006 at any other level.
TEST_F(EquipJourneyTest, SmeltingGivesWhatItHasPromised) {
    // A robe as it was found, and blades that were enhanced, refined and washed.
    onServer(R"(local kept = {}
        for _, piece in ipairs(player.equips) do
            local isNew = piece.lv == 1
            if piece.object ~= 0 or piece.eid == 1012 and isNew or piece.eid == 1006 and not isNew then
                table.insert(kept, piece)
            end
        end
        player.equips = kept)");
    // The script changed the list on the server only, so the client has to load it again before
    // the pieces are counted.
    restart();
    const size_t pieces = equips()->getEquipList()->count();
    // Number 2011 stands for coins, which are kept with the player and not among the items.
    const auto held = [](uint32_t item) { return item == 2011 ? player()->getCoins() : itemsHeld(item); };
    tap("SN_ui/home/gear.png");
    tap("Smelt what you do not need");
    tap("Fill");
    // Emptying the second slot shows what the other piece yields alone. The next Fill puts two
    // pieces in again.
    tap("m_pIcon2");
    EXPECT_THAT(texts(), IsSupersetOf({"Iron Essence", "x3"}));
    tap("Fill");
    // Worked out before smelting, as the present stock plus the promised gain. Read any later, the
    // stock would already contain the gain.
    std::map<uint32_t, uint64_t> expected;
    for (auto& gain : *refinery()->getEquipPreview())
        expected[uint32_t(gain.id)] =
            held(uint32_t(gain.id)) + eng::as<eng::Integer>(gain.value.get())->getUnsigned();
    EXPECT_THAT(expected, SizeIs(4)) << "coins, essence, and what refining and washing took";
    tap("Smelt");
    tap("OK");
    pass(3);
    settle();
    EXPECT_THAT(texts(), Contains("x23")) << "what has come is shown";
    // Compared once here and once after the restart, so the client's own count and the one kept by
    // the servers both have to match the promise.
    for (auto [item, count] : expected) EXPECT_EQ(held(item), count) << item;
    restart();
    for (auto [item, count] : expected) EXPECT_EQ(held(item), count) << item;
    // The two pieces in the slots are gone, and nothing else is.
    EXPECT_EQ(equips()->getEquipList()->count(), pieces - 2);
}

// The rune is worth 12 a level: 9 x 12 = 108 before and 10 x 12 = 120 after.
TEST_F(EquipJourneyTest, ARuneRises) {
    game()->NavigateTo(navigation::kNavJiwuEquip);
    settle();
    scrollToSpares();
    openDetails("Rune of the Tiger");
    EXPECT_THAT(texts(), Contains("+108"));
    tap("Level up");
    tap("OK");
    pass(3);
    EXPECT_THAT(texts(), Contains("+120"));
    pressBack();
    restart();
    // Asks the server itself. Lua counts from 1, so this is the ninth rune, and the result comes
    // back as text.
    EXPECT_EQ(onServer("return player.jws[9].lv"), "10");
}

TEST_F(ShortEquipJourneyTest, AWarriorTakesARuneFromAnother) {
    game()->NavigateTo(navigation::kNavWarrior);
    settle();
    tapAt(placeOf("Iron Monk") - eng::Point{110, 30});
    // Scrolls the warrior's page by 400 points before the slot for the rune is tapped.
    stage.drag({320, 300}, {320, 700}, 0.3f);
    settle();
    tap("m_pEquip0");
    EXPECT_THAT(texts(), Contains("Choose what to wear"));
    tap("Wear");
    restart();
    // Checked after the restart, so the change of wearer must have been stored and not only shown.
    // The rune now belongs to warrior 104 in the place for weapons.
    EXPECT_TRUE(equips()->getJiwuEquipedByWidAndType(104, equip::kEquipTypeWeapon));
}

}  // namespace
