#pragma once

#include "scenes/game/common/Screen.h"
#include "scenes/game/guild/GuildDelegates.h"

/// What a player without a guild sees.
class GuildNoneView : public DLayer, public LayoutOwner {
public:
    bool init() override;
    /// Its buttons call the delegate.
    void setDelegate(GuildNoneViewDelegate* delegate);

private:
    Member<DButton> m_join{this, "guild_join1"};
    Member<DButton> m_create{this, "guild_create1"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
};
