/*
 * Runs the quiz: it shows the question, sends the chosen answer and counts down to the next
 * question. A right answer plays the gains, then shows the reward and refreshes the page; a wrong
 * one gives a tip and closes it. m_pendingReward holds the request's id from the answer until the
 * reward is shown or handed to the delegate, and each taker resets it to 0, so no reward appears
 * twice.
 */
#include "scenes/game/guild/GuildQuestionView.h"

#include "managers/GamePosts.h"
#include "model/ConfigModel.h"
#include "model/guild/GuildModel.h"
#include "network/HttpClient.h"

using namespace guild;

namespace {

enum Answer : int { kFirstAnswer = 1, kSecondAnswer = 2 };
enum Result : int { kRight = 1, kWrong = 2 };

}  // namespace

bool GuildQuestionView::init() {
    if (!initWithLayout("SN_ui/ccb/sn_banghui/sn_banghui_dati")) return false;
    // m_yes stands for the second answer and m_no for the first. The number travels as the
    // button's tag, which callBackAnswer reads.
    whenTapped(m_yes, this, &GuildQuestionView::callBackAnswer, kSecondAnswer);
    whenTapped(m_no, this, &GuildQuestionView::callBackAnswer, kFirstAnswer);
    whenTapped(m_cancel, this, &GuildQuestionView::callBackCancel);
    return true;
}

void GuildQuestionView::onEnter() {
    GuildPage::onEnter();
    guilds()->observeOnScene(this, &GuildQuestionView::updateView, "guild get");
    guilds()->observeOnScene(this, &GuildQuestionView::updateNotice, "guild get notice");
    guilds()->syncFromServer();
    // Has the answers' own notices fetched, to which a right answer adds its own.
    guilds()->getGuildNoticeByType(GuildNoticeTypeAnswer);
}

/// However the page closes, the player sees what he has won.
void GuildQuestionView::onExit() {
    // This matters when the page is left while the gains still play. After callBackCancel has
    // handed the id over it does nothing.
    showReward();
    GuildPage::onExit();
}

void GuildQuestionView::updateView() {
    updateHead();
    updateQuestion();
}

void GuildQuestionView::updateQuestion() {
    // A question id of 0 means that none is open; the texts are then blank and both buttons
    // disabled.
    const bool isAsked = guilds()->getSelfInfo()->getQuestionID();
    const GuildQuestion* question = isAsked ? guilds()->getGuildQuestion() : nullptr;
    setLabel(m_question, question ? question->questionStr : "");
    setLabel(m_answers[0], question ? question->answer1Str : "");
    setLabel(m_answers[1], question ? question->answer2Str : "");
    enableIf(m_yes, question);
    enableIf(m_no, question);
    updateCountdown();
}

/// To the next question, which is fetched when its time comes. While that brings none, a new round begins.
void GuildQuestionView::updateCountdown() {
    askForQuestion();
    const uint32_t now = serverTime(), interval = configUnsigned("GUILD_QUESTION_INTERVAL");
    const uint32_t next = nextQuestionTime();
    // The computed time counts only if it lies ahead by at most one interval. With an interval of
    // 300 at time 1000, 1200 is taken. If it is 900 and the running countdown has ended, a new one
    // goes to 1300; one still running is kept.
    if (next > now && next <= now + interval)
        m_nextTime = next;
    else if (m_nextTime <= now)
        m_nextTime = now + interval;
    showIf(m_time, true);
    // At zero the countdown calls this method again, and that is how the next question gets
    // requested.
    showCountdown(m_time, m_nextTime, [this] { updateCountdown(); });
}

void GuildQuestionView::callBackAnswer(Object* sender) {
    if (guilds()->getSelfInfo()->getQuestionID())
        gameServer()->guildQues(unsigned(tagOf(sender)), {this, &GuildQuestionView::onAnswer});
}

void GuildQuestionView::onAnswer(const Json::Value& request, const Json::Value& answer) {
    if (!succeeded(answer) || !isRunning()) return;
    const int result = JsonView(answer)["data"]["res"];
    if (result == kRight) {
        // The id is stored before the animation starts, so that onExit finds it if the page closes
        // meanwhile.
        m_pendingReward = JsonView(request)["uuid"];
        showGains([this] {
            showReward();
            updateView();
        });
    } else if (result == kWrong) {
        tip("GuildWrongAnswer");
        updateView();
        callBackCancel();
    }
}

void GuildQuestionView::showReward() {
    if (const int32_t request = std::exchange(m_pendingReward, 0)) showDrops(request);
}

void GuildQuestionView::callBackCancel() {
    // The exchange runs only if there is a delegate; without one the id stays for onExit to show.
    if (m_delegate) m_delegate->willCloseQuestionView(unsigned(std::exchange(m_pendingReward, 0)));
}
