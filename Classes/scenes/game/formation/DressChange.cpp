/*
 * Lets the player look through a warrior's dresses, put one on, take it off or buy it.
 * updateWarriorInfo() rebuilds the figure, both lists and the count of owned dresses from the
 * models. A tap on an owned dress puts it on at once, while one on sale goes from ask() through
 * BuyDress() to buyCallback(), which puts it on after a successful answer. The chosen dress is
 * kept in m_chosen along that path, because price() and product() read it.
 */
#include "scenes/game/formation/DressChange.h"

#include "core/Random.h"
#include "managers/DataManager.h"
#include "model/avatar/AvatarModel.h"
#include "model/mall/MallModel.h"
#include "model/warrior/WarriorModel.h"
#include "network/HttpClient.h"
#include "scenes/game/common/PriceQuestion.h"

using namespace avatar;

bool DressChange::init() {
    if (!WarriorPage::init() || !addLayout(this, "SN_ui/ccb/sn_shizhuang/SN_shizhuang")) return false;
    whenTapped(m_pConfirmButton, this, &DressChange::closeCallback);
    whenTapped(m_pSelectButton, this, &DressChange::onSelectClick);
    whenTapped(m_pMenuTouch, this, &DressChange::onTouchFlash);
    m_dressList =
        addList<DressViewCell>(m_pTableContainer, {250, 300}, m_dresses, &DressViewCell::setAvatarInfo);
    m_bonusList = addList<DressPropertyCell>(m_pPropertyTable, {200, 50}, m_bonuses,
                                             &DressPropertyCell::setPropertyInfo);
    for (DList* list : {m_dressList.get(), m_bonusList.get()})
        list->setDirection(eng::ScrollDirection::Horizontal);
    m_dressList->whenRowTapped([this](unsigned index) { onDressTapped(index); });
    return true;
}

void DressChange::updateWarriorInfo() {
    const AvatarModel* dresses = models()->getAvatarModel();
    m_pWarriorGradeBg->setWarriorGrade(m_warrior->getColorGrade());
    showFigure();
    // The button looks selected while he wears any dress, since its next tap takes that dress off.
    selectIf(m_pSelectButton, m_warrior->getDressId() != 0);
    m_dresses = dresses->findAvatarInfoForWarrior(m_warrior->getWid());
    m_bonuses = dresses->getPropertyList(m_warrior->getWid());
    m_dressList->reloadData();
    m_bonusList->reloadData();
    int owned = 0;
    for (auto* dress : m_dresses->each<AvatarBaseInfo>()) owned += dress->getIsOwn();
    setLabel(m_pCount, "(%d/%d)", owned, m_dresses->count());
}

void DressChange::showFigure() {
    constexpr float kScale = 1.8f;
    m_figure = resources()->getUnitAnimate2X(int(m_warrior->getAvatarId()));
    if (m_figure) m_figure->setScale(kScale);
    fill(m_pAvatarContainer, m_figure);
}

void DressChange::onTouchFlash() {
    sp::Animation* animation = m_figure ? m_figure->getAnimation() : nullptr;
    if (!animation) return;
    const int count = int(animation->getMovementCount());
    // Scales a random fraction to an index, so 0.5 of 5 movements gives 2; the upper bound keeps a
    // fraction of 1 within the list.
    animation->playByIndex(std::min(int(float(count) * eng::randomUnit()), count - 1), -1, -1, true);
}

// --- putting on and buying ---

void DressChange::onSelectClick() {
    // The tap has ended its selected look, and the server may refuse.
    selectIf(m_pSelectButton, m_warrior && m_warrior->getDressId());
    if (!m_warrior || !m_warrior->getBaseInfo()) return;
    // The button works as a switch: it takes off what he wears, or else puts on the first dress of
    // the list if that one is owned.
    if (m_warrior->getDressId()) return m_warrior->unDress();
    auto first = m_dresses->at<AvatarBaseInfo>(0);
    if (first && first->getIsOwn()) warriors()->dressUp(first);
}

void DressChange::onDressTapped(unsigned index) {
    m_chosen = m_dresses->at<AvatarBaseInfo>(index);
    // A tap on the dress that he already wears does nothing, so neither a request nor a question
    // follows.
    if (!m_warrior || !m_chosen || m_warrior->getDressId() == m_chosen->getId()) return;
    m_chosen->getIsOwn() ? warriors()->dressUp(m_chosen) : ask();
}

const mall::ProductInfo* DressChange::product() const {
    return shop()->getProductByItemId(m_chosen->getId());
}

uint32_t DressChange::price() const {
    return product() ? product()->getPrice() : 0;
}

void DressChange::ask() {
    if (!product()) return;
    askForPrice(this, tr("buy%dADress", price()), &DressChange::price, &DressChange::ask,
                &DressChange::BuyDress, PriceAsking::Always);
}

void DressChange::BuyDress() {
    // The product is looked up again, since the shop's list may have changed while the question
    // was open.
    if (product())
        gameServer()->buyProduct(unsigned(product()->getPId()), 1, {this, &DressChange::buyCallback});
}

void DressChange::buyCallback(const Json::Value&, const Json::Value& answer) {
    if (!succeeded(answer)) return;
    // It is his now, also if he may not put it on.
    redraw();
    warriors()->dressUp(m_chosen);
}
