/*
 * Loads the prizes from their table and joins them with two bit masks from the server, one for
 * login days and one for levels. A prize is open while its bit is clear, and can be drawn once its
 * checker agrees too. parsePrize sets the masks, and the two drawn handlers add single bits to
 * them.
 */
#include "model/prize/PrizeModel.h"

#include "model/ConfigModel.h"
#include "network/HttpClient.h"

using prize::PrizeItem;

namespace {

/// Thresholds above 32 share the bits of lower ones, as they do on the server.
uint32_t bitOf(uint32_t threshold) {
    // Threshold 1 takes bit 0, 32 takes bit 31, and 33 is back at bit 0. The remainder is taken
    // before the shift, which keeps the shift below the width of the number.
    return 1u << (threshold - 1) % 32;
}

}  // namespace

bool PrizeModel::init() {
    loadPrizeData();
    return Model::init();
}

void PrizeModel::loadPrizeData() {
    m_prizes.clear();
    for (auto& row : CSVDecoder::create("data/activity/prize")->getData()) {
        auto* prize = eng::create<PrizeItem>();
        prize->loadLine(row);
        m_prizes.add(prize);
    }
}

void PrizeModel::syncFromServer() {
    if (!isSynced) gameServer()->activityGetAward();
}

bool PrizeModel::isPrizeDrawn(const PrizeItem* prize) const {
    // A null prize takes the default branch and counts as drawn, which isXueNvDrawn relies on when
    // its search finds nothing.
    switch (prize ? prize->getCheckerType() : prize::kCheckerNone) {
        case prize::kCheckerLoginDays:
            return m_loginMask & bitOf(prize->getThreshold());
        case prize::kCheckerLevel:
            return m_levelMask & bitOf(prize->getThreshold());
        default:
            return true;
    }
}

eng::Array* PrizeModel::getNotDrawnPrizeList() const {
    auto* list = eng::Array::create();
    list->refill<PrizeItem>(&m_prizes, [this](PrizeItem* prize) { return !isPrizeDrawn(prize); });
    list->sort<PrizeItem>([](PrizeItem* a, PrizeItem* b) { return a->isQualified() && !b->isQualified(); });
    return list;
}

uint32_t PrizeModel::getQualifiedNum() const {
    return uint32_t(m_prizes.countIf<PrizeItem>(
        [this](PrizeItem* prize) { return !isPrizeDrawn(prize) && prize->isQualified(); }));
}

bool PrizeModel::isDone() {
    // Once the list has been empty the answer is kept, and no further list is built.
    if (!m_done) m_done = getNotDrawnPrizeList()->empty();
    return m_done;
}

bool PrizeModel::isXueNvDrawn() const {
    uint32_t id = configUnsigned("PRIZE_XUENV");
    return isPrizeDrawn(m_prizes.find<PrizeItem>([id](PrizeItem* prize) { return prize->getId() == id; }));
}

void PrizeModel::parsePrize(JsonView award) {
    award["lvAward"].to(m_levelMask);
    award["tLoginAward"].to(m_loginMask);
    award["tLoginTimes"].to(m_totalLoginDays);
    // Set before the post, so an observer that calls syncFromServer does not ask again.
    isSynced = true;
    postNotification("prize init");
}

void PrizeModel::onTLoginPrizeDrawn(uint32_t days) {
    m_loginMask |= bitOf(days);
    postNotification("prize update");
}

void PrizeModel::onLevelPrizeDrawn(uint32_t level) {
    m_levelMask |= bitOf(level);
    postNotification("prize update");
}
