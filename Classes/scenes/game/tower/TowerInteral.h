/*
 * Declares the shop's popup and its row; the row supplies only its layout and what an exchange
 * does, the rest comes from ExchangeCell.
 */
#pragma once

#include "core/Array.h"
#include "scenes/game/common/ExchangeCell.h"
#include "scenes/game/tower/TowerPage.h"

class TowerInteralCell : public ExchangeCell {
public:
    bool init() override;

private:
    void exchange(const drop::ExchangeOffer& offer) override;
};

/// The shop for tower points.
class TowerInteral : public TowerPage {
public:
    bool init() override;

private:
    void UpdateInfo() override;

    // Created before init runs, which fills it and builds the list on it.
    Ref<eng::Array> m_offers = eng::Array::create();

    Member<Node> m_tabViewLayer{this, "m_tabViewLayer"};
    Member<BitmapLabel> m_pNum{this, "m_pNum"};
    Callbacks m_callbacks{this, {{"onTouchBack", &TowerInteral::onTouchBack}}};
};
