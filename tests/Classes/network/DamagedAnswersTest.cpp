// The answers that the tests and the desktop's server use, damaged by lot and sent through every row of the
// dispatch; and the same answers whole, to models whose tables are damaged. The sanitizers are the judges.
// DAMAGE_ROUNDS=200 in the environment runs that many seeds.
#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <random>
#include <regex>
#include <set>

#include "Java.h"
#include "common/LogCatcher.h"
#include "core/Format.h"
#include "core/Text.h"
#include "model/equip/EquipModel.h"
#include "model/warrior/WarriorModel.h"
#include "network/HttpHandler.h"
#include "server/Rules.h"
#include "server/Storage.h"
#include "support/ModelTest.h"
#include "utils/Cipher.h"
#include "utils/Json.h"

namespace fs = std::filesystem;
using Table = HttpHandler::Table;

namespace {

constexpr const char* kAnyRequest = "Any_request";

struct Sample {
    std::string request = kAnyRequest;
    Json::Value data;
    Json::Value parameters{Json::objectValue};
};

std::string moduleOf(const std::string& request) {
    return request.substr(0, request.find('_'));
}

class Samples {
public:
    static const Samples& shared() {
        static const Samples samples;
        return samples;
    }

    /// In the order of the tests, so that most meet the state that they were written for.
    std::vector<Sample> all;
    /// The values of the members of that name, at any depth.
    std::map<std::string, std::vector<Json::Value>> members;
    /// By module, the places in `all` of the samples from the files that name one of its requests.
    std::map<std::string, std::vector<size_t>> kin;
    Json::Value veteran;

private:
    Samples() {
        LogCatcher whatIsNoJson;
        std::vector<fs::path> sources;
        for (auto& entry : fs::recursive_directory_iterator(fs::path(__FILE__).parent_path().parent_path()))
            if (entry.path().extension() == ".cpp") sources.push_back(entry.path());
        std::ranges::sort(sources);
        for (auto& source : sources) {
            const std::string text = storage::read(source).value_or("");
            const size_t first = all.size();
            readSource(text);
            noteKin(text, first);
        }
        askServer();
        for (const Sample& sample : all) noteMembers(sample.data);
    }

    /// Takes each raw literal that is a JSON object or some members of one, with 1 for what is filled in or
    /// put between its pieces. In a statement that names a request, the first is the data and the second the
    /// parameters.
    void readSource(const std::string& source) {
        static const std::regex placeholder("%l*[uds]"), request("\"([A-Z][A-Za-z]+_[a-z]\\w*)\",");
        constexpr std::string_view kOpening = "R\"(", kClosing = ")\"";
        std::string text, name = kAnyRequest;
        bool hasData = false;
        for (size_t from = 0, start; (start = source.find(kOpening, from)) != source.npos;) {
            std::string between = source.substr(from, start - from);
            start += kOpening.size();
            const size_t end = source.find(kClosing, start);
            if (end == source.npos) return;
            from = end + kClosing.size();

            if (size_t last = between.rfind(';'); last != between.npos) {
                between.erase(0, last);
                text.clear(), name = kAnyRequest, hasData = false;
            }
            if (std::smatch found; std::regex_search(between, found, request))
                name = found[1], hasData = false;
            if (!text.empty() && between.find('+') != between.npos) text += '1';
            text += std::regex_replace(source.substr(start, end - start), placeholder, "1");
            const Json::Value value = parseJson(text.starts_with('"') ? "{" + text + "}" : text);
            if (!value.isObject()) continue;
            text.clear();
            if (between.find(R"("{}")") != between.npos)
                all.push_back({name, Json::objectValue}), hasData = true;
            if (hasData)
                all.back().parameters = value;
            else
                all.push_back({name, value});
            hasData = !hasData && name != kAnyRequest;
        }
    }

    void noteKin(const std::string& source, size_t first) {
        std::set<std::string> modules;
        for (auto& row : HttpHandler::declared())
            if (row.table == Table::Request) modules.insert(moduleOf(row.key));
        for (auto& module : modules)
            if (source.find('"' + module + '_') != source.npos)
                for (size_t place = first; place < all.size(); ++place) kin[module].push_back(place);
    }

    /// What it answers in both worlds to each request that has a row and needs no parameters.
    void askServer() {
        TestFolder folder;
        Rules rules(programFolder() + "resources/", folder.path());
        rules.setTime(ServerClock::kNoon);
        if (!rules.load()) return;
        for (int world : {1, 2})
            for (auto& row : HttpHandler::declared()) {
                if (row.table != Table::Request) continue;
                const auto text = rules.run(eng::format(R"lua(
                    local module, action = ("%s"):match("(.-)_(.*)")
                    local done, data = pcall(function()
                        return require("modules." .. module)[action](require("players").load(require("worlds")[%d], 1), {})
                    end)
                    return done and data and require("json").encode(data) or nil)lua",
                                                        row.key, world));
                const Json::Value data = parseJson(text.value_or(""));
                if (!data.isObject()) continue;
                all.push_back({row.key, data});
                if (row.key == "System_init") veteran = data;
            }
    }

    void noteMembers(const Json::Value& value) {
        for (auto member = value.begin(); member != value.end(); ++member) {
            if (value.isObject()) members[member.name()].push_back(*member);
            noteMembers(*member);
        }
    }
};

class DamagedAnswersTest : public ModelTest, public testing::WithParamInterface<int> {
protected:
    /// Sends it, and answers what the models ask in return until they are content.
    void send(const Sample& sample) {
        eng::ReleasePool pool;
        const std::string data = writeJson(sample.data), parameters = writeJson(sample.parameters);
        SCOPED_TRACE(sample.request + " " + parameters + data.substr(0, 500));
        answer(sample.request, data, parameters);
        answerTheModels();
    }

    void answerTheModels() {
        constexpr int kLongestChain = 8;
        for (int link = 0; link < kLongestChain; ++link) {
            const auto requests = sent();
            if (requests.empty()) return (void)m_log.take();
            for (auto& request : requests) {
                const std::string name = request.substr(0, request.find(' '));
                // The same each time, as a server's that lacks something would be.
                auto [known, isNew] = m_standingAnswers.try_emplace(name);
                if (isNew) known->second = oneIn(2) ? "{}" : writeJson(damaged(sampleFor(name)).data);
                answer(name, known->second);
            }
        }
        ADD_FAILURE() << "the requests do not end: " << testing::PrintToString(sent());
    }

    /// The timers meet what the answers have left, and so does a new day.
    void waitForTomorrow() {
        for (int seconds : {5, 3600, 86400}) {
            pass(seconds);
            answerTheModels();
        }
        models()->resetData();
        answerTheModels();
    }

    /// One of that request's own, or else any.
    Sample sampleFor(const std::string& request) {
        std::vector<const Sample*> own;
        for (const Sample& sample : samples.all)
            if (sample.request == request) own.push_back(&sample);
        Sample sample = own.empty() ? pick(samples.all) : *pick(own);
        sample.request = request;
        return sample;
    }

    /// Members from all over its module's tests, for the handlers whose answers a test puts together in code.
    Sample blendFor(const std::string& request) {
        Sample blend{request, Json::objectValue};
        auto kin = samples.kin.find(moduleOf(request));
        if (kin == samples.kin.end()) return sampleFor(request);
        for (int count = 0; count < 30; ++count) {
            const Sample& part = samples.all[pick(kin->second)];
            for (auto& name : part.data.getMemberNames()) blend.data[name] = part.data[name];
            for (auto& name : part.parameters.getMemberNames())
                blend.parameters[name] = part.parameters[name];
        }
        return blend;
    }

    /// A value that the tests give that member; where they have none, any answer.
    Sample sampleWith(const std::string& member) {
        Sample sample = pick(samples.all);
        auto known = samples.members.find(member);
        Json::Value data;
        data[member] = known == samples.members.end() ? sample.data : pick(known->second);
        return {kAnyRequest, data, sample.parameters};
    }

    Sample damaged(Sample sample) {
        // From a single scratch in a long answer to hardly anything left whole.
        const size_t rarity = pick(std::vector<size_t>{3, 8, 30});
        damage(sample.data, rarity);
        if (oneIn(4)) damageParts(sample.parameters, rarity);
        return sample;
    }

    bool oneIn(size_t count) { return m_random() % count == 0; }
    template <class T>
    const T& pick(const std::vector<T>& values) {
        return values[m_random() % values.size()];
    }

    const Samples& samples = Samples::shared();

private:
    void damage(Json::Value& value, size_t rarity) {
        static const Json::Value kOddities =
            parseJson(R"([0, 1, -1, 255, 256, 65535, 65536, 2147483647, -2147483648,
            2147483648, 4294967295, 4294967296, 9223372036854775807, -9223372036854775807, 1e300, -1e300, 0.5,
            null, true, "", "-7", "99999999999999999999", "%s%n,;:|", [], {}, [null], [[]], [{}], [-1], {"":{}}])");
        constexpr int kNumbers = 17;
        const bool isContainer = value.isObject() || value.isArray();
        if (!oneIn(isContainer ? 4 * rarity : rarity)) return damageParts(value, rarity);
        if (value.isArray() && oneIn(2)) return repeatOrEmpty(value);
        value = kOddities[int(m_random() % (value.isNumeric() && oneIn(2) ? kNumbers : kOddities.size()))];
    }

    void damageParts(Json::Value& value, size_t rarity) {
        if (value.isObject())
            for (auto& name : value.getMemberNames())
                if (oneIn(3 * rarity)) value.removeMember(name);
        for (Json::Value& part : value) damage(part, rarity);
    }

    void repeatOrEmpty(Json::Value& list) {
        const Json::Value once = list;
        list.clear();
        for (int times = once.size() < 4 ? pick(std::vector{0, 2, 70}) : pick(std::vector{0, 2}); times--;)
            for (auto& element : once) list.append(element);
    }

    std::mt19937 m_random{unsigned(GetParam())};
    std::map<std::string, std::string> m_standingAnswers;
    LogCatcher m_log;
};

class DamagedTablesTest : public DamagedAnswersTest {
protected:
    /// With the first seed no table is left; with the others, one in so many is damaged.
    DamagedTablesTest() {
        const fs::path resources = programFolder() + "resources";
        std::set<std::string> names;
        for (auto& entry : fs::recursive_directory_iterator(resources / "data"))
            if (std::string name = entry.path().lexically_relative(resources); name.ends_with(kEnding))
                names.insert(name.erase(name.size() - kEnding.size()));
        EXPECT_GT(names.size(), 100u);
        for (const std::string& name : names) {
            if (GetParam() == 0)
                table(name, "");
            else if (oneIn(2 + GetParam() % 3))
                table(name, oneIn(3) ? "" : shortened(readEnciphered(name + ".txt", tableKey())));
        }
    }

    /// What screens ask about the player's belongings.
    static void weighBelongings() {
        for (auto list : {warriors()->getWarriors(), warriors()->getPets()})
            for (auto unit : list->each<warrior::UnitCurInfo>()) {
                unit->computeNextUpLevelWarriorProps(warrior::kPropTypeAll);
                unit->addExp(100'000);
                unit->computeWarriorForce();
            }
        for (auto piece : equips()->getEquipList()->each<equip::EquipCurInfo>()) {
            equips()->computeEquipFight(piece);
            equips()->getEquipEnhanceCost(piece);
            equips()->getEquipRefineIsCanUpLevel(piece, false);
        }
    }

private:
    static constexpr std::string_view kEnding = ".txt.brova";

    /// All rows end after the same few cells, and some sooner.
    std::string shortened(const std::string& text) {
        const size_t width = pick(std::vector<size_t>{1, 2, 3, 5, 9});
        std::string rows;
        for (const std::string& line : eng::split(text, "\r")) {
            std::vector<std::string> cells = eng::split(line, "\t");
            cells.resize(std::min(cells.size(), oneIn(5) ? 1 : width));
            for (auto& cell : cells) rows += cell + (&cell == &cells.back() ? '\n' : '\t');
        }
        return rows;
    }
};

int rounds() {
    const char* wanted = std::getenv("DAMAGE_ROUNDS");
    return wanted ? std::atoi(wanted) : 4;
}

}  // namespace

TEST_P(DamagedAnswersTest, HarmNoModel) {
    ASSERT_GT(samples.all.size(), 300u) << "the sources of the tests were not found";
    ASSERT_TRUE(samples.veteran.isObject());
    if (GetParam() % 3 != 0) send({"System_init", samples.veteran});

    for (const Sample& sample : samples.all) {
        if (oneIn(2)) send(sample);
        send(damaged(sample));
        if (oneIn(100)) pass(0.1);
    }

    for (auto& row : HttpHandler::declared()) {
        switch (row.table) {
            case Table::Data:
                send(damaged(sampleWith(row.key)));
                break;
            case Table::Request:
                send(damaged(sampleFor(row.key)));
                send(damaged(blendFor(row.key)));
                break;
            case Table::Error:
                refuse(kAnyRequest, row.key, writeJson(damaged(pick(samples.all)).parameters));
                answerTheModels();
        }
    }
    waitForTomorrow();
}

TEST_P(DamagedTablesTest, HarmNoModel) {
    if (GetParam() == 0) ASSERT_FALSE(warriors()->getWarriorBaseByWID(101));
    send({"System_init", samples.veteran});
    weighBelongings();
    for (const Sample& sample : samples.all) send(sample);
    weighBelongings();
    waitForTomorrow();
}

INSTANTIATE_TEST_SUITE_P(Seed, DamagedAnswersTest, testing::Range(0, rounds()));
INSTANTIATE_TEST_SUITE_P(Seed, DamagedTablesTest, testing::Range(0, rounds()));
