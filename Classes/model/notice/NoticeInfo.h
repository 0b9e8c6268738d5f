#pragma once

#include <optional>
#include <string>

#include "core/Values.h"
#include "model/ValueObjcet.h"
#include "utils/Json.h"

class NoticeModel;

namespace notice {

enum NoticeListType : uint32_t { kNoticeListMarquee = 1 };

/// The feat that a notice tells of, which decides what its "args" are.
enum NoticeType : uint32_t {
    kNoticeNone = 0,
    kNoticeSkillRaised = 1,
    kNoticeWarriorPromoted = 2,
    kNoticeEquipRaised = 3,
    kNoticeEquipFromItem = 4,
    kNoticeWarriorDrawn = 5,
    kNoticeRewardForTimes = 6,
    kNoticeWarriorWon = 7,
    kNoticeDestiny = 8,
    kNoticeChapterReward = 9,
    kNoticeNumber = 10,
    kNoticeRewardForContribution = 11,
};

/// The tips that are shown while there is nothing else to tell.
class TipsInfo : public ValueObjcet {
public:
    void addTip(std::string_view tip) { m_tips.add(eng::String::create(tip)); }
    /// A random one; null when there are none.
    eng::String* getDialog() const { return eng::as<eng::String>(m_tips.random()); }

private:
    eng::Array m_tips;
};

/// The sentence for one type of notice. Its first placeholder takes the player's name.
class NoticeTemplateInfo : public ValueObjcet {
public:
    void load(const TableRow& row);
    NoticeType getNoticeType() const { return m_type; }
    /// Other templates make no notices.
    bool getIsGlobal() const { return m_isGlobal; }

    /// Text for a rich label; null when the arguments name something that the tables lack.
    eng::String* formatContent(std::string_view name, JsonView args) const;
    /// The name of a reward of the server's; that of a warrior or of equipment in its colour.
    static std::optional<std::string> getDropName(JsonView reward);

private:
    NoticeType m_type = kNoticeNone;
    std::string m_text;
    bool m_isGlobal = false;
};

/// One line of the marquee.
class NoticeInfo : public ValueObjcet {
public:
    void parse(const NoticeModel* model, JsonView notice, bool skipOwn);
    NoticeType getNoticeType() const { return m_type; }
    /// Null for a notice that is not to be shown.
    eng::String* getText() const { return m_text; }

private:
    NoticeType m_type = kNoticeNone;
    eng::Ref<eng::String> m_text;
};

}  // namespace notice
