#include "scenes/game/warrior/WarriorUpgradeView.h"

#include "model/SoundModel.h"
#include "network/HttpClient.h"

using namespace warrior;

bool WarriorUpgradeView::init() {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_qianghua/sn_qianghua")) return false;
    whenTapped(m_pReturnButton, this, &WarriorUpgradeView::closeCallBack);
    warriors()->getWarriorUpgradeItemsInfo(m_items);
    addItems<WarriorUpgradeItemCell>(m_pTableNode);
    return true;
}

void WarriorUpgradeView::onEnter() {
    FeedingPage::onEnter();
    showSimpleBar(this);
}

void WarriorUpgradeView::updateWarriorInfo() {
    WarriorBaseInfo* base = m_warrior->getBaseInfo();
    showPictures();
    m_pWarriorGradeBg->setWarriorGrade(base->getColorGrade());
    m_pWarriorTypeMark->setWarriorInfo(base);
    setLabel(m_pName, base->getWarriorName());
    setLabel(m_pDesc, base->getWarriorDesc());
    setLabel(m_pLevel, m_warrior->getWarriorLv());
    showUpLevel(m_pUpLevel, m_pRebornUpLevel, m_warrior);
    showProgress(m_bars);
    showSkills(m_pSkillBoxes, m_warrior);

    m_warrior->computeWarriorProps();
    setLabel(m_pFight, m_warrior->computeWarriorForce());
    setLabel(m_pAttackLabel, m_warrior->getAttack());
    setLabel(m_pDefenceLabel, m_warrior->getDefence());
    setLabel(m_pHpLabel, m_warrior->getHp());
    setLabel(m_pSpeedLabel, m_warrior->getSpeed());
    setLabel(m_pAddAttackLabel, uint32_t(base->getBasicAttackAdd()));
    setLabel(m_pAddDefenceLabel, uint32_t(base->getBasicDefenceAdd()));
    setLabel(m_pAddHpLabel, uint32_t(base->getBasicHpAdd()));
    setLabel(m_pAddSpeedLabel, 0);
}

void WarriorUpgradeView::showPictures() {
    const uint32_t avatarId = m_warrior->getAvatarId();
    // A held button redraws the page many times a second.
    if (std::exchange(m_avatarId, avatarId) == avatarId) return;
    fill(m_pWarriorSprite, resources()->getUnitAnimate2X(int(avatarId)));
    fill(m_pContainer, resources()->getWarriorIcon(int(avatarId), 0.8f, false));
}

const UpgradeItemInfo* WarriorUpgradeView::findItem(uint32_t itemId) const {
    return warriors()->getWarriorUpgradeItemInfoById(itemId);
}

void WarriorUpgradeView::request(WarriorCurInfo* warrior, uint32_t itemId, uint32_t count,
                                 const AnswerCallback& answer) {
    gameServer()->upgradeWarrior(warrior->getWid(), itemId, count, answer);
}

void WarriorUpgradeView::sortAnew(WarriorCurInfo* warrior) {
    warriors()->checkWarriorOrder(warrior);
}

void WarriorUpgradeView::onFed(JsonView data) {
    const uint32_t critical = data["criType"];
    if (critical < kUpgradeCriticalType_1 || critical > kUpgradeCriticalType_3) return;
    fill(m_pAnimationNode, nullptr);
    playAndRemove(m_pAnimationNode, resources()->getUIAnimate(eng::format("warriorUpCritical%d", critical)));
    sounds()->playCommonEffectSound("warrior_enhance", 0);
}
