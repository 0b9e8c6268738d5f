/*
 * Offers bonuses for the scores of the run and sends the chosen one to the server. UpdateInfo ties
 * each offer to its button as the user object, and onChoose reads it back from there. The cost is
 * kept in m_cost until ChooseResult, which either stays for another choice or goes on to the next
 * floor and settles the model itself where the answer has not.
 */
#include "scenes/game/tower/TowerChooseBuff.h"

#include <algorithm>
#include <utility>

#include "network/HttpClient.h"

using namespace tower;

namespace {

/// By BuffKind.
constexpr const char* kKindPictures[]{"",
                                      "sn_tsfg_shuxing_wenzi_gong.png",
                                      "sn_tsfg_shuxing_wenzi_fang.png",
                                      "sn_tsfg_shuxing_wenzi_xue.png",
                                      "su.png",
                                      "bao.png",
                                      "zhaojia.png",
                                      "shanbi.png"};

}  // namespace

bool TowerChooseBuff::init() {
    return initWithLayout("SN_ui/ccb/sn_huodong/SN_tianshoufuge/sn_tsfg_chooseBuff");
}

void TowerChooseBuff::UpdateInfo() {
    const eng::Array& offers = *run()->buffs;
    // Done even when there are no offers, so that a tap can't find an old one; the rest of the
    // page then stays as it was drawn.
    for (size_t i = 0; i < kOffers; ++i) m_buttons[i]->setUserObject(offers.at<TowerBuff>(i));
    if (offers.empty()) return;
    for (size_t i = 0; i < kOffers; ++i) showOffer(i, offers.at<TowerBuff>(i));
    TowerRunPage::UpdateInfo();
    setLabel(m_HavePower, run()->allScores);
    setLabel(m_CanUsePower, run()->scores);
}

void TowerChooseBuff::showOffer(size_t place, TowerBuff* offer) {
    // A place without an offer gets null: its button is disabled and its picture and labels are
    // emptied.
    enableIf(m_buttons[place], offer);
    if (!offer) {
        fill(m_kinds[place], nullptr);
        setLabel(m_costs[place], "");
        return setLabel(m_values[place], "");
    }
    // Keeps the index within the table of pictures, whose first entry is empty. The change is made
    // in the offer itself, not in a copy.
    if (offer->kind == BuffKind::None || offer->kind > BuffKind::Dodge) offer->kind = BuffKind::Attack;
    const std::string picture = std::string("SN_ui/tianshoufuge/") + kKindPictures[int(offer->kind)];
    fill(m_kinds[place], Sprite::create(picture));
    setLabel(m_costs[place], offer->cost);
    setLabel(m_values[place], "+%d%%", offer->percent);
}

void TowerChooseBuff::onChoose(Object* sender) {
    auto button = eng::as<MenuItem>(sender);
    auto offer = button ? eng::as<TowerBuff>(button->getUserObject()) : nullptr;
    if (!offer) return;
    // Scores equal to the cost are enough.
    if (run()->scores < offer->cost) return tip("TOWERPOWERNOTENOUGH");
    m_cost = offer->cost;
    gameServer()->towerSetBuff(offer->id, {this, &TowerChooseBuff::ChooseResult});
}

/// Comes after the answer's data. These have changed the page already unless another choice follows or the
/// server has left it to the game to settle this one.
void TowerChooseBuff::ChooseResult(const Json::Value&, const Json::Value& answer) {
    // Taken out before goTo, which may replace this page; nothing after that call reads a member
    // of it.
    const int cost = std::exchange(m_cost, 0);
    if (!leadsOn(answer)) return;
    // Another choice needs scores for the cheapest offer: with costs of 10, 20 and 30, a player
    // with 5 left goes on to the floor.
    if (towerModel()->IsNeedChooseBuf() && run()->scores >= getMinBufferCost()) return goTo(kNavBuff);
    goTo(kNavDifficulty);
    if (!JsonView(answer)["data"]["tower"].has("scores"))
        towerModel()->AddTowerScores(-std::min<int>(cost, run()->scores));
    // The scores and the offers are settled before the notification, since its observers read them
    // from the model.
    towerModel()->ClearTowerBuff();
    towerModel()->postNotification("update tower info");
}

int TowerChooseBuff::getMinBufferCost() {
    // Stays at 9999 when there are no offers.
    int least = 9999;
    const eng::Array& offers = *run()->buffs;
    for (size_t i = 0; i < std::min(offers.count(), kOffers); ++i)
        least = std::min<int>(least, offers.at<TowerBuff>(i)->cost);
    return least;
}
