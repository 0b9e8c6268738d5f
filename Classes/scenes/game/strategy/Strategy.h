#pragma once

#include "components/WebView.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/settings/GiftCodeField.h"

/// The publisher's guide, which the application shows over the game.
class StrategyView : public DLayer {
public:
    void onEnter() override;
    void onExit() override;
    /// The page covers that node.
    void setContainer(Node* container) { m_container = container; }

private:
    Ref<Node> m_container;
    Ref<WebView> m_page = eng::create<WebView>();
};

/// Redeems gift codes.
class StrategyExchange : public DLayer, public LayoutOwner {
public:
    bool init() override;

private:
    Ref<GiftCodeField> m_field;

    Member<DButton> m_pSubmitButton{this, "m_pSubmitButton"};
    Member<Node> m_pContainer{this, "m_pContainer"};
};

/// Help for players: the guide, gift codes, and the way home as its third tab.
class Strategy : public DLayer, public LayoutOwner {
public:
    bool init() override;
    void onEnter() override;
    void onExit() override;

private:
    void navCallBack(Object* sender);
    void showStrategyView();
    void showStrategyExchange();

    Ref<StrategyView> m_guide;
    Ref<StrategyExchange> m_exchange;
    Ref<MenuItem> m_selected;

    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<Node> m_pWebContainer{this, "m_pWebContainer"};
    Member<Menu> m_pMenu{this, "m_pMenu"};
    Callbacks m_callbacks{this, {{"navCallBack", &Strategy::navCallBack}}};
};
