/*
 * Switches between the main page and a match, making each page on its first use and keeping it
 * afterwards.
 */
#include "scenes/game/guildwar/GuildWar.h"

bool GuildWar::init() {
    if (!DLayer::init()) return false;
    nav(kGuildWarMain, nullptr);
    return true;
}

void GuildWar::onBackKey() {
    m_detail && m_detail->isVisible() ? nav(kGuildWarMain, nullptr) : BackKeyInterface::onBackKey();
}

template <class Page>
Page* GuildWar::made(Ref<Page>& page) {
    if (!page) {
        addChild(createOnce(page));
        page->setDelegate(this);
    }
    return page;
}

void GuildWar::nav(GuildWarPage page, Object* match) {
    if (page == kGuildWarMain) made(m_view);
    if (auto* info = eng::as<guildwar::MatchInfo>(match)) made(m_detail)->setInfo(info);
    // The page number doubles as the index here, so the list must keep the order of the enum.
    showOnly(NodeList{m_view, m_detail}, page);
}
