#pragma once

#include "scenes/game/common/MyTextFieldTTF.h"
#include "scenes/game/common/Screen.h"

class GuildMessageViewDelegate {
public:
    virtual ~GuildMessageViewDelegate() = default;
    virtual void willSendMessage(std::string_view text) = 0;
    virtual void willCloseMessage() = 0;
};

/// Where the player writes to another member of his guild. What was typed stays.
class GuildMessageView : public DPopup, public LayoutOwner, public eng::EditBoxDelegate {
public:
    bool init() override;
    void setDelegate(GuildMessageViewDelegate* delegate) { m_delegate = delegate; }
    void editBoxReturn(eng::EditBox* box) override;

private:
    void callBackEnter();
    void callBackClose();

    WeakRef<GuildMessageViewDelegate> m_delegate;
    Ref<MyTextFieldTTF> m_input;

    Member<DButton> m_enter{this, "guild_edit_enter"};
    Member<DButton> m_cancel{this, "guild_edit_cancel"};
    Member<MenuItem> m_close{this, "guild_edit_close"};
    Member<Node> m_pContainer{this, "m_pContainer"};
    /// The layout may also serve the guild's announcement.
    Member<Node> m_announcement{this, "guild_announcement?"};
};
