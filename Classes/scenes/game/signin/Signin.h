#pragma once

#include <json/forwards.h>

#include "core/Array.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/signin/SigninCell.h"

/// The seven days of the sign-in. Opening it signs in for today. It is a popup, or a feature's root view.
class Signin : public DPopup, public LayoutOwner, public SigninDelegate {
public:
    bool init() override;
    void onEnter() override;
    void closePopup() override;

    void doSignin(SigninCell* = nullptr) override;
    void signinCallBack() override;

private:
    void updateView();
    void showRow(SigninCell* cell, int index);
    void showPreview();
    void signInByItself();
    void onSignedIn(const Json::Value& request, const Json::Value& answer);
    /// Null while it is scrolled away.
    SigninCell* todaysRow() const { return eng::as<SigninCell>(m_list->cellAtIndex(unsigned(m_today))); }

    Ref<eng::Array> m_awards = eng::Array::create();
    Ref<DList> m_list;
    /// The index of today's row.
    int m_today = -1;
    bool m_isAsking = false;

    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Member<Node> m_pTableContainer{this, "m_pTableContainer"};
    Members<ItemBox, 2> m_pSignItems{this, "m_pSignItem", 0};
    Member<Node> m_pThree{this, "m_pThree"};
    Member<Node> m_pSeven{this, "m_pSeven"};
};
