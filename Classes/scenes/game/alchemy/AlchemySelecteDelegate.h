#pragma once

namespace alchemy {
class AlchemyCurInfo;
}

/// Gets the pill that was picked for a slot, or null.
class AlchemySelecteDelegate {
public:
    virtual ~AlchemySelecteDelegate() = default;
    virtual void selectedAlchemy(alchemy::AlchemyCurInfo* pill) = 0;
};
