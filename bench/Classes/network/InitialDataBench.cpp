/*
 * Measures how long a whole login answer takes to reach the models, against parsing its JSON and
 * against an answer a tenth of the size. `loadModels` must run first: it writes small tables to a
 * temporary folder and has fresh models read them. `takeIn` then prepares handler and answer once,
 * and its closure does the measured work and checks the result.
 */
#include <filesystem>
#include <string>

#include "Classes/network/InitialData.h"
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

// The tables know enough kinds for an account of ten times the size of an old one.
constexpr int kLarge = 10;

/// New models that have read tables of that size.
void loadModels() {
    eng::ReleasePool pool;
    eng::Files& files = eng::Files::shared();
    // The empty last part gives the path a trailing separator.
    auto folder = std::filesystem::temp_directory_path() / "initial-data-bench" / "";
    auto write = [&](const std::string& table, const std::string& header, int count, auto row) {
        auto path = folder / (table + ".txt.brova");
        std::filesystem::create_directories(path.parent_path());
        // Tables are encrypted with the table key; rows are separated by carriage returns and
        // cells by tabs.
        files.writeFile(path.string(), EncodeAES(tableKey(), header + "\r" + joined(count, "\r", row)));
    };
    write("data/warrior/warrior_base_info", "id\tname\ttext\tcolour\tgrade\thp",
          kOldAccount.warriors * kLarge,
          [](int id) { return eng::format("%d\tWarrior\t\t%d\t1\t100", id, id % 4 + 1); });
    // Rows count from 1 but promotions from 0, hence 0 to 9.
    write("data/warrior/warrior_up_soul_qianlidian", "promotion\tpotential_factor", 10,
          [](int row) { return eng::format("%d\t1", row - 1); });
    write("data/equip/equips", "id\ttype\tgrade", kEquipKinds,
          [](int id) { return eng::format("%d\t%d\t%d", id, id % 4 + 1, id % 5); });
    // The runs of tabs are empty columns that keep the later ones in their places.
    write("data/item/items", "id\t\tname\t\t\t\t\torder\t\t\tgrade", kOldAccount.stacks * kLarge,
          [](int id) { return eng::format("%d\t\tItem\t\t\t\t\t%d\t\t\t%d", id, id * 7 % 50, id % 5); });

    std::string formerRoot = files.getResourceRoot();
    files.setResourceRoot(folder.string());
    // Drops the old models only after the root has changed, so that new ones read these tables.
    DataManager::purgeSharedDataManager();
    // Each reads its tables when it is first asked for.
    warriors();
    equips();
    models()->getItemModel();
    // Safe to undo only now that the three models above have been asked for.
    files.setResourceRoot(formerRoot);
    std::filesystem::remove_all(folder);
}

/// An old account, or one of so many times its size.
std::string accountData(int scale) {
    return initialData(
        {scale * kOldAccount.warriors, scale * kOldAccount.pieces, scale * kOldAccount.stacks});
}

std::function<void()> takeIn(int scale) {
    eng::ReleasePool pool;
    // The `Ref` keeps the handler alive when the pool above is emptied.
    return [scale, handler = eng::Ref(eng::create<HttpHandler>()), answer = parseJson(accountData(scale))] {
        takeInitialData(handler, answer);
        const size_t taken = warriors()->getWarriors()->count() + equips()->getEquipList()->count() +
                             models()->getItemModel()->getItemInfoVec()->count();
        // At scale 1 this expects 500 + 2000 + 1000 = 3500 entries, at scale 10 35,000; a run that
        // dropped some would look too fast.
        eng::check(taken == size_t(scale * (kOldAccount.warriors + kOldAccount.pieces + kOldAccount.stacks)),
                   "not all was taken in");
    };
}

const Comparison parsing("taking in the initial data of an old account / parsing its JSON", 3, [] {
    loadModels();
    return Sides{takeIn(1), [text = accountData(1)] { keep(parseJson(text)); }};
});

const Comparison growth("taking in the initial data at ten times the size / of an old account", 15, [] {
    loadModels();
    return Sides{takeIn(kLarge), takeIn(1)};
});

}  // namespace
