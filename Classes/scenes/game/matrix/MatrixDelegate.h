#pragma once

#include <cstdint>

/// The pages of the screen of battle arrays.
enum MatrixPage : uint32_t {
    kMatrixPageInfo,
    kMatrixPageEnhance,
    kMatrixPagePromotion,
    kMatrixPageRob,
    kMatrixPageSelect
};

/// Where the screen was opened from, which decides what it shows and where closing it leads.
enum MatrixCreateType : uint32_t {
    kMatrixFromHome,
    kMatrixFromInventory,
    kMatrixFromFormation,
    /// In a popup, over the details of a piece.
    kMatrixFromEquip,
    /// Another player's array, which can only be looked at.
    kMatrixOfOther,
};

/// What the pages ask of the screen of battle arrays.
class MatrixDelegate {
public:
    virtual ~MatrixDelegate() = default;
    virtual void navigateTo(MatrixPage page) = 0;
    virtual void close() = 0;
    virtual MatrixCreateType getCreateType() const = 0;
};
