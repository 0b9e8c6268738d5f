/*
 * Keeps waiting notices for each list type and hands out their texts from the back of the vector.
 * Taking a text is also what triggers the next request to the server, once the list has run empty.
 */
#include "model/notice/NoticeModel.h"

#include "managers/Shortcuts.h"
#include "model/ConfigModel.h"
#include "network/HttpClient.h"

using namespace notice;

bool NoticeModel::init() {
    for (auto& row : CSVDecoder::create("data/dialog/tips_info")->getData()) m_tips->addTip(row[1]);
    loadRecords<NoticeTemplateInfo>("data/notice/notice_template", m_templates);
    return Model::init();
}

void NoticeModel::parseNotices(NoticeListType list, JsonView notices) {
    m_lists[list].waiting.clear();
    for (JsonView notice : notices) parseNotice(list, notice);
}

void NoticeModel::parseNotice(NoticeListType list, JsonView notice) {
    auto* info = eng::create<NoticeInfo>();
    info->parse(this, notice, false);
    if (info->getText()) m_lists[list].waiting.emplace_back(info);
}

eng::String* NoticeModel::getNextNoticeText(NoticeListType type) {
    List& list = m_lists[type];
    eng::String* text = nullptr;
    if (!list.waiting.empty()) {
        // Copied before the pop, which gives up the list's own reference to the notice.
        text = list.waiting.back()->getText()->copy();
        list.waiting.pop_back();
    }
    // Tested after the pop, so taking the last notice already asks for more.
    if (list.waiting.empty() && list.fetchTime + configUnsigned("NOTICE_MIN_SYNC_INTERVAL") < serverTime()) {
        gameServer()->getNotices(type, list.fetchTime);
        list.fetchTime = serverTime();
    }
    return text;
}
