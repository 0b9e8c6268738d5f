#pragma once

#include "scenes/game/guildboss/GuildBossViewDelegate.h"

/// A popup over the pages of the guild's boss.
class GuildBossPopup : public DPopup, public LayoutOwner {
public:
    /// Observe first: what is known already is announced at once.
    void onEnter() override;
    void setDelegate(GuildBossViewDelegate* delegate) { m_delegate = delegate; }

protected:
    GuildBossViewDelegate* getDelegate() const { return m_delegate; }
    /// Asks for what the popup shows: when it opens, and when another phase begins meanwhile.
    virtual void sync() {}
    /// The root goes on with that.
    void closeFor(GuildBossNav target);

private:
    WeakRef<GuildBossViewDelegate> m_delegate;
};
