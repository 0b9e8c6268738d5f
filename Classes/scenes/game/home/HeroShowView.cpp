/*
 * Shows the warriors of the line-up as pages that turn by themselves in a loop, with name, level
 * and type of the current one and now and then a speech bubble. onFormationUpdate rebuilds the
 * pages, and scrolling works out the current index and calls updateInfo when it changes. Warrior
 * ids travel as tags: on the menu of a page for updateInfo, and on its item for the tap that opens
 * the formation. The bubble is opened by a page turn and closed by a timer or the next turn, with
 * m_talking telling which state it is in.
 */
#include "scenes/game/home/HeroShowView.h"

#include "core/Random.h"
#include "display/SPContainer.h"
#include "graphics/ClippingNode.h"
#include "graphics/ColorLayer.h"
#include "managers/DataManager.h"
#include "model/ConfigModel.h"
#include "model/formation/FormationModel.h"
#include "model/notice/NoticeModel.h"
#include "model/user/UserModel.h"
#include "model/warrior/WarriorModel.h"

namespace {

constexpr Size kViewSize{500, 600};
constexpr Size kPageSize{450, 450};
// The figure stands in the middle of the page, at 450 / 2 = 225, and 160 above its lower edge.
constexpr Point kFeet{kPageSize.width / 2, 160};
constexpr float kFigureScale = 0.85f;

constexpr Size kLineSize{210, 110};
constexpr float kTalkSeconds = 4.2f;
// Marks the timer that closes the bubble, so that it can be stopped.
constexpr int kTalkTag = 115;
// The values are the indices of the movements in the bubble's animation, so their order matters.
enum BubbleMovement { kOpening, kClosing };

/// True as often as the constant says, in percent.
bool happens(std::string_view chance) {
    // The remainder runs from 0 to 99, so a chance of 30 is met by 0 to 29; 0 never happens and
    // 100 always does.
    return unsigned(eng::random() % 100) < configUnsigned(chance);
}

/// One of the warrior's own lines, or a tip; empty when there is neither.
std::string pickLine(uint32_t warriorId) {
    if (happens("HERO_WARRIOR_DIALOG_PROB")) {
        auto own = warriors()->getWarriorDialogInfo(warriorId);
        // A warrior without an entry or without a line falls through to the tips below.
        if (const char* line = own ? own->getDialog() : nullptr) return line;
    }
    eng::String* tip = models()->getNoticeModel()->getTipsInfo()->getDialog();
    return tip ? tip->get() : "";
}

/// Its touches come through the layer around it.
Menu* menuOf(MenuItem* item) {
    Menu* menu = Menu::create({item});
    // With its own touches on, the menu could take a drag that is meant to turn the page.
    menu->setTouchEnabled(false);
    menu->setPosition(0, 0);
    return menu;
}

}  // namespace

bool HeroShowView::init() {
    if (!DLayer::init()) return false;
    // Added before the layout, so that the layout's nodes are drawn over the figures.
    addPageView();
    addLayout(this, "SN_ui/ccb/sn_home/SN_Home_hero");
    addFormationButton();
    setPositionY(heightShortfall() / 2);
    return true;
}

void HeroShowView::addPageView() {
    m_pageView = DPageViewLoop::create(this, kViewSize);
    m_pageView->setDelegate(this);
    m_pageView->setClippingToBounds(true);
    m_pageView->setPosition(-50, -90);
    m_pageView->setFade(false);
    m_pageView->setMoveInterval(configFloat("HERO_AUTO_MOVE_INTERVAL"));
    m_pageView->setAutoMove(true);

    // The filled layer serves as the stencil: its colour is not seen, but its size limits where
    // the pages show.
    auto window = eng::ClippingNode::create(eng::ColorLayer::create({255, 255, 255, 255}, kViewSize));
    window->addChild(m_pageView);
    addChild(window);
}

void HeroShowView::addFormationButton() {
    auto button = ImageMenuItem::create("SN_ui/home/home_btn_zr.png", "SN_ui/home/home_btn_zr_up.png", {},
                                        {this, &HeroShowView::viewCallback});
    // Stands for no particular warrior; viewCallback passes this 0 on in place of a warrior id.
    button->setTag(0);
    m_pFormationContainer->addChild(menuOf(button));
}

void HeroShowView::onEnter() {
    DLayer::onEnter();
    lineUp()->observeOnScene(this, &HeroShowView::onFormationUpdate, "update formation");
}

// --- pages ---

void HeroShowView::onFormationUpdate() {
    m_pages.clear();
    for (uint8_t i = 0; i < lineUp()->getUnlockedPositionsCount(); ++i) {
        const uint32_t warriorId = lineUp()->getUnlockedPositionInfoByIndex(i)->getWarriorId();
        // Positions without a known warrior get no page, so a page's index can differ from the
        // index of its position.
        if (auto warrior = warriors()->getWarriorCurInfoByWID(warriorId))
            addPage(warriorId, warrior->getAvatarId());
    }
    m_pageView->reloadData();
    // Called directly, because the current index may stay the same while the warrior behind it has
    // changed.
    updateInfo();
}

void HeroShowView::addPage(uint32_t warriorId, uint32_t figureId) {
    MenuItem* item = MenuItem::create({this, &HeroShowView::viewCallback});
    item->setAnchorPoint({0, 0});
    item->setContentSize(kPageSize);
    item->setTag(int(warriorId));
    // If there is no picture, the page is still added and can be tapped.
    if (Sprite* figure = resources()->getWarriorIcon(int(figureId))) {
        figure->setPosition(kFeet);
        figure->setScale(kFigureScale);
        item->addChild(figure);
    }
    m_pages.emplace_back(menuOf(item))->setTag(int(warriorId));
}

Size HeroShowView::cellSizeForTable(DPageView*) {
    // A page is 50 narrower than the view, 450 against 500, so part of a neighbour can be seen.
    return {kPageSize.width, kViewSize.height};
}

void HeroShowView::scrollViewDidScroll(eng::ScrollView*) {
    // Also guards the division by the number of pages below.
    if (m_pages.empty()) return;
    // A turn back from the first page counts below 0.
    const int count = int(m_pages.size());
    // With 3 pages, page -1 gives -1 % 3 = -1, then 2, the last one; page 4 gives 1.
    const auto index = size_t((m_pageView->getCurrentPage() % count + count) % count);
    // Scrolling reports many small moves; the exchange stores the index and lets through just the
    // moves that change it.
    if (index != std::exchange(m_currentIndex, index)) updateInfo();
}

void HeroShowView::updateInfo() {
    // After the line-up has shrunk, the index can lie past the last page until the next scroll
    // corrects it.
    if (m_currentIndex >= m_pages.size()) return;
    const auto warriorId = uint32_t(m_pages[m_currentIndex]->getTag());
    auto warrior = warriors()->getWarriorCurInfoByWID(warriorId);
    if (!warrior || !warrior->getBaseInfo()) return;
    setLabel(m_pLevel, warrior->getWarriorLv());
    setLabel(m_pName, warrior->getBaseInfo()->getWarriorName());
    m_pWarriorTypeMark->setWarriorInfo(warrior->getBaseInfo());

    if (!m_dialogEffect || player()->getUserLv() <= 1) return;
    // A turn during a talk merely closes the bubble, and the next turn may open a new one. The
    // line would otherwise stay beside the wrong warrior.
    if (m_talking)
        hideHeroTalk();
    else if (happens("HERO_DIALOG_PROB"))
        showHeroTalk(pickLine(warriorId));
}

void HeroShowView::viewCallback(Object* sender) {
    if (m_delegate)
        m_delegate->NavigateTo(navigation::kNavFormation, false, eng::Integer::create(tagOf(sender)));
}

// --- the speech bubble ---

void HeroShowView::showHeroTalk(const std::string& line) {
    if (line.empty()) return;
    m_bubble = resources()->getUIAnimate("home_dialog", sp::ZORDER);
    fill(m_dialogEffect, m_bubble);
    sp::Bone* bone = m_bubble ? m_bubble->getBone("home_dialog") : nullptr;
    // Without the animation or its bone nothing is started and m_talking stays false, so
    // hideHeroTalk has nothing to undo.
    if (!bone) return;

    m_talkLabel =
        Label::create(line, "Helvetica", float(scaledFontSize(10)), kLineSize, eng::TextAlignment::Left);
    m_talkLabel->setFontFillColor({0, 0, 0});
    m_talkLabel->setColor({0, 0, 0});
    // Anchored at its top left corner, so the text runs down and to the right from the bone.
    m_talkLabel->setAnchorPoint({0, 1});
    // The label is wrapped in a container of the bubble's render type and takes the place of the
    // bone's display 0, so it moves along with the animation.
    auto container = sp::SPContainer::create(m_bubble->getRenderType());
    container->addChild(m_talkLabel);
    bone->replaceDisplayAt(container, 0);

    m_bubble->getAnimation()->playByIndex(kOpening, -1, -1, true);
    callAfter(this, kTalkSeconds, &HeroShowView::hideHeroTalk, kTalkTag);
    // Set last, when the bubble and label exist that hideHeroTalk uses unchecked.
    m_talking = true;
}

void HeroShowView::hideHeroTalk() {
    // Both the timer and a page turn can end a talk; the exchange makes a second call do nothing.
    if (!std::exchange(m_talking, false)) return;
    // A timer left running after a page turn would close the next bubble too early.
    stopActionByTag(kTalkTag);
    m_bubble->getAnimation()->playByIndex(kClosing, -1, -1, true);
    // The text goes at once, while the bubble is still playing its closing movement.
    m_talkLabel->setVisible(false);
}
