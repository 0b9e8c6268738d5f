#pragma once

#include "model/Model.h"

/// What refining, rebirth and inheritance cost and give back.
class BurnModel : public Model {
public:
    void reset() override {
        m_coinShowNum = m_itemShowNum = 0;
        Model::reset();
    }

    // What the latest sale has brought, for the smelting screen.
    uint32_t getCoinShowNum() const { return m_coinShowNum; }
    void setCoinShowNum(uint32_t coins) { m_coinShowNum = coins; }
    uint32_t getItemShowNum() const { return m_itemShowNum; }
    void setItemShowNum(uint32_t items) { m_itemShowNum = items; }

private:
    uint32_t m_coinShowNum = 0, m_itemShowNum = 0;
};
