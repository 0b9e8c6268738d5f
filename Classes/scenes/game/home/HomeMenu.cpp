/*
 * Builds a group's button with a ring of its features around it, and passes taps on a feature to
 * the delegate. Every rebuild goes through updateNavNodes, which drops all children and makes them
 * anew; updateView then puts the fresh nodes in the state that m_opened, which outlives the
 * rebuild, asks for. The group button flips that state through toggleMenu, and a touch the menu
 * does not take closes the ring through hide.
 */
#include "scenes/game/home/HomeMenu.h"

#include "components/DMenuItemImageSound.h"
#include "core/Log.h"
#include "graphics/ShaderCache.h"
#include "managers/DataManager.h"
#include "model/ConfigModel.h"
#include "model/activity/ActivityModel.h"
#include "model/guild/GuildModel.h"
#include "model/navigation/NavigationModel.h"
#include "utils/UIUtil.h"

using namespace eng;
using namespace navigation;

namespace {

// A feature's index among those added picks its place, and the length of this list is also the
// limit on how many are added.
constexpr Point kRingPlaces[] = {{-80, 80}, {80, 80}, {-80, -70}, {80, -70}};
constexpr Size kGroupButtonSize{79, 146};
enum FaceTag { kNameTag = 1, kIconTag = 2 };

/// The group that was opened last lies above the others.
int s_frontOrder = 0;

/// One look of a feature's button.
struct Face {
    Face(const NavigationNode* feature, const char* iconPicture, const char* namePicture)
        : icon(addPicture(node, format(iconPicture, feature->getId()), {-5, -10}, kIconTag)),
          name(addPicture(node, format(namePicture, feature->getId()), {}, kNameTag)) {
        // A name 69 wide stands at x 8, and half of any extra width moves it left: one 89 wide
        // stands at -2.
        name->setPosition(8 - (name->getContentSize().width - 69) / 2, -10);
        if (!feature->isUnlocked())
            UIUtil::setShaderWithChildren(node,
                                          ShaderCache::sharedShaderCache()->programForKey("shader_gray"));
    }

    // Has to stay declared before icon and name, as members are initialised in this order and both
    // are added to the node.
    Node* node = Node::create();
    Sprite *icon, *name;
};

// The test against kNavNIL keeps a feature that leads nowhere from matching when the daily
// activity has no target either.
bool hasDailyActivity(const NavigationNode* feature) {
    return feature->isUnlocked() && feature->getNavType() != kNavNIL &&
           feature->getNavType() == models()->getActivityModel()->getDailyActivityNavigationIndex();
}

void addDailyActivityTip(Node* parent, Point place) {
    Node* tip = resources()->getUIAnimate("DailyActivityTip");
    if (!tip) return;
    tip->setPosition(place);
    parent->addChild(tip);
}

bool isInNewGuild() {
    return guilds()->getGuildInfo()->getIsCreatedToday() && guilds()->getSelfInfo()->getGuildID() != 0;
}

}  // namespace

// The group is stored before the first build, which reads it. Without a group init fails, and
// HomeView skips that menu.
bool HomeMenu::init(NavigationNode* group) {
    if (!Menu::init() || !group) return false;
    m_group = group;
    updateNavNodes();
    return true;
}

void HomeMenu::onEnter() {
    Menu::onEnter();
    models()->getNavigationModel()->listenOnScene(this, &HomeMenu::updateNavNodes, "nva lock update");
}

// --- the buttons ---

void HomeMenu::updateNavNodes() {
    // The ring and the list are reset along with the children, so that updateView does not go on
    // animating nodes of the last build. A locked group stops here and stays without any button.
    removeAllChildren();
    m_features.clear();
    m_ring = nullptr;
    if (!m_group->isUnlocked()) return;

    addGroupButton();
    // The picture may be missing, so every later use of the ring checks for null.
    m_ring = Sprite::create("SN_ui/home/quan2.png");
    if (m_ring) addChild(m_ring);
    for (NavigationNode* feature : m_group->getChildren()->each<NavigationNode>())
        if (m_features.size() < std::size(kRingPlaces)) addFeature(feature);
    // Not animated: a ring that was open is simply there again instead of springing open once
    // more.
    updateView(false);
}

void HomeMenu::addGroupButton() {
    auto button = DMenuItemImageSound::create(format("SN_ui/home/img_%d_n.png", m_group->getId()),
                                              format("SN_ui/home/img_%d_h.png", m_group->getId()),
                                              {this, &HomeMenu::toggleMenu});
    button->setSound(configText("main_button_sfx"));
    button->setContentSize(kGroupButtonSize);
    addChild(button);
    // The tip sits on the group button too, so that it can be seen while the ring is closed.
    if (m_group->getChildren()->find<NavigationNode>(hasDailyActivity)) addDailyActivityTip(this, {});
}

void HomeMenu::addFeature(const NavigationNode* feature) {
    const Face normal(feature, "SN_ui/nav/icon_%d.png", "SN_ui/nav/img_%d_n.png");
    const Face pressed(feature, "SN_ui/nav/icon_%d_down.png", "SN_ui/nav/img_%d_h.png");
    const Size size = normal.icon->getContentSize();

    auto item = SpriteMenuItem::create(normal.node, pressed.node, nullptr, {this, &HomeMenu::menuCallBack});
    item->setContentSize(size);
    // The size is read before the feature is pushed, so it is the index of the new one: the third
    // is added at size 2 and goes to {-80, -70}. The tag carries the target that menuCallBack
    // reads.
    item->setPosition(kRingPlaces[m_features.size()]);
    addChild(item, int(m_features.size()), feature->getNavType());
    if (hasDailyActivity(feature)) addDailyActivityTip(item, {size.width / 2, size.height / 2});
    m_features.push_back({item, normal.icon, normal.name});
}

// --- opening and closing ---

void HomeMenu::updateView(bool animated) {
    m_toggled(this);
    // The counter is shared by all menus, so each opening gets a higher order than the ones
    // before. During init there is no parent yet, and the order is left alone.
    if (m_opened && getParent()) setZOrder(++s_frontOrder);
    if (m_opened && animated) return springOpen();

    const float scale = m_opened ? 1 : 0;
    if (m_ring) {
        // A ring closed in the middle of springing open would otherwise be scaled up again by the
        // action still running.
        m_ring->stopAllActions();
        m_ring->setScale(scale);
    }
    for (const Feature& feature : m_features) {
        feature.item->setVisible(m_opened);
        feature.icon->stopAllActions();
        feature.icon->setScale(scale);
        feature.name->stopAllActions();
        feature.name->setOpacity(m_opened ? 255 : 0);
    }
}

// Relies on the closed state that updateView left behind: scale 0 and opacity 0 are where these
// actions start from.
void HomeMenu::springOpen() {
    if (m_ring) m_ring->runAction(Ease::backOut(ScaleTo::create(0.3f, 1)));
    // The features follow one another: four of them start at 0.06, 0.09, 0.12 and 0.15 seconds.
    float delay = 0.06f;
    for (const Feature& feature : m_features) {
        feature.item->setVisible(true);
        feature.icon->runAction(
            Sequence::create({Delay::create(delay), Ease::backOut(ScaleTo::create(0.2f, 1))}));
        feature.name->runAction(Sequence::create({Delay::create(delay), FadeIn::create(0.3f)}));
        delay += 0.03f;
    }
}

void HomeMenu::toggleMenu() {
    m_opened = !m_opened;
    updateView(true);
}

void HomeMenu::hide() {
    if (m_opened) toggleMenu();
}

// --- taps ---

bool HomeMenu::onTouchBegan(Touch* touch, Event* event) {
    if (Menu::onTouchBegan(touch, event)) return true;
    hide();
    return false;
}

// A locked feature is only drawn gray; its tap reaches the delegate like the others.
void HomeMenu::menuCallBack(Object* sender) {
    const auto feature = NavigationType(tagOf(sender));
    if (feature <= kNavNIL) return eng::log("HomeMenu error nav");
    if (!m_delegate) return;
    if (feature == kNavGuildBoss && isInNewGuild()) return tip("GuildErrorNewGuild");
    m_delegate->NavigateTo(feature);
}
