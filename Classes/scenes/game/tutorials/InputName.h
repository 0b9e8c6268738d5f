/*
 * Declares a tutorial step whose end carries a text: it replaces the plain report of a finished
 * step with one that sends the content of the name box.
 */
#pragma once

#include <json/forwards.h>

#include "scenes/game/tutorials/StepEnForce.h"

/// Asks for the player's name, and suggests one.
class InputName : public StepEnForce, public eng::EditBoxDelegate {
public:
    void editBoxReturn(eng::EditBox* box) override;

private:
    void loadUI() override;
    // A saved sub-step never lets the player pass this step unasked.
    bool checkWhetherNeedSkipKeyStep() const override { return false; }
    void reportFinished() override;
    void submitCallBack() { finishStep(); }
    void onSubmitCallBack(const Json::Value&, const Json::Value&);
    void randNameCallBack();
    void onRandName(const Json::Value&, const Json::Value& answer);

    Ref<eng::EditBox> m_nameBox;

    Member<DButton> m_pSubmitButton{this, "m_pSubmitButton"};
    Member<Node> m_pContainer{this, "m_pContainer"};
    Callbacks m_callbacks{this, {{"randNameCallBack", &InputName::randNameCallBack}}};
};
