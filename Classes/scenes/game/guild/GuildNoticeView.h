/*
 * Declares a popup with one text field, a button that sends it and two that close it. The popup is
 * its field's delegate, so the end of an edit arrives in editBoxReturn and the server's answer in
 * sendCallBack.
 */
#pragma once

#include <json/forwards.h>

#include "scenes/game/common/MyTextFieldTTF.h"
#include "scenes/game/common/Screen.h"

/// Where the leader or an assistant writes the guild's announcement.
class GuildNoticeView : public DPopup, public LayoutOwner, public eng::EditBoxDelegate {
public:
    bool init() override;
    void onEnter() override;
    void editBoxReturn(eng::EditBox* box) override;

private:
    void callBackEnter();
    // References do not need the complete Json::Value, so the forward declaration suffices in this
    // header.
    void sendCallBack(const Json::Value& request, const Json::Value& answer);

    Ref<MyTextFieldTTF> m_input;

    Member<DButton> m_enter{this, "guild_edit_enter"};
    Member<DButton> m_cancel{this, "guild_edit_cancel"};
    Member<DButton> m_close{this, "guild_edit_close"};
    Member<Node> m_pContainer{this, "m_pContainer"};
};
