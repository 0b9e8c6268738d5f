#pragma once

#include <json/forwards.h>

#include "scenes/game/common/MyTextFieldTTF.h"
#include "scenes/game/common/Screen.h"

/// The page of the settings on which the player writes to us. It is empty whenever it comes back.
class UserFeedback : public DLayer, public LayoutOwner {
public:
    bool init() override;
    void onExit() override;

private:
    void reset() { m_input->setString(""); }
    void inputCallBack() { m_input->attachWithIME(); }
    void resetCallBack() { reset(); }
    void sendCallBack();
    void onSent(const Json::Value& request, const Json::Value& answer);

    Ref<MyTextFieldTTF> m_input;

    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<DButton> m_pSend{this, "m_pSend"};
    Member<DButton> m_pReset{this, "m_pReset"};
    Member<Node> m_pNodeService{this, "m_pNodeService"};
    Callbacks m_callbacks{this, {{"inputCallBack", &UserFeedback::inputCallBack}}};
};
