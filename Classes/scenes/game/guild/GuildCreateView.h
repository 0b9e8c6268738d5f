#pragma once

#include "scenes/game/common/Screen.h"
#include "scenes/game/guild/GuildDelegates.h"

/// Asks for the name of a new guild. What was typed stays until it is used.
class GuildCreateView : public DLayer, public LayoutOwner, public eng::EditBoxDelegate {
public:
    bool init() override;
    void setDelegate(GuildCreateViewDelegate* delegate) { m_delegate = delegate; }
    void editBoxReturn(eng::EditBox* box) override;

private:
    void callBackCreate();
    void callBackClose();

    WeakRef<GuildCreateViewDelegate> m_delegate;
    Ref<DEditBox> m_name;

    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Member<DButton> m_create{this, "guild_create"};
    /// Layouts may have a second one, which is not used.
    Member<DButton> m_create2{this, "guild_create2?"};
    Member<Node> m_pContainer{this, "m_pContainer"};
};
