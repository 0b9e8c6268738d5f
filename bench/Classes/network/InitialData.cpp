/*
 * Builds a login answer as JSON text with as many warriors, pieces and stacks as asked for, and
 * feeds a parsed one to the handler after emptying the models. Values follow from the ids, so
 * equal sizes give equal text.
 */
#include "Classes/network/InitialData.h"

#include "core/Format.h"
#include "managers/DataManager.h"
#include "model/warrior/WarriorModel.h"
#include "network/HttpHandler.h"

std::string initialData(const Belongings& owned) {
    auto warrior = [](int id) {
        // Warrior 3 gets level 3 * 13 % 150 + 1 = 40; levels stay within 1 to 150.
        return eng::format(R"({"wid":%d,"lv":%d,"exp":%d,"sexp":0,"slv":1,"potential":9,"dressId":0})", id,
                           id * 13 % 150 + 1, id);
    };
    auto piece = [](int id) {
        return eng::format(
            R"({"id":%d,"eid":%d,"lv":%d,"exp":0,"star":0,"breach":0,"gem":0,"pid":0,"refining":0})", id,
            id * 7 % kEquipKinds + 1, id * 13 % 150 + 1);
    };
    auto stack = [](int id) { return eng::format(R"({"itemId":%d,"num":%d})", id, id % 90 + 1); };
    return R"({"data":{"user":{"uid":1,"lv":50},"warriors":[)" + joined(owned.warriors, ",", warrior) +
           R"(],"equips":[)" + joined(owned.pieces, ",", piece) + R"(],"items":[)" +
           joined(owned.stacks, ",", stack) + "]}}";
}

void takeInitialData(HttpHandler* handler, const Json::Value& answer) {
    eng::ReleasePool pool;
    // Passes a copy, since removing changes the list itself.
    warriors()->removeWarriors(warriors()->getWarriors()->copy());
    models()->resetData();
    handler->parseData({}, answer);
}
