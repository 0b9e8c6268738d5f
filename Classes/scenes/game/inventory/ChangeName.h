#pragma once

#include <json/forwards.h>

#include "scenes/game/common/Screen.h"

/// Gives the player a new name for a rename item. Its opener adds it as a child, and it removes itself.
class ChangeName : public DLayer, public LayoutOwner, public DEditBoxDelegate {
public:
    bool init() override;
    void editBoxReturn(eng::EditBox* box) override;

private:
    bool loadUI();

    void randNameCallBack();
    void onRandomName(const Json::Value& request, const Json::Value& answer);
    void submitCallBack();
    void finishStep(const Json::Value& request, const Json::Value& answer);
    void cancelCallBack() { removeFromParent(); }

    Ref<DEditBox> m_name;

    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<DButton> m_pSubmitButton{this, "m_pSubmitButton"};
    Member<DButton> m_cancel{this, "m_cancel"};
    Callbacks m_callbacks{this, {{"randNameCallBack", &ChangeName::randNameCallBack}}};
};
