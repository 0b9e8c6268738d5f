/*
 * Checks the pve model: its tables, the progress through chapters, maps and elites, the pay for
 * battles and sweeps, timed activities, and the advice on failure. The fixture writes small tables
 * and gives one player before a test body runs. Many tests then enter a map through explore(),
 * which also feeds the answer, and look at the map, the chapter, the player and the settlement
 * that change with it. The place shown is kept for each fight type, so activity play does not move
 * the normal one.
 */
#include "model/pve/PveModel.h"

#include "core/Values.h"
#include "model/battle/BattleModel.h"
#include "model/item/ItemModel.h"
#include "model/settlement/SettlementModel.h"
#include "model/user/UserModel.h"
#include "model/warrior/WarriorModel.h"
#include "network/HttpClient.h"
#include "support/ModelTest.h"

using namespace pve;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class PveModelTest : public ModelTest {
protected:
    // Chapter 1 has three rows: the first one names it, and each adds a reward, for VIP 0, 2 and
    // 3. 101 and 201 belong to the activities 1 and 2.
    PveModelTest() {
        table("data/explore/chapter",
              "id|name|prestige||vip|type|count|id|activity|day\n"
              "1|One|30||0|6|10|0|0|\n1|Ignored|99||2|6|20|0|0|\n1|||0|3|6|30|0|0|\n0|None||||||||\n"
              "2|Two|10||0|7|1|0|0|\n"
              "101|Spring|10||0|6|1|0|1|2023/11/16\n201|Autumn|10||0|6|1|0|2|2024/9\n");
        table("data/explore/map",
              "id|chapter|name|daily|level||power|steps|types|ids|||||zoom\n"
              "1001|1|A|3|1||2|2|1,3|2001,,5|||||150\n1002|1|B|3|1||2|2|1|2001|||||\n"
              "1003|2|C|3|1||2|2|||||||\n1004|2|D|3|1||2|2|||||||\n"
              "5001|101|E|3|1||2|1|||||||\n5002|101|F|3|1||2|1|||||||\n6001|201|G|3|1||2|1|||||||\n");
        table("data/user/vips", "level|points|text|power|ratio\n5|5000|||1.5\n");
        // The second place of the formation is empty, with wid 0. The checks on level-ups and on
        // advice depend on it.
        give(R"({"user":{"lv":1,"exp":0,"vip":0,"pow":20,"coin":0},"warriors":[{"wid":101,"lv":1,"exp":0}],
                 "formations":[{"id":1,"pid":1,"wid":101,"pstatus":2},{"id":2,"pid":4,"wid":0,"pstatus":1}]})");
    }

    static PveModel* model() { return models()->getPveModel(); }
    static MapInfo* map(uint32_t mid) { return model()->getMapInfo(mid); }
    static ChapterInfo* chapter(uint32_t cid) { return model()->getChapterInfo(cid); }
    static settlement::SettlementInfoPve* settled() {
        return models()->getSettlementModel()->getSettlementInfoPve();
    }
    /// The list of chapters, the list of maps, the chapter and the map.
    static std::tuple<bool, bool, int, int> shown(PveFightType type = kPveNormal) {
        ShowState& state = model()->showStateOf(type);
        return {state.showChapter, state.showMap, state.chapterId, state.mapId};
    }

    // The answers carry no map id, so the map is named before the answer arrives. The number
    // returned is the one the settlement keeps as its uuid.
    int explore(uint32_t mid, const std::string& data) {
        // map() is null for an unknown id, so that is tested before isElite is read. An elite
        // leaves the shown map as it was.
        if (!map(mid) || !map(mid)->isElite)
            model()->showStateOf(model()->getFightType()).mapId = int32_t(mid);
        gameServer()->enterMap(mid);
        return answer("Explore_exec", data);
    }
    // By default the activity lasts for the single second kNoon. Both ends belong to it, so it
    // runs while the clock stands there.
    void startActivity(int id, uint32_t mid, uint32_t start = kNoon, uint32_t end = kNoon) {
        models()->getUserModel()->parseExploreActivity(id, mid, 0, start, end);
    }
};

TEST_F(PveModelTest, ReadsItsTables) {
    table("data/dialog/map_dialogue", "id|side|speaker|line\n3|1|0|a\n3|2|0|b\n4|1|0|c\n3|1|0|d\n");
    // Rows with one id make one chapter. The row with id 0 and the two activity chapters are not
    // counted.
    EXPECT_EQ(model()->getAllChapters()->count(), 2u);
    EXPECT_EQ(std::tuple(chapter(1)->name, chapter(1)->rewards->count(), chapter(1)->firstMapId,
                         chapter(1)->lastMapId),
              std::tuple("One", 3u, 1001u, 1002u));
    // The empty entry between the commas becomes 0 and keeps its place. The zoom is a percentage,
    // so 150 gives a scale of 1.5.
    EXPECT_THAT(map(1001)->dropIds, ElementsAre(2001, 0, 5));
    EXPECT_EQ(map(1001)->scale, 1.5f);
    EXPECT_EQ(model()->getChapterDrop(1)->first(), map(1002));
    EXPECT_FALSE(model()->getChapterDrop(2));
    EXPECT_FALSE(map(5001)->chapter) << "its activity is not running";
    EXPECT_EQ(std::tuple(map(3002)->isElite, map(3002)->eliteCoin), std::tuple(true, 6000u));
    std::vector<std::string> voices;
    // The second number in the file name is the side, not the position: the third line of dialogue
    // 3 is on side 1 again. The row of dialogue 4 in between is passed over.
    for (auto* line : model()->getDialog(3)->each<MapDialogInfo>()) voices.push_back(line->getSound());
    EXPECT_THAT(voices, ElementsAre("mapDialog/3-1.mp3", "mapDialog/3-2.mp3", "mapDialog/3-1.mp3"));
}

TEST_F(PveModelTest, AsksForChaptersOnceAndForMapsOnceADay) {
    model()->getChapters();
    // A place to show is chosen at once, before the server has answered.
    EXPECT_EQ(shown(), std::tuple(false, true, 1, 1001));
    answer("Explore_getC", R"({"chapters":[{"cid":1,"pres":4},{"cid":9}]})");
    model()->getChapters();
    model()->getMaps(1);
    answer("Explore_get", R"({"explores":[{"mid":1001,"score":2,"times":3,"todayTimes":3},{"mid":77}]})");
    model()->getMaps(1);
    // Chapter 9 is not in the table, so no request goes out for it.
    model()->getMaps(9);
    EXPECT_THAT(sent(), ElementsAre("Explore_getC {}", R"(Explore_get {"cid":1})"));
    EXPECT_EQ(model()->getUnlockedChapters()->count(), 1u);
    EXPECT_EQ(model()->getUnlockMapsCountByChapterId(1), 2u);
    // All 3 tries of the day are used. A pass of 1001 has 2 steps and 3 are done, so the fourth
    // ends the second pass.
    EXPECT_EQ(std::tuple(map(1001)->getTimesLeft(), map(1001)->isNextStepLast()), std::tuple(0, true));

    // The reset makes the maps old but not the chapters. The next answer gives back 3 tries, and
    // the score it leaves out stays 2.
    models()->resetData();
    sent();
    model()->getChapters();
    model()->getMaps(1);
    EXPECT_THAT(sent(), ElementsAre(R"(Explore_get {"cid":1})"));
    answer("Explore_get", R"({"explores":[{"mid":1001,"todayTimes":0}]})");
    EXPECT_EQ(std::tuple(map(1001)->getTimesLeft(), map(1001)->score), std::tuple(3, 2));
}

TEST_F(PveModelTest, APlayerAtTheEndOfAChapterIsShownTheNext) {
    // 1002 is the last map of chapter 1, so chapter 2 is shown and its maps are asked for. It
    // opens even though the server lists only chapter 1.
    player()->setMid(1002);
    model()->getChapters();
    EXPECT_THAT(sent(), ElementsAre("Explore_getC {}", R"(Explore_get {"cid":2})"));
    answer("Explore_getC", R"({"chapters":[{"cid":1}]})");
    answer("Explore_get", R"({"explores":[]})");
    EXPECT_EQ(shown(), std::tuple(false, true, 2, 1003));
    EXPECT_TRUE(chapter(2)->isUnlocked && map(1003)->isUnlocked);
}

TEST_F(PveModelTest, AVictoryPaysAndOpensTheNextChapter) {
    listen(map(1002), "pve map updated");
    listen(chapter(1), "pve chapter pres add");
    int uuid = explore(
        1002,
        R"({"pve":{"battle":true,"grade":2,"times":2,"todayTimes":2,"pres":6,"exp":75,"wExp":25,"coin":40},
        "drops":[{"type":1,"item":{"itemId":2004,"num":1}}],
        "wonder":{"type":3,"product":{"id":7,"unit_price":50}}})");
    // A pass of 1002 has 2 steps, so times 2 ends one and grade 2 becomes the score. As the last
    // map of its chapter, it also opens chapter 2.
    EXPECT_EQ(std::tuple(map(1002)->score, chapter(1)->pres, chapter(1)->getProgress()),
              std::tuple(2, 6, kChapterCleared));
    EXPECT_EQ(shown(), std::tuple(true, true, 2, 1003));
    EXPECT_EQ(std::tuple(player()->getUserLv(), player()->getUserExp()), std::tuple(2, 75u));
    EXPECT_EQ(itemsHeld(2004), 1u);
    EXPECT_EQ(warriors()->getWarriorCurInfoByWID(101)->getWarriorLv(), 2);
    EXPECT_TRUE(settled()->levelUps->get<eng::Bool>(101)->get());
    // 0 is the wid of the empty place; it has an entry too, which must be false.
    EXPECT_FALSE(settled()->levelUps->get<eng::Bool>(0)->get());
    EXPECT_EQ(battles()->getSettlementInfo(), settled());
    EXPECT_EQ(std::tuple(settled()->uuid, settled()->won, settled()->getCanSkipBattle()),
              std::tuple(uuid, true, false));
    auto* wonder = settled()->wonders->at<settlement::WonderInfo>(0);
    EXPECT_EQ(std::tuple(wonder->type, wonder->productId, wonder->unit_price), std::tuple(3, 7, 50));

    // The posts are held back: the prestige is out by 3.8 seconds, the map only between 3.8 and
    // 4.2.
    pass(3.8);
    EXPECT_THAT(posts(), ElementsAre("pve chapter pres add"));
    pass(0.4);
    EXPECT_THAT(posts(), ElementsAre("pve map updated"));

    // Three steps are a pass and a half, so grade 3 is not taken as the score.
    explore(1002, R"({"pve":{"battle":true,"grade":3,"times":3}})");
    EXPECT_TRUE(settled()->getCanSkipBattle());
    EXPECT_EQ(map(1002)->score, 2) << "only the last step of a pass counts";
}

TEST_F(PveModelTest, WalksDefeatsAndElitesOpenNothing) {
    listen(map(1001), "pve map updated");
    // A step without a battle leaves the battle model without a settlement, and "wonder" may be an
    // empty array instead of an object.
    explore(1001, R"({"pve":{"times":1,"coin":5},"wonder":[]})");
    EXPECT_FALSE(battles()->getSettlementInfo());
    EXPECT_TRUE(settled()->wonders->empty());
    // Grade 0 is a defeat: the step is counted, but 1002 stays closed although the pass is over.
    explore(1001, R"({"pve":{"battle":true,"grade":0,"times":2}})");
    EXPECT_THAT(posts(), ElementsAre("pve map updated", "pve map updated"));
    explore(3001, R"({"pve":{"battle":true,"grade":3,"times":4}})");
    // 77 is no map of the tables. Its coins are still paid, 5 + 2 = 7, but it takes no power; the
    // two steps on 1001 cost 2 each and the elite 6.
    explore(77, R"({"pve":{"coin":2}})");
    EXPECT_EQ(std::tuple(map(1001)->times, map(1002)->isUnlocked), std::tuple(2u, false));
    EXPECT_EQ(std::tuple(player()->getPower(), player()->getCoins()), std::tuple(20 - 2 - 2 - 6, 7u));
}

TEST_F(PveModelTest, OnlyASweepTakesPrestigePastItsLimit) {
    give(R"({"chapter":{"cid":1,"pres":30}})");
    // At VIP 0 the limit of chapter 1 is 30, so the 32 from a step is not taken.
    explore(1001, R"({"pve":{"pres":32}})");
    EXPECT_EQ(chapter(1)->pres, 30);
    listen(chapter(1), "pve chapter pres add", "pve chapter updated");
    // Here pres goes past the limit to 34, the fourth of 3 daily tries leaves -1, and power
    // becomes 9 instead of being reduced by 9. The null among the wonders is skipped, which leaves
    // two.
    answer(
        "Explore_rush",
        R"({"type":1,"rush":{"pres":34,"todayTimes":4,"power":9,"coin":70},"wonders":[{"type":1},null,{"type":7}]})",
        R"({"mid":1001})");
    EXPECT_THAT(posts(), ElementsAre("pve chapter pres add", "pve chapter updated"));
    EXPECT_EQ(
        std::tuple(chapter(1)->pres, map(1001)->getTimesLeft(), player()->getPower(), player()->getCoins()),
        std::tuple(34, -1, 9, 70u));
    EXPECT_EQ(std::tuple(settled()->sweepType, settled()->wonders->count()), std::tuple(1u, 2u));
    answer("Explore_onceMore", R"({"todayTimes":0})", R"({"mid":1001})");
    EXPECT_EQ(map(1001)->getTimesLeft(), 3);
}

TEST_F(PveModelTest, PrestigeRewardsFollowTheVipLevel) {
    // The bits of af stand for the rewards by position, not by VIP level: 5 is bits 0 and 2, so
    // the rewards for VIP 0 and 3 are taken and the one for VIP 2 is left to show.
    give(R"({"chapter":{"cid":1,"pres":30,"af":5,"great_num":2}})");
    ChapterInfo* one = chapter(1);
    EXPECT_EQ(one->getAwardToShow()->vipLevel, 2);
    EXPECT_TRUE(one->canGetPrestigeReward() && one->canGetAllStarReward());
    EXPECT_FALSE(one->isPresAwardCanGet(2));
    // VIP 5 raises the limit to 30 * 1.5 = 45, so a prestige of 30 is no longer enough until the
    // server reports 45.
    player()->setVipLevel(5);
    EXPECT_EQ(one->getMaxPrestige(), 45u);
    EXPECT_FALSE(one->canGetPrestigeReward());
    give(R"({"chapter":{"cid":1,"pres":45,"grade_award":1}})");
    EXPECT_TRUE(one->isPresAwardCanGet(2) && !one->isPresAwardCanGet(0) && !one->canGetAllStarReward());

    answer("Explore_cAward", "{}", R"({"cid":1,"vip":2})");
    // There is no reward for VIP 200, so the flags change only through the answer before it: 5 + 2
    // = 7.
    answer("Explore_cAward", "{}", R"({"cid":1,"vip":200})");
    EXPECT_THAT(posts(), ElementsAre("show drops", "show drops"));
    EXPECT_EQ(one->awardFlags, 7u);
    EXPECT_TRUE(one->isReWardGottenAll() && !one->canGetPrestigeReward());
}

TEST_F(PveModelTest, ElitesOpenUpToTheFirstThatIsNotWon) {
    EXPECT_EQ(model()->getUnlockEliteCount(), 1u);
    model()->getElites();
    answer(
        "Explore_getHero",
        R"({"explores":[{"mid":3001,"score":2},{"mid":3002},{"mid":3003,"score":3},{"mid":1001,"score":1}]})");
    // 3002 is not won and therefore the last one open; the score of 3003 behind it does not help.
    // The entry for 1001, which is no elite, changes nothing.
    eng::Array open;
    model()->getUnlockedElite(&open);
    EXPECT_EQ(std::tuple(open.count(), open.last()), std::tuple(2u, map(3002)));
    EXPECT_FALSE(map(1001)->isWon());
}

TEST_F(PveModelTest, AnActivityThatBeginsDuringPlayBringsItsChapters) {
    startActivity(0, 0);
    model()->getChapters();
    answer("Explore_getC", R"({"chapters":[{"cid":1}]})");
    EXPECT_EQ(shown(kPveActivity), std::tuple(false, false, -1, -1)) << "0 is no activity";

    // The activity brings in its chapter and a place to show at once, before the server lists
    // chapter 101.
    startActivity(1, 0);
    EXPECT_EQ(shown(kPveActivity), std::tuple(false, true, 101, 5001));
    EXPECT_EQ(chapter(101)->openDay, 16u);
    model()->getChapters();
    answer("Explore_getC", R"({"chapters":[{"cid":1},{"cid":101}]})");
    // explore() notes the map under the current fight type, so without this line the normal place
    // would move to 5001.
    model()->setFightType(kPveActivity);
    explore(5001, R"({"pve":{"battle":true,"grade":1,"times":1,"pres":2}})");
    EXPECT_EQ(
        std::tuple(chapter(101)->pres, model()->getLastShowActivityMapID(), model()->getLastShowMapID()),
        std::tuple(2, 5002, 1001));
    // The award needs both maps of chapter 101, and 5002 is still to be won.
    EXPECT_FALSE(model()->isCanGetActivityAward());
    explore(5002, R"({"pve":{"battle":true,"grade":1,"times":1}})");
    EXPECT_TRUE(model()->isCanGetActivityAward());

    // The new activity takes the chapter away from the maps of the old one. Chapter 1 must keep 3
    // rewards, so its rows are not added again.
    startActivity(2, 6001);
    EXPECT_TRUE(!map(5001)->chapter && map(6001)->chapter == chapter(201));
    EXPECT_TRUE(model()->getUnlockedActivityChapters()->empty());
    EXPECT_EQ(chapter(1)->rewards->count(), 3u);
    EXPECT_THAT(tips(), IsEmpty());
}

TEST_F(PveModelTest, AnActivityRunsByTheServersClockAcrossMidnight) {
    const uint32_t midnight = kNoon + 12 * 3600;
    startActivity(1, 0, midnight - 60, midnight + 60);
    // The time left is measured to the end of the window, even before it opens: 60 + 61 = 121.
    // After the end it stays at 0. The seconds at both ends still belong to the activity.
    for (auto [offset, isShown, left] :
         {std::tuple(-61, false, 121u), {-60, true, 120u}, {0, true, 60u}, {60, true, 0u}, {61, false, 0u}}) {
        setServerTime(midnight + offset);
        EXPECT_EQ(std::tuple(model()->isActivityShow(), model()->getActivityDownTime()),
                  std::tuple(isShown, left))
            << offset;
    }
    // The clock still stands at midnight + 61, when the activity was over, and a later end brings
    // it back.
    startActivity(1, 0, midnight - 60, midnight + 3600);
    EXPECT_TRUE(model()->isActivityShow()) << "it goes on";
}

TEST_F(PveModelTest, EncountersShowTheirBattlesAndRewards) {
    using Posts = std::vector<std::string>;
    // For Wonder_fight gg decides: 0 starts a battle before the drops, 1 shows the drops alone.
    // Wonder_boss starts its battle with gg 1 as well.
    for (auto& [request, parameters, expected] : std::vector<std::tuple<const char*, const char*, Posts>>{
             {"Wonder_trader", "{}", {"show drops"}},
             {"Wonder_superior", "{}", {}},
             {"Wonder_fight", R"({"gg":0})", {"start battle", "show drops"}},
             {"Wonder_fight", R"({"gg":1})", {"show drops"}},
             {"Wonder_boss", R"({"gg":1})", {"start battle"}}}) {
        answer(request, "{}", parameters);
        EXPECT_EQ(posts(), expected) << request << parameters;
    }
}

TEST_F(PveModelTest, AdviceIsTheMostUrgentThatApplies) {
    // The empty place is the reason here. Once warrior 102 fills it, only the default advice is
    // left.
    EXPECT_EQ(model()->getFailureInfo()->type, kFailureFormation);
    give(R"({"warrior":{"wid":102,"lv":1},
             "formations":[{"id":1,"pid":1,"wid":101,"pstatus":2},{"id":2,"pid":4,"wid":102,"pstatus":1}]})");
    EXPECT_EQ(model()->getFailureInfo()->type, kFailureDefault);
    EXPECT_FALSE(model()->getFailureInfoHigher());
    // Level 20 and 10 of item 2007 are enough for the advice to develop, which goes before the
    // default, and now there is higher advice as well.
    give(R"({"user":{"lv":20},"items":[{"itemId":2007,"num":10}]})");
    EXPECT_TRUE(model()->isFailureReason(kFailureDevelop));
    EXPECT_EQ(model()->getFailureReason(), kFailureDevelop);
    EXPECT_EQ(model()->getFailureInfo()->picture, "SN_ui/pve/failure/level.png");
    EXPECT_EQ(model()->getFailureInfoHigher()->type, kFailureHigherFirst);
}

}  // namespace
