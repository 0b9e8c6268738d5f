/*
 * Times how `EquipModel` takes in a generated bag, against plain JSON parsing and against a bag a
 * tenth of the size. `takeIn` prepares the model and the parsed bag once; its closure only resets,
 * fills and reads.
 */
#include <string>

#include "Comparison.h"
#include "core/Format.h"
#include "model/equip/EquipModel.h"

namespace {

constexpr int kKinds = 80;

std::string bagOf(int pieces) {
    std::string text;
    // Piece 3 gets `eid` 21, `lv` 40 and `star` 3; every fifth piece also has an attribute.
    for (int i = 1; i <= pieces; ++i)
        text += eng::format(
            R"(%s{"id":%d,"eid":%d,"lv":%d,"exp":0,"star":%d,"breach":0,"gem":0,"pid":0,"object":0,)"
            R"("refining":0,"refiningExp":0,"wash_item":0,"ext_attr":[%s]})",
            i == 1 ? "[" : ",", i, i * 7 % kKinds, i % 3 ? 1 : i * 13 % 150 + 1, i % 4,
            i % 5 ? "" : R"({"type":1,"value":12.5})");
    return text + "]";
}

/// Fills an empty model with so many pieces and reads their list.
std::function<void()> takeIn(int pieces) {
    eng::Ref model = eng::create<EquipModel>();
    // Kinds run from 0 to 79, just what `i * 7 % kKinds` can yield.
    for (int kind = 0; kind < kKinds; ++kind) {
        std::string id = std::to_string(kind), type = std::to_string(kind % 4 + 1),
                    grade = std::to_string(kind % 5);
        std::string_view cells[] = {id, type, grade, id};
        model->getEquipBaseInfoMap()->set(kind, createRecord<equip::EquipBaseInfo>(TableRow(cells, 4)));
    }
    return [model, bag = parseJson(bagOf(pieces))] {
        // Frees each run's temporary objects before the next.
        eng::ReleasePool pool;
        model->reset();
        model->parseEquips(bag);
        keep(model->getEquipList()->count());
    };
}

const Comparison parsing("taking in 2,000 pieces of equipment / parsing their JSON", 3, [] {
    return Sides{takeIn(2000), [text = bagOf(2000)] { keep(parseJson(text)); }};
});

const Comparison growth("taking in 20,000 pieces of equipment / 2,000", 15, [] {
    return Sides{takeIn(20'000), takeIn(2000)};
});

}  // namespace
