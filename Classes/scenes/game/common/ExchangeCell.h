#pragma once

#include "model/drop/ExchangeOffer.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/common/gui/RewardLook.h"

/// The room for the list of a popup, which gives up 50 of its height on the shortest screens.
ListHost popupList(Node* host);

/// A row of a shop that takes a feature's own points:
///
///     class TowerInteralCell : public ExchangeCell {
///     public:
///         bool init() override { return initWithLayout("..."); }
///     private:
///         void exchange(const drop::ExchangeOffer& offer) override;
///     };
class ExchangeCell : public TableCell, public LayoutOwner {
public:
    void setOffer(drop::ExchangeOffer* offer);

protected:
    bool initWithLayout(std::string_view layout);
    /// The button was tapped.
    virtual void exchange(const drop::ExchangeOffer& offer) = 0;
    /// Fragments are drawn as the items that they are.
    virtual eng::Sprite* iconOf(const RewardLook& look, const drop::ExchangeOffer& offer) const;
    /// Whether the offer carries the mark of an item.
    virtual bool hasItemMark(const drop::ExchangeOffer&) const { return false; }

private:
    void updateView();
    void showIcon(eng::Sprite* icon, RewardLook::Picture kind);
    void menuCallback();

    Ref<drop::ExchangeOffer> m_offer;

    Member<Node> m_pContainer{this, "m_pContainer"};
    // Heads count from their corner. A layout may have places of their own for them.
    Member<Node> m_pAvatorContainer{this, "m_pAvatorContainer?"};
    Member<Node> m_pPetContainer{this, "m_pPetContainer?"};
    Member<Label> m_pName{this, "m_pName"};
    Member<BitmapLabel> m_pNum{this, "m_pNum"};
    Member<BitmapLabel> m_pInteral{this, "m_pInteral"};
    Member<DButton> m_pButton{this, "m_pButton"};
    Member<Node> m_pPieceIcon{this, "m_pPieceIcon"};
    Member<Node> m_pImgHunpo{this, "m_pImgHunpo"};
    Members<Node, 4> m_grades{this, {"m_pGradeGreen", "m_pGradeBlue", "m_pGradePurple", "m_pGradeOrange"}};
};
