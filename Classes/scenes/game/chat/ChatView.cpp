/*
 * Shows one channel's messages as a table whose rows differ in height. On each update of its
 * channel it rebuilds the row list from the model, reusing known heights and measuring new
 * messages with a hidden cell, then reloads the table and scrolls to the end.
 */
#include "scenes/game/chat/ChatView.h"

#include "model/chat/ChatModel.h"

namespace {
constexpr Size kRowSize{611, 110};
// Indexed by channel, so the order must match ChatChannel; initWithChannel rejects values out of
// range.
constexpr const char* kUpdates[] = {"chat world update", "chat guild update", "chat kafu update"};
}  // namespace

bool ChatView::initWithChannel(chat::ChatChannel channel, Size size) {
    if (channel >= chat::kChannelCount || !DLayer::init()) return false;
    m_channel = channel;
    m_table = DTableView::create(nullptr, size);
    setUpTable(m_table, this, this, nullptr, eng::FlyInStyle::Never);
    return true;
}

void ChatView::onEnter() {
    DLayer::onEnter();
    chatModel()->observeOnScene(this, &ChatView::updateMsg, kUpdates[m_channel]);
}

void ChatView::updateMsg() {
    std::vector<Row> rows;
    for (auto* message : chatModel()->getChatInfoByChannel(m_channel)->each<chat::ChatInfo>())
        rows.push_back({message, heightOf(message)});
    // Replaced only after the loop, because heightOf looks up known heights in the old rows. Those
    // rows also hold references to their messages, so a new message cannot share the address of an
    // old one and inherit its height.
    m_rows = std::move(rows);
    m_table->reloadData();
    m_table->setContentOffset(m_table->maxContainerOffset());
    m_table->updateContentOffset();
}

float ChatView::heightOf(const chat::ChatInfo* message) {
    for (const Row& row : m_rows)
        if (row.message == message) return row.height;
    // Without a measuring cell the row falls back to the standard height of 110.
    if (!createOnce(m_scratchCell)) return kRowSize.height;
    m_scratchCell->setChatInfo(*message);
    return m_scratchCell->getHeight();
}

Size ChatView::tableCellSizeForIndex(TableView*, unsigned index) {
    return index < m_rows.size() ? Size{kRowSize.width, m_rows[index].height} : kRowSize;
}

TableCell* ChatView::tableCellAtIndex(TableView* table, unsigned index) {
    auto cell = table->reuseOrCreate<ChatViewCell>();
    if (cell && index < m_rows.size()) cell->setChatInfo(*m_rows[index].message);
    return cell;
}
