/*
 * Lists the cup matches in one table that mixes two kinds of row. On the update event the model
 * refills m_matches, and the table then reads its row count, row sizes and cells from that same
 * array. It must therefore be reloaded after each refill.
 */
#include "scenes/game/match/matchServer/MatchServerView.h"

#include "model/matchserver/MatchServerModel.h"
#include "scenes/game/match/matchServer/CorssRealmMatchCell.h"

namespace {

constexpr Size kHeadingSize{640, 40}, kMatchSize{640, 135};

bool isHeading(const match::VSInfo* match) {
    // A record with match id 0 stands for a round's heading; its finalNum says which round. Row
    // size and row type both rest on this test, so they agree.
    return match->mid == 0;
}

}  // namespace

bool MatchServerView::initWithDelegate(MatchDelegate* delegate) {
    if (!DLayer::init() || !addLayout(this, "SN_ui/ccb/sn_beisai/SN_kfbeisai_Server")) return false;
    m_delegate = delegate;
    m_list = addMixedList(
        shortened(m_pContainer),
        [this](unsigned i) { return isHeading(m_matches->at<match::VSInfo>(i)) ? kHeadingSize : kMatchSize; },
        [this] { return m_matches->count(); },
        [this](TableView* table, unsigned i) { return makeRow(table, i); });
    showIf(m_pTitle, false);
    return true;
}

void MatchServerView::onEnter() {
    DLayer::onEnter();
    crossCup()->observeOnScene(this, &MatchServerView::updateMatchServerInfo,
                               "d_event_match_server_data_update");
}

void MatchServerView::updateMatchServerInfo() {
    crossCup()->getMatchInfoVec(m_matches);
    // While the init time is 0 the notice stays hidden as initWithDelegate left it, so an empty
    // list is not taken for nobody taking part.
    if (crossCup()->getLastInitTime() != 0) showIf(m_pTitle, crossCup()->getServerMatches()->count() == 0);
    m_list->reloadFromStart();
}

TableCell* MatchServerView::makeRow(TableView* table, unsigned index) {
    auto* match = m_matches->at<match::VSInfo>(index);
    if (isHeading(match)) {
        auto* heading = table->reuseOrCreate<ServerMatchWheelCell>();
        heading->setFinalNum(match->finalNum);
        return heading;
    }
    auto* row = table->reuseOrCreate<CorssRealmMatchCell>();
    row->setDelegate(m_delegate);
    row->setMatchInfo(match);
    return row;
}

void MatchServerView::signCallBack() {
    if (m_delegate) m_delegate->signUpCup();
}
