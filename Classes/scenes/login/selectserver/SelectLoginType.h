#pragma once

#include "scenes/login/LoginParts.h"

/// The page on which a player without a saved account chooses how to log in.
class SelectLoginType : public DLayer, public LoginBackKeyInterface, public LayoutOwner, public LoginPart {
public:
    bool init() override { return DLayer::init() && addLayout(this, "SN_ui/ccb/sn_denglu/SN_denglu_kuaisu"); }

private:
    enum Button { kGuest = 1, kNamed, kRegister, kFacebook, kGoogle };
    void menuCallback(Object* sender);

    Callbacks m_callbacks{this, {{"menuCallback", &SelectLoginType::menuCallback}}};
};
