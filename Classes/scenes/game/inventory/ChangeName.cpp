/*
 * Lets the player type a name or take one the server suggests, and spends the rename item on it.
 * The screen goes away only on success or cancel.
 */
#include "scenes/game/inventory/ChangeName.h"

#include "model/ConfigModel.h"
#include "network/HttpClient.h"
#include "utils/Json.h"

namespace {
/// In characters. It holds for what the player types, not for the server's suggestions.
constexpr size_t kLongestName = 10;
}  // namespace

bool ChangeName::init() {
    if (!DLayer::init() || !loadUI()) return false;
    // Asks for a first suggestion at once. It has to follow loadUI, as the answer is written into
    // the edit box.
    randNameCallBack();
    return true;
}

bool ChangeName::loadUI() {
    if (!addLayout(this, "SN_ui/ccb/sn_wanjiaxinxi/gaiming")) return false;
    m_name = addEditBox(m_pContainer, this,
                        {.placeholder = tr("Username"), .placeholderColor = {0, 0, 0}, .maxLength = 50});
    whenTapped(m_pSubmitButton, this, &ChangeName::submitCallBack);
    whenTapped(m_cancel, this, &ChangeName::cancelCallBack);
    return true;
}

void ChangeName::editBoxReturn(eng::EditBox* box) {
    // Cuts what was typed once editing ends: of 14 characters the first ten stay.
    box->setText(std::string(eng::cutCharacters(box->getText(), kLongestName)));
}

void ChangeName::randNameCallBack() {
    gameServer()->randUserName({this, &ChangeName::onRandomName});
}

void ChangeName::onRandomName(const Json::Value&, const Json::Value& answer) {
    // A failed request leaves the text in the box alone.
    if (succeeded(answer)) m_name->setText(JsonView(answer)["data"]["name"].text());
}

void ChangeName::submitCallBack() {
    const std::string& name = m_name->getText();
    // An empty name is refused here, before any request is sent.
    if (name.empty()) return tip("UsernameCantBlank");
    gameServer()->useItem(configUnsigned("ITEM_CHANGE_NAME"), name.c_str(), {this, &ChangeName::finishStep});
}

void ChangeName::finishStep(const Json::Value&, const Json::Value& answer) {
    if (succeeded(answer)) removeFromParent();
}
