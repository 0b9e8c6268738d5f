// What a record shows, and when.
#include "model/pvp/PvpModel.h"
#include "model/user/UserModel.h"
#include "scenes/game/battle/Banners.h"
#include "scenes/game/battle/BattleView.h"
#include "scenes/game/battle/Effects.h"
#include "scenes/game/settlement/SettlementViewMatch.h"
#include "scenes/game/settlement/SettlementViewPve.h"
#include "scenes/game/settlement/SettlementViewPvp.h"
#include "support/BattleTest.h"
#include "support/Ear.h"
#include "utils/SPArmatureDataManager.h"

using testing::Contains;
using testing::Not;

namespace {

// Playback is watched in steps of 0.02 s, and the first test allows an error of 2.5 such steps,
// 0.05 s. A much coarser step would blur hits that lie 0.1 s apart, like those of skill 23.
constexpr float kFrame = 0.02f;
constexpr uint32_t kMapWithDialog = 1001;

float timeScale() {
    return eng::Director::shared().getScheduler().getTimeScale();
}

/// Units 1 and 2 against 11 and 12, which is hurt.
BattleRecord duel() {
    BattleRecord record;
    // The percent sign and the brackets are there to show whether a name is ever taken for a
    // format or for markup. A unit given no hp starts with 1000, which the figures below count on:
    // 11 stands at 850 after losing 100 and 50.
    record.force({.id = 1, .name = "100%s [b]"})
        .unit({.id = 1, .sid = 101})
        .unit({.id = 2, .sid = 102, .position = 7});
    record.force({.id = 2, .name = ""})
        .unit({.id = 11, .sid = 201})
        .unit({.id = 12, .sid = 202, .position = 7, .hp = 600});
    return record;
}

// Plays a hand-written record on a stage whose clock the test moves. A test builds the record,
// calls play() or startBattle(), then advances time with watchAction() or the stage and looks at
// units, labels and layers in between. view() and unit() go through the battle shown at that
// moment, so fetch their results anew after a replay.
struct BattlePlaybackTest : BattleTest {
    BattlePlaybackTest() {
        stage.setFrameTime(0.05f);
        player()->setMonthCard(true);
    }

    BattleView* view() const { return shownBattle()->getView(); }
    UnitView* unit(uint32_t id) const { return view()->getUnit(id); }

    /// Up to its first action, or the first line of its dialog.
    void play(const BattleRecord& record, int skipType = 0) {
        startBattle(record, skipType);
        // Switched off after startBattle() but before loading ends, so that no banner stands
        // between awaitLoading() and the first action. Tests about the banner or the fates call
        // startBattle() themselves.
        battles()->setIsShowStart(false);
        awaitLoading();
    }
    /// In place of the sample's. What it does not name is left out.
    void present(uint32_t skill, const std::string& members) {
        Json::Value json = parseJson("{" + members + "}");
        for (const char* delay : {"skill_delay", "effect_delay", "unit_effect_delay"})
            if (!json.isMember(delay)) json[delay] = -1;
        // All calls share one file, so each text must be parsed before the next call overwrites
        // it.
        eng::Files::shared().writeFile(m_folder / "skill.json", json.toStyledString());
        battles()->parseSkill(skill, m_folder / "skill.json");
    }
    // Calls the handler directly and runs no frame, so a test can press at an exact moment, even
    // in the middle of loading.
    void pressBackAtOnce() { shownBattle()->keyBackClicked(); }
    // What a battle must leave behind however it ends. The time scale belongs to the shared
    // scheduler, so a doubled speed that was not reset would go on outside the battle.
    void expectLayersBack() {
        EXPECT_FALSE(game()->isInBattle());
        EXPECT_TRUE(game()->getBackKeyEnabled());
        EXPECT_EQ(timeScale(), 1);
        EXPECT_FALSE(LoadingLayer::sharedLoadingLayer()->getParent());
    }

    struct Number {
        float time;
        uint32_t unit;
        std::string text;
    };
    struct Seen {
        float length = 0;
        std::vector<Number> numbers;
        /// Of units 1, 11 and 12.
        std::vector<int64_t> hp;
    };
    /// Until the next action is about to begin, or a dialog has.
    Seen watchAction() {
        Seen seen;
        const size_t action = shownBattle()->getActionIndex();
        // The action is over once the index moves on; the 20 s stop a playback that hangs. If a
        // dialog is already open the loop does not run at all, and hp stays empty.
        while (action == shownBattle()->getActionIndex() && !view()->isDialogShown() && seen.length < 20) {
            // Read before the frame, not after it: the frame that moves the index on may already
            // have taken the next action's damage from the units, long before its blow is seen to
            // land.
            seen.hp = {unit(1)->getHp(), unit(11)->getHp(), unit(12)->getHp()};
            stage.frame(kFrame);
            seen.length += kFrame;
            for (uint32_t id : {1, 11, 12}) noteNumbers(unit(id), {seen.length, id, ""}, seen);
        }
        return seen;
    }
    void noteNumbers(Node* node, Number number, Seen& seen) {
        // Labels stay on screen for several frames, so a label is tagged when first seen and
        // passed over afterwards. The time noted is therefore the end of the frame in which the
        // number appeared.
        if (auto label = eng::as<BitmapLabel>(node); label && label->getTag() == Node::kNoTag) {
            label->setTag(1);
            seen.numbers.push_back({number.time, number.unit, label->getString()});
        }
        for (Node* child : node->getChildren()) noteNumbers(child, number, seen);
    }

    TestFolder m_folder;
};

TEST_F(BattlePlaybackTest, EveryKindOfActionAndResultHasItsTime) {
    // Three hits of 33 percent leave a remainder, which the last hit takes: 100 is shown as 33, 33
    // and 34, and 600 as 198, 198 and 204. The hits on one unit lie 0.2 s apart, and unit_delay
    // puts those on the second target 0.5 s later, at 1.8 s instead of 1.3 s.
    present(12,
            R"("action":true, "effect_delay":200, "unit_effect_delay":100, "unit_delay":500, "buff_delay":900,
        "dmg_delay":[{"delay":300,"percent":33},{"delay":200,"percent":33},{"delay":200,"percent":33}])");
    present(17, R"("screen_cover":true, "skill_type":1, "dmg_delay":[{"delay":400}])");
    // The percentages exceed a hundred on purpose. Of 100 damage the first hit shows 80, the
    // second is cut to the 20 that are left, and the last, which names no percentage, shows 0.
    present(
        23,
        R"("screen_cover":true, "dmg_delay":[{"delay":100,"percent":80},{"delay":100,"percent":80},{"delay":100}])");
    present(26, R"("buff_delay":900)");
    present(28, R"("screen_cover":true)");

    BattleRecord record = duel();
    // Unit 13 stands hidden until skill 17 shows it and hides unit 2 in exchange; both are checked
    // at the end.
    record.unit({.id = 13, .sid = 202, .position = 13, .isShown = false});
    record.attack(1)
        .damage(11, 100)
        .damage(11, 50, BattleRecord::kCritical)
        .damage(12, 0, BattleRecord::kDodge);
    record.attack(11).damage(1, 200, BattleRecord::kBlock).addBuff(1, 4);
    // One number is expected of this tick: 800 falls to 770, and the heal of 5 beside the damage
    // neither shows nor counts.
    record.buffTick(1, 4).damage(1, 30).heal(1, 5);
    // An action of a kind that is not played, an attack by a unit that is not on the field and a
    // tick without effect. All three pass within one frame, so they share the single entry of
    // length 0 in the table.
    record.action(9).attack(77).buffTick(1, 1025);
    // Unit 12 loses exactly the 600 it has, dies and comes back with 250 within the same action,
    // so the action has to wait for both the death and the revival.
    record.skill(1, 12).damage(11, 100).addBuff(11, 1025).damage(12, 600).revive(12, 250);
    // The number shows the full 500, but the health stops at its limit: 770 becomes 1000, not
    // 1270.
    record.skill(2, 17).heal(1, 500).show(13).hide(2);
    record.attack(12).shrugOff(1).removeBuff(1, 4);
    record.skill(1, 23, 0, 0, {2}).damage(11, 100);
    record.skill(1, 26).damage(77, 1).addBuff(11, 5);
    // The damage is more than a signed 32-bit number can hold (2,147,483,647). It must be printed
    // in full, while the health stops at 0. Of the two dialogs only the first is seen to hold up
    // the battle.
    record.skill(11, 28).damage(1, 4'000'000'000).dialog(11, 1).dialog(11, 999);
    play(record);
    battles()->setSettlementInfo(eng::create<settlement::SettlementInfoPve>());

    // A flinch takes 11/24 s, a parry or dodge 0.5 s, dying 20/24 s; an attack hits after 0.3 s.
    const Seen expected[] = {
        {1.2f, {{0.3f, 11, "100"}, {0.3f, 11, "50"}}, {1000, 850, 600}},
        {1.1f, {{0.3f, 1, "200"}}, {800, 850, 600}},
        {0.66f, {{0.2f, 1, "30"}}, {770, 850, 600}},
        {0, {}, {770, 850, 600}},
        {6.73f,
         {{1.3f, 11, "33"},
          {1.5f, 11, "33"},
          {1.7f, 11, "34"},
          {1.8f, 12, "198"},
          {2.0f, 12, "198"},
          {2.2f, 12, "204"},
          {4.53f, 12, "250"}},
         {770, 750, 250}},
        {3.8f, {{3.2f, 1, "500"}}, {1000, 750, 250}},
        {2.3f, {{0.3f, 1, "0"}}, {1000, 750, 250}},
        {5.16f, {{4.5f, 11, "80"}, {4.6f, 11, "20"}, {4.7f, 11, "0"}}, {1000, 650, 250}},
        {2.53f, {}, {1000, 650, 250}},
        {1.6f, {{1.6f, 1, "4000000000"}}, {0, 650, 250}},
    };
    // One entry of the table is one call of watchAction(), so the calls must stay in step with the
    // record. The last entry ends when the dialog opens rather than when the index moves on.
    for (int step = 0; const Seen& wanted : expected) {
        SCOPED_TRACE(step++);
        const Seen seen = watchAction();
        EXPECT_NEAR(seen.length, wanted.length, 2.5 * kFrame);
        EXPECT_EQ(seen.hp, wanted.hp);
        // Has to stop the test on a mismatch, because the loop below indexes the seen numbers by
        // the count of the wanted ones.
        ASSERT_EQ(seen.numbers.size(), wanted.numbers.size());
        for (size_t i = 0; auto& [time, unit, text] : wanted.numbers) {
            const Number& number = seen.numbers[i++];
            EXPECT_NEAR(number.time, time, 2.5 * kFrame) << text;
            EXPECT_EQ(std::pair(number.unit, number.text), std::pair(unit, text));
        }
    }
    EXPECT_TRUE(unit(1)->isDead());
    EXPECT_FALSE(unit(12)->isDead());
    EXPECT_TRUE(unit(13)->getBody()->isVisible());
    EXPECT_FALSE(unit(2)->getBody()->isVisible());

    stage.step(3);
    EXPECT_FALSE(find<Win>(view())) << "the dialog waits for the player";
    stage.tap("Wolves! To me!");
    EXPECT_TRUE(find<Win>(view()));
    stage.step(3);
    EXPECT_TRUE(find<SettlementViewPve>(shownBattle()));
    pressBackAtOnce();
    expectLayersBack();
    EXPECT_FALSE(battles()->getBattleInfo());
}

TEST_F(BattlePlaybackTest, ASkillsEffectStandsWhereItIsAimed) {
    BattleRecord record = duel();
    record.attack(1).damage(11, 1);
    // The skill comes second in the record and no frame runs during the cases, so no effect of its
    // own playing can be mistaken for one of theirs.
    record.skill(1, 12);
    play(record);
    // Type 0 puts the effect at the centre of the screen, type 1 takes just the x of a side and
    // type 2 just the y of a row. Mode 1 means the caster's own side and mode 0 the other one, so
    // unit 1 with mode 0 and unit 11 with mode 1 both give x = 470.
    const struct {
        uint8_t caster, mode;
        uint32_t type;
        Point place;
    } cases[] = {{1, 1, 0, {320, 568}},
                 {1, 1, 1, {170, 0}},
                 {1, 0, 1, {470, 0}},
                 {11, 1, 1, {470, 0}},
                 {1, 1, 2, {0, 788}}};
    for (auto& [caster, mode, type, place] : cases) {
        SCOPED_TRACE(eng::format("caster %d, mode %d, type %d", caster, mode, type));
        battles()->getSkill(12)->effect_type = type;
        Ref action = eng::create<battle::ActionSkill>();
        action->actor = caster;
        action->skill_id = 12;
        action->position = 1;
        action->positionMode = mode;
        view()->playSkillEffect(*action, 0);
        auto effect = find<SkillEffect>(view());
        ASSERT_TRUE(effect);
        EXPECT_EQ(effect->getPosition(), place);
        // Taken away so that the search in the next case cannot find this effect again.
        effect->removeFromParent();
    }
}

/// Hears which movements an armature begins or ends.
struct MovementWatcher : Object {
    void watch(sp::Armature* armature, const char* event) {
        armature->getAnimation()->addObserver(this, &MovementWatcher::onEvent, event);
    }
    void onEvent(sp::Armature*, std::string_view, std::string_view movement) {
        movements.emplace_back(movement);
    }
    std::vector<std::string> movements;
};

TEST_F(BattlePlaybackTest, PartnersOpenASkillAfterItsCaster) {
    BattleRecord record = duel();
    record.skill(1, 23, 0, 0, {2});
    play(record);
    Ref watcher = eng::make<MovementWatcher>();
    watcher->watch(unit(2)->getBody(), "start");
    // The partner must still be idle at 0.4 s and have begun by 0.6 s. ElementsAre also rules out
    // that he started any other movement first.
    stage.step(0.4f);
    EXPECT_THAT(watcher->movements, testing::IsEmpty());
    stage.step(0.2f);
    EXPECT_THAT(watcher->movements, testing::ElementsAre(UnitView::CONJURE_BEGIN));
}

TEST_F(BattlePlaybackTest, EachHitOfASkillHasItsOwnMovement) {
    BattleRecord record = duel();
    record.attack(1).damage(11, 1);
    record.skill(1, 12);
    play(record);
    battle::Skill* skill = battles()->getSkill(12);
    auto movements = sp::ArmatureDataManager::sharedArmatureDataManager()->getAnimationData(
        skill->getSkillInfo()->getSkeletonName(), "unit_effect");
    const sp::MovementData* first = movements->getMovementByIndex(0);
    // A copy under another name lasts as long as the first movement, so one second is enough for
    // either to complete. With two movements and three hits, the third hit has to wrap round to
    // the first.
    Ref second = eng::make<sp::MovementData>(*first);
    second->name = "second";
    movements->addMovement(second);
    skill->unit_effect_num = 2;

    Ref watcher = eng::make<MovementWatcher>();
    for (int hit = 0; hit < 3; ++hit) {
        unit(11)->playUnitEffect(skill, 0);
        stage.frame();
        auto effect = find<SkillUnitEffect>(view());
        ASSERT_TRUE(effect);
        watcher->watch(find<sp::Armature>(effect), "complete");
        stage.step(1);
    }
    EXPECT_THAT(watcher->movements, testing::ElementsAre(first->name, "second", first->name));
}

TEST_F(BattlePlaybackTest, OneWhoEntersDeadLivesLikeAnyOtherOnceRevived) {
    const Ref ear = eng::make<Ear>();
    BattleRecord record = duel();
    record.unit({.id = 13, .sid = 202, .position = 13, .hp = 0});
    record.attack(11).revive(13, 300);
    record.attack(1).damage(13, 100);
    record.attack(1).damage(13, 500).revive(13, 0);
    record.attack(1);
    play(record);
    EXPECT_TRUE(unit(13)->isDead());
    EXPECT_THAT(ear->heard, Not(Contains("skill/fall"))) << "he fell before";
    EXPECT_NEAR(watchAction().length, 4, 0.05);
    // Revived with 300, less the 100 of the next attack. That attack began in the frame that ended
    // the watch, so its damage is already taken.
    EXPECT_EQ(unit(13)->getHp(), 200);
    EXPECT_NEAR(watchAction().length, 0.76, 0.05);
    // The difference to the first revival, 4.83 s against 4 s, is the 0.83 s of dying: he was
    // lying down already the first time. Revived with 0, he counts as dead still.
    EXPECT_NEAR(watchAction().length, 4.83, 0.05);
    EXPECT_TRUE(unit(13)->isDead());
    EXPECT_THAT(ear->heard, Contains("skill/fall").Times(1));
}

TEST_F(BattlePlaybackTest, TheFieldNamesItsSidesAndWeighsThem) {
    BattleRecord record = duel();
    // A second unit with the id 12 and one at position 0. The first 12 keeps its place and its
    // sid, and 14 is never set up.
    record.unit({.id = 12, .sid = 203, .position = 3})
        .unit({.id = 14, .sid = 203, .position = 0, .isShown = false});
    record.map = 1005;
    record.attack(1).damage(11, 1000);
    play(record);
    pressBack();
    EXPECT_THAT(texts(), testing::IsSupersetOf({"100%s [b]", "Goblin Chief", "Goblin Camp"}));
    EXPECT_EQ(unit(12)->getBattleUnit().sid, 202u);
    EXPECT_FALSE(unit(14));
    EXPECT_EQ(unit(1)->getPosition(), Point(170, 788));
    EXPECT_EQ(unit(12)->getPosition(), Point(470, 573));
    EXPECT_FLOAT_EQ(eng::as<DProgressBar>(stage.find("m_PowerLeft"))->getPercent(), 1);
    // Unit 11 has nothing left and unit 12 has 600, so the side holds 600 of 2000. The two units
    // that were turned away add nothing to either figure.
    EXPECT_FLOAT_EQ(eng::as<DProgressBar>(stage.find("m_PowerRight"))->getPercent(), 0.3f);
}

/// Follows the three stars of a side.
struct StarWatcher : Object {
    // Make this after play(), since the stars are looked up in the view that is on the stage.
    // Observers hear just the changes, which is why all three start out as whole.
    StarWatcher(Stage& stage, const char* member) {
        for (int i = 0; i < 3; ++i) {
            stars[i] = eng::as<UIAnimate>(stage.find(eng::format("%s%d", member, i)))->getArmature();
            stars[i]->getAnimation()->addObserver(this, &StarWatcher::onStart, "start");
        }
    }
    void onStart(sp::Armature* star, std::string_view, std::string_view movement) {
        for (int i = 0; i < 3; ++i)
            if (stars[i] == star) whole[i] = movement == "ani1" ? '*' : '-';
    }
    sp::Armature* stars[3];
    std::string whole = "***";
};

TEST_F(BattlePlaybackTest, StarsBreakAndMendWithTheirSidesStrength) {
    BattleRecord record = duel();
    record.grade = 2;
    // Both own units have 1000, so the side goes from 2000 to 1300, then 600, then 1400. The foes
    // keep 1600 of 2000 until the last attack and must not lose a star before it.
    record.attack(11).damage(1, 700);
    record.attack(11).damage(2, 700);
    record.attack(11).heal(1, 700).heal(2, 100).shrugOff(2);
    record.attack(1).damage(11, 1000).damage(12, 600);
    play(record);
    Ref<StarWatcher> own = eng::make<StarWatcher>(stage, "m_pBloodStar");
    Ref<StarWatcher> foes = eng::make<StarWatcher>(stage, "m_pRightBloodStar");
    // 65, 30 and 70 of a hundred are left.
    for (const char* stars : {"**-", "*--", "***"}) {
        watchAction();
        EXPECT_EQ(own->whole, stars);
        EXPECT_EQ(foes->whole, "***");
    }
    stage.step(1.8f);
    ASSERT_TRUE(find<Win>(view()));
    EXPECT_EQ(own->whole, "**-") << "the record's grade has the last word";
    EXPECT_EQ(foes->whole, "---");
}

TEST_F(BattlePlaybackTest, ASettlementComesAtTheUsualSpeedAndLeadsOnward) {
    BattleRecord record = duel();
    record.attack(1).damage(11, 100);
    battles()->setSpeedUp(true);
    auto playTo = [&](settlement::SettlementInfo* result) {
        // The result is handed over only after play(), which runs many frames; the reference keeps
        // it alive until then.
        Ref<Object> hold(result);
        play(record);
        battles()->setIsShowResult(false);
        battles()->setSettlementInfo(result);
        EXPECT_EQ(timeScale(), 2);
        stage.step(1);
        EXPECT_EQ(timeScale(), 1);
    };

    playTo(eng::create<settlement::SettlementInfoMatch>());
    EXPECT_TRUE(find<SettlementViewMatch>(shownBattle()));
    tap("Continue");
    expectLayersBack();

    auto result = eng::create<settlement::SettlementInfoPvp>();
    result->tid = 42;
    playTo(result);
    stage.tap("Replay");
    awaitLoading();
    EXPECT_FALSE(find<SettlementViewPvp>(shownBattle()));
    // The replay has already taken the first attack's 100 from a full 1000. Health carried over
    // from the first run would give 800.
    EXPECT_EQ(unit(11)->getHp(), 900) << "from full health again";
    stage.step(1);
    tap("Line-up");
    expectLayersBack();
    EXPECT_EQ(arena()->getTargetID(), 42u);
}

TEST_F(BattlePlaybackTest, SomeBattlesRefuseToBeSkippedButNoReplay) {
    BattleRecord record = duel();
    // Twenty attacks keep the battle going, so the refusal is not mixed up with an ordinary end.
    for (int i = 0; i < 20; ++i) record.attack(1).damage(11, 1);
    for (auto [type, refusal] : {std::pair(1, "pveSkipBattle"),
                                 {2, "towerSkipBattle"},
                                 {6, "pveSkipBattle"},
                                 {7, "otherSkipBattle"}}) {
        play(record, type);
        tap("m_pSkipMenu");
        EXPECT_THAT(texts(), Contains(tr(refusal)));
        EXPECT_FALSE(find<Win>(view()));
        shownBattle()->endBattle();
        // A replay may be skipped whatever the type was, yet the former type has to be remembered
        // beside it.
        shownBattle()->replayBattle();
        awaitLoading();
        EXPECT_TRUE(shownBattle()->canSkipBattle());
        EXPECT_EQ(shownBattle()->getPrevSkipType(), type);
        shownBattle()->quitBattle();
        expectLayersBack();
    }
    play(record, 3);
    tap("m_pSkipMenu");
    EXPECT_TRUE(find<Win>(view()));
    stage.tap(320, 500);
    expectLayersBack();
}

TEST_F(BattlePlaybackTest, ABlowThatLandsUnderTheSettlementDoesNoHarm) {
    BattleRecord record = duel();
    record.attack(1).damage(11, 400);
    play(record, 3);
    // The health falls when the action begins, but the blow lands later. Skipping between the two
    // leaves a blow that comes down on a finished battle. It would put the bar at 1200 of 2000,
    // while the skip has set it to 0.
    for (int frames = 0; frames < 300 && unit(11)->getHp() != 600; ++frames) stage.frame();
    shownBattle()->skipBattle();
    pass(0.5);
    EXPECT_EQ(eng::as<DProgressBar>(stage.find("m_PowerRight"))->getPercent(), 0);
    stage.tap(320, 500);
    pass(2);
}

TEST_F(BattlePlaybackTest, WhatASkippedBattleHadUnderWayIsNotHeard) {
    BattleRecord record = duel();
    record.attack(1).damage(11, 400);
    play(record, 3);
    eng::Ref<Ear> ear = eng::make<Ear>();
    // Shows that the blow is heard when it is left alone; without this the silence below would
    // prove nothing.
    stage.step(1);
    EXPECT_THAT(ear->heard, Contains("skill/hit"));
    shownBattle()->replayBattle();
    awaitLoading();
    // The blow would land 0.3 s into the attack, so at 0.05 s it is still to come when the battle
    // is skipped.
    stage.step(0.05f);
    shownBattle()->skipBattle();
    ear->heard.clear();
    stage.step(1);
    EXPECT_THAT(ear->heard, Not(Contains("skill/hit")));
}

TEST_F(BattlePlaybackTest, TheSpeedButtonHalvesTheTime) {
    BattleRecord record = duel();
    for (int i = 0; i < 3; ++i) record.attack(1).shrugOff(11);
    play(record);
    EXPECT_THAT(texts(), Contains("x2"));
    stage.tap("m_pSpeedUp");
    EXPECT_THAT(texts(), testing::AllOf(Contains("x1"), Not(Contains("x2"))));
    // The first action is watched just to reach a clean start. The second is measured whole:
    // shrugging off an attack takes 2.3 s, so 1.15 s at double speed.
    watchAction();
    EXPECT_NEAR(watchAction().length, 2.3 / 2, 0.05);
    Game::closeSharedGame();
    EXPECT_EQ(timeScale(), 1) << "after a logout in mid-battle";
}

TEST_F(BattlePlaybackTest, SkipAndReplayHoldAtEveryMoment) {
    BattleRecord record = duel();
    record.map = kMapWithDialog;
    record.attack(1).damage(11, 400);
    record.skill(11, 1).dialog(11, 1);
    record.attack(1).damage(11, 600);
    battles()->setSpeedUp(true);

    // Each goes on from the one before.
    const struct {
        const char* name;
        // Moves on from the state in which the previous moment left the battle, so the order of
        // the table matters. The times are short because the battle runs at double speed.
        std::function<void()> reach;
        // Proves that the moment was really met. If a duration changes, the test fails here under
        // the moment's name instead of trying another moment unnoticed.
        std::function<bool()> isThere;
    } moments[] = {
        {"before loading", [] {}, [&] { return !view(); }},
        {"while loading", [&] { stage.frame(0), stage.frame(0), pressBackAtOnce(); },
         [&] { return !view(); }},
        {"under the banner", [&] { awaitLoading(); }, [&] { return find<BattleStart>(view()); }},
        {"in the opening dialog", [&] { stage.step(1); },
         [&] { return stage.find("This road has a toll, stranger.\nAll that you carry."); }},
        {"in an attack", [&] { pressBackAtOnce(), stage.step(0.2f); },
         [&] { return unit(11)->getHp() == 600; }},
        {"in a unit's dialog", [&] { stage.step(1.5f); }, [&] { return stage.find("Wolves! To me!"); }},
        {"at the end", [&] { pressBackAtOnce(), stage.step(0.8f); }, [&] { return find<Win>(view()); }},
    };
    for (size_t last = 0; last < std::size(moments); ++last) {
        SCOPED_TRACE(moments[last].name);
        auto goThere = [&](size_t from) {
            for (size_t i = from; i <= last; ++i) {
                moments[i].reach();
                ASSERT_TRUE(moments[i].isThere()) << moments[i].name;
            }
        };
        startBattle(record);
        goThere(0);
        shownBattle()->replayBattle();
        EXPECT_EQ(timeScale(), 1);
        // A replay starts with loading, which the third moment waits for, so the first two are
        // left out. For those two themselves the loop has nothing to do, and the skip comes right
        // after the replay.
        goThere(2);

        Ref<Battle> battle = shownBattle();
        const size_t played = battle->getActionIndex();
        battles()->setSettlementInfo(eng::create<settlement::SettlementInfoPve>());
        // Skipping twice and asking for the next dialog must neither move the playback on nor
        // bring a second settlement. Removing the one that is found makes a second one visible to
        // the search.
        battle->skipBattle();
        battle->skipBattle();
        battle->playNextDialog();
        stage.step(3);
        EXPECT_EQ(battle->getActionIndex(), played);
        Ref<Node> settlement = find<SettlementViewPve>(battle);
        ASSERT_TRUE(settlement);
        settlement->removeFromParent();
        EXPECT_FALSE(find<SettlementViewPve>(battle)) << "there is only one";
        pressBackAtOnce();
        expectLayersBack();
    }
}

TEST_F(BattlePlaybackTest, FatesComeBeforeTheBannerAndEndWithASkip) {
    give(R"({"warriors":[{"wid":101},{"wid":102}],
        "formations":[{"id":1,"wid":101,"pid":1,"pstatus":2},{"id":2,"wid":102,"pid":4,"pstatus":1}]})");
    battles()->setShowFateAni(true);
    startBattle(duel());
    awaitLoading();
    stage.step(6);
    settle();
    EXPECT_THAT(texts(), testing::IsSupersetOf({"Ash Ronin", "Lady Plum", "15"}));
    // The fates are still running here; the banner may follow only when they are done, half a
    // second later.
    stage.step(2.5f);
    EXPECT_FALSE(find<BattleStart>(view()));
    stage.step(0.5f);
    EXPECT_TRUE(find<BattleStart>(view()));

    shownBattle()->replayBattle();
    awaitLoading();
    stage.step(2);
    shownBattle()->skipBattle();
    EXPECT_FALSE(find<FateLayer>(view()));
    stage.step(3);
    expectLayersBack();
}

TEST_F(BattlePlaybackTest, NeedsNoRecordAndKeepsTheOneItBeganWith) {
    postToGame("start battle");
    EXPECT_TRUE(game()->isInBattle());
    stage.step(0.1f);
    expectLayersBack();

    BattleRecord record = duel();
    record.winner = 2;
    record.attack(11).damage(1, 10);
    // Actions that take no time must not cost a frame each. With frames of 0.05 s, one second has
    // 20 of them, far too few for 30,000 actions one by one.
    for (int i = 0; i < 30'000; ++i) record.action(9);
    play(record);
    // Another record is read while the battle runs. Its winner is not the one set above, so seeing
    // the defeat proves that the battle kept its own record.
    battles()->parseInfo(duel().bytes());
    stage.step(1);
    EXPECT_TRUE(find<Lose>(view()));
}

}  // namespace
