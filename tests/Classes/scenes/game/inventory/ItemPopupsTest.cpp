/*
 * Tests the popups that show items and use them up. A small screen, which is also the delegate of
 * the item view, opens stacks, packages and dresses in one reused view and passes each use on to
 * the item model. The supplies tests start from a lack of endurance or from the popup for raised
 * limits and count the requests sent. The last test uses one item after another against a served
 * game and compares the totals before and after a restart.
 */
#include "managers/DataManager.h"
#include "model/avatar/AvatarModel.h"
#include "model/user/UserModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/common/ItemInfoView.h"
#include "scenes/game/inventory/UpperLimitEndurance.h"
#include "support/ServedGameTest.h"

using namespace testing;

namespace {

constexpr uint32_t kDumpling = 2001, kTea = 2002, kChest = 2003, kKey = 2004, kSip = 2014, kGinseng = 2018;

ItemModel* items() {
    return models()->getItemModel();
}

/// A screen with a button of its own, over which it shows items.
struct Bag : DLayer, InventoryDelegate {
    bool init() override {
        if (!DLayer::init()) return false;
        // Lies under the item view, so a tap that gets through the view shows up in the count of
        // taps.
        auto button = eng::TextMenuItem::create("Beneath", {this, &Bag::onButton});
        auto menu = Menu::create({button});
        menu->setPosition(320, 200);
        addChild(menu);
        view->setInventoryDelegate(this);
        return true;
    }
    template <class Item>
    void open(Item* item) {
        view->setItemInfo(item);
        // The view may still be on screen when the next item is opened; then its content changes
        // and it isn't added a second time.
        if (!view->getParent()) addChild(view);
    }
    void closeInfoView(InventoryType) override { view->removeFromParent(); }
    // Uses one piece at a time, so a stack of two takes two taps on Use.
    void useItem(item::ItemInfo* stack) override { items()->useItem(stack, 1); }
    void onButton(Object*) { ++taps; }

    // The reference keeps the view alive after it is removed from the screen, so the same one can
    // be opened again and asked for its parent.
    eng::Ref<ItemInfoView> view = eng::create<ItemInfoView>();
    int taps = 0;
};

struct ItemInfoViewTest : FeatureTest {
    ItemInfoViewTest() {
        // Two dumplings are enough to see the count fall to one and then run out. The keys are
        // owned but offer no use.
        give(R"({"user":{"lv":1},"items":[{"itemId":2001,"num":2},{"itemId":2004,"num":7}]})");
        show(bag);
    }
    template <class Item>
    void open(Item* item) {
        bag->open(item);
        settle();
    }
    eng::Ref<Bag> bag = eng::create<Bag>();
};

TEST_F(ItemInfoViewTest, FollowsAStackUntilItIsUsedUp) {
    open(items()->getItemInfoByID(kDumpling));
    EXPECT_THAT(texts(), IsSupersetOf({"Power Dumpling", "Steaming hot. Restores 20 power.", "X2"}));
    tap("Beneath");
    EXPECT_EQ(bag->taps, 0);
    tap("Use");
    EXPECT_THAT(texts(), Contains("X1"));
    // This uses the last dumpling, and the view leaves the screen with it instead of showing an
    // empty stack.
    tap("Use");
    EXPECT_FALSE(bag->view->getParent());
    EXPECT_THAT(sent("Item_useItem"), SizeIs(2));
}

TEST_F(ItemInfoViewTest, OnlyThePlayersOwnUsableStackCanBeUsed) {
    // The flag tells whether an amount is shown; Use is missing in each case. The first stack has
    // the id of dumplings the player owns but was made by hand, the second is his own but can't be
    // used, and the third is made from the base data and has no count.
    const std::pair<eng::Ref<item::ItemInfo>, bool> cases[] = {
        {item::ItemInfo::create(kDumpling, 2), true},
        {items()->getItemInfoByID(kKey), true},
        {item::ItemInfo::create(items()->getItemBaseByID(2020)), false},
    };
    for (auto& [stack, isCounted] : cases) {
        open(stack.get());
        EXPECT_EQ(bool(stage.find("Amount")), isCounted);
        EXPECT_FALSE(stage.find("Use"));
        tap("Back");
        EXPECT_FALSE(bag->view->getParent());
    }
}

TEST_F(ItemInfoViewTest, APackageShowsWhatItHolds) {
    // With no delegate to close it, the view has to take itself off the screen when OK is tapped.
    bag->view->setInventoryDelegate(nullptr);
    open(items()->getItemBaseByID(2021));
    EXPECT_THAT(texts(),
                AllOf(IsSupersetOf({"Silver", "x20000", "Promotion Stone"}), Not(Contains("Details"))));
    tap("OK");
    EXPECT_FALSE(bag->view->getParent());
}

TEST_F(ItemInfoViewTest, ADressShowsItsBonus) {
    open(items()->getItemInfoByID(kDumpling));
    // The dress takes the place of the stack shown before. The change to nine dumplings that
    // follows must not bring the amount back, but it does count when the stack is opened again.
    bag->view->setAvatarInfo(models()->getAvatarModel()->getAvatarBaseInfoById(502));
    give(R"({"item":{"itemId":2001,"num":9}})");
    settle();
    EXPECT_THAT(texts(), AllOf(IsSupersetOf({"Winter Blossom", "+300", "Back"}), Not(Contains("Amount"))));
    open(items()->getItemInfoByID(kDumpling));
    EXPECT_THAT(texts(), IsSupersetOf({"Amount", "X9", "Use"}));
}

struct SuppliesTest : FeatureTest {};

TEST_F(SuppliesTest, EnduranceIsOfferedOnlyToWhoHasSome) {
    postToGame("not enough endurance");
    EXPECT_FALSE(game()->getTopPopup());

    give(R"({"user":{"lv":1},"item":{"itemId":2002,"num":3}})");
    postToGame("not enough endurance");
    settle();
    EXPECT_THAT(texts(), AllOf(IsSupersetOf({"Endurance Tea", "3", "Sip of Tea", "0"}), Not(Contains("x0"))));
    // There are no sips to use, so this tap sends nothing and leaves the popup open for the tea.
    tap("m_pSmallUseButton");
    tap("m_pUseButton");
    EXPECT_THAT(sent("Item_useItem"), ElementsAre(HasSubstr(R"("id":2002)")));
    EXPECT_FALSE(game()->getTopPopup());
}

TEST_F(SuppliesTest, ALimitRisesWhilePillsAndRaisesLast) {
    // The popup shows the raises that are left: 10 - 3 gives 7/10 for power and 5 - 6 gives -1/5
    // for endurance, below zero and shown as it is.
    give(R"({"user":{"lv":5,"powerPillCost":3,"enduPillCost":6},
             "items":[{"itemId":2018,"num":1},{"itemId":2019,"num":4}]})");
    show(eng::create<UpperLimitEndurance>());
    EXPECT_THAT(texts(), IsSupersetOf({"x1", "7/10", "x4", "-1/5"}));
    // A change is added to what is held, so 4 and 3 make x7.
    give(R"({"items_change":[{"itemId":2019,"num":3}]})");
    EXPECT_THAT(texts(), Contains("x7")) << "some came while it is open";
    answer("Item_useItem", R"({"user":{"powerPillCost":4}})");
    // One request comes of three taps. Endurance has no raises left, the first tap on power uses
    // the single pill, and the second finds none.
    for (const char* button : {"m_pEnduBtn", "m_pPowerBtn", "m_pPowerBtn"}) tap(button);
    EXPECT_THAT(sent("Item_useItem"), ElementsAre(HasSubstr(R"("id":2018)")));
    EXPECT_THAT(texts(), IsSupersetOf({"0", "6/10"}));
}

struct ServedItemsTest : ServedGameTest {};

TEST_F(ServedItemsTest, GameAndServerAgreeAfterEveryKindOfUse) {
    logIn(kElderPeak);
    const uint32_t power = player()->getPower(), endurance = player()->getEndurance();
    const uint64_t coins = player()->getCoins();
    eng::Ref<Bag> bag = eng::create<Bag>();
    show(bag);
    bag->open(items()->getItemInfoByID(kDumpling));
    tap("Use");
    for (uint32_t id : {kTea, kSip, kGinseng, 2017u, kChest, 2020u, 2021u}) {
        items()->useItem(id);
        settle();
    }
    // Runs before the restart on what the game worked out itself and afterwards on what the server
    // sends. The player and the counts are looked up in each run, so the second doesn't read old
    // objects.
    auto check = [&] {
        EXPECT_EQ(std::tuple(player()->getPower() - power, player()->getEndurance() - endurance,
                             player()->getCoins() - coins, player()->getLimitPower()),
                  std::tuple(20u, 22u, 20000u, 1));
        // The package held two dumplings, the chest three stones, and five shards make a spear.
        EXPECT_EQ(std::tuple(itemsHeld(kDumpling), itemsHeld(kChest), itemsHeld(kKey), itemsHeld(2005),
                             itemsHeld(2020)),
                  std::tuple(11u, 9u, 199u, 213u, 5u));
    };
    check();
    // Lets go of the screen before the game it belongs to is restarted.
    bag = nullptr;
    restart();
    check();
}

}  // namespace
