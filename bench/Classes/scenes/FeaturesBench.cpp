// The root view of every feature: how long it takes to open, and whether it rests when nobody touches it.
#include <deque>
#include <filesystem>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "Classes/network/InitialData.h"
#include "Comparison.h"
#include "Hub.h"
#include "core/Clock.h"
#include "core/Log.h"
#include "model/equip/EquipModel.h"
#include "model/warrior/WarriorModel.h"
#include "support/EachFeature.h"
#include "utils/Cipher.h"

using namespace navigation;

namespace {

/// Fills the rows in sight of every list.
constexpr Belongings kSmallAccount{12, 20, 20};
/// Until the root has come in and whatever it plays once has ended.
constexpr float kStaging = 5;

/// The sample's world with as many kinds of things as an old account owns.
class WideWorld {
public:
    WideWorld() {
        widen("data/warrior/warrior_base_info", kOldAccount.warriors);
        widen("data/warrior/warrior_icons_info", kOldAccount.warriors);
        widen("data/equip/equips", kEquipKinds);
        widen("data/item/items", kOldAccount.stacks);
        eng::Files::shared().setSearchPaths({m_folder.path(), ""});
    }

private:
    /// Gives each number up to `kinds` a row, which repeats one that is there.
    void widen(const std::string& table, int kinds) {
        std::vector<std::string> lines = eng::split(readEnciphered(table + ".txt", tableKey()), "\r\n");
        std::erase(lines, "");
        const size_t known = lines.size();
        std::set<int> ids;
        for (const std::string& line : lines) ids.insert(std::atoi(line.c_str()));
        for (int id = 1; id <= kinds; ++id) {
            const std::string& model = lines[1 + size_t(id) % (known - 1)];
            if (!ids.contains(id)) lines.push_back(std::to_string(id) + model.substr(model.find('\t')));
        }
        const std::string text =
            joined(int(lines.size()), "\r\n", [&](int i) { return lines[size_t(i) - 1]; });
        const std::string path = m_folder / (table + ".txt.brova");
        std::filesystem::create_directories(path.substr(0, path.rfind('/')));
        eng::Files::shared().writeFile(path, EncodeAES(tableKey(), text));
    }

    SampleResources m_resources;
    TestFolder m_folder;
};

/// A player who goes from the hub to a feature and back.
struct Visitor {
    WideWorld world;
    Hub hub;
    Json::Value oldAccount = account(kOldAccount), smallAccount = account(kSmallAccount);

    static Json::Value account(const Belongings& owned) {
        Json::Value answer = parseJson(initialData(owned));
        answer["data"]["formations"] =
            parseJson(R"([{"id":1,"wid":1,"pid":1,"pstatus":2},{"id":2,"wid":2,"pid":4,"pstatus":1}])");
        return answer;
    }

    void become(const Json::Value& account) {
        open(kNavHome);
        takeInitialData(gameServer()->getHttpHandler(), account);
        eng::check(warriors()->getWarriors()->count() == account["data"]["warriors"].size() &&
                       equips()->getEquipList()->count() == account["data"]["equips"].size(),
                   "not all was taken in");
        // What the change of screen and the new data have asked for.
        hub.stage.step(0.2f);
    }

    void open(NavigationType feature) {
        eng::ReleasePool pool;
        game()->NavigateTo(feature, true);
        eng::check(game()->getCurrentFeature() == feature, "the feature is locked");
        hub.stage.frame();
    }
};

Sides opening(NavigationType feature) {
    auto visitor = std::make_shared<Visitor>();
    auto open = [=] { visitor->open(feature); };
    return {open, open, [=] { visitor->become(visitor->oldAccount); },
            [=] { visitor->become(visitor->smallAccount); }};
}

Sides resting(NavigationType feature) {
    auto visitor = std::make_shared<Visitor>();
    visitor->become(visitor->oldAccount);
    visitor->open(feature);
    visitor->hub.stage.step(kStaging);
    // The server's clock stands, so that no countdown changes. The best second counts: one in which the
    // marquee does not go on to another text.
    eng::holdDeviceTime(eng::deviceTime());
    return {[=] { visitor->hub.stage.step(1); }, allocateOnce};
}

/// They stay where they are made.
const std::deque<Comparison> comparisons = [] {
    std::deque<Comparison> made;
    for (NavigationType feature : featuresWithView()) {
        const std::string name = featureName(feature);
        made.emplace_back("opening " + name + " on an old account / on a small one", 3,
                          [=] { return opening(feature); });
        made.emplace_back(
            "allocations in a second of " + name + " at rest / one allocation", 0,
            [=] { return resting(feature); }, Comparison::Cost::Allocations);
    }
    return made;
}();

}  // namespace
