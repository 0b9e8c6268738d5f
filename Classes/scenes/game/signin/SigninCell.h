#pragma once

#include "scenes/game/common/Screen.h"
#include "scenes/game/common/gui/ItemBox.h"

class SigninCell;

class SigninDelegate {
public:
    virtual ~SigninDelegate() = default;
    virtual void doSignin(SigninCell* cell) = 0;
    /// The stamp is on.
    virtual void signinCallBack() = 0;
};

/// A day of the sign-in, with its two rewards.
class SigninCell : public TableCell, public LayoutOwner {
public:
    static constexpr const char* kLayout = "SN_ui/ccb/sn_qiandao/SN_qiandao_cell";

    bool init() override { return TableCell::init() && addLayout(this, kLayout); }
    SigninDelegate* getDelegate() const { return m_delegate; }
    void setDelegate(SigninDelegate* delegate) { m_delegate = delegate; }

    void setData(signin::SigninAward* award);
    void setSigned(bool isSigned);
    void setTomorrow(bool isTomorrow) { showIf(m_pNodeTomorrow, isTomorrow); }
    /// Today's stamp takes the place of the other marks.
    void setTodaySigned(bool isSigned);
    /// No mark at all, while the server is asked.
    void setClear() { hideAll({m_pNodeTodaySigned, m_pNodeSigned, m_pNodeSignin}); }
    /// Stamps the day and then tells the delegate.
    void play();

private:
    void playEnd();
    void callBackSignin();

    WeakRef<SigninDelegate> m_delegate;

    Members<Node, 7> m_pNodeDays{this, "m_pNodeDay", 1};
    Members<ItemBox, 2> m_pItems{this, "m_pItem", 0};
    Member<Node> m_pNodeDouble{this, "m_pNodeDouble"};
    Member<Node> m_pNodeSignin{this, "m_pNodeSignin"};
    Member<Node> m_pNodeSigned{this, "m_pNodeSigned"};
    Member<Node> m_pNodeTomorrow{this, "m_pNodeTomorrow"};
    Member<Node> m_pNodeTodaySigned{this, "m_pNodeTodaySigned"};
    Member<Node> m_pLight{this, "m_pLight"};
    Member<Node> m_pTodayText{this, "m_pTodayText"};
    Member<Node> m_pTodayImg{this, "m_pTodayImg"};
    Callbacks m_callbacks{this, {{"callBackSignin", &SigninCell::callBackSignin}}};
};
