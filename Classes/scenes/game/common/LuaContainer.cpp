/*
 * Hosts a screen that a script draws and drives, and gives it a holder for its page, a holder for
 * details above that, and a layer for popups. The first time the screen enters, runLua is called,
 * which a subclass points at its file through runScript. Warriors, skills, equipment, items,
 * dresses and the warrior picker all share the one details holder. The back key works through
 * these places in a fixed order: popup, details, page.
 */
#include "scenes/game/common/LuaContainer.h"

#include <utility>

#include "core/Log.h"
#include "managers/DataManager.h"
#include "model/avatar/AvatarModel.h"
#include "scenes/game/Game.h"
#include "scenes/game/common/UserInfoView.h"
#include "scenes/game/inventory/RecoverEndurance.h"
#include "scenes/game/warrior/WarriorSelectPopup.h"
#include "script/ScriptEngine.h"
#include "utils/Cipher.h"

namespace {

/// Leaves out the warriors whose ids are listed.
class ManorWarriorFilter : public WarriorFilterDelegate {
public:
    explicit ManorWarriorFilter(eng::Array* excluded) : m_excluded(excluded) {}
    // True keeps the warrior. Without a list nobody is left out, and entries that are not integers
    // are passed over.
    bool operator()(warrior::WarriorCurInfo* warrior) override {
        if (!m_excluded) return true;
        for (Object* entry : *m_excluded)
            if (auto id = eng::as<eng::Integer>(entry); id && id->getUnsigned() == warrior->getWid())
                return false;
        return true;
    }

private:
    Ref<eng::Array> m_excluded;
};

}  // namespace

// --- its life ---

bool LuaContainer::init() {
    // The details must lie above the page, hence the higher order. The popups share the order of
    // the details and are added after them.
    constexpr int kPageOrder = 50, kDetailsOrder = 100;
    if (!DLayer::init()) return false;
    m_page = addDetails(this, kPageOrder);
    m_details = addDetails(this, kDetailsOrder);
    m_popups = eng::create<DPopupLayer>();
    if (!m_popups) return false;
    addChild(m_popups, kDetailsOrder);
    return true;
}

// The cached objects and the children are let go first, so the script hears "dealloc" only after
// its pages have been taken off the screen.
LuaContainer::~LuaContainer() {
    m_members = nullptr;
    removeAllChildren();
    getScriptHandler()("dealloc");
}

void LuaContainer::onEnter() {
    // The script may lead away at once.
    const Ref<LuaContainer> hold(this);
    DLayer::onEnter();
    // The flag is set before the script starts, so entering the scene again, even while runLua is
    // still at work, does not run it a second time.
    if (!std::exchange(m_hasStarted, true)) runLua();
}

void LuaContainer::runScript(const std::string& file) {
    eng::ScriptEngine* engine = eng::ScriptEngine::current();
    if (!engine) return;
    engine->clean();
    engine->push(this);
    engine->setGlobal("this");
    const std::string code = readEnciphered(file, scriptKey());
    // The "@" tells Lua that the chunk's name is a file name, which then appears in its error
    // messages. A file that yields no code is not run and leaves hasRun false.
    m_hasRun = !code.empty() && engine->run(code, ("@" + file).c_str());
}

// --- details ---

void LuaContainer::showInfoView(WarriorViewType type, warrior::WarriorCurInfo* warrior, Object* object) {
    WarriorDelegate::showInfoView(type, warrior, object);
    // Whatever was open goes first, so a type other than the two below just leaves the details
    // closed.
    m_details->close();
    if (type == kWarriorInfo) showDetails(m_details, this, warrior);
    if (type == kSkillInfoView) showSkill(warrior, object);
}

void LuaContainer::showSkill(warrior::WarriorCurInfo* warrior, Object* skillId) {
    showDetails(m_details, this, warrior, skillId);
}

void LuaContainer::showInfoView(EquipViewType type, equip::EquipCurInfo* piece, Object*) {
    m_details->close();
    if (type == kEquipInfo) showDetails(m_details, this, piece);
}

void LuaContainer::showInfoView(InventoryType, item::ItemInfo* item, Object*) {
    showDetails(m_details, this, item);
}

void LuaContainer::showInfoView(uint32_t dressId, Object*) {
    const avatar::AvatarBaseInfo* dress = models()->getAvatarModel()->getAvatarBaseInfoById(dressId);
    // An unknown id leaves the details that are open as they are.
    if (dress) showDetails(m_details, this, dress);
}

void LuaContainer::closeInfoView(WarriorViewType type) {
    if (type == kSkillInfoView && m_previousViewType == kWarriorInfo) {
        // The local reference keeps the warrior alive while showInfoView closes the skill and
        // hands him on. This way back returns early, so the player's bar and the bottom bar are
        // left alone.
        const Ref<warrior::WarriorCurInfo> warrior = m_shownWarrior;
        return showInfoView(kWarriorInfo, warrior, nullptr);
    }
    m_details->close();
    WarriorDelegate::closeInfoView(type);
    UserInfoView::showIn(this);
    game()->setNavigatorVisable(false);
}

void LuaContainer::showInfoView(Node* node, bool onPage) {
    (onPage ? m_page : m_details)->show(node);
}

bool LuaContainer::showEnduranceNotEnough() {
    // An earlier offer is cleared away first, so asking twice does not pile up popups. The result
    // tells whether the popup could be made.
    m_popups->removeAllChildren();
    auto popup = eng::create<RecoverEndurance>();
    m_popups->openPopup(popup);
    return popup;
}

// --- the choice of a warrior ---

void LuaContainer::showSelect(eng::Array* excluded, int hasTask, int zone, int location, int grade,
                              int unused) {
    auto picker = WarriorSelectPopup::create(eng::make<ManorWarriorFilter>(excluded));
    if (!picker) return;
    // With hasTask at 0 the zone, location and grade are ignored, and the picker is a plain list.
    if (hasTask > 0) picker->setManorData(zone, location, grade, unused);
    picker->m_delegate = this;
    m_details->show(picker);
}

void LuaContainer::setSelectedWarrior(warrior::WarriorCurInfo* warrior) {
    eng::log("LuaContainer::setSelectedWarrior");
    m_details->close();
    // A null warrior closes the picker and posts nothing, so the script gets no answer in that
    // case.
    if (warrior) postToGame("onWarriorSelected", eng::Integer::create(int(warrior->getWid())));
}

// --- the back key ---

bool LuaContainer::onBackKeyForInfoView() {
    if (DPopup* popup = m_popups->getPopingUp()) {
        popup->onBackKey();
        return true;
    }
    if (m_details->close()) {
        if (m_viewType != kWarriorNone) UserInfoView::showIn(this);
        // The base is called directly, which passes over the step from a skill back to its
        // warrior: the back key closes both at once.
        WarriorDelegate::closeInfoView(kWarriorNone);
        return true;
    }
    if (!m_page->isOpen()) return false;
    for (Node* page : m_page->getChildren())
        if (auto hearer = eng::as<BackKeyInterface>(page)) {
            // The first child that hears the back key decides what happens to the page. The key
            // counts as used even if the page stays open, and a page without such a child is
            // closed below.
            hearer->onBackKey();
            return true;
        }
    closeInfoView();
    return true;
}

void LuaContainer::onBackKey() {
    onBackKeyForInfoView();
    BackKeyInterface::onBackKey();
}
