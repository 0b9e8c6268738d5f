#pragma once

#include <string>

#include "model/ValueObjcet.h"
#include "utils/Json.h"

namespace mail {

/// Selects a mail's template. Only the kinds with rules of their own have names.
enum MailType : uint32_t {
    kMailTypePlain = 5,
    kMailTypeCupMatch = 7,
    kMailTypeGuild = 8,
    kMailTypeSoulRobbed = 10,
    kMailTypeGuildPosition = 13,
    kMailTypeDungeonHelp = 18,
    kMailTypeFriend = 19,
    kMailTypeLevel = 20,
    kMailTypeRank = 21,
    kMailTypeBossRank = 22,
    kMailTypeOtherRank = 23,
};

/// The lists of the mail screen.
enum MailTag : uint32_t { kMailTagGain, kMailTagEvent, kMailTagFriend };

/// One mail. Posts "update mail".
class MailInfo : public ValueObjcet {
public:
    static MailInfo* create() { return eng::create<MailInfo>(); }
    /// Takes the members that the object has, and adds its attachments.
    void load(JsonView data);

    bool hasAttachments() const { return !attachments->empty(); }
    bool hasWaitingAttachments() const { return attFlag && hasAttachments(); }
    /// The height of its row, which a list keeps here.
    float getHeight() const { return height; }
    void setHeight(float rowHeight) { height = rowHeight; }

    uint32_t id = 0;
    MailType mailType{};
    std::string title, content;
    /// The attachments have not been taken yet.
    bool attFlag = false;
    bool isRead = false;
    /// As `drop::Drop`s.
    eng::Ref<eng::Array> attachments = eng::Array::create();
    std::string sendUser;
    uint32_t sendId = 0, mailTs = 0;
    float height = 0;
};

/// The template of one kind of mail.
class Format : public ValueObjcet {
public:
    void load(const TableRow& row);
    /// Replaces the mail's content by the filled template.
    void apply(MailInfo& mail, JsonView params) const;

    int32_t type = 0;
    /// With each "%" doubled.
    std::string text;
};

}  // namespace mail
