// The dialogs of named accounts. They collect and check what the player types; the scene sends it.
#pragma once

#include <vector>

#include "scenes/login/LoginParts.h"

/// A dialog of text fields, the first of which is the account's name.
class AccountDialog : public DPopup, public LayoutOwner, public eng::EditBoxDelegate, public LoginPart {
protected:
    enum FieldKind { kPlain, kMasked, kEmail };
    struct FieldSpec {
        const char* placeholderKey;
        FieldKind kind;
    };
    static constexpr size_t kName = 0;

    bool initWithFields(const char* layout, std::initializer_list<FieldSpec> fields);
    std::string textOf(size_t field) const { return m_fields[field]->getText(); }
    void setText(size_t field, std::string_view text) { m_fields[field]->setText(text); }
    /// Looks at the name, at the password in that field and at its repetition in the next one. False after a
    /// tip on the first fault.
    bool checkNewPassword(size_t field);
    /// Closes the dialog and gives the scene, if that is still there.
    LoginDelegate* handOver();
    void handOverTo(PopupView view);
    /// A button whose tag follows those of the fields' clear buttons.
    virtual void onLink() {}

private:
    void editBoxReturn(eng::EditBox*) override {}
    void menucallback(Object* sender);

    std::vector<Ref<DEditBox>> m_fields;

    Members<Node, 4> m_pEditBoxContainers{this, "m_pEditBoxContainer?", 0};
    Member<DButton> m_pCloseBtn{this, "m_pCloseBtn"};
    Callbacks m_callbacks{this, {{"menucallback", &AccountDialog::menucallback}}};
};

/// Asks for name and password, starting with the stored ones.
class LoginView : public AccountDialog {
public:
    bool init() override { return initWithLayout("SN_ui/ccb/sn_denglu/SN_loginview"); }

protected:
    static constexpr size_t kPassword = 1;
    bool initWithLayout(const char* layout);
    virtual void loginCallBack();

private:
    void registerCallBack() { handOverTo(kPopupRegister); }

    Member<DButton> m_pLogin{this, "m_pLogin"};
    Member<DButton> m_pRegister{this, "m_pRegister"};
};

/// The same for an account with a stored password: it logs in at once and offers to change the password.
class LoginViewPW : public LoginView {
public:
    bool init() override;

private:
    void loginCallBack() override;
    void changePWCallback() { handOverTo(kPopupChangePW); }

    Member<DButton> m_pChangePWBtn{this, "m_pChangePWBtn"};
};

class ChangePWView : public AccountDialog {
public:
    bool init() override;

private:
    static constexpr size_t kOldPassword = 1, kPassword = 2, kAgain = 3;
    void changePWCallback();

    Member<DButton> m_pChangePWBtn{this, "m_pChangePWBtn"};
};

/// A dialog that makes a named account, for which the player has to agree to the terms.
class NewAccountDialog : public AccountDialog {
protected:
    static constexpr size_t kPassword = 1, kAgain = 2;
    void connect(bool isAgreed);
    virtual void send(LoginDelegate* scene) = 0;

private:
    void loginCallBack();
    void agreeClause() { setAgreed(!m_isAgreed); }
    void setAgreed(bool isAgreed);
    void onLink() override;

    bool m_isAgreed = false;

    Member<Node> m_pLogin{this, "m_pLogin"};
    Member<DButton> m_pClauseAgreeBtn{this, "m_pClauseAgreeBtn"};
};

class RegisterView : public NewAccountDialog {
public:
    bool init() override;

private:
    static constexpr size_t kAddress = 3;
    void send(LoginDelegate* scene) override;
};

/// Gives the current guest a name and a password.
class BindingView : public NewAccountDialog {
public:
    bool init() override;

private:
    void send(LoginDelegate* scene) override;

    Member<Label> m_pGuessUser{this, "m_pGuessUser"};
};
