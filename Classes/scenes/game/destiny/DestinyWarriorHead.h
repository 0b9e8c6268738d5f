#pragma once

#include "scenes/game/common/Screen.h"
#include "scenes/game/destiny/DestinyWarriorData.h"

/// What the player may give to a destiny. A tap puts one in; held, it puts in one after another.
class DestinyWarriorHead : public DLayer, public LayoutOwner {
public:
    void onEnter() override;
    void onExit() override;
    void setData(DestinyWarriorData* data);
    DestinyWarriorData* getData() const { return m_data; }

    /// The whole head is one button.
    bool dTouchBegan(eng::Touch* touch, eng::Event* event, bool* claimed) override;
    void dTouchMoved(eng::Touch*, eng::Event*) override {}
    void dTouchEnded(eng::Touch* touch, eng::Event* event) override;
    void dTouchCancelled(eng::Touch*, eng::Event*) override { stopAdding(); }

private:
    void updateView();
    void addOne(float = 0);
    void stopAdding();

    Ref<DestinyWarriorData> m_data;

    Member<NineSliceSprite> m_pGrade{this, "m_pGrade"};
    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<NineSliceSprite> m_pBorderHighLight{this, "m_pBorderHighLight"};
    Member<NineSliceSprite> m_pBorder{this, "m_pBorder"};
    Member<Node> m_pStars{this, "m_pStars"};
    Member<BitmapLabel> m_pCount{this, "m_pCount"};
    Member<Sprite> m_pSoulMark{this, "m_pSoulMark"};
    Member<Sprite> m_pWarriorMark{this, "m_pWarriorMark"};
    Member<Label> m_pName{this, "m_pName"};
};

using DestinyWarriorHeadLoader = eng::LayerLoader<DestinyWarriorHead>;
inline OwnLoader destinyWarriorHeadLoader() {
    return {"DestinyWarriorHead", eng::make<DestinyWarriorHeadLoader>()};
}

/// One of them in a list.
class DestinyWarriorListCell : public TableCell {
public:
    bool init() override;
    void setData(DestinyWarriorData* data) { m_head->setData(data); }

private:
    Ref<DestinyWarriorHead> m_head;
};
