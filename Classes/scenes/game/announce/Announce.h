/*
 * Declares the login announcements: a popup that is its table's data source and also the delegate
 * of the cards in it. A card computes its height when it gets its entry, so setAnnounce must come
 * before getHeight.
 */
#pragma once

#include <map>

#include "model/announce/AnnounceInfo.h"
#include "scenes/game/common/Screen.h"

class AnnounceDelegate {
public:
    virtual ~AnnounceDelegate() = default;
    virtual void NavigationTo(announce::AnnounceInfo* entry) = 0;
};

/// A card that is as high as its announcement needs.
class AnnounceCell : public TableCell, public LayoutOwner {
public:
    static AnnounceCell* create() { return eng::create<AnnounceCell>(); }
    bool init() override;

    void setAnnounce(announce::AnnounceInfo* entry);
    float getHeight() const { return m_height; }
    void setDelegate(AnnounceDelegate* delegate) { m_delegate = delegate; }

private:
    void navCallBack();

    Ref<announce::AnnounceInfo> m_entry;
    // Weak, since the popup owns the table with its cards; navCallBack checks it before use.
    WeakRef<AnnounceDelegate> m_delegate;
    // Computed by setAnnounce and 0 before; the gap between rows is not part of it.
    float m_height = 0;

    Member<NineSliceSprite> m_pBgSpirite{this, "m_pBgSpirite"};
    /// The card's upper edge, from which the rest hangs.
    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<Label> m_pTitle{this, "m_pTitle"};
    Member<Node> m_pImageGroup{this, "m_pImageGroup"};
    Member<Node> m_pImageContainer{this, "m_pImageContainer"};
    Member<Label> m_pContent{this, "m_pContent"};
    Member<Node> m_pButtonContainer{this, "m_pButtonContainer"};
    Callbacks m_callbacks{this, {{"navCallBack", &AnnounceCell::navCallBack}}};
};

/// The announcements of the login screen.
class Announce : public DPopup, public eng::TableViewDataSource, public LayoutOwner, public AnnounceDelegate {
public:
    bool init() override;
    void NavigationTo(announce::AnnounceInfo* entry) override;

private:
    unsigned numberOfCellsInTableView(TableView*) override;
    Size tableCellSizeForIndex(TableView*, unsigned index) override;
    TableCell* tableCellAtIndex(TableView* table, unsigned index) override;

    // Row sizes by index, gap included, so that repeated size queries need no new card.
    std::map<unsigned, Size> m_rowSizes;

    Member<Node> m_pContainer{this, "m_pContainer"};
    Callbacks m_callbacks{this, {{"closeCallBack", &DPopup::doClosePopup}}};
};
