// Whatever a record holds and whichever files are damaged, the battle ends.
#include <filesystem>
#include <optional>
#include <random>
#include <set>

#include "support/BattleTest.h"

namespace {

// The suites at the end start at multiples of this number. With another value they would overlap
// or leave seeds out.
constexpr unsigned kRecordsOfASuite = 50;

/// Makes up records that a server might send, and many that it should not.
class RandomBattle {
public:
    // The factor pulls neighbouring seeds apart. The same seed gives the same draws, which is what
    // makes a failure repeatable.
    explicit RandomBattle(unsigned seed) : m_random(seed * 7919 + 1) {}

    // With a count of 1 this is always true. Zero is not allowed, as below() divides by its limit.
    bool oneIn(unsigned count) { return below(count) == 0; }

    // Meant to be called once for each object, because the record keeps growing with every unit
    // and action added.
    std::vector<uint8_t> bytes() {
        // Most are fought in an unknown place, which has no scenery to load.
        m_record.scene = oneIn(12) ? 1 : 77;
        m_record.map = oneOf({0, 1001, 5});
        m_record.winner = uint8_t(below(3));
        m_record.grade = uint8_t(below(5));
        for (uint8_t side = 1; side <= 2; ++side) {
            // The name holds format signs and markup, to show that it is treated as plain text.
            // The units of side 1 are 2 and 1, those of side 2 are 4 and 3, apart from the one in
            // ten that gets a random id.
            m_record.force({.id = oneIn(12) ? uint8_t(below(4)) : side, .name = oneIn(2) ? "%s%n[b]" : ""});
            for (uint8_t i = 0; i < 2; ++i) addUnit(oneIn(10) ? unitId() : uint8_t(2 * side - i));
        }
        for (unsigned actions = below(7); actions > 0; --actions) addAction();

        std::vector<uint8_t> bytes = m_record.bytes();
        // The record is cut somewhere before its end and may become empty. The next step therefore
        // asks for at least one byte before it overwrites three.
        if (oneIn(12)) bytes.resize(below(unsigned(bytes.size())));
        if (oneIn(4) && !bytes.empty())
            for (int i = 0; i < 3; ++i) bytes[below(unsigned(bytes.size()))] = uint8_t(below(256));
        return bytes;
    }

private:
    unsigned below(unsigned limit) { return unsigned(m_random() % limit); }
    uint32_t oneOf(std::initializer_list<uint32_t> values) {
        return values.begin()[below(unsigned(values.size()))];
    }
    // Units normally have the ids 1 to 4, so 9 names one that is most likely not in the battle.
    uint8_t unitId() { return uint8_t(oneIn(10) ? 9 : 1 + below(4)); }
    // 300 stands twice to be drawn twice as often. The last two values turn negative when read as
    // signed 32-bit numbers.
    uint32_t amount() { return oneOf({0, 1, 300, 300, 1000, 0x80000000, 0xffffffff}); }
    uint32_t buffId() { return oneOf({0, 4, 1025, 999}); }

    void addUnit(uint8_t id) {
        m_record.unit({.id = id,
                       .sid = oneIn(10) ? 9999u : 104u,
                       .position = uint8_t(below(22)),
                       .maxHp = oneIn(6) ? amount() : 1000,
                       .hp = oneIn(4) ? amount() : 1000,
                       .fightFactor = amount(),
                       .isBoss = oneIn(6),
                       .dressId = oneIn(10) ? 999u : 0u,
                       .isShown = !oneIn(6),
                       .isLife = oneIn(8)});
    }

    void addAction() {
        const unsigned kind = below(12);
        // One action in twelve is a bare type from 4 to 12, without an actor or results.
        if (kind == 0) return void(m_record.action(uint8_t(4 + below(9))));
        std::vector<uint8_t> partners(oneIn(2) ? 0 : below(4));
        for (uint8_t& partner : partners) partner = unitId();
        const uint8_t actor = unitId(), position = uint8_t(below(64));
        // Of the twelve kinds, four are attacks, five are skills and two are ticks of a buff. Up
        // to four results follow.
        if (kind < 5)
            m_record.attack(actor);
        else if (kind < 10)
            m_record.skill(actor, oneOf({1, 11, 18, 28, 999}), position, position % 4, partners);
        else
            m_record.buffTick(actor, buffId());
        for (unsigned results = below(5); results > 0; --results) addResult(unitId());
    }

    void addResult(uint8_t unit) {
        switch (below(12)) {
            case 0:
                return void(m_record.addBuff(unit, buffId()));
            case 1:
                return void(m_record.removeBuff(unit, buffId()));
            case 2:
                return void(m_record.heal(unit, amount(), true));
            case 3:
                return void(m_record.show(unit));
            case 4:
                return void(m_record.hide(unit));
            case 5:
                return void(m_record.dialog(unit, below(4)));
            case 6:
                return void(m_record.shrugOff(unit));
            case 7:
                return void(m_record.revive(unit, amount()));
            default:
                // Damage takes the four draws from 8 to 11, so it is the most frequent result. The
                // flags run through all combinations of three bits.
                const uint8_t flags = uint8_t(below(8));
                m_record.damage(unit, amount(), flags);
        }
    }

    // The standard lays down the numbers this generator yields, and below() takes a plain
    // remainder, so a seed means the same on every platform.
    std::minstd_rand m_random;
    BattleRecord m_record;
};

struct BattleEnduranceTest : BattleTest, testing::WithParamInterface<unsigned> {
    BattleEnduranceTest() : BattleTest({.width = 80, .height = 142}) {}

    /// Puts junk in front of one in so many of the battle's animations, pictures and presentations.
    void damageFiles(RandomBattle& chance, unsigned oneIn, const std::string& folder) {
        namespace fs = std::filesystem;
        auto& files = eng::Files::shared();
        const fs::path root = files.getResourceRoot();
        // A directory is walked in no fixed order. The sorted set makes the same seed damage the
        // same files.
        std::set<fs::path> names;
        for (const char* part : {"battle", "effect", "SN_ui/animation"})
            for (auto& file : fs::recursive_directory_iterator(root / part))
                if (file.is_regular_file()) names.insert(file.path().lexically_relative(root));
        for (const fs::path& name : names) {
            if (!chance.oneIn(oneIn)) continue;
            fs::create_directories(folder / name.parent_path());
            files.writeFile(folder / name, "junk");
        }
        // The junk is found first, and the empty path behind it still leads to the files that were
        // left whole.
        files.setSearchPaths({folder, ""});
    }
};

TEST_P(BattleEnduranceTest, EveryBattleEnds) {
    expectError("");
    std::optional<TestFolder> junk;
    for (unsigned seed = GetParam(); seed < GetParam() + kRecordsOfASuite; ++seed) {
        RandomBattle chance(seed);
        // Every fifth seed makes a new junk folder, which replaces the one before and stays in use
        // for the four seeds that follow. The share of damaged files goes from all (seed 0) to one
        // in two (seed 5), three (10) and four (15), then starts over.
        if (seed % 5 == 0) damageFiles(chance, 1 + seed / 5 % 4, junk.emplace().path());
        battles()->parseInfo(chance.bytes());
        postToGame("start battle");
        awaitLoading();
        // At most 300 frames of 0.9 seconds are allowed, which is 270 seconds of battle. The back
        // key is pressed in each, so leaving early is tried at every stage of the fight.
        for (int frame = 0; frame < 300 && shownBattle(); ++frame) {
            shownBattle()->keyBackClicked();
            stage.frame(0.9f);
        }
        ASSERT_FALSE(game()->isInBattle()) << "seed " << seed;
    }
}

// The value is the first seed of a suite; together the four cover the seeds 0 to 199.
INSTANTIATE_TEST_SUITE_P(First, BattleEnduranceTest, testing::Values(0));
INSTANTIATE_TEST_SUITE_P(Second, BattleEnduranceTest, testing::Values(50));
INSTANTIATE_TEST_SUITE_P(Third, BattleEnduranceTest, testing::Values(100));
INSTANTIATE_TEST_SUITE_P(Fourth, BattleEnduranceTest, testing::Values(150));

}  // namespace
