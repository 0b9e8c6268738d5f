// Widgets that fill a node which the layout keeps free for them. None of these gives null: without a host
// the widget is made all the same and shown nowhere.
#pragma once

#include <concepts>
#include <functional>
#include <string>
#include <type_traits>
#include <vector>

#include "components/DTabView.h"
#include "components/DTableView.h"
#include "components/gui/DEditBox.h"
#include "core/Array.h"
#include "layout/LayoutOwner.h"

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

/// A list's place: the node that hosts it, and the room that it gets there.
struct ListHost {
    ListHost(eng::Node* node) : node(node), size(hostSize(node)) {}
    template <class T>
    ListHost(const eng::Member<T>& node) : ListHost(static_cast<eng::Node*>(node.get())) {}

    eng::Node* node;
    eng::Size size;
};
/// The host's room less what the screen lacks of the design's height.
ListHost shortened(eng::Node* host);

/// The size of every row, or a function that gives that of the row at an index.
struct RowSize {
    RowSize(eng::Size size) : all(size) {}
    RowSize(float width, float height) : all(width, height) {}
    template <std::invocable<unsigned> Function>
    RowSize(Function function) : ofRow(std::move(function)) {}

    eng::Size all;
    std::function<eng::Size(unsigned)> ofRow = nullptr;
};

/// What a list asks in place of a data source.
struct ListRows : eng::Object, eng::TableViewDataSource, eng::TableViewDelegate {
    RowSize size{0, 0};
    std::function<size_t()> count;
    std::function<eng::TableCell*(eng::TableView*, unsigned)> make;
    std::function<void(unsigned)> tapped;

    unsigned numberOfCellsInTableView(eng::TableView*) override { return unsigned(count()); }
    eng::Size cellSizeForTable(eng::TableView*) override { return size.all; }
    eng::Size tableCellSizeForIndex(eng::TableView*, unsigned index) override {
        return size.ofRow ? size.ofRow(index) : size.all;
    }
    eng::TableCell* tableCellAtIndex(eng::TableView* table, unsigned index) override {
        return make(table, index);
    }
    void tableCellTouched(eng::TableView*, eng::TableCell* cell) override;
};

/// A top-down table of the given class, which asks functions in place of a data source.
template <class Table>
class DListOf : public Table {
public:
    static DListOf* create(const ListHost& host, ListRows* rows, eng::FlyInStyle flyIn) {
        auto list = eng::create<DListOf>(&DListOf::initWithSource, nullptr, host.size, nullptr);
        list->m_rows = rows;
        setUpTable(list, host.node, rows, rows, flyIn);
        return list;
    }

    /// The function gets the row's index. It also hears a tap on a button in the row.
    void whenRowTapped(std::function<void(unsigned)> function) { m_rows->tapped = std::move(function); }

private:
    eng::Ref<ListRows> m_rows;
};
using DList = DListOf<DTableView>;

/// A list whose rows are of several classes: `make` gives the row at an index, such as
/// `table->reuseOrCreate<HeadRow>()`, and shows its record.
template <class Table = DTableView>
DListOf<Table>* addMixedList(const ListHost& host, RowSize rowSize, std::function<size_t()> count,
                             std::function<eng::TableCell*(eng::TableView*, unsigned)> make,
                             eng::FlyInStyle flyIn = eng::FlyInStyle::Never) {
    auto rows = eng::make<ListRows>();
    rows->size = std::move(rowSize);
    rows->count = std::move(count);
    rows->make = std::move(make);
    return DListOf<Table>::create(host, rows, flyIn);
}

/// Rows are made by their `init`, used again, and shown by `show`:
///
///     m_list = addList<MailCell>(m_pListNode, {600, 120}, [this] { return m_mails.size(); },
///                                [this](MailCell* cell, unsigned i) { cell->setMail(m_mails[i]); });
template <class Row, class Table = DTableView, class Show>
DListOf<Table>* addList(const ListHost& host, RowSize rowSize, std::function<size_t()> count, Show show,
                        eng::FlyInStyle flyIn = eng::FlyInStyle::Never) {
    return addMixedList<Table>(
        host, std::move(rowSize), std::move(count),
        [show](eng::TableView* table, unsigned index) {
            Row* row = table->reuseOrCreate<Row>();
            if (row) show(row, index);
            return row;
        },
        flyIn);
}

/// What a row's `show` takes: the record of `&MailCell::setMail` or of `[this](MailCell*, Mail*) {...}`.
template <class Show>
struct RecordOf : RecordOf<decltype(&Show::operator())> {};
template <class Row, class Result, class Record>
struct RecordOf<Result (Row::*)(Record*)> : std::type_identity<Record> {};
template <class Lambda, class Result, class Row, class Record>
struct RecordOf<Result (Lambda::*)(Row*, Record*) const> : std::type_identity<Record> {};

/// The same for a member that holds the records. It may be given another array later on:
///
///     m_list = addList<MailCell>(m_pListNode, {600, 120}, m_mails, &MailCell::setMail);
template <class Row, class Table = DTableView, class Show>
DListOf<Table>* addList(const ListHost& host, RowSize rowSize, const eng::Ref<eng::Array>& records, Show show,
                        eng::FlyInStyle flyIn = eng::FlyInStyle::Never) {
    using Record = typename RecordOf<Show>::type;
    return addList<Row, Table>(
        host, std::move(rowSize), [&records] { return records ? records->count() : 0; },
        [&records, show](Row* row, unsigned index) {
            std::invoke(show, row, records->template at<std::remove_const_t<Record>>(index));
        },
        flyIn);
}
template <class Row, class Table = DTableView, class Show>
void addList(const ListHost&, RowSize, eng::Ref<eng::Array>&& records, Show, eng::FlyInStyle = {}) = delete;

// --- tabs ---

/// The pictures of a tab, away and chosen, and the room around the tabs.
struct TabLook {
    const char *normal, *selected;
    float margin = 10, gap = 0;
    /// How far the pages' frame reaches above the marked area.
    float headroom = 0;
};
inline constexpr TabLook kBigTabs{"SN_ui/all/all_btn_fenye_lan.png", "SN_ui/all/all_btn_fenye_lv.png"};
inline constexpr TabLook kSmallTabs{"SN_ui/beibao/sn_bb_btn_xiaofenye.png",
                                    "SN_ui/beibao/sn_bb_btn_xiaofenye_up.png"};

struct Tab {
    eng::Node* page;
    std::string titlePicture;
};

/// Tabs above their pages, which lie where the layout's `area` does, less what the screen lacks of the
/// design's height. `shortened(area).size` is the size of a page.
DTabView* addTabs(eng::Node* host, eng::Node* area, const TabLook& look, const std::vector<Tab>& tabs,
                  DTabViewDelegate* delegate = nullptr);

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
