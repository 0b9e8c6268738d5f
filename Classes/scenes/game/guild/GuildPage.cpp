#include "scenes/game/guild/GuildPage.h"

#include "managers/DataManager.h"
#include "model/ConfigModel.h"
#include "model/guild/GuildModel.h"
#include "network/HttpClient.h"
#include "scenes/game/guild/GuildHead.h"

using namespace guild;

namespace {

GuildModel* guilds() {
    return models()->getGuildModel();
}

}  // namespace

bool GuildPage::initWithLayout(const char* layout) {
    if (!DLayer::init() || !addLayout(this, layout, {loaderOf<GuildHead>("GuildHead")})) return false;
    m_expBar->setPercent(0, 0);
    for (RichLabelTTF* notice : m_notices) {
        if (!notice) continue;
        notice->initWithString(" ", "Arial", 18);
        notice->setAnchorPoint({0, 0.5});
    }
    return true;
}

void GuildPage::onEnter() {
    DLayer::onEnter();
    m_askedAfter = -1;
}

void GuildPage::updateHead(float barDuration) {
    const GuildInfo* guild = guilds()->getGuildInfo();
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
    const size_t count = notices ? std::min(notices->count(), m_notices.size()) : 0;
    for (size_t i = 0; i < m_notices.size(); i++)
        m_notices[i]->setString(i < count ? notices->at<GuildNotice>(count - 1 - i)->getMarquee() : "");
}

void GuildPage::showGains(std::function<void()> done) {
    playAndRemove(this,
                  GuildExpEffect::getArmature(guilds()->getGuildInfo()->getContributionAdded(),
                                              guilds()->getSelfInfo()->getContributionAdded()),
                  std::move(done));
}

// --- the quiz's clock ---

uint32_t GuildPage::nextQuestionTime() {
    return guilds()->getSelfInfo()->getLastAnswer() + configUnsigned("GUILD_QUESTION_INTERVAL");
}

void GuildPage::askForQuestion() {
    const uint32_t answered = guilds()->getSelfInfo()->getLastAnswer();
    if (answered > serverTime() || secondsUntil(nextQuestionTime())) return;
    if (std::exchange(m_askedAfter, answered) != answered) gameServer()->guildGet();
}
