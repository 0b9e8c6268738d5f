// Widgets that fill a node which the layout keeps free for them. None of these gives null: without a host
// the widget is made all the same and shown nowhere.
#pragma once

#include <functional>
#include <string>

#include "components/DTableView.h"
#include "components/gui/DEditBox.h"

/// Lets a new table of the host's size fill from the top, puts it into the host and shows its first rows.
void setUpTable(DTableView* table, eng::Node* host, eng::TableViewDataSource* source,
                eng::TableViewDelegate* delegate, eng::FlyInStyle flyIn);

inline eng::Size hostSize(const eng::Node* host) {
    return host ? host->getContentSize() : eng::Size{};
}

/// A top-down table whose owner is its data source, and its delegate if it is one.
template <class Table = DTableView, class Owner>
Table* addTable(eng::Node* host, Owner* owner, eng::FlyInStyle flyIn = eng::FlyInStyle::Never) {
    Table* table = Table::create(nullptr, hostSize(host));
    setUpTable(table, host, owner, eng::as<eng::TableViewDelegate>(owner), flyIn);
    return table;
}

/// A top-down table with rows of one class and one size, which asks functions in place of a data source.
class DList : public DTableView {
public:
    struct Rows : eng::Object, eng::TableViewDataSource, eng::TableViewDelegate {
        eng::Size size;
        std::function<size_t()> count;
        std::function<eng::TableCell*(eng::TableView*, unsigned)> make;
        std::function<void(unsigned)> tapped;

        unsigned numberOfCellsInTableView(eng::TableView*) override { return unsigned(count()); }
        eng::Size cellSizeForTable(eng::TableView*) override { return size; }
        eng::TableCell* tableCellAtIndex(eng::TableView* table, unsigned index) override {
            return make(table, index);
        }
        void tableCellTouched(eng::TableView*, eng::TableCell* cell) override;
    };
    static DList* create(eng::Node* host, Rows* rows, eng::FlyInStyle flyIn);

    /// The function gets the row's index.
    void whenRowTapped(std::function<void(unsigned)> function) { m_rows->tapped = std::move(function); }

private:
    eng::Ref<Rows> m_rows;
};

/// Rows are made by their `init`, used again, and shown by `show`:
///
///     m_list = addList<MailCell>(m_pListNode, {600, 120}, [this] { return m_mails.size(); },
///                                [this](MailCell* cell, unsigned i) { cell->setMail(m_mails[i]); });
template <class Row, class Show>
DList* addList(eng::Node* host, eng::Size rowSize, std::function<size_t()> count, Show show,
               eng::FlyInStyle flyIn = eng::FlyInStyle::Never) {
    auto rows = eng::make<DList::Rows>();
    rows->size = rowSize;
    rows->count = std::move(count);
    rows->make = [show](eng::TableView* table, unsigned index) {
        Row* row = eng::as<Row>(table->dequeueCell());
        if (!row) row = eng::create<Row>();
        if (row) show(row, index);
        return row;
    };
    return DList::create(host, rows, flyIn);
}

struct EditBoxLook {
    /// As `scaledFontSize` takes it.
    float fontSize = 14;
    eng::Color3 color{255, 255, 255};
    std::string placeholder = {};
    eng::Color3 placeholderColor{117, 117, 117};
    /// In characters; 0 for any length.
    int maxLength = 0;
};

/// A text field without a background, whose return key reads "done".
DEditBox* addEditBox(eng::Node* host, eng::EditBoxDelegate* delegate, const EditBoxLook& look = {});
