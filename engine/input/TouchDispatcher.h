#pragma once

#include <map>
#include <memory>
#include <vector>

#include "input/Touch.h"

namespace eng {

/// Hands each touch to the registered delegates, lower priorities first and, among equals, the one registered
/// last first. Delegates may come and go while a touch is handed round; whoever is called is held meanwhile.
class TouchDispatcher {
public:
    /// A swallowing delegate keeps the touches it claims from those behind it.
    void add(TouchDelegate* delegate, int priority, bool swallows);
    void remove(TouchDelegate* delegate);
    /// Takes out a delegate that lives on: its touches are cancelled.
    void switchOff(TouchDelegate* delegate);
    void setPriority(TouchDelegate* delegate, int priority);
    bool isEnabled() const { return m_enabled; }
    void setEnabled(bool enabled) { m_enabled = enabled; }

    // What the platform reports, in window coordinates.
    void touchBegan(int id, Point window);
    void touchMoved(int id, Point window);
    void touchEnded(int id, Point window);
    void touchCancelled(int id, Point window);

private:
    struct Entry {
        TouchDelegate* delegate;
        WeakRef<Object> object;
        int priority;
        bool swallows;
        bool removed = false;
        bool switchedOff = false;
    };
    struct ActiveTouch {
        Ref<Touch> touch;
        std::vector<std::shared_ptr<Entry>> claimers;
    };
    using Call = void (TouchDelegate::*)(Touch*, Event*);
    void insert(std::shared_ptr<Entry> entry);
    void tell(ActiveTouch& active, Call call);
    void finish(int id, Point window, Call call);

    std::vector<std::shared_ptr<Entry>> m_entries;
    /// Shared with the calls that are under way.
    std::map<int, std::shared_ptr<ActiveTouch>> m_touches;
    bool m_enabled = true;
};

}  // namespace eng
