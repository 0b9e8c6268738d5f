/*
 * Lets the player type a name or take one that the server suggests. Each loading of the layout
 * asks for a suggestion. Submitting sends the name with the step's id, and the move to the next
 * step comes through the "step complete" notice of the step's record, not through the answer
 * callback here.
 */
#include "scenes/game/tutorials/InputName.h"

#include "managers/PlatformManager.h"
#include "network/HttpClient.h"
#include "utils/Json.h"

namespace {

// The box takes up to 50 while the player types; editBoxReturn then cuts the text with the limit
// of 10.
constexpr int kLongestInput = 50, kLongestName = 10;

}  // namespace

void InputName::loadUI() {
    addLayout(this, "SN_ui/ccb/sn_xinshou/sn_xinshou_nicheng");
    m_nameBox = addEditBox(
        m_pContainer, this,
        {.placeholder = tr("Username"), .placeholderColor = {255, 255, 255}, .maxLength = kLongestInput});
    whenTapped(m_pSubmitButton, this, &InputName::submitCallBack);
    randNameCallBack();
    setContentId(int(m_subStep));
}

void InputName::randNameCallBack() {
    gameServer()->randUserName({this, &InputName::onRandName});
}

void InputName::onRandName(const Json::Value&, const Json::Value& answer) {
    if (succeeded(answer)) m_nameBox->setText(JsonView(answer)["data"]["name"].text());
}

void InputName::editBoxReturn(eng::EditBox* box) {
    box->setText(std::string(eng::cutCharacters(box->getText(), kLongestName)));
}

void InputName::reportFinished() {
    if (!m_nameBox || m_nameBox->getText().empty()) return tip("UsernameCantBlank");
    gameServer()->finishRookie(m_info->getID(), m_nameBox->getText(), {this, &InputName::onSubmitCallBack});
}

void InputName::onSubmitCallBack(const Json::Value&, const Json::Value&) {
    constexpr int kSceneNaming = 3;
    publisher()->collectUserInfo(kSceneNaming);
}
