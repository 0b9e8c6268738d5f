/*
 * Builds a row of buttons for the unlocked features in the current one's group and hands a tap on
 * to the delegate. Each rebuild replaces the whole menu; a button carries its feature's type as
 * its tag, which the tap handler reads back. While the bar is visible it observes the navigation
 * model, and a notice from there rebuilds the row for the feature kept in m_feature. The hint is
 * placed again after each rebuild, since its target button is a new one.
 */
#include "scenes/game/Navigation.h"

#include <algorithm>

#include "core/Log.h"
#include "managers/DataManager.h"
#include "model/formation/FormationModel.h"
#include "model/navigation/NavigationModel.h"

using namespace navigation;

namespace {

constexpr Size kButtonSize{120, 110};
constexpr float kButtonDistance = 130;
// For these the row is still built, but the bar is hidden and stops observing the model.
constexpr NavigationType kWithoutBar[] = {kNavHome,  kNavSetting,     kNavActiveness, kNavMail,
                                          kNavPrize, kNavChargePrize, kNavStrategy};

Node* createFace(int nodeId, bool lit) {
    Node* face = Node::create();
    if (lit) addPicture(face, "ui/nav/bg_btn.png", {5, 10});
    addPicture(face, eng::format("ui/nav/icon_%d.png", nodeId), {5, 10});
    // For node 3 this is img_3_h.png when lit and img_3_n.png when not.
    addPicture(face, eng::format(lit ? "ui/nav/img_%d_h.png" : "ui/nav/img_%d_n.png", nodeId), {-20, -10});
    return face;
}

}  // namespace

bool Navigation::init() {
    if (!DLayer::init()) return false;
    addLayout(this, "ui/ccb/nav");
    m_hint = resources()->getUIAnimate("activeness");
    if (m_hint) addChild(m_hint);
    placeHint(nullptr);
    return true;
}

void Navigation::setVisible(bool visible) {
    NavigationModel* tree = models()->getNavigationModel();
    if (visible)
        tree->addObserver(this, &Navigation::updateNav, "nva lock update");
    else
        tree->removeObserver(this, "nva lock update");
    DLayer::setVisible(visible);
}

void Navigation::updateNav() {
    // Before the first setNavigateDisplay there is no feature whose group could be shown.
    if (m_feature != kNavNIL) setNavigateDisplay(m_feature);
}

void Navigation::setNavigateDisplay(NavigationType feature) {
    // Stored first, because createButton and placeHint below compare against it.
    m_feature = feature;
    Menu* menu = Menu::create();
    menu->setTouchEnabled(false);
    menu->setPosition(0, 0);
    fill(m_pContainer, menu);

    eng::Array* brothers = models()->getNavigationModel()->getNavigationBrothersByNavType(feature);
    for (NavigationNode* brother : brothers->each<NavigationNode>()) {
        if (!brother->isUnlocked()) continue;
        MenuItem* button = createButton(brother);
        // The count is taken before the button is added, so the buttons stand at 0, 130, 260 and
        // so on, and a locked feature leaves no gap.
        button->setPosition(kButtonDistance * float(menu->getChildrenCount()), -5);
        menu->addChild(button, 0, brother->getNavType());
    }
    setVisible(std::ranges::count(kWithoutBar, feature) == 0);
    // The lookup gives null when the line-up is locked or belongs to another group, and that hides
    // the hint.
    placeHint(menu->getChildByTag(kNavChangeFormation));
}

MenuItem* Navigation::createButton(const NavigationNode* feature) {
    const int id = feature->getId();
    auto button = eng::SpriteMenuItem::create(createFace(id, false), createFace(id, true),
                                              createFace(id, true), {this, &Navigation::menuCallBack});
    button->setContentSize(kButtonSize);
    // The current feature's button is disabled, so it cannot be tapped and shows the third face,
    // which is the lit one.
    button->setEnabled(feature->getNavType() != m_feature);
    return button;
}

void Navigation::placeHint(Node* button) {
    if (!m_hint) return;
    const bool points = button && m_feature != kNavChangeFormation && !lineUp()->isFormationFull();
    m_hint->setOpacity(points ? 255 : 0);
    // The button sits inside the menu and its container, so its position goes through world space
    // to reach this layer's coordinates.
    if (points) m_hint->setPosition(convertToNodeSpace(button->convertToWorldSpaceAR({})));
}

void Navigation::menuCallBack(Object* sender) {
    const auto feature = NavigationType(tagOf(sender));
    if (feature <= kNavNIL) return eng::log("nav error nav");
    if (m_delegate) m_delegate->NavigateTo(feature);
}
