/*
 * Shows one warrior in full on a scrolling page: values, skills, fates, talents and runes.
 * WarriorInfoType decides whether the ways to strengthen him or the exchange of souls are offered.
 * updateWarriorInfo fills everything, and must set the texts before layOutBody measures them. Taps
 * on growth and skills go to the delegate as requests for other views, while runes are shown in
 * m_jiwuContainer over this page. A rune that is put on changes the model on the server's answer,
 * and the warriors concerned then announce it themselves.
 */
#include "scenes/game/warrior/WarriorInfoView.h"

#include "model/ConfigModel.h"
#include "model/equip/EquipModel.h"
#include "model/item/ItemModel.h"
#include "model/warrior/WarriorModel.h"
#include "network/HttpClient.h"
#include "scenes/game/Game.h"
#include "scenes/game/equip/JiwuInfoView.h"
#include "scenes/game/equip/JiwuSelectView.h"
#include "scenes/game/warrior/FateText.h"

using namespace warrior;

namespace {

constexpr float kGapUnderFates = 50, kMarginBelow = 16, kPictureScale = 0.8f;
constexpr float kVoiceDelay = 0.2f;
constexpr int kVoiceTag = 1;
constexpr int kLastFirstPageTalent = 10, kLastTalent = 20;
constexpr unsigned kDevelopLevel = WarriorCurInfo::kDevelopLevel;

// Reaching the level is enough except at the level of rebirth itself, where the warrior must also
// have been reborn.
bool isUnlocked(const WarriorCurInfo& warrior, int upLevel) {
    const bool isRebirth = upLevel == int(WarriorCurInfo::kRebornUpLevel);
    return warrior.getWarriorUpLv() >= upLevel && (!isRebirth || warrior.getReborn());
}

std::string talentLine(const WarriorCurInfo& warrior, const TalentInfo& talent, int upLevel) {
    if (isUnlocked(warrior, upLevel))
        return eng::format("[color=ff%s]%s:[/color][color=ff%s]%s[/color]\n", "7cee21", talent.talentName,
                           "fff113", talent.talentDesc);
    const int rebirth = WarriorCurInfo::kRebornUpLevel;
    // Levels past rebirth are counted from it: if rebirth were at 10, level 12 would show as 2.
    // Rebirth's own level keeps its number and gets a different text.
    const int shownLevel = upLevel > rebirth ? upLevel - rebirth : upLevel;
    return eng::format("[color=ff%s]%s:[color=ff%s](%d%s)[/color]%s[/color]\n", "cfcfcf", talent.talentName,
                       "ff3f3f", shownLevel, tr(upLevel == rebirth ? "TalentOpen1" : "TalentOpen"),
                       talent.talentDesc);
}

/// Those of the promotion levels from `first` to `last`; a blank for none.
std::string talentText(const WarriorCurInfo& warrior, int first, int last) {
    std::string text;
    const eng::Dictionary* talents = warriors()->getWarriorTalentsDic(warrior.getWid());
    // Without a dictionary the loop does not start; levels with no talent, or with an id that
    // leads to none, are passed over.
    for (int level = first; talents && level <= last; ++level)
        if (auto id = eng::as<eng::Integer>(talents->get(level)))
            if (const TalentInfo* talent = warriors()->getTalentInfoById(uint32_t(id->get())))
                text += talentLine(warrior, *talent, level);
    return text.empty() ? " " : text;
}

}  // namespace

// --- the page ---

WarriorInfoView* WarriorInfoView::create(WarriorInfoType type) {
    // The cast picks the init that takes a type among the overloads.
    return eng::create<WarriorInfoView>(
        static_cast<bool (WarriorInfoView::*)(WarriorInfoType)>(&WarriorInfoView::init), type);
}

bool WarriorInfoView::init(WarriorInfoType type) {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_hero/SN_hero")) return false;
    m_type = type;
    // Taken before anything is moved, as the least height that makeRoomFor may go back to.
    m_bodyHeight = m_pScrollView->getContentSize().height;
    whenTapped(m_pCloseButton, this, &WarriorInfoView::closeCallBack);
    // The tags run from 1 to 4 in this order, and menuCallBack switches on them.
    for (int tag = 0;
         Node * button : NodeList{m_pStrengthen, m_pPromotionButton, m_pDevelopButton, m_pExchangeButton})
        whenTapped(button, this, &WarriorInfoView::menuCallBack, ++tag);
    for (auto& box : m_pSkillBoxes)
        whenTapped(box->getTouchMenu(), this, &WarriorInfoView::touchSkillCallBack);
    for (int slot = 0; auto& box : m_pEquips) {
        // The slot is both the box's type number and the tag by which touchEquipCallBack finds the
        // box again.
        box->setTypeNum(slot);
        for (MenuItem* item : {box->getTouchMenu(), box->getEquipOnMenu()})
            whenTapped(item, this, &WarriorInfoView::touchEquipCallBack, slot);
        ++slot;
    }
    showTalentPage(0);
    m_voice = WarriorVoice::addTo(this, m_pHorn, m_pHornAni);
    return true;
}

void WarriorInfoView::onEnter() {
    standAt(this, ScreenPlace::LowerEdge);
    WarriorPage::onEnter();
    callAfter(
        this, kVoiceDelay, [this] { playVoiceCallback(); }, kVoiceTag);
}

void WarriorInfoView::onExit() {
    m_jiwuContainer->close();
    // Forgetting the warrior makes the next layOutBody treat him as new, so the page does not open
    // where it was last scrolled to.
    m_read = nullptr;
    WarriorPage::onExit();
}

void WarriorInfoView::onBackKey() {
    // An open rune view takes the key first; the page closes when there was none.
    if (!m_jiwuContainer->close()) closeCallBack();
}

void WarriorInfoView::updateWarriorInfo() {
    WarriorBaseInfo* base = m_warrior->getBaseInfo();
    const int grade = m_warrior->getColorGrade();
    showIf(m_pOperate, m_type == kTypeOperate);
    showIf(m_pExchangeNode, m_type == kTypeSoulExchange);
    updateFateContent();
    updateTalents();
    updateExchangeInfo();
    updateJiwus();
    // Needs the height of the fate list and the visibility of m_pBottom, which updateFateContent
    // and updateTalents have just set.
    layOutBody();

    fill(m_pWarriorSprite, resources()->getWarriorIcon(int(m_warrior->getAvatarId()), kPictureScale, false));
    m_pWarriorGradeBg->setWarriorGrade(grade);
    m_pWarriorTypeMark->setWarriorInfo(base);
    m_voice->setWarrior(m_warrior->getWid());
    setLabel(m_pName, base->getWarriorName());
    setLabel(m_pDesc, base->getWarriorDesc());
    setLabel(m_pLevel, m_warrior->getWarriorLv());
    showUpLevel(m_pUpLevel, m_pRebornUpLevel, m_warrior);
    setLabel(m_pZizhiNum, aptitude(m_warrior));
    showLevelProgress(m_bars, m_warrior);
    setLabel(m_pFight, m_warrior->computeWarriorForce());
    showFinalValues({m_pAttack, m_pDefence, m_pHp, m_pSpeed}, m_warrior);
    showSkills(m_pSkillBoxes, m_warrior);

    enableIf(m_pStrengthen, !m_warrior->checkLevelLimit());
    enableIf(m_pPromotionButton, m_warrior->isPromoteable() && !m_warrior->checkPromoteLimit());
    // The index is a truth value: m_pFontReborn shows if the next step is rebirth, otherwise
    // m_pFontUp.
    showOnly({m_pFontUp, m_pFontReborn}, m_warrior->willReborn());
}

void WarriorInfoView::updateFateContent() {
    const FateText fates(m_warrior->getBaseInfo(),
                         [](FateInfo* fate) { return warriors()->checkFateActivated(fate); });
    const float width = m_pFateLabel->getDimensions().width, fontSize = m_pFateLabel->getFontSize();
    // The width is turned into characters per row: 500 at font size 20 gives 25, and 3 more are
    // allowed. Four rows then make a height of 4 * 26 + 45 = 149.
    if (int rows = fates.rows(width / fontSize + 3)) {
        constexpr float kLineGap = 6, kMargins = 45;
        const float height = float(rows) * (std::floor(fontSize) + kLineGap) + kMargins;
        m_pFateListBg->setContentSize({m_pFateListBg->getContentSize().width, height});
        m_pFateLabel->setDimensions({width, height});
    }
    m_pFateLabel->setString(fates.text);
}

void WarriorInfoView::updateTalents() {
    const int rebirth = kLastFirstPageTalent;
    // The first page holds levels 0 to 10, the second 11 to 20.
    m_pTalentLabels[0]->setString(talentText(*m_warrior, 0, rebirth));
    m_pTalentLabels[1]->setString(talentText(*m_warrior, rebirth + 1, kLastTalent));
    for (auto& label : m_pTalentLabels)
        label->setDimensions({label->getDimensions().width, m_pTalentBg->getContentSize().height});
    showIf(m_pBottom, m_warrior->isPromoteable());
}

void WarriorInfoView::layOutBody() {
    // The talents follow the fate list, whose height depends on its text: from a position of 600
    // and a height of 149 they come to 401.
    m_pTalentNode->setPositionY(m_pFateListBg->getPositionY() - m_pFateListBg->getContentSize().height -
                                kGapUnderFates);
    // The distance from the top must be read before makeRoomFor changes the height, since the
    // least offset changes with it.
    const float fromTop = m_pScrollView->getContentOffset().y - m_pScrollView->minContainerOffset().y;
    makeRoomFor(m_pBottom->isVisible() ? m_pTalentBg.get() : m_pFateListBg.get());
    // For a new warrior the view is fitted afresh; an update of the same one keeps the player's
    // place.
    if (std::exchange(m_read, m_warrior) != m_warrior) return fitScrollView(m_pScrollView);
    const Point top = m_pScrollView->minContainerOffset();
    // In a view of 700, a body of 1000 scrolled to -200 is 100 from the top. If it grows to 1100,
    // the least offset is -400 and the new one -300. The limit of 0 keeps a shorter body from
    // being pushed past its lower end.
    m_pScrollView->setContentOffset({top.x, std::min(0.f, top.y + fromTop)});
}

/// The body grows for what would stick out of it, but never gets smaller than in the layout.
void WarriorInfoView::makeRoomFor(Node* lastPart) {
    if (!lastPart) return;
    Node* body = m_pScrollView->getContainer();
    const float height = m_pScrollView->getContentSize().height;
    const float beneath = body->convertToNodeSpace(lastPart->convertToWorldSpace({})).y - kMarginBelow;
    // Negative when the part sticks out: -84 raises the parts by 84 and adds as much to the
    // height. A positive value takes back earlier growth, but no more than there was: at the
    // layout's own height it is 0.
    const float spare = std::min(beneath, height - m_bodyHeight);
    for (Node* part : body->getChildren()) part->setPositionY(part->getPositionY() - spare);
    m_pScrollView->setContentSize({kDesignSize.width, height - spare});
}

void WarriorInfoView::showTalentPage(int page) {
    showOnly(m_pTalentLabels, page);
    // The tab of the page that is shown has the plain look.
    selectOnly(m_pTabs, page == 0 ? 1 : 0);
}

void WarriorInfoView::closeCallBack() {
    // Warrior hides the navigator for these details, so it has to come back however the page was
    // opened.
    game()->setNavigatorVisable(true);
    if (m_delegate) m_delegate->closeInfoView(kWarriorInfo);
    // As a popup the page is closed by its host, otherwise it takes itself away.
    m_pveDelegate ? m_pveDelegate->closePopup() : removeFromParent();
}

// --- what makes him stronger ---

void WarriorInfoView::menuCallBack(Object* sender) {
    if (!m_delegate) return;
    switch (tagOf(sender)) {
        case 1:
            return m_delegate->showInfoView(kUpgradeView, m_warrior, nullptr);
        case 2:
            return m_delegate->showInfoView(kPromotionView, m_warrior, nullptr);
        case 3:
            // Refused here with a tip, before the page opens; WarriorDevelopView checks the level
            // again on each training.
            if (!m_warrior->checkDevelopLevel()) return tip("WarriorLevel%dCantDev", kDevelopLevel);
            return m_delegate->showInfoView(kDevelopView, m_warrior, nullptr);
        case 4:
            return gameServer()->exchageSoulUseItem(m_warrior->getWid(),
                                                    {this, &WarriorInfoView::exchangeCallBack});
    }
}

void WarriorInfoView::updateExchangeInfo() {
    if (m_type != kTypeSoulExchange || !m_warrior) return;
    setLabel(m_pExchageItemAmount, itemsHeld(configUnsigned("ITEM_SOUL_EXCHANGE")));
    setLabel(m_pSoulAmount, warriors()->getSoulCount(m_warrior->getWid()));
}

void WarriorInfoView::touchSkillCallBack(Object* sender) {
    // The tag goes out as the skill's id, and boxes with a tag of 0 or less open nothing.
    if (m_delegate && m_warrior && tagOf(sender) > 0)
        m_delegate->showInfoView(kSkillInfoView, m_warrior, eng::Integer::create(tagOf(sender)));
}

// --- runes ---

bool WarriorInfoView::leadsToRunes() const {
    // Runes can be changed just where the page offers growth and the warrior is the player's own.
    return m_type == kTypeOperate && warriors()->isMyWarrior(m_warrior);
}

void WarriorInfoView::updateJiwus() {
    const uint32_t wid = m_warrior->getWid();
    // Boxes and rune types advance together, so the boxes must stand in the order of EquipType
    // from the weapon on.
    for (uint32_t type = equip::kEquipTypeWeapon; auto& box : m_pEquips) {
        const auto kind = equip::EquipType(type++);
        // An empty place offers what the player's own bag has for it.
        if (!leadsToRunes()) {
            box->reset();
            continue;
        }
        box->setJwEquipInfo(equips()->getJiwuEquipedByWidAndType(wid, kind), wid, kind);
    }
}

void WarriorInfoView::touchEquipCallBack(Object* sender) {
    if (!leadsToRunes()) return;
    auto& box = m_pEquips[size_t(tagOf(sender))];
    // A worn rune opens its details; an empty place goes on to the choice of runes of its type.
    if (const equip::JiwuCurInfo* jiwu = box->getJwEquipInfo()) return showJiwuInfoView(jiwu->getId());
    Ref<eng::Array> jiwus = eng::Array::create();
    equips()->getJiwuListByTypeIgnoreID(box->getEquipType(), 0, jiwus, equip::kEquipGradeAny);
    showJiwuSelectView(jiwus);
}

void WarriorInfoView::showJiwuInfoView(uint32_t jiwuId) {
    auto view = JiwuInfoView::create(JiwuInfoView::kOnWarrior);
    // It stands on the screen's upper edge, this page on the lower one.
    view->setPositionY(-heightShortfall());
    view->setJiwuEnhanceDelegate(this);
    view->setEquip(equips()->getJiwuCurInfoByID(jiwuId));
    m_jiwuContainer->show(view);
}

void WarriorInfoView::showJiwuSelectView(eng::Array* jiwus) {
    auto view = eng::create<JiwuSelectView>();
    view->setJiwuSelecteDelegate(this);
    view->setEquipList(jiwus, m_warrior->getWid());
    m_jiwuContainer->show(view);
}

void WarriorInfoView::selectedEquip(equip::JiwuCurInfo* jiwu) {
    // Without a rune nothing is asked of the server. The choice closes at once in both cases, and
    // the page changes when onJiwuEquipBack has the answer.
    if (jiwu && m_warrior)
        gameServer()->jiwuEquip(int(jiwu->getId()), m_warrior->getWid(),
                                {this, &WarriorInfoView::onJiwuEquipBack});
    m_jiwuContainer->close();
}

void WarriorInfoView::onJiwuEquipBack(const Json::Value& request, const Json::Value& answer) {
    if (!succeeded(answer)) return;
    // The page may show another warrior by now.
    const JsonView asked(request);
    const uint32_t wid = asked["wid"];
    const equip::JiwuCurInfo* jiwu = equips()->getJiwuCurInfoByID(asked["id"]);
    // Must be read before jiwuEquipChange gives the rune its new wearer.
    const uint32_t formerWid = jiwu ? jiwu->getWid() : 0;
    equips()->jiwuEquipChange(asked["id"], wid);
    // Both warriors have changed: a rune that goes from warrior 7 to 12 updates the views of each.
    // An id without a warrior, such as that of a rune nobody wore, is passed over.
    for (uint32_t wearer : {formerWid, wid})
        if (WarriorCurInfo* warrior = warriors()->getWarriorCurInfoByWID(wearer))
            warrior->postNotification("update warriorInfo");
}
