/*
 * Lets the player put gems into the three slots of a line-up position and compose a gem into a
 * better one, with m_mode telling which of the two is current. Warrior and position come in
 * through updateCurWarriorInfo(), the gem to compose through updateCurGemInfo(). A gem picked from
 * the list returns through fillGemStore(), which depends on m_slot having been set when the list
 * was opened. Server answers arrive later, in the methods that take a request and an answer. As
 * the view is kept between positions, its fields outlast one showing and must be replaced for the
 * next.
 */
#pragma once

#include "scenes/game/BackKeyInterface.h"
#include "scenes/game/common/DetailHolder.h"
#include "scenes/game/common/gui/EquipTypeMark.h"
#include "scenes/game/common/gui/ItemBox.h"
#include "scenes/game/gemstone/GemstoreDelegate.h"
#include "scenes/game/warrior/WarriorDelegate.h"
#include "scenes/game/warrior/WarriorLook.h"

namespace GemStore {
// A forward declaration is enough while this header only passes pointers to it; code that reads
// its members needs the full type.
class GemStoreBaseInfo;
}

/// The gems of a position of the line-up, and how the player's gems become better ones. The screen is kept,
/// and shown for one position after another.
class GemStoreView : public DLayer, public LayoutOwner, public GemstoreDelegate, public BackKeyInterface {
public:
    bool init() override;
    void onEnter() override;
    void onExit() override;
    /// Closes the list of gems or the bonuses first, and then the screen.
    void onBackKey() override;

    // Kept as a weak reference, so the view does not keep its delegate alive and has to check it
    // before each call.
    void setDelegate(WarriorDelegate* delegate) { m_delegate = delegate; }
    void updateCurWarriorInfo(warrior::WarriorCurInfo* warrior, uint32_t positionId);
    /// The gem to compose from.
    void updateCurGemInfo(uint32_t gemId);
    /// Into the slot for which the player opened the list.
    void fillGemStore(uint32_t gemId) override;

private:
    enum Mode { kFill, kCompose };

    void wireButtons();
    void showList();
    void updateViewStatus(Object* button);

    void updateInfo();
    void showWarrior();
    // There are three of each slot node below, so an index into them has to stay within 0 to 2.
    void showSlot(size_t slot, uint32_t gemId);
    void showGemBugCallBack(Object* button);
    void fillGemStoreCallBack(const Json::Value& request, const Json::Value& answer);

    void updateItemList();
    void showGemBox(ItemBox* box, uint32_t gemId);
    void showComposing(const GemStore::GemStoreBaseInfo* next);
    void showProtection(const GemStore::GemStoreBaseInfo* next);
    void protect(bool isProtected);
    // Hands protect() the opposite of the present state. The flag starts as false, so the first
    // tap asks for protection; protect() must store what it is given, or the next tap could not
    // take it back.
    void selectProtect() { protect(!m_isProtected); }
    void gemCompose();
    void gemsCompose();
    void composeGemStoreCallBack(const Json::Value& request, const Json::Value& answer);
    void composeGemsStoreCallBack(const Json::Value& request, const Json::Value& answer);
    void showComposed(const Json::Value& answer, bool isSuccess);

    void onBookClick();
    void onGemBtnClick();
    void closeCallback();

    Mode m_mode = kFill;
    Ref<warrior::WarriorCurInfo> m_warrior;
    uint32_t m_positionId = 0, m_gemId = 0, m_masterLevel = 0;
    /// From 1, as the server counts.
    unsigned m_slot = 0;
    bool m_isProtected = false;
    // Created together with the view, so it can be counted before any gems have been gathered,
    // whereas m_list and m_popups are null until they are made.
    Ref<eng::Array> m_gems = eng::Array::create();
    Ref<DList> m_list;
    Ref<DetailHolder> m_popups;
    WeakRef<WarriorDelegate> m_delegate;

    // The string is the name that the layout uses for the node, so it has to change together with
    // the layout and not just with the field.
    Member<Node> m_pListContainer{this, "m_pListContainer"};
    Member<Node> m_pFillNode{this, "m_pFillNode"};
    Member<Node> m_pComposeNode{this, "m_pComposeNode"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Member<DButton> m_pRightButton{this, "m_pRightButton"};
    Member<DButton> m_pFillButton{this, "m_pFillButton"};
    Member<DButton> m_pComposeButton{this, "m_pComposeButton"};
    // The help.
    Member<MenuItem> m_pBook{this, "m_pBook"};
    Member<Node> m_pHideNode{this, "m_pHideNode"};
    Member<DButton> m_pDBtnClose{this, "m_pDBtnClose"};

    // The warrior.
    Member<Node> m_pWarriorSprite{this, "m_pWarriorSprite"};
    Member<WarriorGradeBg> m_pWarriorGradeBg{this, "m_pWarriorGradeBg"};
    Member<Label> m_pWarName{this, "m_pWarName"};
    Member<BitmapLabel> m_pUpLevel{this, "m_pUpLevel"};
    Member<BitmapLabel> m_pLevel{this, "m_pLevel"};
    Member<BitmapLabel> m_pFight{this, "m_pFight"};
    GradeBars m_bars = gradeBars(this);
    Member<MenuItem> m_pGemBtn{this, "m_pGemBtn"};
    Member<BitmapLabel> m_pGemLevel{this, "m_pGemLevel"};

    // The slots.
    Members<Node, 3> m_pGemContainers{this, "m_pGemContainer", 1};
    // The names are numbered from 1 but the array is indexed from 0: index 0 stands for m_pShow1
    // and index 2 for m_pShow3. A slot number counted from 1, as in m_slot, must be lowered by one
    // first.
    Members<Node, 3> m_pShows{this, "m_pShow", 1};
    Members<Node, 3> m_pLocks{this, "m_pLock", 1};
    Members<Node, 3> m_pLockTexts{this, "m_pLockText", 1};
    Members<MenuItem, 3> m_pEquipOnMenus{this, "m_pEquipOnMenu", 1};
    Members<MenuItem, 3> m_pTouchEvents{this, "m_pTouchEvent", 1};
    Members<EquipTypeMark, 3> m_pTypePros{this, "m_pTypePro", 1};
    Members<BitmapLabel, 3> m_pValues{this, "m_pValue", 1};
    Members<BitmapLabel, 3> m_pAddValues{this, "m_pAddValue", 1};
    Members<Label, 3> m_pGemNames{this, "m_pGemName", 1};

    // Composing.
    Member<ItemBox> m_pCurBox{this, "m_pCurBox"};
    Member<ItemBox> m_pNextBox{this, "m_pNextBox"};
    Member<ItemBox> m_pProtectBox{this, "m_pProtectBox"};
    Member<DButton> m_pSelectButton{this, "m_pSelectButton"};
    Member<BitmapLabel> m_pCoin{this, "m_pCoin"};
    Member<Node> m_pSucceed{this, "m_pSucceed"};
    Member<Node> m_pNoSucceed{this, "m_pNoSucceed"};
    Member<DButton> m_pGemComposeBtn{this, "m_pGemComposeBtn"};
    Member<Node> m_pComposeAll{this, "m_pComposeAll"};
    Member<DButton> m_pGemsComposeBtn{this, "m_pGemsComposeBtn"};
    Member<Node> m_pAnimateNode{this, "m_pAnimateNode"};
};
