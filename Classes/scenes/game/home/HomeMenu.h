#pragma once

#include <vector>

#include "model/navigation/NavigationNode.h"
#include "scenes/game/NavigationDelegate.h"
#include "scenes/game/common/Screen.h"

/// A group of features on the hub: a button that opens a ring with the first four of them.
class HomeMenu : public Menu {
public:
    /// Null without a group.
    static HomeMenu* create(navigation::NavigationNode* group) {
        return eng::create<HomeMenu>([&](HomeMenu* menu) { return menu->init(group); });
    }

    virtual NavigationDelegate* getDelegate() const { return m_delegate; }
    virtual void setDelegate(NavigationDelegate* delegate) { m_delegate = delegate; }
    /// Gets the menu whenever it opens, closes or is rebuilt.
    void setToggleCallBack(eng::SenderCallback callback) { m_toggled = std::move(callback); }

    /// Builds the buttons anew; an open ring stays open.
    void updateNavNodes();
    void hide();

    void onEnter() override;
    bool onTouchBegan(eng::Touch* touch, eng::Event* event) override;

private:
    struct Feature {
        Ref<MenuItem> item;
        /// Those of the item's normal look.
        Ref<Sprite> icon, name;
    };

    using Menu::init;
    bool init(navigation::NavigationNode* group);
    void addGroupButton();
    void addFeature(const navigation::NavigationNode* node);
    void updateView(bool animated);
    void springOpen();
    void toggleMenu();
    void menuCallBack(Object* sender);

    WeakRef<NavigationDelegate> m_delegate;
    Ref<navigation::NavigationNode> m_group;
    eng::SenderCallback m_toggled;
    Ref<Node> m_ring;
    std::vector<Feature> m_features;
    bool m_opened = false;
};
