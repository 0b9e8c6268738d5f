/*
 * Gives the warrior tests a fixture whose constructor writes a full set of small, linked tables,
 * so that expected values can be worked out by hand. A test may call rows again to replace a table
 * before it uses the models. The static helpers then fetch owned warriors and flatten properties
 * and lists into vectors that matchers can compare.
 */
#pragma once

#include <map>
#include <string>
#include <vector>

#include "core/Text.h"
#include "model/warrior/WarriorModel.h"
#include "support/ModelTest.h"

/// Tables with round numbers. Warrior 1 is purple, 2 and 3 are blue, 4 is green and 5 deep red; pet 8 is blue
/// and pet 9 red. The highest level is 6 unless a test says otherwise.
class WarriorTest : public ModelTest {
protected:
    WarriorTest() {
        rows("data/game/game_config",
             "USER_LEVEL_MAX|2\nWARRIOR_REAL_GRADE_MAX|2\nPET_REAL_GRADE_MAX|2\nWARRIORUP_ITEMID|2005\n");
        // The fourth cell is the colour grade and the fifth the real grade; hp and attack follow,
        // each with its growth per level. Warrior 5 is the odd one out, with a colour grade that
        // warrior_grade_info lacks and a real grade above WARRIOR_REAL_GRADE_MAX.
        rows("data/warrior/warrior_base_info",
             "1|One|First|3|2|1000|100|200|20|100|10|100|2|11|23|1|77|250|0|1|12|5|6\n"
             "2|Two||2|1|500|0|100|0|50|0|90|1|12\n"
             "3|Three||2|1|400|0|195|0|40|0|80|2|13\n"
             "4|Four||1|1|100|0|10|0|10|0|10|1\n"
             "5|Five||5|9|100|0|100|0|100|0|10|2\n");
        rows("data/warrior/warrior_fate",
             "1|1|Friends|1|0|2|0|0|0|10|0|0\n"
             "2|2|Blade|1|0|0|0|0|11|0|20|0\n"
             "3|1|Strangers|1|0|2|0|99|0|0|0|50\n"
             "4|1|Alone|3\n");
        rows("data/warrior/warrior_grade_info", "1|2|15|0.25|1|0x102030||3\n2|3|30|0.5|2|1056816||7\n");
        rows("data/talent/talent",
             "x|1|Edge|Attack +%d|4|0|0|0|50\n"
             "x|2|Body|HP +%d|1|0|0|0|400\n"
             "x|3|Keen|Attack +%d|4|0|0|0|150\n"
             "x|4|Step|Speed +%d|31|0|0|0|20\n"
             "x|5|Wall|Defence +%d|5|0|0|0|1000\n");
        // The last cell names a talent from the table above; 404 has no row there.
        rows("data/warrior/warriortalent", "1|1|1\n1|2|2\n1|3|404\n1|5|3\n1|10|4\n1|11|5\n");
        // These fractions are powers of two, which floating point holds exactly.
        rows("data/warrior/attritube_increase", "0.125|0.25|0.5|9\n");
        rows("data/warrior/warrior_up_soul_qianlidian", "0|1\n1|2\n");
        // The twelve amounts after the key differ within and between the rows, so a cost read from
        // a wrong cell shows.
        rows("data/warrior/warrior_up_soul",
             "1|2|3|4|5|20|30|40|50|200|300|400|500|2\n"
             "2|6|7|8|9|60|70|80|90|600|700|800|900|4\n");
        // After the level come two pairs of a step and the total before it: level 3 starts at 10 +
        // 20 = 30 in the first and at 100 + 200 = 300 in the second.
        for (const char* name : {"data/warrior/warrior_lv_exp", "data/pet/exp"})
            rows(name,
                 "1|10|0|100|0\n2|20|10|200|100\n3|30|30|300|300\n"
                 "4|40|60|400|600\n5|50|100|500|1000\n6|60|150|600|1500\n");
        rows("data/pet/pet", "8|2|Cat|1|90|10|20|2.5|10|1|1|0|3|4\n9|4|Owl|0|100|0|100|0|100|0\n");
        rows("data/pet/pet_up", "2|5|40\n");
        rows("data/pet/PetRiravu", "0|10\n");
    }

    /// A table without its header, and without the empty cells at the ends of its rows.
    void rows(const std::string& name, const std::string& text) {
        // A row of zeros stands in for the header. The padding hangs on the newline, so the last
        // row needs one too; an empty text leaves the header alone.
        table(name, row({}) + eng::replaceAll(text, "\n", std::string(kColumns, '|') + "\n"));
    }
    /// A wide row of which few cells matter.
    static std::string row(const std::map<size_t, std::string>& cells) {
        // Cells not given become 0, and those keyed 30 or higher are dropped silently.
        std::string text;
        for (size_t column = 0; column < kColumns; ++column)
            text += (cells.contains(column) ? cells.at(column) : "0") + "|";
        return text + "\n";
    }

    static warrior::WarriorCurInfo* owned(uint32_t id) { return warriors()->getWarriorCurInfoByWID(id); }
    /// Attack, defence, hp and speed with all bonuses, and the fight.
    static std::vector<uint32_t> finalProps(const warrior::UnitCurInfo* unit) {
        std::vector<uint32_t> props;
        // Includes kPropTypeAll itself, which yields the fight as the last value.
        for (int type = 0; type <= warrior::kPropTypeAll; ++type)
            props.push_back(unit->computeWarriorFinalProps(warrior::WarriorPropType(type)));
        return props;
    }
    // The default getter is only looked up when it is used, so a Record without getWid works if
    // another getter is passed.
    template <class Record = warrior::WarriorCurInfo>
    static std::vector<uint32_t> ids(const eng::Array* list,
                                     uint32_t (Record::*id)() const = &Record::getWid) {
        std::vector<uint32_t> found;
        for (Record* record : list->each<Record>()) found.push_back((record->*id)());
        return found;
    }

private:
    static constexpr size_t kColumns = 30;
};
