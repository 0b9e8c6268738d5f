#pragma once

#include <vector>

#include "core/Geometry.h"
#include "model/ValueObjcet.h"
#include "model/warrior/WarriorTypes.h"

// What only serves to present warriors and pets.

namespace warrior {

/// How a picture of a warrior or pet is placed.
class IconsInfo : public ValueObjcet {
public:
    /// A cell of the form "x,y,scale".
    static IconsInfo* create(const Cell& cell) { return createRecord<IconsInfo>(cell); }
    void load(const Cell& cell);

    /// Where the figure's reference point lies in the picture.
    eng::Point get_Origin() const { return m_origin; }
    float get_Scale() const { return m_scale; }
    /// No table names a mask.
    uint32_t getMaskId() const { return 0; }

private:
    eng::Point m_origin;
    float m_scale = 1;
};

/// An entry of the picture collection.
class WarriorHandBookInfo : public ValueObjcet {
public:
    void load(const TableRow& row);

    uint32_t getWarrior_id() const { return m_warriorId; }
    void setWarrior_id(uint32_t warriorId) { m_warriorId = warriorId; }
    const std::string& getWarrior_name() const { return m_name; }
    void setWarrior_name(std::string name) { m_name = std::move(name); }
    WarriorGrade getColor_grade() const { return m_colorGrade; }
    void setColor_grade(WarriorGrade grade) { m_colorGrade = grade; }
    uint32_t getQuality() const { return m_quality; }
    void setQuality(uint32_t quality) { m_quality = quality; }
    /// The role in battle.
    uint32_t getLocationg() const { return m_location; }
    void setLocationg(uint32_t location) { m_location = location; }
    uint32_t getNew() const { return m_newMark; }
    void setNew(uint32_t mark) { m_newMark = mark; }
    /// The group in which it is shown.
    uint32_t getArea() const { return m_area; }
    void setArea(uint32_t area) { m_area = area; }
    /// 1 for an entry that is marked as new.
    uint32_t getNum_new() const { return m_newCount; }
    void setNum_new(uint32_t count) { m_newCount = count; }
    /// The player owns the warrior.
    bool getIsLighted() const { return m_isLighted; }
    void setIsLighted(bool isLighted) { m_isLighted = isLighted; }

private:
    uint32_t m_warriorId = 0;
    std::string m_name;
    WarriorGrade m_colorGrade{};
    uint32_t m_quality = 0, m_location = 0, m_newMark = 0, m_area = 0, m_newCount = 0;
    bool m_isLighted = false;
};

/// The lines that a warrior speaks.
class WarriorDialogInfo : public ValueObjcet {
public:
    /// One of them by chance; null when it has none.
    const char* getDialog() const;

    uint32_t warriorId = 0;
    std::vector<std::string> lines;
};

}  // namespace warrior
