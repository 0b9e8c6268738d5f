#pragma once

#include <vector>

#include "core/Ref.h"

namespace eng {

/// Hears the device's back and menu keys.
class KeyDelegate {
public:
    virtual ~KeyDelegate() = default;
    virtual void keyBackClicked() {}
    virtual void keyMenuClicked() {}
};

/// Hands the keys to every registered delegate; nobody claims them. Delegates are kept alive until removed.
class KeyDispatcher {
public:
    void add(KeyDelegate* delegate);
    void remove(KeyDelegate* delegate);
    void backClicked() { tell(&KeyDelegate::keyBackClicked); }
    void menuClicked() { tell(&KeyDelegate::keyMenuClicked); }

private:
    struct Entry {
        KeyDelegate* delegate;
        Ref<Object> object;
    };
    void tell(void (KeyDelegate::*call)());
    bool has(KeyDelegate* delegate) const;
    std::vector<Entry> m_entries;
};

}  // namespace eng
