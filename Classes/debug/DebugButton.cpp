/*
 * A popup of developer commands and the button that toggles it. The table kCommands drives the
 * popup: init makes a menu item for each entry with its index as tag, and execute turns the tag
 * back into a method. The battle commands lead to the "start battle" notification, either after a
 * successful server answer or straight from a local file. The button owns the popup, which points
 * back only weakly, so the two do not keep each other alive.
 */
#include "debug/DebugButton.h"

#include <algorithm>
#include <iterator>

#include "core/Values.h"
#include "files/Files.h"
#include "graphics/TextureCache.h"
#include "managers/TipsManager.h"
#include "model/battle/BattleModel.h"
#include "model/platform/PlatformModel.h"
#include "network/HttpClient.h"
#include "scene/Director.h"
#include "scenes/game/Game.h"
#include "ui/Menu.h"
#include "utils/Cipher.h"
#include "utils/DesignSize.h"
#include "utils/Json.h"
#include "utils/Lang.h"
#include "utils/Notification.h"
#include "utils/SystemUtil.h"

using namespace eng;

namespace {

// The object is null after a server answer and an Integer of 0 after loadBattle.
void postStartBattle(Object* object = nullptr) {
    NotificationCenter::sharedNotificationCenter()->postNotification("start battle", object);
}

}  // namespace

// The order matters: it gives the tags and the places on the screen, and init puts the stage box
// beside entry 1, TestPve. A new entry is best added at the end.
const DebugLayer::Command DebugLayer::kCommands[] = {
    {"TestBattle", &DebugLayer::testBattle},     {"TestPve", &DebugLayer::testPve},
    {"ChangeServer", &DebugLayer::changeServer}, {"DumpTexture", &DebugLayer::dumpTexture},
    {"ShowFPS", &DebugLayer::showFPS},           {"HideMouseCursor", &DebugLayer::hideMouseCursor},
    {"RemoveDebug", &DebugLayer::removeDebug},   {"setFPS", &DebugLayer::setFPS},
    {"LoadBattle", &DebugLayer::loadBattle},     {"TestSkillName", &DebugLayer::testSkillName},
};

// --- the popup ---

bool DebugLayer::init() {
    if (!DPopup::init()) return false;
    const Size window = Director::shared().getWinSize();
    auto menu = Menu::create();
    menu->setPosition(0, 0);
    addChild(menu);

    m_stageId = DEditBox::create({60, 40}, NineSliceSprite::create("SN_ui/denglu/bg_choiceServers.png"));
    m_stageId->setFont("Arial", scaledFontSize(12));
    m_stageId->setMaxLength(10);
    m_stageId->setText("");
    addChild(m_stageId);

    for (int i = 0; i < int(std::size(kCommands)); ++i) {
        auto item = TextMenuItem::create(kCommands[i].label, {this, &DebugLayer::execute});
        item->setTag(i);
        // The first item stands 100 below the top and each further one an item's height lower:
        // with a height of 40, item 2 is 180 below.
        item->setPosition(320, kDesignSize.height - (item->getContentSize().height * float(i) + 100));
        menu->addChild(item);
        // The box for the stage number goes left of TestPve, which reads it, at x = 320 - 200 =
        // 120.
        if (i == 1) m_stageId->setPosition(item->getPosition() - Point{200, 0});
    }
    createCloseMenu();

    m_bitmapLabel = BitmapLabel::create("", "fonts/dajineng50.fnt");
    m_label = Label::create("", "", 30);
    m_bitmapLabel->setPosition(window.width / 2, window.height / 2);
    m_label->setPosition(window.width / 2, window.height / 2 - 50);
    addChild(m_bitmapLabel);
    addChild(m_label);
    return true;
}

DebugButton* DebugLayer::getCtrlButton() const {
    return as<DebugButton>(m_ctrlButton.get());
}

void DebugLayer::setCtrlButton(DebugButton* button) {
    m_ctrlButton = button;
}

void DebugLayer::execute(Object* sender) {
    auto item = as<Node>(sender);
    // The cast turns a negative tag into a huge number, so a single comparison keeps the index
    // inside the table.
    if (!item || size_t(item->getTag()) >= std::size(kCommands)) return;
    auto run = kCommands[item->getTag()].run;
    (this->*run)();
}

// --- commands ---

void DebugLayer::testBattle() {
    // The file's whole content goes to the server as one base64 string, so its quotes and line
    // breaks need no care inside the request. With nothing to read, no request is made.
    std::string file = Files::shared().readText("debug.json");
    if (file.empty()) return;
    json_serializer params;
    params << "filecontent" << base64_encode(file);
    gameServer()->doBattleRequset({this, &DebugLayer::startBattle}, false, "Test", "battle", params, false);
}

void DebugLayer::testPve() {
    json_serializer params;
    // Sent as typed, even when the box is empty; the answer comes to startBattle, as for
    // testBattle.
    params << "mid" << m_stageId->getText();
    gameServer()->doBattleRequset({this, &DebugLayer::startBattle}, false, "Test", "enterStage", params,
                                  false);
}

void DebugLayer::startBattle(const Json::Value&, const Json::Value& answer) {
    if (succeeded(answer)) postStartBattle();
}

void DebugLayer::changeServer() {
    // A switch between two states: from the platform's usual address to an empty one, and from
    // anything else back to the usual one.
    std::string usual = platformModel()->getServerURL();
    gameServer()->setURL(gameServer()->getURL() == usual ? "" : usual);
}

void DebugLayer::dumpTexture() {
    TextureCache::shared().logContents();
}

void DebugLayer::showFPS() {
    Director::shared().setDisplayStats(!Director::shared().isDisplayStats());
}

void DebugLayer::hideMouseCursor() {
    SystemUtil::hideMouseCursor();
}

void DebugLayer::removeDebug() {
    // The reference is weak, so the button may be gone already. Once it is cleared, running the
    // command again does nothing.
    if (m_ctrlButton) m_ctrlButton->removeFromParent();
    m_ctrlButton = nullptr;
}

void DebugLayer::setFPS() {
    // Half a second for each frame, that is two frames a second.
    Director::shared().setAnimationInterval(0.5);
}

void DebugLayer::loadBattle() {
    const Files& files = Files::shared();
    if (!files.exists("battle.json")) return BaseTips::alert(Lang::getLocalString("not found battle.json!"));
    // The model is filled before the notification goes out, so that its receivers find the new
    // battle there.
    battles()->parseInfo(parseJson(files.readText("battle.json")));
    postStartBattle(Integer::create(0));
}

// --- the button ---

bool DebugButton::init() {
    if (!Node::init()) return false;
    auto item = TextMenuItem::create("Debug", {this, &DebugButton::toggleDebugLayer});
    // Anchored at its own top right corner, the item stays inside the screen when placed in the
    // screen's corner.
    item->setAnchorPoint({1, 1});
    item->setPosition(kDesignSize.width, kDesignSize.height);
    auto menu = Menu::create({item});
    menu->setPosition(0, 0);
    addChild(menu);
    // Made once and used for every opening; the link back is what removeDebug needs.
    m_layer = eng::create<DebugLayer>();
    m_layer->setCtrlButton(this);
    return true;
}

void DebugButton::toggleDebugLayer() {
    // Asks the popup instead of keeping a flag here, which would go stale when the popup is closed
    // by its own button.
    if (m_layer->isOpening())
        m_layer->closePopup();
    else
        Game::sharedGame()->openPopup(m_layer);
}
