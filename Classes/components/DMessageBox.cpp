/*
 * Builds message boxes from a layout, shows them in one shared container and passes on the
 * player's answer. The show functions create a box, finish setting it up and add it to the
 * container, which must have been set before. A tap on either button ends in answer(), which tells
 * the callback, then the script handler, and takes the box away. Questions about spending can be
 * answered with OK without being shown.
 */
#include "components/DMessageBox.h"

#include <cmath>

#include "components/DCCBReader.h"
#include "components/NodeHelpers.h"
#include "core/Log.h"
#include "files/Settings.h"

using namespace eng;

namespace {

constexpr const char* kLayout = "SN_ui/ccb/sn_common/sn_common_tanchu";

StaticRef<Node> s_container;

/// Half the way between two places, in whole points or a half.
float halfWay(const Node* a, const Node* b) {
    // The distance is cut to whole points before it is halved: 101.7 becomes 101 and then 50.5.
    return std::trunc(std::abs(a->getPositionX() - b->getPositionX())) * 0.5f;
}

}  // namespace

void DMessageBox::setContainer(Node* node) {
    s_container = node;
}

Node* DMessageBox::getContainer() {
    return s_container;
}

DMessageBox* DMessageBox::create(std::string_view text, const Answer& answer, bool okOnly) {
    return eng::create<DMessageBox>([&](DMessageBox* box) { return box->init(text, answer, okOnly); });
}

DMessageBox* DMessageBox::showMessageBox(std::string_view text, const Answer& answer) {
    return show(create(text, answer));
}

DMessageBox* DMessageBox::showMessageForMoney(std::string_view text, const Answer& answer,
                                              Object* userObject) {
    DMessageBox* box = create(text, answer);
    // This must come before showUnlessAgreed(), which may answer at once, and the callback looks
    // for the object in the box.
    if (box && userObject) box->setUserObject(userObject);
    return showUnlessAgreed(box);
}

DMessageBox* DMessageBox::showMessageForMoney(std::string_view text, ScriptFunction handler) {
    DMessageBox* box = create(text);
    if (box) box->registerScriptTapHandler(std::move(handler));
    return showUnlessAgreed(box);
}

DMessageBox* DMessageBox::show(DMessageBox* box) {
    if (!box || !check(s_container, "no container for message boxes")) return nullptr;
    s_container->addChild(box);
    return box;
}

DMessageBox* DMessageBox::showUnlessAgreed(DMessageBox* box) {
    // Unless the setting is stored as false, the player is asked. Otherwise the callback has
    // already run when null is returned, so null doesn't mean that nothing was agreed.
    if (!box || Settings::shared().getBool("KEY_SPEND_STATUS", true)) return show(box);
    box->onTouchOk();
    return nullptr;
}

DMessageBox* DMessageBox::getTopBox() {
    return s_container ? as<DMessageBox>(s_container->getChildren().last()) : nullptr;
}

bool DMessageBox::init(std::string_view text, const Answer& answer, bool okOnly) {
    if (!DLayerModal::init()) return false;
    setTouchPriority(kTouchPriority);
    m_answer = answer;
    m_target = answer.target();

    auto reader = make<DCCBReader>(standardLoaders());
    // Reading with this box as owner fills the members that are bound by name, so they can be used
    // only afterwards.
    if (Node* root = reader->readNodeGraphFromFile(kLayout, this)) addChild(root);
    // A box that nobody could close would block the game.
    if (!m_msg || !menuItemOf(m_pOK)) return false;
    setLabel(m_msg, text);
    whenTapped(m_pOK, this, &DMessageBox::onTouchOk);
    whenTapped(m_pCancel, this, &DMessageBox::onTouchCancel);
    if (okOnly) leaveOnlyOk();
    return true;
}

void DMessageBox::leaveOnlyOk() {
    showIf({m_pCancel, m_pCancelText}, false);
    if (m_pCancel && m_pOK) {
        // OK goes midway, whichever button is on the left: with 100 and 301 it lands at 100 +
        // 100.5 = 200.5.
        float left = std::min(m_pOK->getPositionX(), m_pCancel->getPositionX());
        m_pOK->setPositionX(left + halfWay(m_pOK, m_pCancel));
    }
    if (m_pCancelText && m_pOKText) {
        float start =
            m_pCancelText->getPositionX() != 0 ? m_pCancelText->getPositionX() : m_pOKText->getPositionX();
        m_pOKText->setPositionX(start + halfWay(m_pOKText, m_pCancelText));
    }
}

void DMessageBox::answer(MessageType type) {
    // A callback may drop the last other reference to the box, which is still needed for the
    // script call and the removal.
    Ref<DMessageBox> hold(this);
    m_answer(type, this);
    scriptTouchCallBack(type);
    removeFromParent();
}

void DMessageBox::scriptTouchCallBack(MessageType type) {
    // Scripts get 0 for OK and 1 for Cancel, so the order in MessageType matters to them.
    m_tapHandler(int(type));
}
