// Nothing here shows this; it stays for the phone.
#pragma once

#include "components/WebView.h"
#include "scenes/game/common/Screen.h"

/// Shows the platform's maintenance page in a web view, from when it is put on a scene until it is closed.
class SystemMaintain : public eng::Layer, public LayoutOwner {
public:
    static SystemMaintain* sharedSystemMaintain();
    static void purgeSystemMaintain();
    ~SystemMaintain() override { m_webView->removeWebView(); }

    bool init() override;
    void onEnter() override;
    void close();

private:
    Ref<WebView> m_webView = eng::create<WebView>();

    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
};
