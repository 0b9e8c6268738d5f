#pragma once

/// For a feature's root view that has its own use for the back key, such as closing an inner page first. It
/// hears the key when no box or popup is open.
class BackKeyInterface {
public:
    virtual ~BackKeyInterface() = default;
    /// Goes home unless overridden.
    virtual void onBackKey();
};
