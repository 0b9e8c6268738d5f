#pragma once

#include "model/ValueObjcet.h"

namespace activity {

/// One gift of the chain for staying online.
class OnlineAwardInfo : public ValueObjcet {
public:
    /// The gift's first row gives its place and time; each of its rows adds a reward.
    void load(const TableRow& row);
    void addReward(const TableRow& row);

    /// Its place in the chain, from 1.
    uint32_t getID() const { return m_id; }
    /// The seconds to wait after the gift before it.
    uint32_t getTime() const { return m_seconds; }
    /// drop::Drop.
    eng::Array* getDropList() const { return m_drops; }

private:
    uint32_t m_id = 0, m_seconds = 0;
    eng::Ref<eng::Array> m_drops = eng::Array::create();
};

}  // namespace activity
