#pragma once

#include "components/DTabView.h"
#include "model/chat/ChatInfo.h"
#include "scenes/game/common/MyTextFieldTTF.h"
#include "scenes/game/common/Screen.h"

/// The three channels, a tab for each, and the field in which the player writes. While it is open it pulls
/// new messages; while it is closed the model only asks whether there are any.
class Chat : public DPopup, public LayoutOwner, public DEditBoxDelegate, public DTabViewDelegate {
public:
    using DPopup::init;
    bool init() override;
    void onEnter() override;
    void onExit() override;

    void SelectTabAtIndex(DTabView*, unsigned index) override;
    void editBoxTextChanged(eng::EditBox*, const std::string&) override { limitText(); }
    void editBoxEditingDidEnd(eng::EditBox*) override { limitText(); }
    void editBoxReturn(eng::EditBox*) override {}

private:
    void addTextField();
    void addTabs();
    void selectFirstTab();

    void startPulling();
    void worldGetSuc() { pullLater(chat::kChannelWorld); }
    void guildGetSuc() { pullLater(chat::kChannelGuild); }
    void kafuGetSuc() { pullLater(chat::kChannelKafu); }
    void pullLater(chat::ChatChannel channel);
    void updateGuildInfo();

    void limitText();
    void send();
    void clearText();
    void updataChatItem();

    Ref<MyTextFieldTTF> m_textField;
    Ref<DTabView> m_tabs;
    chat::ChatChannel m_channel = chat::kChannelWorld;
    bool m_isGuildPulled = false, m_wasGuildChosen = false;

    Member<Node> m_pTabContainer{this, "m_pTabContainer"};
    Member<Node> m_pPageContainer{this, "m_pPageContainer"};
    Member<Node> m_pMsgContainer{this, "m_pMsgContainer"};
    Member<Node> m_pChatItem{this, "m_pChatItem"};
    Member<BitmapLabel> m_pAmount{this, "m_pAmount"};
    Member<DButton> m_pDevelopButton{this, "m_pDevelopButton"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
};
