#pragma once

#include "scenes/game/common/Screen.h"

/// Two lists of the guild behind a blue and a green tab; `pages` is where they lie in the host.
inline void addGuildTabs(Node* host, const eng::Rect& pages, float margin, const Tab& blue,
                         const Tab& green) {
    auto tabs = DTabView::create(pages, margin);
    tabs->addTab(blue.page, "", "SN_ui/all/all_btn_fenye_lan_up.png", "SN_ui/all/all_btn_fenye_lan.png", "",
                 blue.titlePicture);
    tabs->addTab(green.page, "", "SN_ui/all/all_btn_fenye_lv_up.png", "SN_ui/all/all_btn_fenye_lv.png", "",
                 green.titlePicture);
    if (host) host->addChild(tabs);
}
