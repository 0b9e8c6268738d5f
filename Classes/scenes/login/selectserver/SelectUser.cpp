/*
 * Lists the saved accounts, shows the current one and lets the player log in with it, choose
 * another or delete one. The model's "on logined user" notification leads to updateView, which
 * takes over type and id of the current account, shows the nodes for that type and reloads the
 * list; choosing a row makes its account current and ends there too. Deleting a guest goes through
 * a warning dialog, which finds the guest by the id that the row stored as unwanted.
 */
#include "scenes/login/selectserver/SelectUser.h"

#include "core/Log.h"

using platform::UserLoginInfo;

namespace {

constexpr Size kRowSize{265, 41};

// The page and each row of its list both contain a NameCell, so both layouts need its loader.
bool addNameLayout(Node* owner, const char* layout) {
    return addLayout(owner, layout, {loaderOf<NameCell>("NameCell")});
}

// The row counts in the list as it is now; after a deletion the same number can mean another
// account.
UserLoginInfo* savedAccount(unsigned row) {
    return platformModel()->getLoginedUsers()->at<UserLoginInfo>(row);
}

std::string shownName(const UserLoginInfo* account) {
    switch (account->getLogType()) {
        case kLoginGuest:
            return tr("$loginyouke", account->getPlatId());
        case kLoginFacebook:
            return tr("$loginFB", account->getFacebookName());
        case kLoginGoogle:
            return tr("$loginGP", account->getLoginName());
        default:
            return account->getLoginName();
    }
}

}  // namespace

// --- an account ---

void NameCell::setUserLoginInfo(const UserLoginInfo* account) {
    // The number of the login type is the index of its icon, which ties the order of m_icons to
    // LoginType. Without an account, -1 matches none.
    showOnly(m_icons, account ? int(account->getLogType()) : -1);
    setLabel(m_pName, account ? shownName(account) : tr("$logintips8"));
    if (account)
        eng::log("saved account: %s, %d, %s", account->getLoginName().c_str(), account->getLogType(),
                 account->getFacebookName().c_str());
}

bool NameCellView::init() {
    if (!TableCell::init() || !addNameLayout(this, "SN_ui/ccb/sn_denglu/SN_denglu_gengming_xia_view"))
        return false;
    whenTapped(m_pClose, this, &NameCellView::menuCallback);
    // The list's own tap would also come with a tap on the delete button, which covers this item.
    m_chooser = MenuItem::create();
    m_chooser->setContentSize(kRowSize);
    m_chooser->setAnchorPoint({0, 0});
    Menu* menu = Menu::create({m_chooser});
    menu->setPosition(0, 0);
    menu->setTouchEnabled(false);
    // Order -1 puts the chooser beneath the layout with the delete button.
    addChild(menu, -1);
    return true;
}

void NameCellView::setUserLoginInfo(UserLoginInfo* account) {
    // Compares pointers: a cell that gets the same object again is not redrawn, even if the
    // account's data has changed.
    if (account == m_account) return;
    m_account = account;
    m_pNameCell->setUserLoginInfo(account);
}

void NameCellView::menuCallback() {
    // Only a guest gets the warning; other accounts are removed at once. The dialog is opened
    // without arguments, so the guest's id is stored for it to read back.
    if (m_account->getLogType() != kLoginGuest) return platformModel()->removeLoginedUser(m_account);
    CurrentAccount::setUnwantedGuest(m_account->getPlatId());
    CurrentAccount::flush();
    openDialog(kPopupRemoveUser);
}

// --- the page ---

bool SelectUser::initWithType(LoginType type) {
    if (!DLayer::init() || !addNameLayout(this, "SN_ui/ccb/sn_denglu/SN_denglu_gengming")) return false;
    m_type = type;
    whenTapped(m_pCloseBtn, this, &SelectUser::closePopup);
    whenTapped(m_pLoginOthers, this, &SelectUser::loginOthersCallback);
    m_list = addList<NameCellView>(
        m_pDropContainer, kRowSize, [] { return platformModel()->getLoginedUsers()->count(); },
        [this](NameCellView* cell, unsigned row) {
            cell->setUserLoginInfo(savedAccount(row));
            cell->setDelegate(getDelegate());
            // Bound anew whenever a cell is filled, so the tag is the row that the cell shows now.
            // choose finds the account by it.
            whenTapped(cell->getChooser(), this, &SelectUser::choose, int(row));
        });
    showList(false);
    showIf(m_pHideNode, !publisher()->hasAccountPlugin());
    return true;
}

void SelectUser::onEnter() {
    DLayer::onEnter();
    platformModel()->observeOnScene(this, &SelectUser::updateView, "on logined user");
}

void SelectUser::updateView() {
    // Once the last saved account is deleted there is nothing to show here.
    if (platformModel()->getLoginedUsers()->empty()) return showPage(kPageAccount);
    auto current = platformModel()->getLoginedUserByName(CurrentAccount::platId(), CurrentAccount::type());
    // If the current account is not among the saved ones, type and id keep their former values, at
    // first the type given to initWithType, and the name cell shows its text for no account.
    if (current) {
        m_type = current->getLogType();
        m_platId = current->getPlatId();
    }
    showIf({m_pTab1, m_pRegister}, m_type == kLoginFacebook || m_type == kLoginGoogle);
    showIf(m_pTab2, m_type == kLoginOther || m_type == kLoginGuest);
    showIf(m_pLoginNode, m_type == kLoginOther);
    showIf(m_pQuickLoginNode, m_type == kLoginGuest);
    m_pNameCell->setUserLoginInfo(current);
    m_list->reloadData();
}

void SelectUser::showList(bool isOpen) {
    showEither({m_pDropBox, m_pMenuUp}, {m_pMenuDown}, isOpen);
}

void SelectUser::choose(Object* sender) {
    showList(false);
    savedAccount(unsigned(tagOf(sender)))->makeCurrent();
    CurrentAccount::flush();
    updateView();
}

void SelectUser::menuCallback(Object* sender) {
    const int button = tagOf(sender);
    // These two mean the account that is shown, but a login that was given up has left its own type behind.
    // One that succeeded has made another account the current one.
    const bool meansAccount = button == kLogIn || button == kBind;
    // Say a guest is shown and a Facebook login was given up: the stored type is Facebook, but the
    // id is still the guest's, so the type goes back to guest. After a login that succeeded the
    // ids differ, and the new type stays.
    if (meansAccount && CurrentAccount::platId() == m_platId) CurrentAccount::setType(m_type);
    switch (button) {
        case kLogIn:
            return showPage(kPageServer);
        case kRegister:
        case kRegisterToo:
            return openDialog(kPopupRegister);
        case kChangePassword:
            return openDialog(kPopupChangePW);
        case kFacebook:
            return loginWithNetwork(kLoginFacebook);
        case kGoogle:
            return loginWithNetwork(kLoginGoogle);
        case kCloseList:
        case kOpenList:
            return showList(button == kOpenList);
        case kBind:
            return openDialog(kPopupBinding);
        case kOtherLogin:
            DMessageBox::showMessageBox(tr("otherLoginSelectTip"), {this, &SelectUser::onLoginSelect});
    }
}

void SelectUser::onLoginSelect(MessageType answer, DMessageBox*) {
    // With any other answer the current account stays as it was.
    if (answer != kMessageTypeOk) return;
    CurrentAccount::setType(kLoginOther);
    CurrentAccount::flush();
    showPage(kPageServer);
}

void SelectUser::closePopup() {
    // The close button works only while a guest is shown; for other types the tap has no effect.
    if (m_type == kLoginGuest) showPage(kPageAccount);
}

// --- deleting a guest ---

bool RemoveUserTipsView::init() {
    if (!DPopup::init() || !addLayout(this, "SN_ui/ccb/sn_denglu/SN_denglu_tishi")) return false;
    whenTapped(m_pDeleteBtn, this, &RemoveUserTipsView::deleteCallback);
    whenTapped(m_pBindBtn, this, &RemoveUserTipsView::bindCallback);
    closes(m_pCloseBtn, this);
    return true;
}

void RemoveUserTipsView::deleteCallback() {
    platformModel()->removeLoginedUser(CurrentAccount::unwantedGuest(), kLoginGuest, true);
    closePopup();
}

void RemoveUserTipsView::bindCallback() {
    // Only the current account can be bound.
    if (auto guest = platformModel()->getLoginedUserByName(CurrentAccount::unwantedGuest(), kLoginGuest)) {
        // Has to happen before the binding dialog opens, as that shows the current platform id.
        // The notification makes the page behind show this guest as well.
        guest->makeCurrent();
        CurrentAccount::flush();
        platformModel()->postNotification("on logined user");
    }
    closePopup();
    openDialog(kPopupBinding);
}
