#pragma once

#include <string>

#include "model/ValueObjcet.h"
#include "scene/Node.h"
#include "utils/Json.h"

namespace announce {

/// One announcement, from the server or from the table.
class AnnounceInfo : public ValueObjcet {
public:
    static AnnounceInfo* create() { return eng::create<AnnounceInfo>(); }
    void load(const TableRow& row);
    void parse(JsonView entry);

    const std::string& getTitle() const { return m_title; }
    const std::string& getContent() const { return m_content; }
    /// The days on which a player sees it; the day of the registration is day 1.
    uint32_t getMinDays() const { return m_minDays; }
    uint32_t getMaxDays() const { return m_maxDays; }
    /// 0 belongs on the bulletin board.
    uint32_t getAnnounceType() const { return m_type; }

    /// It leads to a feature or to a web page.
    bool isNeedNav() const { return m_navType != 0 || !m_url.empty(); }
    uint32_t getNavType() const { return m_navType; }
    uint32_t getNavTag() const { return m_navTag; }
    const std::string& getUrl() const { return m_url; }

    const std::string& getImg() const { return m_img; }
    bool hasPic() const { return !m_img.empty(); }
    /// A new node, empty when there is no picture. The server's pictures appear when they have been fetched.
    eng::Node* getPic() const;
    eng::Size getPicSize() const { return {512, hasPic() ? 150.0f : 60.0f}; }

private:
    std::string m_title, m_content, m_url, m_img;
    uint32_t m_minDays = 0, m_maxDays = 0, m_navType = 0, m_navTag = 0, m_type = 0;
    bool m_fromServer = false;
};

}  // namespace announce
