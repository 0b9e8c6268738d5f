#pragma once

#include <string>
#include <string_view>

#include "scene/Node.h"

/// One column of a counter: a strip of digits, 0 at its top, rolls behind a window one digit high and stops
/// at the wanted one.
class DNumberBandit : public eng::Node {
public:
    /// The column turns `extraRolls` times before it stops.
    static DNumberBandit* create(unsigned extraRolls, float digitHeight, std::string_view stripFile);
    bool init() override;
    bool init(unsigned extraRolls, float digitHeight, std::string_view stripFile);

    /// How many digits there are on the strip.
    unsigned getTextCount() const { return m_textCount; }
    void setTextCount(unsigned count) { m_textCount = count; }

    /// Shows the digit at once.
    void setToTarget(uint8_t digit);
    void start(float delay, uint8_t digit);
    /// How long the last roll takes, without its delay.
    float getDur() const { return m_duration; }

    void onEnter() override;

private:
    /// Puts so many strips under each other, the uppermost one at that height.
    void placeStrips(unsigned count, float height);
    void onStopped() { setToTarget(m_digit); }

    unsigned m_textCount = 10;
    unsigned m_extraRolls = 0;
    float m_digitHeight = 0;
    std::string m_stripFile;
    uint8_t m_digit = 0;
    float m_duration = 0;
    eng::Ref<eng::Node> m_strips = eng::Node::create();
};
