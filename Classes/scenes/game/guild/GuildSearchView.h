/*
 * Declares the dialog that collects a guild's name, and the delegate that acts on it.
 */
#pragma once

#include <string_view>

#include "scenes/game/common/Screen.h"

class GuildSearchViewDelegate {
public:
    virtual ~GuildSearchViewDelegate() = default;
    // The view is good for the length of the call; a receiver that needs the name later, as for a
    // server's answer, must copy it.
    virtual void searchGuildWithName(std::string_view name) = 0;
    virtual void closeGuildSearchView() = 0;
};

/// Asks for the name of a guild to search for.
class GuildSearchView : public DLayer, public LayoutOwner, public eng::EditBoxDelegate {
public:
    bool init() override;
    void setDelegate(GuildSearchViewDelegate* delegate) { m_delegate = delegate; }
    void editBoxReturn(eng::EditBox* box) override;

private:
    void callBackSearch();
    void callBackClose();

    // May become empty while the dialog lives, so it is tested before each call.
    WeakRef<GuildSearchViewDelegate> m_delegate;
    Ref<DEditBox> m_name;

    Member<MenuItem> m_close{this, "guild_close"};
    Member<DButton> m_cancel{this, "guild_cancel"};
    Member<DButton> m_enter{this, "guild_enter"};
    Member<Node> m_pContainer{this, "m_pContainer"};
};
