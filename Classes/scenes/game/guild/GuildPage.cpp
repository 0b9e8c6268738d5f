/*
 * Supplies what several guild pages share: the head with level and progress, three news lines, the
 * animation of gains and the timing of quiz questions. A derived page calls initWithLayout first,
 * since that creates the lines updateNotice fills, and then refreshes head and news as the model
 * changes. s_askedAfter is static, so the pages together ask only once after each answer.
 */
#include "scenes/game/guild/GuildPage.h"

#include "model/ConfigModel.h"
#include "model/guild/GuildModel.h"
#include "network/HttpClient.h"
#include "scenes/game/guild/GuildHead.h"

using namespace guild;

namespace {

/// In the place of one that the layout has, which only marks it.
RichLabelTTF* addNewsLine(RichLabelTTF* mark) {
    auto line = RichLabelTTF::create(" ", "Arial", 18);
    line->setAnchorPoint({0, 0.5});
    // Position, parent and depth are taken from the mark while it is still in the tree; it can be
    // removed only after that.
    line->setPosition(mark->getPosition());
    mark->getParent()->addChild(line, mark->getZOrder());
    mark->removeFromParent();
    return line;
}

}  // namespace

bool GuildPage::initWithLayout(const char* layout) {
    if (!DLayer::init() || !addLayout(this, layout, {loaderOf<GuildHead>("GuildHead")})) return false;
    m_expBar->setPercent(0, 0);
    // A line whose mark the layout lacks stays null.
    for (size_t i = 0; i < m_news.size(); i++)
        if (m_notices[i]) m_news[i] = addNewsLine(m_notices[i]);
    return true;
}

/// What flies over the page goes with it.
void GuildPage::onExit() {
    stopWaiting(this);
    // The animation is removed when it ends, so the weak reference may be empty by now.
    if (m_gains) m_gains->removeFromParent();
    DLayer::onExit();
}

void GuildPage::updateHead(float barDuration) {
    const GuildInfo* guild = guilds()->getGuildInfo();
    // A next value of 0 means there is no further goal: the bar is full and the label reads
    // "--/--". With 30 reached of 120 the bar stands at 0.25.
    const uint32_t next = guild->getContributionNext(), reached = guild->getContributionLevel();
    m_name->setString(guild->getName());
    m_level->setString(std::to_string(guild->getLevel()));
    m_nextExp->setString(next ? eng::format("%d/%d", reached, next) : "--/--");
    m_expBar->setPercent(next ? float(reached) / float(next) : 1, barDuration);
    m_exp->setString(std::to_string(guilds()->getSelfInfo()->getNextExp()));
    m_position->setString(guilds()->getSelfInfo()->getKnighthoodName());
}

/// The newest of three notices is the lowest.
void GuildPage::updateNotice() {
    const eng::Array* notices = guilds()->getGuildNoticeByType(GuildNoticeTypeNone);
    const size_t count = notices ? std::min(notices->count(), m_news.size()) : 0;
    // The first entries are taken in reverse. Of five notices, entries 2, 1 and 0 fill the three
    // lines; of two, entries 1 and 0 fill the first two and the last is blank.
    for (size_t i = 0; i < m_news.size(); i++)
        setLabel(m_news[i], i < count ? notices->at<GuildNotice>(count - 1 - i)->getMarquee() : "");
}

void GuildPage::showGains(std::function<void()> done) {
    sp::Armature* gains = GuildExpEffect::getArmature(guilds()->getGuildInfo()->getContributionAdded(),
                                                      guilds()->getSelfInfo()->getContributionAdded());
    m_gains = gains;
    playAndRemove(this, gains, std::move(done));
}

// --- the quiz's clock ---

uint32_t GuildPage::nextQuestionTime() {
    return guilds()->getSelfInfo()->getLastAnswer() + configUnsigned("GUILD_QUESTION_INTERVAL");
}

void GuildPage::askForQuestion() {
    const uint32_t answered = guilds()->getSelfInfo()->getLastAnswer();
    // An answer dated later than the server's time also counts as not yet due.
    if (answered > serverTime() || secondsUntil(nextQuestionTime())) return;
    // The exchange stores the answer's time and yields the previous one. A second call after the
    // same answer finds them equal and sends nothing; the initial -1 differs from any unsigned
    // time.
    if (std::exchange(s_askedAfter, answered) != answered) gameServer()->guildGet();
}
