/*
 * Fills an announcement from a table row or from the server's answer and builds its picture.
 * Parsing marks the record as the server's, and that mark makes getPic go through ImageLoader
 * instead of creating a sprite directly.
 */
#include "model/announce/AnnounceInfo.h"

#include "components/ImageLoader.h"
#include "core/Text.h"
#include "graphics/Sprite.h"

namespace announce {

void AnnounceInfo::load(const TableRow& row) {
    m_title = row[1].text();
    m_content = eng::replaceAll(row[2].text(), "\\n", "\n");
    m_minDays = row[3];
    m_maxDays = row[4];
    m_img = row[5].text();
    m_navType = row[6];
    m_navTag = row[7];
    m_url = row[8].text();
}

void AnnounceInfo::parse(JsonView entry) {
    entry["title"].to(m_title);
    entry["content"].to(m_content);
    entry["img"].to(m_img);
    entry["url"].to(m_url);
    entry["type"].to(m_type);
    // One number packs both targets: 1203 gives type 12 and tag 3. Zero leaves both as they were.
    if (uint32_t module = entry["module"]) {
        m_navType = module / 100;
        m_navTag = module % 100;
    }
    m_fromServer = true;
}

eng::Node* AnnounceInfo::getPic() const {
    eng::Node* picture = nullptr;
    if (hasPic() && m_fromServer) picture = ImageLoader::create(m_img);
    if (hasPic() && !m_fromServer) picture = eng::Sprite::create(m_img);
    // An empty node stands in when no picture could be created.
    return picture ? picture : eng::Node::create();
}

}  // namespace announce
