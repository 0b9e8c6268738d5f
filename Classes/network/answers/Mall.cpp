#include "managers/AnalyticsManager.h"
#include "model/AvatarModel.h"
#include "model/MallModel.h"
#include "model/WarriorModel.h"
#include "network/answers/Answers.h"

using namespace answers;

namespace {

void productBuy(JsonView request, JsonView) {
    mall::ProductInfo* product = models()->getMallModel()->getProductById(request["id"]);
    mall::ProductBase* base = product ? product->getBaseInfo() : nullptr;
    if (base && base->getType() == mall::kProductTypeDress) {
        models()->getWarriorModel()->dressUp(models()->getAvatarModel()->getAvatarInfoById(base->getItemId()),
                                             false);
        showDrops(request);
    } else {
        removeDrops(request);
    }
    if (base) analytics()->purchaseItem(base->getProductName(), request["num"], product->getPrice());
    analytics()->logEventWithMsg("Product", "buy");
}

const Rows rows{
    onData("products", &MallModel::parseProducts),
    onRequest("Mall_buy", productBuy),
};

}  // namespace
