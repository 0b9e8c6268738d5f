#include <filesystem>
#include <string>

#include "Comparison.h"
#include "core/Format.h"
#include "core/Log.h"
#include "files/Files.h"
#include "managers/DataManager.h"
#include "model/equip/EquipModel.h"
#include "model/item/ItemModel.h"
#include "model/warrior/WarriorModel.h"
#include "network/HttpHandler.h"
#include "utils/Cipher.h"

namespace {

// An old account; the tables know enough kinds for one of ten times its size.
constexpr int kWarriors = 500, kPieces = 2000, kStacks = 1000, kLarge = 10, kEquipKinds = 80;

std::string joined(int count, const char* separator, auto element) {
    std::string text;
    for (int i = 1; i <= count; ++i) text += (i > 1 ? separator : "") + element(i);
    return text;
}

/// New models that have read tables of that size.
void loadModels() {
    eng::ReleasePool pool;
    eng::Files& files = eng::Files::shared();
    auto folder = std::filesystem::temp_directory_path() / "initial-data-bench" / "";
    auto write = [&](const std::string& table, const std::string& header, int count, auto row) {
        auto path = folder / (table + ".txt.brova");
        std::filesystem::create_directories(path.parent_path());
        files.writeFile(path.string(), EncodeAES(tableKey(), header + "\r" + joined(count, "\r", row)));
    };
    write("data/warrior/warrior_base_info", "id\tname\ttext\tcolour\tgrade\thp", kWarriors * kLarge,
          [](int id) { return eng::format("%d\tWarrior\t\t%d\t1\t100", id, id % 4 + 1); });
    write("data/warrior/warrior_up_soul_qianlidian", "promotion\tpotential_factor", 10,
          [](int row) { return eng::format("%d\t1", row - 1); });
    write("data/equip/equips", "id\ttype\tgrade", kEquipKinds,
          [](int id) { return eng::format("%d\t%d\t%d", id, id % 4 + 1, id % 5); });
    write("data/item/items", "id\t\tname\t\t\t\t\torder\t\t\tgrade", kStacks * kLarge,
          [](int id) { return eng::format("%d\t\tItem\t\t\t\t\t%d\t\t\t%d", id, id * 7 % 50, id % 5); });

    std::string formerRoot = files.getResourceRoot();
    files.setResourceRoot(folder.string());
    DataManager::purgeSharedDataManager();
    models()->getWarriorModel();
    models()->getEquipModel();
    models()->getItemModel();
    files.setResourceRoot(formerRoot);
    std::filesystem::remove_all(folder);
}

std::string initialData(int scale) {
    auto warrior = [](int id) {
        return eng::format(R"({"wid":%d,"lv":%d,"exp":%d,"sexp":0,"slv":1,"potential":9,"dressId":0})", id,
                           id * 13 % 150 + 1, id);
    };
    auto piece = [](int id) {
        return eng::format(
            R"({"id":%d,"eid":%d,"lv":%d,"exp":0,"star":0,"breach":0,"gem":0,"pid":0,"refining":0})", id,
            id * 7 % kEquipKinds + 1, id * 13 % 150 + 1);
    };
    auto stack = [](int id) { return eng::format(R"({"itemId":%d,"num":%d})", id, id % 90 + 1); };
    return R"({"data":{"user":{"uid":1,"lv":50},"warriors":[)" + joined(kWarriors * scale, ",", warrior) +
           R"(],"equips":[)" + joined(kPieces * scale, ",", piece) + R"(],"items":[)" +
           joined(kStacks * scale, ",", stack) + "]}}";
}

/// Empties the models and hands them the parsed answer.
std::function<void()> takeIn(int scale) {
    eng::ReleasePool pool;
    return [scale, handler = eng::Ref(eng::create<HttpHandler>()), answer = parseJson(initialData(scale))] {
        eng::ReleasePool pool;
        WarriorModel* warriors = models()->getWarriorModel();
        warriors->removeWarriors(warriors->getWarriors()->copy());
        models()->resetData();
        handler->parseData({}, answer);
        eng::check(warriors->getWarriors()->count() + models()->getEquipModel()->getEquipList()->count() +
                           models()->getItemModel()->getItemInfoVec()->count() ==
                       size_t(scale * (kWarriors + kPieces + kStacks)),
                   "not all was taken in");
    };
}

const Comparison parsing("taking in the initial data of an old account / parsing its JSON", 3, [] {
    loadModels();
    return Sides{takeIn(1), [text = initialData(1)] { keep(parseJson(text)); }};
});

const Comparison growth("taking in the initial data at ten times the size / of an old account", 15, [] {
    loadModels();
    return Sides{takeIn(kLarge), takeIn(1)};
});

}  // namespace
