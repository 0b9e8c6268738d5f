// The rows of the campaign's wheels. All are read from one layout, of which each kind shows its part.
#pragma once

#include <optional>

#include "model/pve/MapInfo.h"
#include "scenes/game/common/Screen.h"

/// A row that shows a record and follows it.
class WheelCell : public TableCell, public LayoutOwner {
public:
    /// Only the centre row can be tapped.
    void setIsCenter(bool isCenter);
    /// The hint that invites a tap.
    void showTouch(bool shown);

protected:
    enum Look { kLookNew, kLookWon, kLookPerfect };

    bool init() override;
    /// Costs nothing for the record that the row shows: the wheel asks for its rows at every step it turns.
    void follow(ValueObjcet* record, std::string_view notification);
    template <class Record>
    Record* record() const {
        return static_cast<Record*>(m_record.get());
    }
    /// Both are called only with a record.
    virtual void updateView() = 0;
    virtual void open() = 0;
    void showLook(Look look);

    Member<Node> m_pNodeChapter{this, "m_pNodeChapter"};
    Member<Node> m_pNodeMapInfo{this, "m_pNodeMapInfo"};
    Member<MenuItem> m_pBtnChapter{this, "m_pBtnChapter"};
    Member<MenuItem> m_pBtnMap{this, "m_pBtnMap"};
    Member<MenuItem> m_pBtnMapBoss{this, "m_pBtnMapBoss"};

private:
    void onTouchArrow();

    Ref<ValueObjcet> m_record;
    /// None at first: a layout may show the hint without playing it.
    std::optional<bool> m_showsTouch;

    Member<Node> m_pImageNode{this, "m_pImageNode?"};
    Member<Node> m_pAnimationNode{this, "m_pAnimationNode"};
    Members<Node, 3> m_images{this, "m_image", 0};
    Members<Node, 3> m_animations{this, "m_animation", 0};
    Member<UIAnimate> m_pAnimateTouch{this, "m_pAnimateTouch"};
    Callbacks m_callbacks{this, {{"onTouchArrow", &WheelCell::onTouchArrow}}};
};

class ChapterWheelCell : public WheelCell {
public:
    bool init() override;
    void updateCell(pve::ChapterInfo* chapter) { follow(chapter, "pve chapter updated"); }

protected:
    pve::ChapterInfo* chapter() const { return record<pve::ChapterInfo>(); }
    /// The newest is the chapter that the player works on, while another is still to come.
    void showChapter(bool isNewest);

private:
    Member<BitmapLabel> m_pBMFChapterName{this, "m_pBMFChapterName"};
};

class MapWheelCell : public WheelCell {
public:
    bool init() override;
    void updateCell(pve::MapInfo* map) { follow(map, "pve map updated"); }

protected:
    pve::MapInfo* map() const { return record<pve::MapInfo>(); }
    void showMap(bool isBoss, unsigned cost);

    /// Tell what the cost is counted in; a layout may do without them.
    Member<Node> m_pStepsMark{this, "m_pStepsMark"};
    Member<Node> m_pPowerMark{this, "m_pPowerMark"};

private:
    Member<BitmapLabel> m_pBMFMapName{this, "m_pBMFMapName"};
    Members<Sprite, 3> m_pNodeStars{this, "m_pNodeStar", 0};
    Member<Node> m_pStarBack{this, "m_pStarBack"};
    Member<BitmapLabel> m_pBMFNeedPower{this, "m_pBMFNeedPower"};
    Member<BitmapLabel> m_pBMFRest{this, "m_pBMFRest"};
};

/// The base of a screen's own `Row`, which is of a `Kind` above and tells its `Screen` when it is opened.
template <class Row, class Kind, class Screen>
class OwnedRow : public Kind {
public:
    static Row* create(Screen* owner) {
        Row* row = eng::create<Row>();
        if (row) row->m_owner = owner;
        return row;
    }

protected:
    WeakRef<Screen> m_owner;
};
