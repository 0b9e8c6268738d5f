#pragma once

#include "scenes/game/BackKeyInterface.h"
#include "scenes/game/guildwar/GuildWarDetail.h"
#include "scenes/game/guildwar/GuildWarView.h"

/// The weekly war of the sixteen best guilds: its main page, and a match in detail. Both are kept as the
/// player has left them.
class GuildWar : public DLayer, public GuildWarDelegate, public BackKeyInterface {
public:
    bool init() override;
    /// From a match to the main page.
    void onBackKey() override;
    void nav(GuildWarPage page, Object* match) override;

private:
    template <class Page>
    Page* made(Ref<Page>& page);

    Ref<GuildWarView> m_view;
    Ref<GuildWarDetail> m_detail;
};
