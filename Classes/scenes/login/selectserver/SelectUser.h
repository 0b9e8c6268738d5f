// The page of the accounts that are saved on the device.
#pragma once

#include "scenes/login/LoginParts.h"

/// An account's icon and name.
class NameCell : public Node, public LayoutOwner {
public:
    /// Null for no account.
    void setUserLoginInfo(const platform::UserLoginInfo* account);

private:
    /// By login type.
    Members<Sprite, 4> m_icons{this, {"m_pUserIcon", "m_pGuessIcon", "m_pFacebookIcon", "m_pGoogleIcon"}};
    Member<Label> m_pName{this, "m_pName"};
};

/// A row of the list: an account and the button that deletes it.
class NameCellView : public TableCell, public LayoutOwner, public LoginPart {
public:
    bool init() override;
    void setUserLoginInfo(platform::UserLoginInfo* account);
    /// The whole row as a button.
    MenuItem* getChooser() const { return m_chooser; }

private:
    void menuCallback();

    Ref<platform::UserLoginInfo> m_account;
    Ref<MenuItem> m_chooser;

    Member<NameCell> m_pNameCell{this, "m_pNameCell"};
    Member<MenuItem> m_pClose{this, "m_pClose"};
    Callbacks m_callbacks{this, {{"menuCallback", &NameCellView::menuCallback}}};
};

/// Shows the current account, with the others in a list that drops down.
class SelectUser : public DLayer, public LoginBackKeyInterface, public LayoutOwner, public LoginPart {
public:
    static SelectUser* create(LoginType type) {
        return eng::create<SelectUser>(&SelectUser::initWithType, type);
    }
    void onEnter() override;

private:
    enum Button {
        kLogIn = 1,
        kRegister,
        kRegisterToo,
        kChangePassword,
        kFacebook,
        kGoogle,
        kCloseList,
        kOpenList,
        kBind,
        kOtherLogin,
    };

    bool initWithType(LoginType type);
    void updateView();
    void showList(bool isOpen);
    void choose(Object* sender);
    void menuCallback(Object* sender);
    void onLoginSelect(MessageType answer, DMessageBox*);
    void loginOthersCallback() { openDialog(kPopupLogin); }
    void closePopup();

    /// Of the account that is shown.
    LoginType m_type = kLoginOther;
    std::string m_platId;
    Ref<DList> m_list;

    /// For the accounts of social networks, and for the game's own.
    Member<Node> m_pTab1{this, "m_pTab1"};
    Member<Node> m_pTab2{this, "m_pTab2"};
    Member<Sprite> m_pRegister{this, "m_pRegister?"};
    Member<Node> m_pQuickLoginNode{this, "m_pQuickLoginNode"};
    Member<Node> m_pLoginNode{this, "m_pLoginNode"};
    Member<Node> m_pHideNode{this, "m_pHideNode"};
    Member<NameCell> m_pNameCell{this, "m_pNameCell"};
    Member<Menu> m_pMenuUp{this, "m_pMenuUp"};
    Member<Menu> m_pMenuDown{this, "m_pMenuDown"};
    Member<Node> m_pDropBox{this, "m_pDropBox"};
    Member<Node> m_pDropContainer{this, "m_pDropContainer"};
    Member<MenuItem> m_pLoginOthers{this, "m_pLoginOthers"};
    Member<DButton> m_pCloseBtn{this, "m_pCloseBtn?"};
    Callbacks m_callbacks{this, {{"menuCallback", &SelectUser::menuCallback}}};
};

/// A guest that is deleted is lost for good, so this offers to bind it instead.
class RemoveUserTipsView : public DPopup, public LayoutOwner, public LoginPart {
public:
    bool init() override;

private:
    void deleteCallback();
    void bindCallback();

    Member<DButton> m_pDeleteBtn{this, "m_pDeleteBtn"};
    Member<DButton> m_pBindBtn{this, "m_pBindBtn"};
    Member<DButton> m_pCloseBtn{this, "m_pCloseBtn"};
};
