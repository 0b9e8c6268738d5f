/*
 * Declares the popup with the player's numbers and the row that shows one privilege. The popup
 * owns the array behind its privilege list, and the rows are handed entries from it by index. Both
 * classes get their labels and buttons from a layout, which init has to load before they can be
 * filled.
 */
#pragma once

#include "core/Array.h"
#include "model/user/UserTables.h"
#include "scenes/game/common/DetailHolder.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/user/UserDetailDelegate.h"

/// The player's numbers, when power and endurance come back, and the privileges.
class UserDetail : public DPopup, public LayoutOwner {
public:
    bool init() override;
    void onEnter() override;
    void onBackKey() override;

    UserDetailDelegate* getDelegate() const { return m_delegate; }
    void setDelegate(UserDetailDelegate* delegate) { m_delegate = delegate; }

private:
    void updateInfo();
    // The timer passes the elapsed time, which is not needed: the numbers are read afresh from the
    // player.
    void countDownUpdate(float) { updateInfo(); }
    void updatePrivileges();
    void privilegeUpdate(float) { updatePrivileges(); }

    void callBackRename();
    void callBackVip();

    // Weak, so that the popup does not keep its delegate alive.
    WeakRef<UserDetailDelegate> m_delegate;
    // The list asks this array for its count and its entries whenever it draws.
    eng::Array m_privileges;
    Ref<DList> m_privilegeList;
    // Holds what opens on top of the popup. It is made in init, and onBackKey relies on it.
    Ref<DetailHolder> m_details;

    Member<Label> m_pLabelUserName{this, "m_pLabelUserName"};
    Member<BitmapLabel> m_pLabelLevel{this, "m_pLabelLevel"};
    Member<BitmapLabel> m_pLabelPoints{this, "m_pLabelPoints"};
    Member<BitmapLabel> m_pLabelCoins{this, "m_pLabelCoins"};
    Member<BitmapLabel> m_pLabelPower{this, "m_pLabelPower"};
    Member<BitmapLabel> m_pLabelEndu{this, "m_pLabelEndu"};
    Member<BitmapLabel> m_pLabelVip{this, "m_pLabelVip"};
    // The two Recover labels and the two Full labels are times, written as text by updateInfo once
    // a second.
    Member<BitmapLabel> m_pLabelPowerRecover{this, "m_pLabelPowerRecover"};
    Member<BitmapLabel> m_pLabelPowerFull{this, "m_pLabelPowerFull"};
    Member<BitmapLabel> m_pLabelEnduRecover{this, "m_pLabelEnduRecover"};
    Member<BitmapLabel> m_pLabelEnduFull{this, "m_pLabelEnduFull"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Member<MenuItem> m_pButtonRename{this, "m_pButtonRename"};
    Member<MenuItem> m_pButtonVip{this, "m_pButtonVip"};
    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<Node> m_pNodePrivileges{this, "m_pNodePrivileges"};
};

/// A privilege and the time that it still lasts.
class UserDetailPrivilegeCell : public TableCell, public LayoutOwner {
public:
    bool init() override { return TableCell::init() && addLayout(this, "ui/ccb/userDetailPowerCell"); }

    user_zelk::Privilege* getData() const { return m_privilege; }
    void setData(user_zelk::Privilege* privilege);

private:
    // A strong reference, so the privilege shown here outlives the clearing of the popup's array
    // until setData brings another.
    Ref<user_zelk::Privilege> m_privilege;

    Member<Label> m_pContents{this, "m_pContents"};
    Member<BitmapLabel> m_pEndTs{this, "m_pEndTs"};
};
