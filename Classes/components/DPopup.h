#pragma once

#include "components/DQueueLayer.h"
#include "graphics/ColorLayer.h"
#include "ui/MenuItem.h"

class DPopup;

/// The owner of popups hears what becomes of them.
class DPopupDelegate {
public:
    virtual void onPopupClose(DPopup* popup) = 0;
    virtual void onPopupOpen(DPopup*) {}
    /// The back key was pressed while the popup was on top. Unless overridden, the popup closes.
    virtual void onPopupBack(DPopup* popup);
};

/// A window over a dimmed screen. Its children go into a content node of the design's size, which stands on
/// the screen's lower edge when the popup's layer stands in the middle.
class DPopup : public eng::Layer {
public:
    bool init() override { return init(false); }
    /// `DPopup::init(kAnimated)`: the content springs up each time the popup enters the scene.
    static constexpr bool kAnimated = true;
    virtual bool init(bool animate);

    virtual DPopupDelegate* getPopupDelegate() const { return m_delegate; }
    virtual void setPopupDelegate(DPopupDelegate* delegate) { m_delegate = delegate; }
    virtual bool getBackKeyEnabled() const { return m_backKeyEnabled; }
    virtual void setBackKeyEnabled(bool enabled) { m_backKeyEnabled = enabled; }

    /// Waiting popups with lower numbers are shown first.
    virtual int getPriority() const { return 0; }
    bool isOpening() const { return getParent() != nullptr; }
    /// A popup that still waits for its turn leaves the queue, here and when it is removed.
    virtual void closePopup();
    /// The same as a menu callback.
    void doClosePopup(eng::Object*) { closePopup(); }
    virtual void onBackKey();
    virtual void showAnimate();
    /// Adds a text button that closes the popup.
    virtual void createCloseMenu();
    /// For a popup that belongs in the middle of the screen, or lies over another one.
    void standWithParent() { setPositionY(0); }
    /// Of the dimming.
    void setOpacity(uint8_t opacity) { m_dim->setOpacity(opacity); }

    using Layer::addChild;
    void addChild(eng::Node* child) override;
    void addChild(eng::Node* child, int zOrder, int tag) override;
    void removeAllChildrenWithCleanup(bool cleanup) override;
    void removeFromParentAndCleanup(bool cleanup) override;
    void onEnter() override;

private:
    friend class DPopupLayer;
    eng::WeakRef<DQueueLayer> m_queue;
    eng::WeakRef<DPopupDelegate> m_delegate;
    bool m_backKeyEnabled = true;
    eng::Ref<eng::MenuItem> m_closeItem;
    eng::Ref<eng::ColorLayer> m_dim;
    eng::Ref<eng::Node> m_content;
    bool m_animate = false;
};

/// Shows popups one after another, by priority and then in the order in which they were opened.
class DPopupLayer : public DQueueLayer {
public:
    virtual void openPopup(DPopup* popup);
    /// The popup that the player sees, or null.
    DPopup* getPopingUp() const;

    using DQueueLayer::addChild;
    void addChild(eng::Node* child, int zOrder, int tag) override;
    void setVisible(bool visible) override;
    void onEnter() override;
};
