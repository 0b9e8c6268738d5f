/*
 * Shows the model's announcement list as a table of cards, each as high as its picture and text
 * need. The size query fills a throwaway card to measure a row and keeps the answer; the cell
 * query fills a reused or new card for display. A card's button reports to its delegate, the
 * popup, which opens a URL or moves to a place in the game.
 */
#include "scenes/game/announce/Announce.h"

#include "managers/DataManager.h"
#include "model/announce/AnnounceModel.h"
#include "model/user/UserModel.h"
#include "scenes/game/Game.h"
#include "utils/SystemUtil.h"

using announce::AnnounceInfo;

namespace {

constexpr float kBottomMargin = 40, kButtonHeight = 40, kRowGap = 10;

eng::Array* entries() {
    return models()->getAnnounceModel()->getAnnounceList();
}

}  // namespace

// --- a card ---

bool AnnounceCell::init() {
    return TableCell::init() && addLayout(this, "SN_ui/ccb/sn_gongkaiting/sn_gongkaiting_cell");
}

void AnnounceCell::setAnnounce(AnnounceInfo* entry) {
    // A reused card that already shows this entry keeps its layout and height.
    if (!entry || entry == m_entry) return;
    m_entry = entry;
    setLabel(m_pTitle, entry->getTitle());
    showIf(m_pImageGroup, entry->hasPic());
    fill(m_pImageContainer, entry->getPic());
    // Height 0 lets the label grow with its text at the fixed width, so this must come before its
    // content size is read below.
    m_pContent->setDimensions({m_pContent->getDimensions().width, 0});
    setLabel(m_pContent, entry->getContent());
    showIf(m_pButtonContainer, entry->isNeedNav());

    const float head = entry->getPicSize().height;
    // A picture 200 high and text 120 high give 200 + 120 + 40 = 360, or 400 with a button.
    m_height = head + m_pContent->getContentSize().height + kBottomMargin;
    if (entry->isNeedNav()) m_height += kButtonHeight;
    m_pContent->setPositionY(-head);
    m_pButtonContainer->setPositionY(-m_height);
    m_pContainer->setPositionY(m_height);
    m_pBgSpirite->setContentSize({m_pBgSpirite->getContentSize().width, m_height});
}

void AnnounceCell::navCallBack() {
    if (m_delegate) m_delegate->NavigationTo(m_entry);
}

// --- the popup ---

bool Announce::init() {
    if (!DPopup::init() || !addLayout(this, "SN_ui/ccb/sn_gongkaiting/sn_gongkaiting")) return false;
    const Size room = hostSize(m_pContainer);
    auto table = DTableView::create(nullptr, {room.width, room.height - heightShortfall()});
    setUpTable(table, m_pContainer, this, nullptr, eng::FlyInStyle::Never);
    table->setPosition(10, 0);
    return true;
}

unsigned Announce::numberOfCellsInTableView(TableView*) {
    return unsigned(entries()->count());
}

Size Announce::tableCellSizeForIndex(TableView*, unsigned index) {
    // A row is measured once, at its first query; if no card can be created, its size stays zero.
    auto [known, isNew] = m_rowSizes.try_emplace(index);
    if (AnnounceCell* card = isNew ? AnnounceCell::create() : nullptr) {
        card->setAnnounce(entries()->at<AnnounceInfo>(index));
        known->second = {kDesignSize.width, card->getHeight() + kRowGap};
    }
    return known->second;
}

TableCell* Announce::tableCellAtIndex(TableView* table, unsigned index) {
    auto card = eng::as<AnnounceCell>(table->dequeueCell());
    if (!card) card = AnnounceCell::create();
    if (!card) return nullptr;
    card->setDelegate(this);
    card->setAnnounce(entries()->at<AnnounceInfo>(index));
    return card;
}

void Announce::NavigationTo(AnnounceInfo* entry) {
    if (!entry || !entry->isNeedNav()) return;
    // A URL takes precedence over the place in the game, and leaves the popup open.
    if (!entry->getUrl().empty()) return SystemUtil::openURL(entry->getUrl());
    // Keeps the popup alive until closePopup, even if the navigation drops the other references to
    // it.
    Ref<Announce> hold(this);
    // Before the login there is no game to go to.
    if (models()->getUserModel()->getLogin())
        game()->NavigateTo(navigation::NavigationType(entry->getNavType()), false,
                           eng::Integer::create(int(entry->getNavTag())));
    closePopup();
}
