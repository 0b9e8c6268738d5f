/*
 * Shows the player's pills in rows of two heights and opens the pages that deal with one pill or
 * several. The view keeps the index of the open row, and the table asks it for the height and
 * state of each row. Rows pass their taps on to the view, except for the sell button, which goes
 * straight to the model. The pages are shown through m_details.
 */
#include "scenes/game/alchemy/AlchemyView.h"

#include "model/alchemy/AlchemyModel.h"
#include "scenes/game/alchemy/AlchemyEnhance.h"
#include "scenes/game/alchemy/AlchemyInfoView.h"
#include "scenes/game/alchemy/AlchemyMultiSelect.h"

using namespace alchemy;

ListHost pillListHost(Node* container) {
    const Size size = hostSize(container);
    // With a shortfall of 100 the container becomes 60 shorter. This comes before the return,
    // which makes the host from the container.
    if (container) container->setContentSize({size.width, size.height - heightShortfall() * 3 / 5});
    return container;
}

// --- a row ---

bool AlchemyViewCell::init() {
    if (!initWithLayout("SN_ui/ccb/sn_neidan/sn_neidan_danfang_cell_zb")) return false;
    whenTapped(m_pSelectButton, this, &AlchemyViewCell::onTouch);
    whenTapped(m_pSelectInfoButton, this, &AlchemyViewCell::onTouchInfo);
    whenTapped(m_pEnhanceButton, this, &AlchemyViewCell::onTouchEnhance);
    whenTapped(m_pSellButton, this, &AlchemyViewCell::sellCallBack);
    return true;
}

void AlchemyViewCell::adjust(CellStatus status) {
    // Unfolded, the content moves up by 215 - 125 = 90 to make room for the buttons; folded, it
    // goes back to 0. A reused row may still be raised, so both states set the position.
    m_pInfoContainer->setPositionY(sizeFor(status).height - sizeFor(kFolded).height);
    showIf(m_pExtNode, status == kUnfolded);
}

void AlchemyViewCell::showButtons() {
    enableIf(m_pEnhanceButton, m_pill->isCanEnhance() && !isRedPill(m_pill));
    // Selling dissolves the pill, so a worn one must be taken off first.
    enableIf(m_pSellButton, !m_pill->isEquiped());
}

void AlchemyViewCell::onTouch() {
    if (m_list) m_list->toggle(this);
}

void AlchemyViewCell::onTouchInfo() {
    if (m_list && m_pill) m_list->showInfo(m_pill);
}

void AlchemyViewCell::onTouchEnhance() {
    if (m_list && m_pill) m_list->showEnhancing(m_pill);
}

void AlchemyViewCell::sellCallBack() {
    if (!m_pill) return;
    // The model dissolves pills by the array, so the single one is wrapped.
    eng::Array* sold = eng::Array::create(1);
    sold->add(m_pill);
    pills()->decomposeAlchemy(sold);
}

// --- the list ---

bool AlchemyView::init() {
    if (!DLayer::init()) return false;
    addShade(this, 190);
    if (!addLayout(this, "SN_ui/ccb/sn_neidan/sn_neidan_danfang")) return false;
    whenTapped(m_pResolveButton, this, &AlchemyView::decomposeCallBack);
    whenTapped(m_pCloseButton, this, &AlchemyView::closeBtnCallBack);
    m_table = addList<AlchemyViewCell>(
        pillListHost(m_pContainer), [this](unsigned i) { return AlchemyViewCell::sizeFor(statusOf(i)); },
        [this] { return m_pills ? m_pills->count() : 0; },
        [this](AlchemyViewCell* row, unsigned i) {
            row->setList(this);
            row->setAlchemyInfo(m_pills->at<AlchemyCurInfo>(i));
            row->adjust(statusOf(i));
        });
    m_details = addDetails(this);
    return true;
}

void AlchemyView::onEnter() {
    DLayer::onEnter();
    pills()->observeOnScene(this, &AlchemyView::updateAlchemyView, "update alchemyList");
    m_table->reloadFromStart();
}

void AlchemyView::updateAlchemyView() {
    // The index counts rows of the old list and could point to another pill in the new one.
    m_unfolded = -1;
    m_pills = pills()->getAlchemyList();
    m_table->reloadData();
}

void AlchemyView::toggle(AlchemyViewCell* row) {
    const int index = int(row->getIdx());
    // With row 2 open, a tap on row 5 stores 5, which also folds row 2; another tap on row 5
    // stores -1.
    m_unfolded = m_unfolded == index ? -1 : index;
    // Row heights have just changed, so the positions are brought up to date before the rows are
    // filled again.
    m_table->updateCellPositions(row);
    m_table->reloadData();
}

void AlchemyView::showInfo(AlchemyCurInfo* pill) {
    auto view = AlchemyInfoView::create(AlchemyInfoView::kTypeEnhanceOnly);
    view->setAlchemy(pill);
    m_details->show(view);
}

void AlchemyView::showEnhancing(AlchemyCurInfo* pill) {
    // Tested first, so that a red pill gets its own message even if it cannot be enhanced either.
    if (isRedPill(pill)) return tip("AlchemyRed");
    if (!pill->isCanEnhance()) return tip("AlchemyMaxLevel");
    auto page = eng::create<AlchemyEnhance>();
    page->setAlchemy(pill);
    m_details->show(page);
}

void AlchemyView::decomposeCallBack() {
    m_details->show(eng::create<AlchemyMultiSelect>());
}
