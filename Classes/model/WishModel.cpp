/*
 * Fills the wish slots in init(), each stored under its index.
 */
#include "model/WishModel.h"

#include "core/Values.h"
#include "managers/DataManager.h"
#include "managers/Shortcuts.h"
#include "managers/TipsManager.h"
#include "model/ConfigModel.h"
#include "model/ItemModel.h"
#include "model/WarriorModel.h"
#include "network/HttpClient.h"

using wish::WishItem;

namespace {

// Indexed by slot, so slot 2 gets level 3. When kSlotCount grows, add a level here too, or the new
// slot silently gets 0.
constexpr uint8_t kSlotVipLevels[WishModel::kSlotCount] = {0, 0, 3, 7, 9};

}  // namespace

bool WishModel::init() {
    for (uint32_t index = 0; index < kSlotCount; ++index) {
        auto* slot = eng::create<WishItem>();
        slot->setIndex(index);
        slot->setVipLevel(kSlotVipLevels[index]);
        m_wishes->set(index, slot);
    }
    return Model::init();
}
