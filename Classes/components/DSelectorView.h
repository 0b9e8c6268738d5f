#pragma once

#include "ui/TableView.h"

/// A vertical picker. Its cells hang half a view lower than in a plain table, so that the one that a table
/// would show at its upper edge hangs from the middle line. All that can be seen are asked for and laid out
/// on every scroll, by their distance from that line.
class DSelectorView : public eng::TableView {
public:
    static DSelectorView* create(eng::TableViewDataSource* source, eng::Size viewSize,
                                 eng::Node* container = nullptr) {
        return eng::create<DSelectorView>(&DSelectorView::initWithSource, source, viewSize, container);
    }
    bool initWithViewSize(eng::Size viewSize, eng::Node* container = nullptr) override;
    /// A picker always fills from above.
    void setVerticalFillOrder(eng::FillOrder order) override;
    /// Adds the room that brings the last cells up to the middle line.
    void setContentSize(eng::Size size) override;

    /// Lays everything out anew after sizes changed.
    void updateCellPositions();
    /// Brings the offset back within its ends.
    void updateContentOffset();
    void scrollViewDidScroll(eng::ScrollView* view) override;

protected:
    void placeCell(eng::TableCell* cell, unsigned index) override;

private:
    unsigned indexAtTop(unsigned count) const;
    unsigned indexAtBottom(unsigned count) const;

    /// The cell at the upper edge of the view, if this were a plain table.
    unsigned m_topIndex = 0;
};
