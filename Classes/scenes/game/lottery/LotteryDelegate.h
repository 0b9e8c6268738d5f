// How the views of a card draw talk to whoever offers it.
#pragma once

#include <cstdint>

class DLayer;
class DPopup;
namespace card {
enum class CardType;
}

/// Hears from the results of its draws.
class LotteryDelegate {
public:
    virtual ~LotteryDelegate() = default;
    /// Whose voice is heard once the draw's animation has ended; 0 for nobody's.
    virtual uint32_t getCurWarriorId() const { return m_curWarriorId; }
    virtual void setCurWarriorId(uint32_t warriorId) { m_curWarriorId = warriorId; }
    /// Another draw of that kind, in place of the result.
    virtual void onceMore(DPopup* result, card::CardType type) = 0;
    /// The player has closed the result.
    virtual void onClose() {}
    virtual void playHeroSound(uint32_t warriorId) = 0;

private:
    uint32_t m_curWarriorId = 0;
};

/// Hears from the animation of its draw.
class LotteryAnimationDelegate {
public:
    virtual ~LotteryAnimationDelegate() = default;
    virtual void animationEnded(card::CardType type) = 0;
    virtual void doCancel(card::CardType type) = 0;
    /// The player starts the draw.
    virtual void doConfirm(card::CardType type) = 0;
};

/// Has a place above the draws for what their points are exchanged for.
class SoulExchangeDelegate {
public:
    virtual ~SoulExchangeDelegate() = default;
    virtual void addHead(DLayer* panel) = 0;
};
