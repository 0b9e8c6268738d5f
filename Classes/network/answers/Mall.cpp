/*
 * Takes in the product list and finishes purchases and charges, with their drops and their reports
 * to analytics.
 */
#include "core/Log.h"
#include "core/Values.h"
#include "managers/AnalyticsManager.h"
#include "managers/Shortcuts.h"
#include "model/avatar/AvatarModel.h"
#include "model/mall/MallModel.h"
#include "model/warrior/WarriorModel.h"
#include "network/answers/Answers.h"

using namespace answers;

namespace {

void productBuy(JsonView request, JsonView) {
    mall::ProductInfo* product = shop()->getProductById(request["id"]);
    mall::ProductBase* base = product ? product->getBaseInfo() : nullptr;
    // Only a dress is put on at once and has its drops shown; for other products, or an id the
    // model does not know, the drops are removed.
    if (base && base->getType() == mall::kProductTypeDress) {
        warriors()->dressUp(models()->getAvatarModel()->getAvatarInfoById(base->getItemId()), false);
        showDrops(request);
    } else {
        removeDrops(request);
    }
    // A base exists only if its product does, so `product` needs no check of its own.
    if (base) analytics()->purchaseItem(base->getProductName(), request["num"], product->getPrice());
    analytics()->logEventWithMsg("Product", "buy");
}

void getChargeResult(JsonView request, JsonView data) {
    int32_t amount = data["cAmount"];
    // An amount of 0 or less ends here, without event, drops or report.
    if (amount <= 0) return;
    postToGame("user charge suc", eng::Integer::create(amount));
    eng::log("ChargeResult post D_EVENT_USER_CHARGE_SUC, cAmount: %d", amount);
    showDrops(request);
    analytics()->chargeSuccess(nullptr);
}

const Rows rows{
    onData("products", &MallModel::parseProducts),
    onRequest("Mall_buy", productBuy),
    onRequest("Charge_getResult", getChargeResult),
};

}  // namespace
