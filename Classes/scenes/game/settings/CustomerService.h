#pragma once

#include "scenes/game/settings/GiftCodeField.h"

/// The page of the settings that redeems gift codes.
class CustomerService : public DLayer, public LayoutOwner {
public:
    bool init() override;

private:
    Ref<GiftCodeField> m_field;

    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<DButton> m_pButtonSubmit{this, "m_pButtonSubmit"};
};
