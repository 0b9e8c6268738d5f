#pragma once

#include "model/warrior/WarriorModel.h"
#include "support/ModelTest.h"

/// A ModelTest with five warriors of round numbers, 101 to 105, who have no talents and no fates.
class FewWarriorsTest : public ModelTest {
protected:
    FewWarriorsTest() {
        table("data/warrior/warrior_base_info",
              "id|name|text|colour|grade|hp|grow|att|grow|def|grow|speed|role|skill|joint|a|figure|b|c|own|"
              "quality\n"
              "101|Ash||3|1|1000|10|100|2|50|1|20|2|11|0|0|701|0|0|1|3\n"
              "102|Plum||3|1|109|0|1234|0|19|0|0|2|12|0|0|0|0|0|0|6\n"
              "103|Crane||4|1|100|0|2000|0|10|0|0|2|13|0|0|0|0|0|0|3\n"
              "104|Monk||2|1|100|0|5|0|10|0|0|1|14|0|0|0|0|0|0|3\n"
              "105|Baron||5|1|100|0|700|0|10|0|0|2|15|0|0|0|0|0|0|3\n");
        table("data/warrior/warrior_lv_exp", "level|next|total\n1|12|0\n2|25|12\n3|40|37\n");
        table("data/warrior/warriortalent", "none\n");
        table("data/warrior/warrior_fate", "none\n");
    }

    /// The player gets them, at level 1.
    void recruit(std::initializer_list<int> warriorIds) {
        for (int id : warriorIds) give(R"({"warrior":{"lv":1,"wid":)" + std::to_string(id) + "}}");
    }
};
