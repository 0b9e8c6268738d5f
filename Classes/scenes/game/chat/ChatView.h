#pragma once

#include <vector>

#include "scenes/game/chat/ChatViewCell.h"

/// The messages of one channel, with the newest in view at the bottom.
class ChatView : public DLayer, public eng::TableViewDataSource {
public:
    static ChatView* create(chat::ChatChannel channel, Size size) {
        return eng::create<ChatView>(&ChatView::initWithChannel, channel, size);
    }
    void onEnter() override;

    unsigned numberOfCellsInTableView(TableView*) override { return unsigned(m_rows.size()); }
    Size tableCellSizeForIndex(TableView*, unsigned index) override;
    TableCell* tableCellAtIndex(TableView* table, unsigned index) override;

private:
    struct Row {
        Ref<chat::ChatInfo> message;
        float height;
    };

    bool initWithChannel(chat::ChatChannel channel, Size size);
    void updateMsg();
    /// A message is measured only once.
    float heightOf(const chat::ChatInfo* message);

    chat::ChatChannel m_channel = chat::kChannelWorld;
    std::vector<Row> m_rows;
    Ref<DTableView> m_table;
    /// Measures, and is never shown.
    Ref<ChatViewCell> m_scratchCell;
};
