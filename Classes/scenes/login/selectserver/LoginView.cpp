/*
 * Builds the dialogs for logging in, registering, binding a guest and changing a password on one
 * shared base, and passes what was typed to the scene. The order in which a dialog lists its
 * fields ties the parts together: text is read by index, the clear buttons carry the same indices
 * as tags, and the repetition of a password has to stand right after it. A confirm button reads or
 * checks the input, closes the dialog through handOver and calls the scene that this returns,
 * unless it is null.
 */
#include "scenes/login/selectserver/LoginView.h"

#include "utils/SystemUtil.h"

namespace {

constexpr Size kFieldSize{265, 40};
constexpr float kFontSize = 12;
/// In characters.
constexpr int kLongestText = 15, kLongestAddress = 50;
/// In bytes.
constexpr size_t kShortestPassword = 6, kLongestPassword = 15;

}  // namespace

// --- what all share ---

bool AccountDialog::initWithFields(const char* layout, std::initializer_list<FieldSpec> fields) {
    if (!DPopup::init() || !addLayout(this, layout)) return false;
    for (auto [placeholderKey, kind] : fields) {
        // The number of fields made so far is the index of the next container. There are four
        // containers, so a dialog can list at most four fields.
        DEditBox* box = addEditBox(m_pEditBoxContainers[m_fields.size()], this,
                                   {.fontSize = kFontSize,
                                    .placeholder = tr(placeholderKey),
                                    .maxLength = kind == kEmail ? kLongestAddress : kLongestText});
        box->setContentSize(kFieldSize);
        if (kind == kMasked) box->setInputFlag(DEditBox::kPassword);
        if (kind == kEmail) box->setInputMode(DEditBox::kEmail);
        m_fields.push_back(box);
    }
    closes(m_pCloseBtn, this);
    return true;
}

void AccountDialog::menucallback(Object* sender) {
    // With three fields, tags 0 to 2 clear a field and tag 3 is the link. A negative tag turns
    // into a huge number and matches neither test.
    const auto field = size_t(tagOf(sender));
    if (field < m_fields.size()) setText(field, "");
    if (field == m_fields.size()) onLink();
}

bool AccountDialog::checkNewPassword(size_t field) {
    auto refuse = [](const char* key) {
        tip(key);
        return false;
    };
    const std::string password = textOf(field);
    if (textOf(kName).empty()) return refuse("$logintips11");
    // Counts bytes, while the edit box limits characters: 8 characters of two bytes each fit into
    // the box but make 16 bytes and are refused.
    if (password.size() < kShortestPassword || password.size() > kLongestPassword)
        return refuse("$logintips12");
    if (password != textOf(field + 1)) {
        // Both are emptied, since masked text does not show which of the two was mistyped.
        setText(field, "");
        setText(field + 1, "");
        return refuse("$logintips13");
    }
    // Without a server nothing can be sent, and what was typed would go with the dialog. The list of servers
    // is asked for now.
    return platformModel()->getCurrentServer() || refuse("checkNetworkRetry");
}

LoginDelegate* AccountDialog::handOver() {
    // The dialog has to stay alive until the calling callback returns: getDelegate and, in several
    // callers, textOf still run after this.
    closePopup();
    return getDelegate();
}

void AccountDialog::handOverTo(PopupView view) {
    closePopup();
    openDialog(view);
}

// --- logging in ---

bool LoginView::initWithLayout(const char* layout) {
    if (!initWithFields(layout, {{"$logintips1", kPlain}, {"$logintips2", kMasked}})) return false;
    setText(kName, CurrentAccount::name());
    setText(kPassword, CurrentAccount::password());
    // The method is virtual, so in LoginViewPW this button runs that class's own loginCallBack.
    whenTapped(m_pLogin, this, &LoginView::loginCallBack);
    whenTapped(m_pRegister, this, &LoginView::registerCallBack);
    return true;
}

void LoginView::loginCallBack() {
    const std::string name = textOf(kName), password = textOf(kPassword);
    LoginDelegate* scene = handOver();
    // An empty name just closes the dialog, without a tip.
    if (!scene || name.empty()) return;
    // For Taiwan no login is sent from here. Name and password become the stored account, without
    // an account plugin the name also serves as platform id, and the server page follows.
    if (!platformModel()->getConfig().isTaiwan()) return scene->loginGame(name, password);
    CurrentAccount::setName(name);
    CurrentAccount::setPassword(password);
    if (!publisher()->hasAccountPlugin()) CurrentAccount::setPlatId(name);
    CurrentAccount::flush();
    showPage(kPageServer);
}

bool LoginViewPW::init() {
    if (!initWithLayout("SN_ui/ccb/sn_denglu/SN_loginview_pw")) return false;
    whenTapped(m_pChangePWBtn, this, &LoginViewPW::changePWCallback);
    return true;
}

// Differs from the base class: no test for an empty name and no separate way for Taiwan.
void LoginViewPW::loginCallBack() {
    if (LoginDelegate* scene = handOver()) scene->loginGame(textOf(kName), textOf(kPassword));
}

// --- a new password ---

bool ChangePWView::init() {
    if (!initWithFields("SN_ui/ccb/sn_denglu/SN_changePW", {{"$logintips1", kPlain},
                                                            {"$logintips5", kMasked},
                                                            {"$logintips6", kMasked},
                                                            {"$logintips7", kMasked}}))
        return false;
    setText(kName, CurrentAccount::name());
    whenTapped(m_pChangePWBtn, this, &ChangePWView::changePWCallback);
    return true;
}

void ChangePWView::changePWCallback() {
    // kPassword is 2 in this class, so fields 2 and 3 are compared. The old password in field 1 is
    // not looked at here.
    if (!checkNewPassword(kPassword)) return;
    if (LoginDelegate* scene = handOver())
        scene->resetPass(textOf(kName), textOf(kOldPassword), textOf(kPassword), textOf(kAgain));
}

// --- a new account ---

void NewAccountDialog::connect(bool isAgreed) {
    whenTapped(m_pLogin, this, &NewAccountDialog::loginCallBack);
    whenTapped(m_pClauseAgreeBtn, this, &NewAccountDialog::agreeClause);
    setAgreed(isAgreed);
}

void NewAccountDialog::setAgreed(bool isAgreed) {
    m_isAgreed = isAgreed;
    selectIf(m_pClauseAgreeBtn, isAgreed);
}

// Reached by the tag after the last field, which is 4 in RegisterView and 3 in BindingView.
void NewAccountDialog::onLink() {
    SystemUtil::openURL(tr("$clauseURL"));
}

void NewAccountDialog::loginCallBack() {
    if (!m_isAgreed) return tip("$logintips15");
    if (!checkNewPassword(kPassword)) return;
    if (LoginDelegate* scene = handOver()) send(scene);
}

bool RegisterView::init() {
    if (!initWithFields("SN_ui/ccb/sn_denglu/SN_registerview", {{"$logintips1", kPlain},
                                                                {"$logintips2", kMasked},
                                                                {"$logintips3", kMasked},
                                                                {"$logintips4", kEmail}}))
        return false;
    connect(false);
    return true;
}

void RegisterView::send(LoginDelegate* scene) {
    scene->registerUser(textOf(kName), textOf(kPassword), textOf(kAgain), textOf(kAddress));
}

bool BindingView::init() {
    if (!initWithFields("SN_ui/ccb/sn_denglu/SN_loginview2",
                        {{"$logintips1", kPlain}, {"$logintips2", kMasked}, {"$logintips3", kMasked}}))
        return false;
    setLabel(m_pGuessUser, tr("$loginyouke", CurrentAccount::platId()));
    // The terms start as agreed to here, but not in RegisterView; loginCallBack refuses to go on
    // without them in both.
    connect(true);
    return true;
}

void BindingView::send(LoginDelegate* scene) {
    scene->bindAccount(textOf(kName), textOf(kPassword), textOf(kAgain));
}
