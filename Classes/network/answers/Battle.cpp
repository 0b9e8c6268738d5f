/*
 * Turns a "pvpSettlement" member into the PvP settlement, using the tid of the request, and makes
 * it the battle's current settlement.
 */
#include "model/battle/BattleModel.h"
#include "model/settlement/SettlementModel.h"
#include "network/answers/Answers.h"

using namespace answers;

namespace {

void pvpSettlement(JsonView request, JsonView result) {
    SettlementModel* settlements = models()->getSettlementModel();
    settlements->setSettlementInfoPvp(result, request["tid"]);
    battles()->setSettlementInfo(settlements->getSettlementInfoPvp());
}

const Rows rows{
    onData("pvpSettlement", pvpSettlement),
};

}  // namespace
