/*
 * Fills a mail from the server's object, including the rewards attached to it; the content is
 * still raw until a Format is applied.
 */
#include "model/mail/MailInfo.h"

#include "managers/DataManager.h"
#include "model/drop/DropModel.h"

namespace mail {

void MailInfo::load(JsonView data) {
    data["id"].to(id);
    mailType = MailType(data["mail_type"].value<uint8_t>());
    data["title"].to(title);
    data["content"].to(content);
    data["att_flag"].to(attFlag);
    data["is_read"].to(isRead);
    data["send_user"].to(sendUser);
    data["send_id"].to(sendId);
    data["mail_ts"].to(mailTs);
    // Attachments for which parseDrop returns null are left out.
    for (JsonView attachment : data["arAtt"])
        if (auto* reward = models()->getDropModel()->parseDrop(attachment)) attachments->add(reward);
}

}  // namespace mail
