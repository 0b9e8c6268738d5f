#pragma once

#include <string>

#include "components/DLayer.h"
#include "components/DTableView.h"
#include "core/Array.h"
#include "utils/DesignSize.h"

/// Carries the id of its slide.
class DSlideViewCell : public eng::TableCell {
public:
    explicit DSlideViewCell(int id) : m_id(id) {}
    ~DSlideViewCell() override { removeAllChildren(); }
    virtual int getId() const { return m_id; }

private:
    int m_id;
};

/// Slides side by side, changed by a swipe or by the tabs of a strip. Each slide has an id that stays valid
/// while others come and go.
class DSlideView : public DLayer, public eng::TableViewDataSource, public eng::TableViewDelegate {
public:
    DSlideView();
    static DSlideView* create(const eng::Rect& contentRect);
    static DSlideView* create(const eng::Rect& tabRect, const eng::Rect& contentRect);
    static DSlideView* create(const eng::Rect& tabRect, const eng::Rect& contentRect, uint16_t index);
    bool init() override;
    virtual bool initWithRect(const eng::Rect& contentRect);
    /// The first rectangle is where the strip begins and how large one tab is.
    virtual bool initWithRects(const eng::Rect& tabRect, const eng::Rect& contentRect);
    virtual bool initWithRectsAndIdx(const eng::Rect& tabRect, const eng::Rect& contentRect, uint16_t index);

    // --- slides ---
    /// Gives the slide's id. The menu, tagged 123, holds the tab's picture under the same tag.
    int addSlideWithTabView(eng::Node* slide, eng::Node* tabMenu);
    int addSlideWithTab(eng::Node* slide, const std::string& normal, const std::string& selected,
                        const std::string& disabled);
    /// Takes an id, not a place.
    void removeSlideByIdx(uint16_t id);
    int getSlideCount() const { return m_slideCount; }

    void selectedTab(uint16_t index, bool animated);
    void selectedTabById(uint16_t id, bool animated);
    virtual uint16_t getSelectedSlideIdx() const { return m_selected; }
    virtual void setSelectedSlideIdx(uint16_t index) { m_selected = index; }
    /// Shows the slides anew, with the strip at an offset; 0 brings the selected tab to its left edge.
    void reloadSlideData(float stripOffset, bool animated);
    /// Switched off, nothing selects another slide.
    void setTouchMovedEnabled(bool enabled);

    virtual DTableView* getTabView() const { return m_strip; }
    virtual DTableView* getContentView() const { return m_content; }

    void onEnter() override;
    bool dTouchBegan(eng::Touch* touch, eng::Event* event, bool* claimed) override;
    void dTouchEnded(eng::Touch* touch, eng::Event* event) override;
    void dTouchCancelled(eng::Touch* touch, eng::Event* event) override;
    // The two tables ask and tell these.
    void tableCellTouched(eng::TableView* table, eng::TableCell* cell) override;
    eng::Size tableCellSizeForIndex(eng::TableView* table, unsigned index) override;
    eng::TableCell* tableCellAtIndex(eng::TableView* table, unsigned index) override;
    unsigned numberOfCellsInTableView(eng::TableView* table) override;

private:
    static int findSlide(const eng::Array& cells, int id);
    void showTab(int index) const;
    void scrollStripToSelected(bool animated);
    void finishSwipe(eng::Touch* touch, bool followed);
    void adjustSlide(float drag);

    eng::Ref<DTableView> m_strip, m_content;
    uint16_t m_selected = 0;
    eng::Array m_tabCells, m_contentCells;
    int m_slideCount = 0;
    eng::Rect m_contentRect{0, 0, kDesignSize.width, 774};
    eng::Rect m_tabRect{0, 779, 129, 166};
    /// The finger that went down on the slides.
    eng::Ref<eng::Touch> m_swipe;
    bool m_slidingEnabled = true;
};
