/*
 * Narrows the soul list to what can be refined and keeps the ticks in an array of their own, apart
 * from the rows. A tap changes that array and reloads the table, and rowFor reads the ticks back
 * from it.
 */
#include "scenes/game/warrior/SoulSelectTable.h"

#include "model/burn/BurnModel.h"

using namespace warrior;

SoulInfo* SoulSelectTable::getSelectedSoul() const {
    return eng::as<SoulInfo>(m_selected->last());
}

bool SoulSelectTable::isListed(SoulInfo* soul) {
    return !refinery()->isSoulSelected(soul->getWid()) && canRecruit(soul);
}

/// What is no longer listed cannot stay ticked.
void SoulSelectTable::updateView() {
    m_selected->refill<SoulInfo>(m_selected, [this](SoulInfo* soul) { return isListed(soul); });
    SoulListTable::updateView();
}

SoulCell* SoulSelectTable::rowFor(TableView* table, SoulInfo* soul) {
    auto row = table->reuseOrCreate<SoulSelectCell>();
    if (!row) return nullptr;
    row->setSoul(soul);
    row->setSelected(m_selected->contains(soul));
    // Set anew on each reuse, so that a tap toggles the soul now shown.
    row->m_whenTapped = [this, soul] { toggle(soul); };
    return row;
}

bool SoulSelectTable::isFull() const {
    return m_isMultiSelect && refinery()->getBurnNum() + m_selected->count() >= BurnModel::kSlots;
}

void SoulSelectTable::toggle(SoulInfo* soul) {
    // Unticking is tested first, so it works even when no slot is left.
    if (m_selected->contains(soul)) {
        m_selected->remove(soul);
    } else if (isFull()) {
        tip("$LianhuaHeroEnough");
    } else {
        if (!m_isMultiSelect) m_selected->clear();
        m_selected->add(soul);
    }
    m_table->reloadData();
}
