#pragma once

#include "ui/TableView.h"

/// The game's list. It takes touches only from the layer around it, reports a cell as touched only when the
/// finger did not move, and stays where it is when its data is loaded again.
class DTableView : public eng::TableView {
public:
    static DTableView* create(eng::TableViewDataSource* source, eng::Size viewSize,
                              eng::Node* container = nullptr) {
        return eng::create<DTableView>(&DTableView::initWithSource, source, viewSize, container);
    }

    /// Shows the data anew, at the same offset or at the nearest one that there still is.
    void reloadData();
    /// Shows the data anew from its first cell on.
    void reloadFromStart();
    /// Stops all scrolling and brings the content back within its ends.
    void updateContentOffset();
    /// For a row of a vertical table whose size in the data source changed: lays the rows out anew and
    /// scrolls that one fully into view, above what may lie over the list's lower edge.
    void updateCellPositions(eng::TableCell* cell, float covered = 0);
    /// Drops the cells that wait for their next use.
    void releaseCellsFreed() { m_cellsFreed.clear(); }

    void registerWithTouchDispatcher() override {}
    void onTouchMoved(eng::Touch* touch, eng::Event* event) override;
};

/// A list that comes to rest on whole cells. One drag turns one page at most.
class DStepTableView : public DTableView {
public:
    static DStepTableView* create(eng::TableViewDataSource* source, eng::Size viewSize,
                                  eng::Node* container = nullptr) {
        return eng::create<DStepTableView>(&DStepTableView::initWithSource, source, viewSize, container);
    }

    virtual unsigned getCurrentPage() const { return m_currentPage; }
    /// Turns to the page that a drag up to this point asks for.
    virtual void fixPosition(const eng::Point& end);

    bool onTouchBegan(eng::Touch* touch, eng::Event* event) override;
    void onTouchEnded(eng::Touch* touch, eng::Event* event) override;
    void onTouchCancelled(eng::Touch* touch, eng::Event* event) override;

protected:
    void settle() override;

private:
    unsigned m_currentPage = 0;
    eng::Point m_touchStart;
    bool m_caughtTurning = false;
};
