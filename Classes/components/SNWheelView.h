#pragma once

#include "components/DSelectorView.h"

class SNWheelView;

class SNWheelViewDelegate {
public:
    virtual void SNWheelViewTouched(SNWheelView*) {}
    virtual void SNWheelViewCenterIdxChanged(SNWheelView* wheel, unsigned index) = 0;
    /// The wheel came to rest.
    virtual void SNWheelViewStopWheeling(SNWheelView* wheel, unsigned index) = 0;
    /// The finger was lifted; the wheel goes on to the middle of the cell.
    virtual void SNWheelViewStartWheeling(SNWheelView* wheel, unsigned index) = 0;
    /// How far the content is pulled past its upper end, or with a negative number past its lower one; 1 is
    /// the most.
    virtual void SNWheelViewBouncePercent(SNWheelView* wheel, float percent) = 0;

protected:
    ~SNWheelViewDelegate() = default;
};

/// A wheel of cells. The one nearest the middle line stands out; the others shrink and go aside with their
/// distance. Left alone, the wheel turns on until that cell hangs from the line.
class SNWheelView : public DSelectorView {
public:
    static SNWheelView* create(eng::TableViewDataSource* source, eng::Size viewSize,
                               eng::Node* container = nullptr) {
        return eng::create<SNWheelView>(&SNWheelView::initWithSource, source, viewSize, container);
    }

    virtual unsigned getCenterIdx() const { return m_centerIndex; }
    virtual SNWheelViewDelegate* getWheelDelegate() const { return m_wheelDelegate; }
    virtual void setWheelDelegate(SNWheelViewDelegate* delegate) { m_wheelDelegate = delegate; }

    void scrollViewDidScroll(eng::ScrollView* view) override;
    bool onTouchBegan(eng::Touch* touch, eng::Event* event) override;
    void onTouchEnded(eng::Touch* touch, eng::Event* event) override;
    /// One step of the way to the middle.
    void moveToCenter(float seconds);

protected:
    void computeCellPositions() override;
    void placeCell(eng::TableCell* cell, unsigned index) override;
    bool isMoving() override;
    void settle() override;

private:
    float heightOf(unsigned index) { return getDataSource()->tableCellSizeForIndex(this, index).height; }
    void makeCenter(unsigned index);

    unsigned m_centerIndex = 0;
    eng::WeakRef<SNWheelViewDelegate> m_wheelDelegate;
    /// Where the lower edge of the centre cell lies, counted from the middle line.
    float m_centerPosition = 0;
};
