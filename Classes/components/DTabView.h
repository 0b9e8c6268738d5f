#pragma once

#include <string>

#include "components/DLayer.h"
#include "components/DTableView.h"
#include "core/Array.h"

class DTabView;

class DTabViewDelegate {
public:
    /// A tab was selected, by the player or by code, or is shown again.
    virtual void SelectTabAtIndex(DTabView* view, unsigned index) = 0;

protected:
    ~DTabViewDelegate() = default;
};

/// Pages under a strip of tabs, of which one is shown. The strip lies above the pages or below them.
class DTabView : public DLayer, public eng::TableViewDataSource, public eng::TableViewDelegate {
public:
    /// The rectangle is that of the pages; `margin` keeps the strip from its edge. The strip lies outside:
    /// put the view into a node without a size, or touches do not reach it.
    static DTabView* create(const eng::Rect& rect);
    static DTabView* create(const eng::Rect& rect, float margin);
    static DTabView* create(const eng::Rect& rect, float margin, bool tabsBelow);
    static DTabView* create(const eng::Rect& rect, eng::Color3 titleColor, const std::string& fontName,
                            float fontSize, float gap, float margin, int selected, bool tabsBelow,
                            bool unused);
    DTabView();
    ~DTabView() override;

    bool init() override;
    virtual bool initWithRect(const eng::Rect& rect);
    virtual bool initWithRectAndMargin(const eng::Rect& rect, float margin);
    virtual bool initWithRectAndMarginAndAlign(const eng::Rect& rect, float margin, bool tabsBelow);
    virtual bool initWithAll(const eng::Rect& rect, eng::Color3 titleColor, const std::string& fontName,
                             float fontSize, float gap, float margin, int selected, bool tabsBelow);

    // --- tabs ---
    /// Pictures may be empty names.
    void addTab(eng::Node* page, const std::string& title, const std::string& normal,
                const std::string& selected, const std::string& disabled, const std::string& titlePicture);
    void addTabWithImage(eng::Node* page, const std::string& normal, const std::string& selected,
                         const std::string& disabled);
    void addTabWithName(eng::Node* page, const std::string& title);
    void addTabWithFontImg(eng::Node* page, const std::string& titlePicture);
    void addTabForTest(eng::Node* page);
    void setTabEnable(bool enabled, int index);

    void selectedTab(int index);
    int getSelectedIndex() const { return m_selected; }
    const eng::Array& getPages() const { return m_pages; }
    /// Null when there is no such page, or one of another kind.
    template <class Page = eng::Node>
    Page* getPage(int index) const {
        return eng::as<Page>(m_pages.at<eng::Node>(size_t(index)));
    }
    /// The room between two tabs; counts from the next building of the strip.
    void setGap(float gap) { m_gap = gap; }
    /// Builds the strip anew; done each time the view enters the scene.
    void reloadTabData();
    void setTopMenuisLeftAlignment(bool left);
    void updateLeftAlignment();

    virtual eng::Size getTabSize() const { return m_tabSize; }
    virtual void setTabSize(eng::Size size) { m_tabSize = size; }
    virtual DTableView* getTabMenuScrollView() const { return m_strip; }
    virtual DTabViewDelegate* getDelegate() const { return m_delegate; }
    virtual void setDelegate(DTabViewDelegate* delegate) { m_delegate = delegate; }

    void onEnter() override;
    // The strip asks and tells these.
    void tableCellTouched(eng::TableView* table, eng::TableCell* cell) override;
    eng::Size tableCellSizeForIndex(eng::TableView* table, unsigned index) override;
    eng::TableCell* tableCellAtIndex(eng::TableView* table, unsigned index) override;
    unsigned numberOfCellsInTableView(eng::TableView* table) override;

private:
    eng::TableCell* tabCell(int index) const { return m_tabCells.at<eng::TableCell>(size_t(index)); }

    eng::Size m_tabSize{173, 65};
    DTableView* m_strip = nullptr;
    eng::WeakRef<DTabViewDelegate> m_delegate;
    DLayer* m_pageContainer = nullptr;
    eng::Array m_tabCells, m_pages;
    eng::Color3 m_titleColor;
    std::string m_titleFont = "Arial";
    float m_titleFontSize;
    float m_gap = 0, m_margin = 0;
    int m_selected = 0;
    int m_tabCount = 0;
    bool m_tabsBelow = false;
    bool m_leftAligned = true;
    eng::Size m_areaSize;
};
