/*
 * Hands wish answers to the wish model, then reports a made wish to analytics.
 */
#include "managers/AnalyticsManager.h"
#include "model/item/ItemModel.h"
#include "model/wish/WishModel.h"
#include "network/answers/Answers.h"

using namespace answers;

namespace {

void doWish(JsonView request, JsonView data) {
    wishes()->doWishComplete(request, data);
    // The cost is worked out from the number of results in `wishRes`; without the item no use is
    // reported.
    if (auto* item = models()->getItemModel()->getItemBaseByID(WishModel::getSkylightId()))
        analytics()->useItem(item->getItemName(), WishModel::getSkylightCost(data["wishRes"].size()));
    analytics()->logEventWithMsg("Wish", "wish");
}

const Rows rows{
    onRequest("Wish_get", &WishModel::wishesGet),
    onRequest("Wish_wish", doWish),
};

}  // namespace
