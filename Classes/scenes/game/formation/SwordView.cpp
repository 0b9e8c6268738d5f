/*
 * Shows a sword with its tier, balls, values and bonuses, and lets its owner raise it. setInfo()
 * and the model's notices lead to updateView(). The button asks for confirmation first, then the
 * model is told to upgrade, and its notice arrives in onUpgrade(), which plays an animation when a
 * tier is full and otherwise only redraws.
 */
#include "scenes/game/formation/SwordView.h"

#include "core/Log.h"
#include "model/drop/Drop.h"
#include "scenes/game/Game.h"
#include "scenes/game/pve/RecoverPower.h"

bool SwordView::init() {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_shenbing/sn_shenbing_info")) return false;
    whenTapped(m_pButton, this, &SwordView::upCallBack);
    whenTapped(m_pBook, this, &SwordView::ruleCallBack);
    return true;
}

void SwordView::onEnter() {
    DLayer::onEnter();
    swords()->observeOnScene(this, &SwordView::updateView, "SWORD_INFO", "SWORD_BUY");
    swords()->listenOnScene(this, &SwordView::onUpgrade, "SWORD_UPGRADE");
    swords()->listenOnScene(this, &SwordView::openPopup, "SWORD_POWERLESS");
}

void SwordView::setInfo(sword::UserInfo* sword) {
    m_sword = sword;
    updateView();
}

bool SwordView::isOwn() const {
    // Compares the objects: a sword is the player's own only if it is the very record that the
    // model holds.
    return m_sword == swords()->getUserInfo();
}

// --- what is shown ---

void SwordView::updateView() {
    if (!m_sword) return eng::log("SwordView::updateView ERROR");
    const int level = int(m_sword->getLevel());
    // Each tier has two animations, the even one for standing still and the odd one after it for
    // onUpgrade(). Level 25 gives tier 2 and index 4; from level 30 on the tier stays 3 and the
    // index 6.
    m_pSword->playAtIndex(std::min(level / kLevelsPerTier, kHighestTier) * 2);
    // Level 25 lights five balls, level 30 none.
    showFirst(m_pBalls, level % kLevelsPerTier);
    showFigures();
}

void SwordView::showFigures() {
    const size_t level = m_sword->getLevel();
    const sword::LocalInfo* now = swords()->getLocalInfo(level);
    const sword::LocalInfo* next = swords()->getLocalInfo(level + 1);
    showBonuses();
    showValues(now, next);
    showIf(m_pOwner, isOwn());
    // Progress and costs concern the owner alone, so another player's sword is finished here.
    if (!isOwn()) return;
    showProgress(now);
    showCosts(next);
}

void SwordView::showBonuses() {
    const size_t active = swords()->getActiveCount(m_sword->getLevel());
    for (size_t i = 0; i < SwordModel::kBonusCount; ++i) {
        // The first bonuses, as many as the level has made active, show as lit and the others as
        // unlit; both kinds get their description.
        showEither(m_pActives[i], m_pDeActives[i], i < active);
        if (const avatar::AvatarPropertyInfo* bonus = swords()->m_activeProperty[i])
            setLabel(m_pDescs[i],
                     tr(eng::format("TreasureType%u", bonus->getPropertyType()), bonus->getPropertyValue()));
    }
}

void SwordView::showValues(const sword::LocalInfo* now, const sword::LocalInfo* next) {
    if (!now) return;
    setLabel(m_pAttack, now->getAttack());
    setLabel(m_pDefence, now->getDefense());
    setLabel(m_pHp, now->getHp());
    if (!next) return;
    // The gain, not the new value: an attack of 100 now and 130 next shows 30.
    setLabel(m_pAddAttack, next->getAttack() - now->getAttack());
    setLabel(m_pAddDefence, next->getDefense() - now->getDefense());
    setLabel(m_pAddHp, next->getHp() - now->getHp());
}

void SwordView::showProgress(const sword::LocalInfo* now) {
    if (!now) return;
    constexpr float kSeconds = 0.5f;
    const int most = now->getPowerMax();
    setLabel(m_pProgressLabel, "%d/%d", m_sword->getPower(), most);
    // A maximum of 0 leaves the bar empty instead of dividing by it; 30 of 120 gives 0.25.
    m_pProgressBar->setPercent(most > 0 ? float(m_sword->getPower()) / float(most) : 0, kSeconds);
}

void SwordView::showCosts(const sword::LocalInfo* next) {
    // Without a next level there is nothing to buy, so the button is switched off before the
    // return.
    enableIf(m_pButton, next);
    if (!next) return;
    showIf(m_pIconCoin, next->getMoneyType() == drop::kDropTypeCoin);
    showIf(m_pIconPoint, next->getMoneyType() == drop::kDropTypePoint);
    setLabel(m_pCost1, next->getMoneyCost());
    setLabel(m_pCost2, next->getPowerCost());
}

// --- the next level ---

void SwordView::upCallBack() {
    DMessageBox::showMessageForMoney(tr("SuperWeaponPrice"), {this, &SwordView::confirmCallBack});
}

void SwordView::confirmCallBack(MessageType answer, DMessageBox*) {
    // The view may have left the scene while the box was open; then the answer is dropped.
    if (answer != kMessageTypeCancel && isRunning()) swords()->upgrade();
}

void SwordView::onUpgrade() {
    // Only a multiple of ten completes a tier: level 25 is simply redrawn, level 30 goes on to the
    // animation.
    if (!m_sword || m_sword->getLevel() % kLevelsPerTier != 0) return updateView();
    // The next level can be had while all balls melt into the next tier.
    showFigures();
    // At level 30 updateView() would light no ball, as 30 % 10 is 0, so all ten are lit here for
    // the animation.
    showFirst(m_pBalls, kLevelsPerTier);
    const int tier = std::min(int(m_sword->getLevel()) / kLevelsPerTier, kHighestTier);
    // Level 30 plays index 7, and once that ends updateView() puts out the balls and goes over to
    // index 6.
    playOnce(this, m_pSword->getArmature(), tier * 2 + 1, [this] { updateView(); });
}

void SwordView::openPopup() {
    auto popup = eng::create<RecoverPower>();
    popup->setIsSwordPage(true);
    game()->openPopup(popup);
}

void SwordView::ruleCallBack() {
    game()->openPopup(eng::create<SwordRuleView>());
}

bool SwordRuleView::init() {
    if (!DPopup::init() || !addLayout(this, "SN_ui/ccb/sn_shenbing/sn_shenbing_shuoming")) return false;
    closes(m_pConfirmButton, this);
    return true;
}
