#pragma once

#include <vector>

#include "core/Geometry.h"
#include "model/ValueObjcet.h"

namespace item {

/// The colour of a grade.
class ItemColorConfig : public ValueObjcet {
public:
    void load(const TableRow& row);
    eng::Color3 getColor() const { return m_color; }

private:
    eng::Color3 m_color{0, 0, 0};
};

/// What a VIP package holds.
class VipPkg : public ValueObjcet {
public:
    struct Entry {
        /// A drop::DropType.
        uint32_t type, id, count;
    };
    std::vector<Entry> entries;
};

/// What the player is told when an item is missing.
class ItemUnenoughInfo : public ValueObjcet {
public:
    /// With this alert type the text is shown; with others the item is offered for sale.
    static constexpr int kAlertWarning = 1;

    void load(const TableRow& row);
    int getItemID() const { return m_itemId; }
    int getAlertType() const { return m_alertType; }
    const std::string& getContent() const { return m_content; }

private:
    int m_itemId = 0, m_alertType = 0;
    std::string m_content;
};

}  // namespace item
