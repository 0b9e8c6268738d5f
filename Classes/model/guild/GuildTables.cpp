/*
 * Fills the guild's records from table rows, one `load` for each type. Columns are read by
 * position, so a table's column order has to match the indices here.
 */
#include "model/guild/GuildTables.h"

namespace guild {

void GuildLevel::load(const TableRow& row) {
    level = row[0];
    nextExp = row[1];
    totalExp = row[2];
}

void GuildKnighthoodLevel::load(const TableRow& row) {
    // The base takes columns 0 to 2, so the name follows in column 3.
    GuildLevel::load(row);
    name = row[3].text();
}

void GuildCoins::load(const TableRow& row) {
    times = row[0];
    coins = row[1];
    contribution = row[2];
}

void GuildTreeSkill::load(const TableRow& row) {
    level = row[0];
    skillID = row[1];
    skillValue = row[2];
    knighthood = row[3];
    text = row[4].text();
}

void GuildQuestion::load(const TableRow& row) {
    questionID = row[0];
    rightAnswer = row[1];
    questionStr = row[2].text();
    answer1Str = row[3].text();
    answer2Str = row[4].text();
}

void GuildLastLoginDesc::load(const TableRow& row) {
    seconds = row[0];
    desc = row[1].text();
}

void GuildMallGoods::load(const TableRow& row) {
    id = row[0];
    price = row[1];
    // The type precedes the item in the row, unlike in the struct's declaration.
    type = row[2];
    itemId = row[3];
    count = row[4];
}

}  // namespace guild
