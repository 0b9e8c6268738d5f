/*
 * Fills the small widgets for rewards, equipment, pills, skills and warriors and reads back their
 * texts, pictures and child counts. Each widget is loaded from a layout and set in a grid on one
 * page, and the tests often fill the same widget several times to see that nothing stale remains.
 * Player data comes in as JSON through give. Pictures and texts are looked up on the stage as a
 * whole, so a check that something is absent also covers the widgets added earlier in the test.
 */
#include "managers/DataManager.h"
#include "model/ConfigModel.h"
#include "model/alchemy/AlchemyModel.h"
#include "model/equip/EquipModel.h"
#include "model/friends/FriendInfo.h"
#include "model/item/ItemModel.h"
#include "model/skill/SkillModel.h"
#include "model/warrior/WarriorModel.h"
#include "scenes/game/common/gui/AlchemyBox.h"
#include "scenes/game/common/gui/AwardItemSmall.h"
#include "scenes/game/common/gui/EquipBox.h"
#include "scenes/game/common/gui/EquipTypeMark.h"
#include "scenes/game/common/gui/ItemBox.h"
#include "scenes/game/common/gui/SkillBox.h"
#include "scenes/game/common/gui/WarriorExpeditionHead.h"
#include "scenes/game/common/gui/WarriorHeadMid.h"
#include "scenes/game/common/gui/WarriorHeads.h"
#include "support/FeatureTest.h"

using namespace drop;
using equip::EquipCurInfo, warrior::WarriorCurInfo;
using testing::Contains, testing::IsSupersetOf, testing::Not;

namespace {

struct WidgetsTest : FeatureTest {
    WidgetsTest() { show(page); }

    /// The next place of a grid.
    template <class Widget>
    Widget* add(const std::string& layout) {
        Node* root = addLayoutTo(page, nullptr, "SN_ui/ccb/widgets/" + layout,
                                 {equipTypeMarkLoader(), warriorHeadLoader(), expeditionHeadLoader()});
        // Five columns 125 apart, with each new row 155 lower. The seventh widget, with added at
        // 6, stands at x 195 and y 875. The row relies on whole-number division, made before the
        // conversion to float.
        root->setPosition(70 + 125 * float(added % 5), 1030 - 155 * float(added / 5));
        ++added;
        return eng::as<Widget>(root);
    }
    // Takes the path without its common ends: kit/slot_5 stands for SN_ui/kit/slot_5.png.
    bool shows(const std::string& picture) const { return stage.find("SN_ui/" + picture + ".png"); }
    // Settles after each test, including those that check a widget straight after filling it.
    void TearDown() override { settle(); }

    static Drop* pill(uint32_t id, uint32_t count) {
        return Drop::create(alchemy::AlchemyCurInfo::create(id, count));
    }
    static skill::Skill* skill(uint32_t id) { return models()->getSkillModel()->getSkill(id); }
    // Position 0 leaves the piece in the bag. Any other position makes it a worn piece, with
    // object set to 1. The piece arrives as JSON like other player data and is then fetched by its
    // id.
    EquipCurInfo* own(int id, int kind, int position = 0) {
        give(eng::format(R"({"equip":{"id":%d,"eid":%d,"lv":1,"pid":%d,"object":%d}})", id, kind, position,
                         int(position != 0)));
        return equips()->getEquipCurInfoByID(id);
    }

    Ref<DLayer> page = eng::create<DLayer>();
    int added = 0;
};

TEST_F(WidgetsTest, IconsAndBoxesShowEachKindOfReward) {
    // A null name means that the reward's own name is expected, and a null count that none is
    // shown. Equipment counts as one piece whatever was asked for, so 9 tridents read x1. Where
    // fitsInBox is false the icon still shows the reward, but the box must stay empty.
    const struct {
        Ref<Drop> reward;
        const char *name, *count;
        bool fitsInBox = true;
    } cases[] = {
        {Drop::create(kDropTypeItem, 2015, 3), "Gold Chest", "x3"},
        {Drop::create(kDropTypePkg, 2020, 4), "Spear Shard", "x4"},
        {Drop::create(kDropTypeEquip, 1004, 9), "Dragon Trident", "x1"},
        {Drop::create(kDropTypeSoul, 105, 12), "Reed Archer", "x12"},
        {Drop::create(kDropTypeWarrior, 110, 1), "Night Baron", "x1"},
        {Drop::createCoin(125000), "Silver", "x125000"},
        {Drop::createPoint(50), "Jade", "x50"},
        {Drop::createPower(20), "Power", "x20"},
        {Drop::createVip(2), "VIP 2 Honours", nullptr},
        {Drop::create(kDropTypePet, 302, 1), "Snow Fox", "x1"},
        {Drop::create(kDropTypeAvatar, 501, 1), nullptr, "x1"},
        {Drop::create(kDropTypeJw, 1301, 1), nullptr, "x1"},
        {Drop::create(kDropTypeEquip, 1011, 1), "Padded Coat", "x1"},
        {pill(3014, 2), "Heavenly Tortoise Pill", "x2", false},
        {Drop::createChiNum(30), "Chi", "x30", false},
        {Drop::createLingNum(8), "Spirit", "x8", false},
    };
    for (auto& [reward, name, count, fitsInBox] : cases) {
        const std::string wanted = name ? name : reward->getName();
        SCOPED_TRACE(wanted);
        auto icon = add<AwardItemSmall>("reward_icon_named");
        icon->updateView(reward);
        EXPECT_EQ(icon->getItemName()->getString(), wanted);
        // The icon writes a single blank for a missing count, not an empty string.
        EXPECT_EQ(icon->getItemNum()->getString(), count ? count : " ");

        auto box = add<ItemBox>("item_box_named");
        box->updateDropItem(reward);
        EXPECT_EQ(box->getContainer()->getChildrenCount(), fitsInBox ? 1u : 0u);
        EXPECT_EQ(box->getName()->getString(), fitsInBox ? wanted : "");
        // A hidden count is read as empty here, whatever text its label still holds.
        EXPECT_EQ(box->getCount()->isVisible() ? box->getCount()->getString() : "",
                  fitsInBox && count ? count : "");
    }
}

TEST_F(WidgetsTest, NothingOfTheEarlierRewardStays) {
    auto icon = add<AwardItemSmall>("reward_icon_named");
    auto box = add<ItemBox>("item_box_named");
    auto showBoth = [&](Drop* reward) {
        icon->updateView(reward);
        box->updateDropItem(reward);
        settle();
    };
    showBoth(Drop::create(kDropTypeSoul, 110, 5));
    EXPECT_TRUE(shows("kit/slot_5") && shows("kit/icon_soul"));
    auto shine = eng::as<UIAnimate>(stage.find("m_pAnimateRotate"));
    // White would mean no tint, so the shine has to take a colour from the reward.
    EXPECT_NE(shine->getArmature()->getColor(), (eng::Color3{255, 255, 255}));
    // The same two widgets are filled again, so any picture that the coin does not replace would
    // still be found.
    showBoth(Drop::createCoin(7));
    EXPECT_FALSE(shows("kit/slot_5") || shows("kit/icon_soul"));
    showBoth(nullptr);
    EXPECT_FALSE(icon->isVisible() || box->isVisible());
    showBoth(Drop::create(kDropTypeItem, 999'999, 1));
    EXPECT_EQ(box->getContainer()->getChildrenCount(), 0u);
}

TEST_F(WidgetsTest, SlotsOfTombAndRefinery) {
    auto box = add<ItemBox>("item_box_slot");
    Ref<Drop> souls = Drop::create(kDropTypeSoul, 101, 7);
    // A count of -1 falls back to the drop's own 7, 10,000 is written out in full, and 25,000 is
    // shortened to 20k.
    for (auto [count, text] : {std::pair{-1, "7"}, {10'000, "10000"}, {25'000, "20k"}}) {
        box->updateTombItem(souls, count);
        EXPECT_EQ(box->getCount()->getString(), text);
    }
    box->updateInheritItem(souls);
    EXPECT_THAT(texts(), IsSupersetOf({"x30", "Ash Ronin"})) << "the souls that recruit a purple warrior";
    // Set beforehand so that the last check can tell that an empty burn slot clears the hero type
    // as well.
    box->setHeroType(2);
    box->updateBurnItem(nullptr);
    EXPECT_TRUE(shows("widgets/add") && shows("kit/slot_1"));
    EXPECT_FALSE(box->getBurnData() || box->getHeroType());
}

TEST_F(WidgetsTest, AnEquipmentSlotTellsWhatTheBagHolds) {
    give(R"({"user":{"lv":20}})");
    auto box = add<EquipBox>("equip_box_worn");
    // The box is filled anew after each change to the bag or its settings, and the marks are read
    // only after that.
    auto wear = [&](EquipCurInfo* piece) { box->setEquipInfo(piece, 101, equip::kEquipTypeWeapon); };
    box->setTypeNum(0);
    wear(nullptr);
    EXPECT_TRUE(shows("widgets/slot1"));
    EXPECT_FALSE(shows("widgets/none") || shows("widgets/add"));

    // A weapon in the bag turns the bare slot into one that invites adding. The lock below takes
    // the invitation away though the weapon is still there.
    own(1, 1002);
    wear(nullptr);
    EXPECT_TRUE(shows("widgets/add"));
    box->setLock(true);
    wear(nullptr);
    EXPECT_FALSE(shows("widgets/add"));

    // The worn piece is of the same kind, 1002, as the one in the bag, so there is nothing to gain
    // by changing.
    EquipCurInfo* bow = own(2, 1002, 7);
    wear(bow);
    EXPECT_FALSE(box->canChange()) << "an equal piece";
    EXPECT_TRUE(shows("widgets/enhance"));
    own(3, 1006, 8);
    wear(bow);
    EXPECT_FALSE(box->canChange()) << "the fate's piece is worn";
    // Piece 1003 makes a change worthwhile without touching the fate. Piece 1006 brings the fate
    // mark only once a copy lies in the bag, as the worn one at position 8 does not count.
    own(4, 1003);
    wear(bow);
    EXPECT_TRUE(box->getChangeAble() && !box->getFateAble());
    own(5, 1006);
    wear(bow);
    EXPECT_TRUE(shows("widgets/fate"));
    // This one switch hides both marks, although the bag still holds the pieces that caused them.
    box->setShowCanEnhance(false);
    wear(bow);
    EXPECT_FALSE(shows("widgets/fate") || shows("widgets/enhance"));

    // Two runes of one kind: 6 lies free and 7 is on warrior 101, whose id stands in wid.
    give(R"({"jws":[{"id":6,"jwid":1304,"lv":1,"type":4},{"id":7,"jwid":1304,"lv":1,"type":4,"wid":101}]})");
    auto rune = add<EquipBox>("equip_box_worn");
    rune->setJwEquipInfo(equips()->getJiwuCurInfoByID(7), 101, equip::kEquipTypeTreasure);
    EXPECT_TRUE(shows("widgets/enhance"));
    EXPECT_FALSE(shows("widgets/add")) << "its slot is taken";
}

TEST_F(WidgetsTest, APillSlotOpensByLevelAndTellsWhenThePriceIsMet) {
    auto box = add<AlchemyBox>("pill_box");
    box->setLockLevel(30);
    give(R"({"user":{"lv":29}})");
    box->reset(1);
    EXPECT_THAT(texts(), Contains("30"));
    EXPECT_FALSE(shows("widgets/add"));
    give(R"({"user":{"lv":30}})");
    box->reset(1);
    EXPECT_TRUE(shows("widgets/add") && !shows("widgets/lock"));

    Ref<alchemy::AlchemyCurInfo> plain = alchemy::AlchemyCurInfo::create(3001, 1);
    // With chi in hand, silver alone decides: 199 gives no mark and 200 does.
    pills()->addChiNum(10);
    give(R"({"user":{"coin":199}})");
    box->setAlchemyInfo(plain, 1);
    EXPECT_FALSE(shows("widgets/enhance"));
    give(R"({"user":{"coin":200}})");
    box->setAlchemyInfo(plain, 1);
    EXPECT_TRUE(shows("widgets/enhance"));
}

TEST_F(WidgetsTest, ASkillIsLockedLevelledOrJoint) {
    auto box = add<SkillBox>("skill_box");
    box->updateView(skill(11), 3);
    EXPECT_THAT(texts(), IsSupersetOf({"3", "Cinders"}));
    box->updateView(skill(11), SkillBox::kLocked);
    EXPECT_TRUE(shows("widgets/lock"));
    EXPECT_THAT(texts(), Not(Contains("3")));
    // A joint skill shows a picture in place of its level, so the 3 must not appear. Filling the
    // box again also has to take off the lock from the call before.
    box->updateView(skill(23), 3);
    EXPECT_TRUE(shows("common/3jie") && !shows("widgets/lock"));
    EXPECT_THAT(texts(), Not(Contains("3")));
}

TEST_F(WidgetsTest, ASkillIsMarkedOnceTheBagCoversItsNextLevel) {
    auto box = add<SkillBox>("skill_box");
    Ref<WarriorCurInfo> ronin = WarriorCurInfo::create(101);
    const uint32_t needed = models()->getSkillModel()->getSkillUpExp(skill(11)->grade, 1);
    // The amounts add up: needed - 1 items leave the bag one short, and the single item after that
    // meets the need exactly.
    for (auto [more, isMarked] : {std::pair{needed - 1, false}, {1u, true}}) {
        models()->getItemModel()->addItemNumByID(configUnsigned("ITEM_NEILIDAN"), more);
        box->updateView(skill(11), ronin.get());
        EXPECT_EQ(shows("widgets/enhance"), isMarked);
    }
}

TEST_F(WidgetsTest, HeadsOfTheExpeditionAndOfFriends) {
    warriors()->addWarrior(WarriorCurInfo::create(103));
    Ref info = eng::create<expedition::ExMyWarriorInfo>();
    info->setWid(103);
    info->restore();
    info->setRestHp(37);
    add<WarriorExpeditionHead>("head_expedition")->updateView(info);
    EXPECT_FALSE(shows("widgets/fallen"));
    info->setState(true);
    // A second head is filled after the state has changed. Filling it with null must clear both
    // the fallen mark and the warrior's id.
    auto fallen = add<WarriorExpeditionHead>("head_expedition");
    fallen->updateView(info);
    EXPECT_TRUE(shows("widgets/fallen"));
    fallen->updateView(nullptr);
    EXPECT_FALSE(shows("widgets/fallen") || fallen->getWarriorId());

    add<WarriorHeadMid>("head_friend")
        ->updateView(friends::FriendWarrior::create(WarriorCurInfo::create(107)), 44);
    EXPECT_THAT(texts(), IsSupersetOf({"Old Crane", "Tide Singer", "44"}));
}

TEST_F(WidgetsTest, APartyHeadCountsUpOnceAndKnowsLockedPositions) {
    auto head = add<WarriorHeadMid>("head_party");
    head->updateView(WarriorCurInfo::create(110), 900, true);
    stage.step(0.6f);
    EXPECT_TRUE(shows("kit/wide_4"));
    // The head changes hands after 0.6 s, perhaps with the earlier count still running. Nothing of
    // the 900 or of the level-up may reach the new warrior, so one second later it reads +0 and
    // has no effect.
    head->updateView(WarriorCurInfo::create(111), 0, false);
    stage.step(1);
    EXPECT_EQ(head->getExpAdd()->getString(), "+0");
    EXPECT_EQ(head->getLevelupEffect()->getChildrenCount(), 0u);
    head->updateView(WarriorCurInfo::create(111), 250, false);
    stage.step(1.1f);
    EXPECT_THAT(texts(), IsSupersetOf({"+250", "Rice Farmer"}));

    // With no warrior, position 13 decides the picture: locked at level 19, open but empty at
    // level 20.
    for (int level : {19, 20}) {
        give(eng::format(R"({"user":{"lv":%d}})", level));
        head->updateView(nullptr, 0, false, 13);
        EXPECT_EQ(shows("widgets/lock"), level == 19);
        EXPECT_EQ(shows("widgets/nobody"), level == 20);
    }
}

TEST_F(WidgetsTest, TheLinesOfDressesTakeTheMarksBelow) {
    auto mark = add<EquipTypeMark>("property_mark");
    // Types 18 and 19 share one text, while 20 has its own.
    for (auto [type, text] : {std::pair{1, "Defence"}, {18, "Quality"}, {19, "Quality"}, {20, "Skill"}}) {
        mark->setEquipType(equip::TreasurePropType(type));
        EXPECT_THAT(texts(), Contains(text));
    }
    // A type without a mark must clear the text left by type 20.
    mark->setEquipType(equip::TreasurePropType(-1));
    EXPECT_THAT(texts(), Not(Contains("Skill")));
}

TEST_F(WidgetsTest, ScriptsFillThem) {
    // A box created from a script has no layout and so no name label, which makes getName nil.
    // Updating it with nil hides it without an error. The tabs come from print, which puts one
    // between its values.
    EXPECT_THAT(run(R"(
        local box = ItemBox:create()
        box:updateDropItem(nil)
        print(box:isVisible(), box:getName(), kShowTips))"),
                testing::ElementsAre("false\tnil\t2"));
}

// Sets the widgets out in many of their states, filled, empty and locked. The 23 of them take four
// full rows and three places of a fifth, down to y 410, so further ones go on from there.
TEST_F(WidgetsTest, AllStandSideBySide) {
    give(R"({"user":{"lv":20}})");
    for (uint32_t id : {111, 105, 101, 103, 110})
        add<WarriorHeadSmall>("head_named")->setWarriorInfo(WarriorCurInfo::create(id));
    add<WarriorHeadSmall>("head_named")->resetWarriorInfo();
    add<WarriorHeadSmall>("head_bare")->setWarriorInfoOnBurn(nullptr);
    Ref<WarriorCurInfo> reborn = WarriorCurInfo::create(WarriorCurInfo::create(102)->getBaseInfo(), 12);
    reborn->setReborn(1);
    auto promoted = add<WarriorHeadUpLevel>("head_promoted");
    promoted->setWarriorInfo(reborn.get());
    // The label names the step to come, so one rebirth reads 2.
    EXPECT_EQ(promoted->getUpLevel()->getString(), "2");
    add<WarriorHeadMid>("head_party")->updateView(reborn, 250, true);
    add<WarriorHeadMid>("head_party")->updateView(nullptr, 0, false, 8);

    add<EquipBox>("equip_box_worn")->setEquipInfo(EquipCurInfo::create(1013), 0, equip::kEquipTypeArmor);
    add<EquipBox>("equip_box_worn")
        ->setJwEquipInfo(equip::JiwuCurInfo::create(1302, 4), 0, equip::kEquipTypeArmor);
    add<EquipBox>("equip_box_worn")->reset();
    add<EquipBox>("equip_box_material")->setEquipUpStarInfo(EquipCurInfo::create(1004));
    add<EquipBox>("equip_box_material")->setEquipUpStarInfo(nullptr);
    auto pillBox = add<AlchemyBox>("pill_box");
    pillBox->setAlchemyInfo(alchemy::AlchemyCurInfo::create(3009, 1), 1);
    pillBox->setAlchemyType(1);
    pillBox = add<AlchemyBox>("pill_box");
    pillBox->setLockLevel(40);
    pillBox->reset(1);
    for (auto [id, level] : {std::pair{12, 14}, {13, -1}, {23, 2}})
        add<SkillBox>("skill_box")->updateView(skill(id), int8_t(level));

    add<WarriorTypeMark>("role_mark")->setWarriorInfo(reborn->getBaseInfo());
    add<EquipTypeMark>("property_mark")->setEquipType(equip::kEquipPropCritical);
    auto card = add<WarriorHead>("warrior_card");
    card->setWarriorBaseInfo(reborn->getBaseInfo());
    card->setIsSoul(true);
    card->setNum(12);
    // Gives the count on the party head time to run before the texts are read.
    pass(1);
    EXPECT_THAT(texts(),
                IsSupersetOf({"Night Baron", "Plum Silk Gown", "Rare Tiger Pill", "Critical", "12"}));
}

}  // namespace
