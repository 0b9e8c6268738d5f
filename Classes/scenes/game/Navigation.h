#pragma once

#include "model/navigation/NavigationNode.h"
#include "scenes/game/NavigationDelegate.h"
#include "scenes/game/common/Screen.h"

/// A bar with a button for each unlocked feature of the current one's group. Scripts put it on their screens.
class Navigation : public DLayer, public LayoutOwner {
public:
    bool init() override;
    /// It follows the locks only while it is visible.
    void setVisible(bool visible) override;

    virtual NavigationDelegate* getDelegate() const { return m_delegate; }
    virtual void setDelegate(NavigationDelegate* delegate) { m_delegate = delegate; }
    void setNavigateDisplay(navigation::NavigationType feature);
    void updateNav();

private:
    MenuItem* createButton(const navigation::NavigationNode* feature);
    /// Points at the button for changing the line-up, if there is one, while places are free.
    void placeHint(Node* button);
    void menuCallBack(Object* sender);

    WeakRef<NavigationDelegate> m_delegate;
    navigation::NavigationType m_feature = navigation::kNavNIL;
    Ref<sp::Armature> m_hint;

    Member<Node> m_pContainer{this, "m_pContainer"};
    Callbacks m_callbacks{this, {{"menuCallBack", &Navigation::menuCallBack}}};
};
