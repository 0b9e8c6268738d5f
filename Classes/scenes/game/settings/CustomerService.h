#pragma once

#include <json/forwards.h>

#include "scenes/game/common/Screen.h"

/// The page of the settings that redeems gift codes.
class CustomerService : public DLayer, public LayoutOwner {
public:
    bool init() override;

private:
    void callBackSubmit();
    void submitCallBack(const Json::Value& request, const Json::Value& answer);

    Ref<DEditBox> m_input;

    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<DButton> m_pButtonSubmit{this, "m_pButtonSubmit"};
};
