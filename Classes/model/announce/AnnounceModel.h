#pragma once

#include "model/Model.h"
#include "model/announce/AnnounceInfo.h"

/// The announcements of the login screen and the entries of the game's bulletin board.
class AnnounceModel : public Model {
public:
    bool init() override;

    void parseAnnounces(JsonView entries);
    /// The server's announcements, then those of the table that are meant for the player today.
    eng::Array* getAnnounceList() const { return m_announcements; }
    eng::Array* getAnnounceLocalList() const { return m_local; }
    /// The entries of the bulletin board.
    eng::Array* getAnnounceNewList() const { return m_bulletins; }

    /// The board has been opened today and does not open by itself again. The game's scene clears it each
    /// day.
    bool isBulletinShown() const { return m_isBulletinShown; }
    void setBulletinShown(bool isShown) { m_isBulletinShown = isShown; }

private:
    void parseAnnounceData(std::string_view table);
    void addLocalAnnounceList();

    eng::Ref<eng::Array> m_announcements = eng::Array::create(), m_local = eng::Array::create(),
                         m_bulletins = eng::Array::create();
    bool m_isBulletinShown = false;
};
