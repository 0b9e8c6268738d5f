/*
 * Tests the page with a warrior's details: its buttons, promotions, fates, talents, voice and
 * runes. One view is kept for a whole test and given warrior after warrior, so the checks look as
 * much for leftovers of the former one as for the data of the new one. Data given while the page
 * is open has to show at once, and the player's place in the scrolled body must survive such a
 * change. Buttons that lead elsewhere only ask the host, which records the request, while runes
 * are sent to the server from here.
 */
#include "scenes/game/warrior/WarriorInfoView.h"

#include "WarriorPageTest.h"
#include "model/equip/EquipModel.h"

using namespace testing;

namespace {

struct WarriorInfoViewTest : WarriorPageTest {
    explicit WarriorInfoViewTest(int height = usualHeight()) : WarriorPageTest(height) {
        give(R"({"warriors":[{"wid":101,"lv":60,"uplv":2},{"wid":111,"lv":9},{"wid":112,"lv":40,"uplv":10},
            {"wid":110,"lv":60,"uplv":13,"isReincarnation":1}]})");
        view->setDelegate(host());
    }
    void open(uint32_t wid) {
        view->setWarrior(own(wid));
        WarriorPageTest::open(view);
    }
    void scrollToEnd() {
        // An offset of zero lines up the lower end of the body with that of the view.
        eng::as<eng::ScrollView>(stage.find("m_pScrollView"))->setContentOffset({});
        settle();
    }
    /// The markup of the uppermost text with that part.
    std::string text(std::string_view part) const {
        for (const std::string& text : texts())
            if (text.find(part) != std::string::npos) return text;
        // No match gives an empty string, on which HasSubstr with any real text fails.
        return {};
    }

    eng::Ref<WarriorInfoView> view = WarriorInfoView::create(WarriorInfoView::kTypeOperate);
};
struct ShortWarriorInfoViewTest : WarriorInfoViewTest {
    ShortWarriorInfoViewTest() : WarriorInfoViewTest(960) {}
};

TEST_F(WarriorInfoViewTest, LeadsToWhatMakesHimStronger) {
    open(111);
    tap("Train");
    // At level 9 he is below the limit, so the reason is told and the host is not asked.
    EXPECT_THAT(texts(), Contains("A warrior can be trained from level 20 on."));
    tap("Promote");
    EXPECT_THAT(asked(), IsEmpty()) << "a green warrior is never promoted";
    tap("Level up");
    EXPECT_THAT(asked(), ElementsAre("show 12"));

    open(101);
    tap("Level up");
    // Reading asked also empties it, so the "show 12" from above no longer counts here.
    EXPECT_THAT(asked(), IsEmpty()) << "he has three times the player's level";
    tap("Train");
    tap("Promote");
    tap("icons/skill_11.png");
    // The skill's request carries its id as well, 11, the one in the name of the icon that was
    // tapped.
    EXPECT_THAT(asked(), ElementsAre("show 5", "show 3", "show 9 11"));
    tap("m_pCloseButton");
    EXPECT_THAT(asked(), ElementsAre("close 1"));
    EXPECT_THAT(texts(), Not(Contains("Ash Ronin")));
}

TEST_F(WarriorInfoViewTest, AKeptPageShowsOnlyWhatIsTrueNow) {
    open(101);
    EXPECT_THAT(texts(), IsSupersetOf({"Ash Ronin", "60", "2", "Promote"}));
    open(112);
    EXPECT_THAT(texts(), AllOf(Contains("Rebirth"), Contains("10"), Not(Contains("Promote"))));
    open(110);
    EXPECT_THAT(texts(), IsSupersetOf({"Night Baron", "3", "Promote"}));
    // Ash Ronin changes while Night Baron is on the page, so opening him again has to show 3 and
    // not the 2 from his first visit.
    give(R"({"warriors":[{"wid":101,"lv":60,"uplv":3}]})");
    open(101);
    EXPECT_THAT(texts(), AllOf(Contains("3"), Not(Contains("2")), Not(Contains("Night Baron"))));
    // This time he is on the page himself, and the change has to show without another open.
    give(R"({"warriors":[{"wid":101,"lv":60,"uplv":4}]})");
    EXPECT_THAT(texts(), Contains("4"));
}

TEST_F(ShortWarriorInfoViewTest, FatesAndTalentsTellWhatIsActive) {
    open(101);
    EXPECT_EQ(eng::as<eng::ScrollView>(stage.find("m_pScrollView"))->getViewSize(), (Size{640, 734}));
    scrollToEnd();
    EXPECT_THAT(text("Plum in the Ashes"), HasSubstr("Ash Ronin, Lady Plum fight together"));
    const std::string talents = text("Keen Edge:[/color]");
    // This green marks what is active. At two promotions Vigour has it, while talents still ahead
    // name what they need, such as three promotions.
    EXPECT_THAT(talents, HasSubstr("[color=ff7cee21]Vigour:[/color]"));
    EXPECT_THAT(talents, HasSubstr("(3x promoted)"));
    EXPECT_THAT(talents, HasSubstr("(10x promoted and reborn)"));

    open(110);
    scrollToEnd();
    tap("After rebirth");
    EXPECT_THAT(texts(), Not(Contains(HasSubstr("and reborn"))));
    // His uplv of 13 is 3 since the rebirth, so no talent may ask for 13.
    EXPECT_THAT(text("x promoted"), Not(HasSubstr("13x"))) << "his promotions count anew";

    open(111);
    scrollToEnd();
    EXPECT_FALSE(stage.find("Talents"));
    EXPECT_TRUE(stage.find("m_pEquip0")) << "the page ends under his fates";
}

TEST_F(WarriorInfoViewTest, TheBodyNeverGetsSmallerThanItsLayout) {
    // Opens the warrior first, since the height of the body depends on the length of his texts.
    auto heightFor = [this](uint32_t wid) {
        open(wid);
        return eng::as<eng::ScrollView>(stage.find("m_pScrollView"))->getContentSize().height;
    };
    EXPECT_EQ(heightFor(111), 1230);
    EXPECT_GT(heightFor(101), 1600) << "his talents need room";
    // Measured again after the tall page: the height is worked out anew for each warrior, and 1230
    // is the least it can be.
    EXPECT_EQ(heightFor(111), 1230);
}

TEST_F(WarriorInfoViewTest, CompanionsAndDressesCount) {
    open(101);
    EXPECT_THAT(texts(), Contains("A"));
    // Lady Plum joins him in the formation and a dress is added; together they lift his grade from
    // A to S+.
    give(R"({"warriors":[{"wid":102,"lv":9}],"dresses":[{"id":504}],"products":[{"id":504}],"formations":[
        {"id":1,"wid":101,"pid":1,"pstatus":2},{"id":2,"wid":102,"pid":2,"pstatus":1}]})");
    open(101);
    EXPECT_THAT(texts(), Contains("S+"));
    scrollToEnd();
    // Her presence turns the fate they share green, while the other fate, still without its
    // companions, stays grey.
    EXPECT_THAT(text("Plum in the Ashes"), HasSubstr("[color=ff7cee21]Plum in the Ashes: [/color]"));
    EXPECT_THAT(text("Brothers of the Road"), HasSubstr("[color=ffcfcfcf]Brothers of the Road"));
}

TEST_F(WarriorInfoViewTest, HeSpeaksOnceAtATime) {
    view->setWarrior(own(101));
    WarriorPageTest::open(view);
    // The notes over the horn are there only while he speaks, so their number tells whether a
    // voice is running and whether two overlap.
    auto notes = [&] { return stage.find("m_pHornAni")->getChildrenCount(); };
    EXPECT_EQ(notes(), 1u) << "he greets the player";
    pass(1);
    EXPECT_EQ(notes(), 0u);
    stage.tap("m_pHorn");
    stage.tap("m_pHorn");
    EXPECT_EQ(notes(), 1u);
    // Setting another warrior is enough to silence the first, even before the page is opened
    // again.
    view->setWarrior(own(112));
    EXPECT_EQ(notes(), 0u) << "another has not said that";
    tap("m_pHorn");
    // Taken off the screen in the middle of a line, the view must still greet properly the next
    // time, with one note and not none or two.
    view->removeFromParent();
    open(101);
    EXPECT_EQ(notes(), 1u);
}

TEST_F(WarriorInfoViewTest, ARuneGoesToTheOneItWasChosenFor) {
    give(R"({"jws":[{"id":1,"jwid":1302,"type":2,"lv":9}]})");
    open(101);
    // The free rune fits his empty slot, which the mark points out.
    EXPECT_TRUE(stage.find("m_pCanAdd"));
    refuse("Jw_equip", "8031");
    view->selectedEquip(equips()->getJiwuCurInfoByID(1));
    settle();
    EXPECT_FALSE(equips()->getJiwuEquipedByWidAndType(101, equip::kEquipTypeArmor));

    answer("Jw_equip", "{}");
    view->selectedEquip(equips()->getJiwuCurInfoByID(1));
    // The page turns to Red Ogre right after the request, with no settling between, so the answer
    // finds another warrior shown. The rune must still go to 101.
    open(112);
    EXPECT_TRUE(equips()->getJiwuEquipedByWidAndType(101, equip::kEquipTypeArmor));
    EXPECT_FALSE(equips()->getJiwuEquipedByWidAndType(112, equip::kEquipTypeArmor));
    EXPECT_THAT(sent("Jw_equip"), Each(R"({"id":1,"wid":101})"));

    // Scrolls down to the talents; putting on a rune afterwards redraws the page, which must not
    // jump back to the top.
    stage.drag({320, 300}, {320, 700}, 0.3f);
    settle();
    EXPECT_THAT(texts(), AllOf(Contains("Talents"), Not(Contains("Rune of the Mountain"))));
    view->selectedEquip(equips()->getJiwuCurInfoByID(1));
    settle();
    EXPECT_THAT(texts(), IsSupersetOf({"Talents", "Rune of the Mountain"})) << "on the part that he reads";
}

TEST_F(ShortWarriorInfoViewTest, ARuneThatRisesComesOffHim) {
    give(R"({"jws":[{"id":1,"jwid":1301,"type":1,"lv":9,"wid":101}]})");
    open(101);
    stage.drag({320, 300}, {320, 700}, 0.3f);
    settle();
    tap("m_pEquip0");
    // The back key closes only the rune's window and leaves the page where it was scrolled to.
    view->onBackKey();
    settle();
    EXPECT_THAT(texts(), AllOf(Contains("Talents"), Not(Contains("+108"))));
    tap("m_pEquip0");
    EXPECT_THAT(texts(), IsSupersetOf({"Rune of the Tiger", "+108", "From level 10"}));
    // Once the player has agreed with OK, the rune is taken off him, so its slot must be empty in
    // the model too.
    tap("m_pEnhanceButton");
    tap("OK");
    tap("m_pCloseButton");
    EXPECT_THAT(texts(), AllOf(Contains("Talents"), Not(Contains("From level 10"))))
        << "he reads on where he was";
    EXPECT_FALSE(equips()->getJiwuEquipedByWidAndType(101, equip::kEquipTypeWeapon));
}

TEST_F(WarriorInfoViewTest, SoulsAreExchangedOrHeIsOnlyShown) {
    view->setWarriorInfoType(WarriorInfoView::kTypeSoulExchange);
    give(R"({"items":[{"itemId":2121,"num":4}],"souls":[{"wid":101,"num":17}]})");
    open(101);
    EXPECT_THAT(texts(), AllOf(IsSupersetOf({"4", "17"}), Not(Contains("Train"))));
    answer("Card_useSoulToken", R"({"items":[{"itemId":2121,"num":3}],"souls":[{"wid":101,"num":18}]})");
    tap("Call a soul");
    // Both numbers come from the answer: one token less, 4 to 3, and one soul more, 17 to 18.
    EXPECT_THAT(texts(), IsSupersetOf({"3", "18"}));

    // Plenty of material and a free rune, so if the marks are absent it is because he is not the
    // player's own and not for want of means.
    give(R"({"items":[{"itemId":2125,"num":900}],"jws":[{"id":1,"jwid":1302,"type":2,"lv":9}]})");
    auto stranger = WarriorInfoView::create();
    stranger->setWarrior(warriors()->getWarriorBaseByWID(103));
    WarriorPageTest::open(stranger);
    EXPECT_THAT(texts(),
                AllOf(Contains("Old Crane"), Not(Contains("Level up")), Not(Contains("Call a soul"))));
    for (const char* mark : {"m_pCanEnhance", "m_pCanAdd"})
        EXPECT_FALSE(stage.find(mark)) << mark << " is for the player's own warriors";
    // Tapping a stranger's slot must leave nothing in the way of the close button that is tapped
    // next.
    tap("m_pEquip0");
    tap("m_pCloseButton");
    EXPECT_THAT(texts(), Not(Contains("Old Crane")));
}

TEST_F(WarriorInfoViewTest, ScriptsShowHim) {
    // Goes through the Lua bindings alone: the create function with its type constant, the model's
    // lookup and the game as parent. A name changed in C++ has to stay known to scripts, or this
    // fails.
    run(R"(local view = WarriorInfoView:create(WarriorInfoView.kTypeCloseOnly)
           view:setWarrior(DataManager:sharedDataManager():getWarriorModel():getWarriorBaseByWID(104))
           Game:sharedGame():addChild(view, 30))");
    settle();
    EXPECT_THAT(texts(), Contains("Iron Monk"));
}

}  // namespace
