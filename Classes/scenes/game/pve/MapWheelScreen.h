#pragma once

#include <array>

#include "scenes/game/common/gui/ItemBox.h"
#include "scenes/game/pve/WheelScreen.h"

/// A wheel of maps in front of their chapter's picture, with the rewards of the centre map beside it.
class MapWheelScreen : public WheelScreen {
public:
    bool init() override;
    void onExit() override;
    unsigned numberOfCellsInTableView(TableView*) override { return unsigned(m_maps.count()); }

protected:
    /// Takes the maps in the order of their table.
    void showMaps(const eng::Array& maps);
    /// Null while there are none.
    pve::MapInfo* centerMap() const { return m_maps.at<pve::MapInfo>(m_wheel->getCenterIdx()); }

    /// Empties the background and shows this picture there.
    void showChapterPicture(int pictureId);
    /// Moves and zooms the background to the map's spot.
    void lookAt(const pve::MapInfo& map, float seconds = 0);
    /// `mapsWithDrops` may be null; a map that is not among them shows nothing.
    void showDrops(const pve::MapInfo& map, const eng::Array* mapsWithDrops, bool isBoss);
    /// The player has the VIP level that the constant names, or the privilege.
    static bool maySweep(std::string_view vipConstant);

    /// The newest first.
    eng::Array m_maps;
    Ref<Sprite> m_chapterPicture;

    Member<Node> m_pNodeQiyu{this, "m_pNodeQiyu?"};
    Member<Node> m_pQiyuNode{this, "m_pQiyuNode"};
    Member<Node> m_pJuqingNode{this, "m_pJuqingNode"};

private:
    void dropTouchEventHandler(Object* sender);
    void showItem(const item::ItemInfo* stack);
    void showSoul(const warrior::SoulInfo* soul);
    void showEquip(const equip::EquipCurInfo* piece);

    Point m_backgroundOrigin;
    std::array<Ref<drop::Drop>, 2> m_drops;

    Members<ItemBox, 2> m_pBoxDrops{this, "m_pBoxDrop", 0};
    Member<Node> m_pDropBg{this, "m_pDropBg"};
    Member<Node> m_pDropBgBoss{this, "m_pDropBgBoss"};
    Member<Node> m_pDropTitel{this, "m_pDropTitel"};
};
