#pragma once

/// Hears that a jiwu piece has risen a level.
class JiwuEnhanceDelegate {
public:
    virtual ~JiwuEnhanceDelegate() = default;
    virtual void enhanceJiwuBack() = 0;
};
