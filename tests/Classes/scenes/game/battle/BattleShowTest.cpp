// The sample's battles, watched from beginning to end.
#include <cstdlib>

#include "scenes/game/battle/BattleView.h"
#include "support/BattleTest.h"

namespace {

struct BattleShowTest : BattleTest {
    using BattleTest::BattleTest;

    /// With STAGE_PICTURES, leaves a strip of pictures.
    void watch(const std::string& name, float secondsPerPicture) {
        const char* folder = std::getenv("STAGE_PICTURES");
        // Without pictures two frames per step are enough and keep the test quick: 0.225 s each
        // for a picture every 0.45 s. Pictures need finer frames to look right.
        stage.setFrameTime(folder ? 0.05f : secondsPerPicture / 2);
        awaitLoading();
        // Ends when the battle has closed itself after the last tap; the limit of 1000 steps keeps
        // a stuck battle from running forever.
        for (int picture = 0; picture < 1000 && shownBattle() && shownBattle()->getView(); ++picture) {
            stage.step(secondsPerPicture);
            if (folder) stage.savePicture(eng::format("%s/%s_%03d.png", folder, name, picture));
            if (stage.find("Tap to go on")) stage.tap("Tap to go on");
        }
        EXPECT_FALSE(game()->isInBattle());
    }
};

BattleRecord lineUps(const std::vector<uint32_t>& left, const std::vector<uint32_t>& right) {
    // The seats in the order in which they are filled. There are nine, so neither list may be
    // longer.
    constexpr uint8_t kPositions[] = {5, 9, 13, 4, 8, 12, 1, 16, 17};
    BattleRecord record;
    record.force({.id = 1, .name = "Jade Banner"});
    for (uint8_t i = 0; uint32_t sid : left)
        record.unit({.id = uint8_t(1 + i), .sid = sid, .position = kPositions[i], .isLife = i == 0}), ++i;
    record.force({.id = 2, .name = ""});
    for (uint8_t i = 0; uint32_t sid : right)
        record.unit({.id = uint8_t(11 + i), .sid = sid, .position = kPositions[i], .isBoss = i == 1}), ++i;
    return record;
}

TEST_F(BattleShowTest, AFightInTheVillage) {
    BattleRecord record = lineUps({101, 104, 106, 102, 103, 107}, {201, 205, 203, 202, 204, 202});
    record.map = 1005;
    record.grade = 2;
    record.attack(1).damage(11, 320);
    record.attack(12).damage(2, 480, BattleRecord::kCritical).addBuff(2, 1025);
    record.attack(5).damage(13, 0, BattleRecord::kDodge);
    record.skill(1, 11).damage(11, 680).damage(12, 300).damage(13, 410, BattleRecord::kBlock).addBuff(13, 5);
    record.buffTick(13, 5).damage(13, 90);
    record.skill(14, 28).damage(3, 1000).revive(3, 400);
    record.skill(6, 17).heal(2, 300).heal(3, 240, true);
    record.skill(1, 23, 0, 0, {4});
    // These five hits belong to the last skill, so the foes fall together. Unit 11 needs none,
    // having lost 320 and 680 before.
    for (uint8_t foe = 12; foe <= 16; ++foe) record.damage(foe, 1000);
    startBattle(record);
    watch("village", 0.45f);
}

struct ShortScreenBattleTest : BattleShowTest {
    ShortScreenBattleTest() : BattleShowTest({.height = 960}) {}
};

TEST_F(ShortScreenBattleTest, EveryFighterSkillAndBuffHasItsAnimation) {
    BattleRecord record = lineUps({105, 108, 109, 110, 111, 112, 101}, {204, 206, 301, 302, 303, 304});
    record.scene = 2;
    record.winner = 2;
    record.grade = 0;
    // Six foes fill the first six seats of lineUps(), so these three take 1, 16 and 17, which are
    // still free on that side.
    for (uint8_t dress = 1; dress <= 3; ++dress)
        record.unit({.id = uint8_t(20 + dress),
                     .sid = 100u + dress,
                     .position = uint8_t(dress == 1 ? 1 : 14 + dress),
                     .dressId = 500u + dress});
    // Odd skills are cast by 12 on 1, even ones by 2 on 11. At 30 a hit, ten hits and nine cost
    // 300 and 270, so nobody dies before all nineteen are shown.
    for (uint32_t skill = 11; skill <= 29; ++skill)
        record.skill(skill % 2 ? 12 : 2, skill).damage(skill % 2 ? 1 : 11, 30);
    record.skill(1, 1).hide(2).shrugOff(3).addBuff(4, 99);
    record.skill(1, 25, 0, 0, {2, 3}).show(2);
    for (uint32_t buff = 1; buff <= 5; ++buff) record.buffTick(1, buff).heal(1, 10);
    startBattle(record);
    watch("marsh", 1.3f);
    // Nothing on screen is compared here: a lacking animation betrays itself in the log alone, the
    // second text being the message that a movement cannot be found.
    EXPECT_THAT(logged(), testing::Not(testing::HasSubstr("SN_ERROR_LOG")));
    EXPECT_THAT(logged(), testing::Not(testing::HasSubstr("找不到动作")));
}

}  // namespace
