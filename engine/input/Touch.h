#pragma once

#include "core/Geometry.h"
#include "core/Ref.h"

namespace eng {

/// What a touch call belongs to; null for touches that code makes.
class Event : public Object {};

/// One finger on the screen. It is moved in window coordinates and read in world points.
class Touch : public Object {
public:
    static Touch* create(int id, Point window);

    int getID() const { return m_id; }
    Point getLocation() const;
    Point getPreviousLocation() const;
    Point getStartLocation() const;
    Point getDelta() const { return getLocation() - getPreviousLocation(); }
    Point getWindowLocation() const { return m_now; }

    /// The first call also sets where the touch began.
    void setWindowLocation(int id, Point window);

private:
    int m_id = 0;
    bool m_begun = false;
    Point m_start, m_previous, m_now;
};

/// Receives touches one at a time. Only a touch that `onTouchBegan` claims comes back in the other calls.
class TouchDelegate {
public:
    virtual ~TouchDelegate() = default;
    virtual bool onTouchBegan(Touch*, Event*) { return false; }
    virtual void onTouchMoved(Touch*, Event*) {}
    virtual void onTouchEnded(Touch*, Event*) {}
    virtual void onTouchCancelled(Touch*, Event*) {}
};

}  // namespace eng
