/*
 * Declares an award list for a package, which is created empty and filled by setItemInfo.
 */
#pragma once

#include "model/item/ItemInfo.h"
#include "scenes/game/common/AwardListView.h"

/// Lists what a package holds. Its owner says what its buttons do.
class PkgInfoView : public BaseAwardListView {
public:
    using BaseAwardListView::init;
    // Starts with an empty list, since the rewards are known only once a package is given.
    bool init() override { return init(eng::Array::create()); }

    // The package must not be null. Its rewards replace those shown before.
    void setItemInfo(const item::ItemBase* package);

    DButton* getCloseButton() const { return m_pCloseButton; }
    DButton* getConfirmButton() const { return m_pConfirmButton; }

private:
    void addChildrenBeforeList() override;

    Member<Node> m_pTitleCommon{this, "m_pTitleCommon"};
    Member<Node> m_pTitlePackage{this, "m_pTitlePackage"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Member<DButton> m_pConfirmButton{this, "m_pConfirmButton"};
};
