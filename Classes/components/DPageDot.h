#pragma once

#include <string>

#include "scene/Node.h"

/// A row of dots, one for each page, with the current page's highlighted.
class DPageDot : public eng::Node {
public:
    static DPageDot* create(const std::string& highlighted, const std::string& normal);
    bool init() override;
    virtual bool init(const std::string& highlighted, const std::string& normal);

    int getPages() const { return m_pages; }
    void setPages(int pages);
    int getCurrentPage() const { return m_currentPage; }
    void setCurrentPage(int page);
    // These two show with the next change of the number of pages.
    /// The width that the row must fit in; 0 for any.
    void setPageSize(int width);
    /// How far apart the dots lie.
    void setOffsetX(int spacing);
    /// The distance that fits.
    int getFixedMargin() const;

private:
    void updateView(bool rebuild);
    void buildDots();

    eng::Ref<eng::Node> m_dots;
    std::string m_highlighted, m_normal;
    int m_spacing = 30;
    int m_pages = 0;
    int m_currentPage = 0;
    int m_widthLimit = 0;
};
