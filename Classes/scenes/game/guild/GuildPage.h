#pragma once

#include <array>

#include "scenes/game/common/Screen.h"
#include "scenes/game/guild/GuildDelegates.h"

/// What the hall, the quiz and the trees show alike: the guild and the player's standing in it, its latest
/// news, and what a deed has brought both.
class GuildPage : public DLayer, public LayoutOwner {
protected:
    bool initWithLayout(const char* layout);

    /// The bar takes that many seconds.
    void updateHead(float barDuration = 0);
    void updateNotice();
    /// Shows the gains of the last answer and then calls back.
    void showGains(std::function<void()> done);

    /// When the player may fetch the next question of the quiz.
    static uint32_t nextQuestionTime();
    /// Asks for it once for each answer of the player, if it is due.
    static void askForQuestion();
    /// The time of the answer after which a page last did so. The hall forgets it whenever it opens; the
    /// other pages lie over the hall.
    static inline int64_t s_askedAfter = -1;
    void onExit() override;

private:
    std::array<Ref<RichLabelTTF>, 3> m_news;
    WeakRef<Node> m_gains;

    Member<Label> m_name{this, "guild_name"};
    Member<BitmapLabel> m_level{this, "guild_level"};
    Member<Label> m_position{this, "guild_position"};
    Member<BitmapLabel> m_exp{this, "guild_exp"};
    Member<DProgressBar> m_expBar{this, "guild_exp_bar"};
    Member<BitmapLabel> m_nextExp{this, "guild_next_exp"};
    Members<RichLabelTTF, 3> m_notices{this, "guild_notice_%d?", 0};
};
