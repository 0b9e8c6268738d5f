/*
 * Runs the guild's hall: a row of tiles, a running announcement and a countdown to the guild war.
 * Model events lead to updateView, and a timer calls onSecond to keep the tiles' waiting times
 * current. Both take those times from secondsOf, where 0 means nothing to wait for. Most taps are
 * passed to the delegate to open another page, but signing in is sent to the server from here.
 */
#include "scenes/game/guild/GuildView.h"

#include "model/guild/GuildModel.h"
#include "model/guildwar/GuildWarModel.h"
#include "network/HttpClient.h"

using namespace guild;

namespace {

constexpr float kTileWidth = 210;
// Indexed by Tile, so the order must match that enum, and a new tile needs its picture at the same
// place.
constexpr const char* kTilePictures[] = {"qiandao", "jianshe", "dati", "shop", "qidai"};

}  // namespace

bool GuildView::init() {
    if (!initWithLayout("SN_ui/ccb/sn_banghui/sn_banghui_dating")) return false;
    auto tiles = addList<GuildCell>(
        m_pContainer, {kTileWidth, hostSize(m_pContainer).height}, [] { return kTileCount; },
        [this](GuildCell* cell, unsigned tile) { showTile(cell, tile); });
    tiles->setDirection(eng::ScrollDirection::Horizontal);
    tiles->whenRowTapped([this](unsigned tile) { touchTile(tile); });
    tiles->reloadData();
    m_tiles = tiles;

    // The label serves as a frame: it is emptied, lends its width to the marquee and carries it as
    // a child.
    m_announce->setString("");
    m_news = DMarqueeView::create(int(m_announce->getDimensions().width), {0, 0, 0}, "Arial", 11);
    m_news->setDataSource(this);
    m_announce->addChild(m_news);
    return true;
}

void GuildView::setDelegate(GuildViewDelegate* delegate) {
    // Kept for the taps on tiles; the buttons below are tied to the delegate directly.
    m_delegate = delegate;
    whenTapped(m_editAnnounce, delegate, &GuildViewDelegate::willShowNoticeView);
    whenTapped(m_manage, delegate, &GuildViewDelegate::willShowManageView);
    whenTapped(m_rank, delegate, &GuildViewDelegate::willShowRankView);
    whenTapped(m_shop, delegate, &GuildViewDelegate::willShowMallView);
    whenTapped(m_war, delegate, &GuildViewDelegate::willShowWarView);
}

void GuildView::onEnter() {
    GuildPage::onEnter();
    s_askedAfter = -1;
    m_news->setStack(0);
    m_news->setFirst(true);
    guilds()->syncGuildApplyList();
    guilds()->observeOnScene(this, &GuildView::updateView, "guild apply list", "guild get");
    guildWar()->listenOnScene(this, &GuildView::updateView, "GUILDWAR_PHASE");
    guilds()->observeOnScene(this, &GuildView::updateNotice, "guild get notice");
    timers()->scheduleOnScene(this, &GuildView::onSecond, 1);
}

// --- the guild ---

void GuildView::updateView() {
    updateViewWithDurOfPB(0.2f);
    // Updated here and not in updateViewWithDurOfPB, so a direct call of that method leaves the
    // flash as it was.
    showIf(m_pGuildWarFlash, GuildWarModel::isFighting());
}

void GuildView::updateViewWithDurOfPB(float duration) {
    updateHead(duration);
    enableIf(m_editAnnounce, guilds()->getSelfInfo()->getPosition() >= GuildPositionAssistant);

    // Once the war has come, its countdown stays away.
    const uint32_t war = guilds()->getGuildWarTs();
    if (!secondsUntil(war)) showIf(m_pCountDownNode, false);
    showCountdown(
        m_pCountDown, war, [this] { showIf(m_pCountDownNode, false); },
        [](uint32_t left) {
            return TimeUtil::getSeconds2String(int32_t(left), "%D:%H:%M", ":", "%02d", true);
        });
    // Fills in the tiles' times at once instead of leaving them stale until the next tick.
    onSecond();
}

eng::String* GuildView::getMarqueeText() {
    // Escaped so that markup characters in the announcement appear as plain text.
    return eng::String::create(eng::escapeMarkup(guilds()->getGuildInfo()->getAnnouncement()));
}

// --- what takes its time ---

void GuildView::onSecond(float) {
    GuildUser* self = guilds()->getSelfInfo();
    if (self->getIsSigned() && !secondsOf(kSignIn)) {
        // Must be cleared before updateView, which calls onSecond again; with the flag still set
        // the two would call each other without end. The second pass skips this branch and goes on
        // to the tiles.
        self->setIsSigned(false);
        return updateView();
    }
    if (!self->getQuestionID()) askForQuestion();
    // Covers the cells in use; a tile that scrolls in later gets its time from showTile.
    for (const Ref<TableCell>& cell : m_tiles->getCellsUsed())
        static_cast<GuildCell*>(cell.get())->setTime(secondsOf(cell->getIdx()));
}

unsigned GuildView::secondsOf(unsigned tile) const {
    const GuildUser* self = guilds()->getSelfInfo();
    if (tile == kSignIn && self->getIsSigned())
        return secondsUntil(TimeUtil::getStartTimeOfTomorrow(self->getLastSign()));
    // The quiz counts down just while there is no question to answer and the last answer does not
    // lie ahead of the server's clock.
    if (tile == kQuiz && !self->getQuestionID() && self->getLastAnswer() <= serverTime())
        return secondsUntil(nextQuestionTime());
    return 0;
}

// --- tiles ---

void GuildView::showTile(GuildCell* cell, unsigned tile) {
    cell->setFileName(eng::format("SN_ui/banghui/banghui_tu_%s.png", kTilePictures[tile]));
    cell->setEnabled(tile != kToCome);
    cell->setTime(secondsOf(tile));
}

void GuildView::touchTile(unsigned tile) {
    // Without a delegate even the sign-in tile does nothing, though it would not need one. kToCome
    // has no case below, so a tap on it is ignored.
    if (!isVisible() || !m_delegate) return;
    switch (tile) {
        case kSignIn:
            return signIn();
        case kTree:
            return m_delegate->willShowTreeView();
        case kQuiz:
            // The page needs a question to show, so it stays shut until onSecond has got one.
            if (!guilds()->getSelfInfo()->getQuestionID()) return tip("GuildQuestionError");
            return m_delegate->willShowQuestionView();
        case kShop:
            return m_delegate->willShowMallView();
    }
}

void GuildView::signIn() {
    if (guilds()->getSelfInfo()->getIsSigned()) return tip("GuildSignError");
    gameServer()->guildSign({this, &GuildView::callBackSign});
}

void GuildView::callBackSign(const Json::Value&, const Json::Value& answer) {
    // The player may have left the hall before the answer comes.
    if (!succeeded(answer) || !isRunning()) return;
    showGains([this] { updateView(); });
}

/// Tag 0 goes one tile back, any other one on.
void GuildView::pageCallBack(Object* sender) {
    const Point offset = m_tiles->getContentOffset();
    // The offset is negative and the division truncates towards zero: -210 is place -1, from which
    // tag 0 leads to 0 and another tag to -2.
    const int place = int(offset.x / kTileWidth) + (tagOf(sender) == 0 ? 1 : -1);
    // At place -2 the row starts with the third of the five tiles, and at 0 with the first; steps
    // beyond are dropped.
    if (place < -2 || place > 0) return;
    m_tiles->setContentOffsetInDuration({float(place) * kTileWidth, offset.y}, 0.1f);
}
