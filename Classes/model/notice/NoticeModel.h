#pragma once

#include <map>
#include <vector>

#include "model/Model.h"
#include "model/notice/NoticeInfo.h"

/// What the marquee tells: the feats of other players, and tips.
class NoticeModel : public Model {
public:
    bool init() override;

    notice::TipsInfo* getTipsInfo() const { return m_tips; }
    /// Null for an unknown type.
    notice::NoticeTemplateInfo* getTemplate(notice::NoticeType type) const {
        return m_templates.get<notice::NoticeTemplateInfo>(type);
    }

    /// They take the place of those that wait.
    void parseNotices(notice::NoticeListType list, JsonView notices);
    void parseNotice(notice::NoticeListType list, JsonView notice);
    /// Takes the newest notice off the list; null when there is none. An empty list is fetched again, no more
    /// often than the constant NOTICE_MIN_SYNC_INTERVAL allows.
    eng::String* getNextNoticeText(notice::NoticeListType list);

private:
    struct List {
        std::vector<eng::Ref<notice::NoticeInfo>> waiting;
        uint32_t fetchTime = 0;
    };

    eng::Ref<notice::TipsInfo> m_tips = eng::create<notice::TipsInfo>();
    eng::Dictionary m_templates;
    std::map<notice::NoticeListType, List> m_lists;
};
