#pragma once

#include <typeinfo>

#include "ui/ScrollView.h"

namespace eng {

class TableView;

/// One row or column. It stands by its lower-left corner.
class TableCell : public Node {
public:
    static constexpr unsigned kNoIndex = ~0u;

    static TableCell* create() { return eng::create<TableCell>(); }
    TableCell() { setIgnoreAnchorPointForPosition(true); }

    unsigned getIdx() const { return m_index; }
    void setIdx(unsigned index) { m_index = index; }
    /// The cell goes out of use and belongs to no index.
    virtual void reset() { m_index = kNoIndex; }
    // The index under another name, for scripts.
    unsigned getObjectID() const { return m_index; }
    void setObjectID(unsigned id) { m_index = id; }

private:
    unsigned m_index = kNoIndex;
};

/// Says what a table shows. With no cells it is asked for nothing but their number.
class TableViewDataSource {
public:
    virtual ~TableViewDataSource() = default;
    virtual unsigned numberOfCellsInTableView(TableView* table) = 0;
    virtual Size tableCellSizeForIndex(TableView* table, unsigned) { return cellSizeForTable(table); }
    /// For tables whose cells all have one size.
    virtual Size cellSizeForTable(TableView*) { return {}; }
    /// Gives one that is out of use, filled anew, whenever there is one: see `reuseOrCreate`.
    virtual TableCell* tableCellAtIndex(TableView* table, unsigned index) = 0;
};

class TableViewDelegate : public ScrollViewDelegate {
public:
    virtual void tableCellTouched(TableView*, TableCell*) {}
    virtual void tableCellHighlight(TableView*, TableCell*) {}
    virtual void tableCellUnhighlight(TableView*, TableCell*) {}
    virtual void tableCellWillRecycle(TableView*, TableCell*) {}
};

/// Whether the first cell of a vertical table is the upper or the lower one.
enum class FillOrder { TopDown, BottomUp };

/// When the cells fly in from the right edge of the screen, one after another.
enum class FlyInStyle { OnReload, OnEnter, Both, Never };

/// A list that makes cells only for what can be seen and uses those again that were scrolled out of sight. A
/// new table is vertical and fills from below. Source and delegate are not held.
class TableView : public ScrollView, public ScrollViewDelegate {
public:
    static TableView* create(TableViewDataSource* source, Size viewSize, Node* container = nullptr) {
        return eng::create<TableView>(&TableView::initWithSource, source, viewSize, container);
    }
    bool initWithViewSize(Size viewSize, Node* container = nullptr) override;
    /// The whole making of a table: it asks the source and shows its first cells.
    bool initWithSource(TableViewDataSource* source, Size viewSize, Node* container);

    TableViewDataSource* getDataSource() const { return m_source; }
    void setDataSource(TableViewDataSource* source);
    TableViewDelegate* getDelegate() const { return m_delegate; }
    void setDelegate(TableViewDelegate* delegate) { m_delegate = delegate; }
    FillOrder getVerticalFillOrder() const { return m_fillOrder; }
    virtual void setVerticalFillOrder(FillOrder order);
    FlyInStyle getFlyInStyle() const { return m_flyInStyle; }
    void setFlyInStyle(FlyInStyle style) { m_flyInStyle = style; }
    void setViewSize(Size size) override;

    /// Asks the source for everything anew; the offset stays.
    void reloadData();
    /// Asks the source for one cell anew.
    virtual void updateCellAtIndex(unsigned index);
    /// The source has one cell more, or one less, at the index.
    void insertCellAtIndex(unsigned index);
    void removeCellAtIndex(unsigned index);
    /// A cell that is no longer in use, with all that it showed, or null.
    TableCell* dequeueCell();
    /// One of the source's own kinds of cell, made when none is out of use, by its `create` if it has one.
    /// The arguments are the same for the whole table, since a used cell is not asked for its own: `auto cell
    /// = table->reuseOrCreate<HeroCell>(m_rowLayout);`
    template <class T, class... Args>
    T* reuseOrCreate(Args&&... args) {
        for (size_t i = 0; i < m_cellsFreed.size(); i++) {
            const TableCell& cell = *m_cellsFreed[i];
            if (typeid(cell) == typeid(T)) return static_cast<T*>(takeFreedCell(i));
        }
        if constexpr (requires {
                          { T::create(args...) } -> std::same_as<T*>;
                      })
            return T::create(std::forward<Args>(args)...);
        else
            return eng::create<T>();
    }
    /// Null when the cell is not shown.
    TableCell* cellAtIndex(unsigned index) const;
    /// The shown cells in their order.
    const std::vector<Ref<TableCell>>& getCellsUsed() const { return m_cellsUsed; }

    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onTouchCancelled(Touch* touch, Event* event) override;
    void scrollViewDidScroll(ScrollView* view) override;
    void scrollViewDidZoom(ScrollView* view) override;
    void onEnter() override;
    void onExit() override;

protected:
    static constexpr int kNone = -1;

    TableCell* takeFreedCell(size_t place);
    unsigned cellCount() { return m_source ? m_source->numberOfCellsInTableView(this) : 0; }
    // The steps of a layout, each for itself.
    /// Fills `m_cellPositions` and `m_contentLength`.
    virtual void computeCellPositions();
    virtual void updateContentSize();
    virtual void placeCell(TableCell* cell, unsigned index);

    /// Where a cell lies in the container, and which one lies at a place of it; kNone outside of all cells.
    Point offsetFromIndex(unsigned index) const;
    int indexFromOffset(Point offset) const;
    TableCell* cellForTouch(Touch* touch) const;

    /// Takes every cell out of use.
    void recycleAllCells();
    void recycleCell(TableCell* cell);
    void recycleCellsOutside(unsigned first, unsigned last);
    /// The cell at the index that the finger went down on, though it may have been made anew since.
    TableCell* touchedCell() const { return cellAtIndex(m_touchedIndex); }
    void dropTouchedCell();
    void flyIn();

    /// In order of their indices.
    std::vector<Ref<TableCell>> m_cellsUsed;
    std::vector<Ref<TableCell>> m_cellsFreed;
    /// Where each cell begins along the axis, and behind the last one the sum of all.
    std::vector<float> m_cellPositions;
    /// What the content takes along the axis; a subclass may add to the sum.
    float m_contentLength = 0;
    /// That of the last content size. A change, or None, puts the content at its start.
    ScrollDirection m_lastDirection = ScrollDirection::None;

private:
    bool isVertical() const { return getDirection() == ScrollDirection::Vertical; }
    /// How far a place in the container is from where the first cell begins.
    float alongAxis(Point place) const;
    void showVisibleCells(unsigned count);
    void putInUse(TableCell* cell, unsigned index);
    void shiftCells(unsigned from, int by);

    WeakRef<TableViewDataSource> m_source;
    WeakRef<TableViewDelegate> m_delegate;
    unsigned m_touchedIndex = TableCell::kNoIndex;
    FillOrder m_fillOrder = FillOrder::BottomUp;
    FlyInStyle m_flyInStyle = FlyInStyle::Never;
};

}  // namespace eng
