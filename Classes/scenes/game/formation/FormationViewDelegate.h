#pragma once

#include <cstdint>

#include "core/Ref.h"

/// What the bar of positions and the list of fates ask of the page of a line-up.
class FormationViewDelegate {
public:
    virtual ~FormationViewDelegate() = default;
    /// Counted from 0 among the open positions.
    virtual void setCurrentPage(uint8_t page) = 0;
    virtual uint8_t getCurrentPage() const = 0;
    virtual void showPartnerView(bool /*show*/) {}
    virtual void showMatrixView() {}
    virtual void showSwordView(bool /*show*/) {}
};

/// What the overview of a warrior's equipment asks of the page that shows it.
class FormationEquipDelegate {
public:
    virtual ~FormationEquipDelegate() = default;
    /// The sender's tag is the slot, 0 to 3.
    virtual void onClick(eng::Object* sender) = 0;
    virtual void onClose() = 0;
};
