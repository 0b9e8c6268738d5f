#pragma once

#include "scenes/game/guild/GuildPage.h"

/// The guild's quiz: a question with two answers. The right one raises the contribution and brings a reward.
class GuildQuestionView : public GuildPage {
public:
    bool init() override;
    void onEnter() override;
    void onExit() override;

    void setDelegate(GuildQuestionViewDelegate* delegate) { m_delegate = delegate; }

private:
    void updateView();
    void updateQuestion();
    void updateCountdown();
    void callBackAnswer(Object* sender);
    void onAnswer(const Json::Value& request, const Json::Value& answer);
    void showReward();
    void callBackCancel();

    WeakRef<GuildQuestionViewDelegate> m_delegate;
    /// The request whose rewards are still to be shown, or 0.
    int32_t m_pendingReward = 0;
    uint32_t m_nextTime = 0;

    Member<DButton> m_yes{this, "guild_yes"};
    Member<DButton> m_no{this, "guild_no"};
    Member<MenuItem> m_cancel{this, "guild_cancel"};
    Member<Label> m_question{this, "guild_question"};
    Member<BitmapLabel> m_time{this, "guild_time"};
    Members<Label, 2> m_answers{this, "guild_answer", 0};
};
