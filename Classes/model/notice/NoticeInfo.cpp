/*
 * Turns a notice from the server into a line of text for the marquee. NoticeInfo::parse picks the
 * template by the notice's type, and formatContent looks up the names behind the ids in the
 * arguments and puts them into the template's sentence. The lookups return an empty optional for
 * an unknown id, and a single empty one makes the whole text null. Such a notice has a type but
 * nothing to show.
 */
#include "model/notice/NoticeInfo.h"

#include "core/Format.h"
#include "core/Text.h"
#include "managers/DataManager.h"
#include "managers/Shortcuts.h"
#include "model/ConfigModel.h"
#include "model/destiny/DestinyModel.h"
#include "model/drop/DropModel.h"
#include "model/equip/EquipModel.h"
#include "model/item/ItemModel.h"
#include "model/notice/NoticeModel.h"
#include "model/pve/PveModel.h"
#include "model/skill/SkillModel.h"
#include "model/user/UserModel.h"
#include "model/warrior/WarriorModel.h"

namespace notice {

namespace {

/// None for what the tables lack.
using Name = std::optional<std::string>;

std::string coloured(const std::string& name, eng::Color3 colour) {
    // The inner brackets are escaped so that the label shows them around the name instead of
    // reading them as a tag. The colour 255, 128, 0 is written as FFff8000, the first FF being
    // fixed.
    return eng::format("[color=FF%02x%02x%02x]\\[%s\\][/color]", colour.r, colour.g, colour.b, name);
}

Name skillName(uint32_t id) {
    SkillModel* skills = models()->getSkillModel();
    auto* skill = skills->getSkill(id);
    return skill ? coloured(skill->name, skills->getSkillColor(skill->grade)) : Name();
}

Name warriorName(uint32_t id) {
    auto* warrior = warriors()->getWarriorBaseByWID(id);
    return warrior ? coloured(warrior->getWarriorName(), warriors()->getWarriorColorByWid(id)) : Name();
}

Name equipName(uint32_t id) {
    auto* equip = equips()->getEquipBaseInfoByID(id);
    return equip ? coloured(equip->getEquipName(), equips()->getEquipColorByGrade(equip->getEquipGrade()))
                 : Name();
}

Name itemName(uint32_t id) {
    auto* item = models()->getItemModel()->getItemBaseByID(id);
    return item ? item->getItemName() : Name();
}

Name destinyName(uint32_t id) {
    auto* destiny = models()->getDestinyModel()->getDestinyInfoByID(id);
    return destiny ? destiny->getName() : Name();
}

Name chapterName(uint32_t id) {
    auto* chapter = models()->getPveModel()->getChapterInfo(id);
    return chapter ? chapter->name : Name();
}

Name vipGiftName(uint32_t level) {
    auto* vip = models()->getUserModel()->getVipInfoByVipLevel(level);
    // Two lookups in a row, from the level to its gift's item id and from there to the item's
    // name; if either fails there is no name.
    return vip ? itemName(vip->getVipItemId()) : Name();
}

Name drawName(uint32_t cardType) {
    // Card type 2 is looked up under the key "Card_2".
    return tr(eng::format("Card_%d", cardType));
}

// The optional always holds a value here; it merely lets fill treat numbers like names. A number
// therefore never suppresses a notice.
std::optional<uint32_t> number(JsonView value) {
    return value.value<uint32_t>();
}

}  // namespace

void NoticeTemplateInfo::load(const TableRow& row) {
    m_type = NoticeType(row[0].value<uint32_t>());
    m_text = row[1].text();
    m_isGlobal = row[2].value<int>() != 0;
}

eng::String* NoticeTemplateInfo::formatContent(std::string_view name, JsonView args) const {
    auto fill = [&](const auto&... parts) -> eng::String* {
        // Every part must hold a value before any is dereferenced below.
        if (!(parts && ...)) return nullptr;
        // The template itself is the format, so its placeholders must agree in number, order and
        // kind with the player's name followed by the parts of its case. The name is escaped
        // because a bracket in it could otherwise be read as a tag.
        return eng::String::create(eng::format(m_text, eng::escapeMarkup(name), *parts...));
    };
    switch (m_type) {
        case kNoticeSkillRaised:
            return fill(skillName(args["sid"]), number(args["lv"]));
        case kNoticeWarriorPromoted:
            return fill(warriorName(args["wid"]), number(args["up"]));
        case kNoticeEquipRaised:
            return fill(equipName(args["eid"]), number(args["lv"]));
        case kNoticeEquipFromItem:
            return fill(itemName(args["itemId"]), equipName(args["eid"]));
        case kNoticeWarriorDrawn:
            return fill(drawName(args["from"]), warriorName(args["wid"]));
        case kNoticeRewardForTimes:
            return fill(number(args["times"]), getDropName(args["drop"]));
        // Here the arguments are the warrior's id itself, not an object with fields; kNoticeNumber
        // likewise takes a bare number.
        case kNoticeWarriorWon:
            return fill(warriorName(args));
        case kNoticeDestiny:
            return fill(destinyName(args["id"]));
        case kNoticeChapterReward:
            return fill(chapterName(args["cid"]), getDropName(args["drop"]));
        case kNoticeNumber:
            return fill(number(args));
        // The reward comes before the number, the other way round from kNoticeRewardForTimes, so
        // the two sentences can't share a template.
        case kNoticeRewardForContribution:
            return fill(getDropName(args["drop"]), number(args["contr"]));
        default:
            // Other types show their sentence as it stands, with neither the player's name nor any
            // arguments put in.
            return eng::String::create(m_text);
    }
}

Name NoticeTemplateInfo::getDropName(JsonView reward) {
    drop::Drop* drop = models()->getDropModel()->parseDrop(reward);
    // A reward that can't be parsed is treated as having no type and ends in the default case,
    // without a name.
    switch (drop ? drop->getType() : drop::kDropTypeNone) {
        case drop::kDropTypeItem:
        case drop::kDropTypePkg:
            return itemName(drop->getId());
        case drop::kDropTypeEquip:
            return equipName(drop->getId());
        case drop::kDropTypeSoul:
        case drop::kDropTypeWarrior:
            return warriorName(drop->getId());
        // Coins, points and power carry no item id of their own here; the configuration tells
        // which item lends its name.
        case drop::kDropTypeCoin:
            return itemName(configUnsigned("ITEM_COIN"));
        case drop::kDropTypePoint:
            return itemName(configUnsigned("ITEM_POINT"));
        case drop::kDropTypePower:
            return itemName(configUnsigned("ITEM_POWER"));
        case drop::kDropTypeVip:
            return vipGiftName(drop->getVip());
        case drop::kDropTypeAvatar:
            // An empty name counts as missing, so the notice is dropped rather than shown with a
            // gap.
            return drop->getName().empty() ? Name() : drop->getName();
        default:
            return {};
    }
}

void NoticeInfo::parse(const NoticeModel* model, JsonView notice, bool skipOwn) {
    // Set before the checks, so the type is known even when no text follows. The early returns
    // leave m_text alone, so it is null only if the object has not been parsed before.
    m_type = NoticeType(notice["type"].value<uint32_t>());
    NoticeTemplateInfo* sentence = model->getTemplate(m_type);
    if (!sentence || !sentence->getIsGlobal()) return;
    std::string name = notice["name"];
    // The player's own notices are recognised by name alone.
    if (skipOwn && name == player()->getUserName()) return;
    m_text = sentence->formatContent(name, notice["args"]);
}

}  // namespace notice
