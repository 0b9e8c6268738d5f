#pragma once

#include "components/DLayer.h"
#include "components/DTableView.h"

class DLoadingTableViewDelegate {
public:
    virtual ~DLoadingTableViewDelegate() = default;
    /// Asks for the next page of rows. Whoever does ends the load, also when the page is refused.
    virtual void startLoading() = 0;
};

/// A list that is pulled past its end for more rows. Meanwhile it is held open, with an animation in the gap:
///
///     m_list = addList<GuildRow, DLoadingTableView>(m_pContainer, {600, 120}, guilds, &GuildRow::setGuild);
///     m_list->setLoadingDelegate(this);
///     m_list->setPageSize(20);
class DLoadingTableView : public DTableView {
public:
    static DLoadingTableView* create(eng::TableViewDataSource* source, eng::Size viewSize,
                                     eng::Node* container = nullptr) {
        return eng::create<DLoadingTableView>(&DLoadingTableView::initWithSource, source, viewSize,
                                              container);
    }
    bool initWithSource(eng::TableViewDataSource* source, eng::Size viewSize, eng::Node* container);

    virtual DLoadingTableViewDelegate* getLoadingDelegate() const { return m_loadingDelegate; }
    virtual void setLoadingDelegate(DLoadingTableViewDelegate* delegate) { m_loadingDelegate = delegate; }
    /// There is no further page.
    virtual bool getReachTheEnd() const { return m_reachTheEnd; }
    void setReachTheEnd(bool reached) { m_reachTheEnd = reached; }
    /// Off while the list shows something that has no pages.
    virtual bool getLoadingEnabled() const { return m_loadingEnabled; }
    void setLoadingEnabled(bool enabled);
    /// With a size, a page that is not full is taken for the last.
    virtual unsigned getPageSize() const { return m_pageSize; }
    virtual void setPageSize(unsigned size) { m_pageSize = size; }

    /// The page has come, or was refused. New rows must have been loaded before.
    void endLoading();

    void onTouchEnded(eng::Touch* touch, eng::Event* event) override;

private:
    void load();

    eng::WeakRef<DLoadingTableViewDelegate> m_loadingDelegate;
    eng::Ref<DLayer> m_loadingLayer;
    unsigned m_pageSize = 0, m_rowsBefore = 0;
    bool m_reachTheEnd = false, m_loadingEnabled = true, m_loading = false;
};
