#pragma once

#include "scenes/game/common/Screen.h"

/// A feature of the guild in the hall's row.
class GuildCell : public TableCell, public LayoutOwner {
public:
    bool init() override;

    void setFileName(const std::string& picture);
    void setEnabled(bool enabled);
    /// Seconds to wait; 0 shows none.
    void setTime(unsigned seconds);

private:
    std::string m_fileName;
    unsigned m_seconds = 0;

    Member<eng::Layer> m_enabled{this, "guild_page_enabled"};
    Member<eng::Layer> m_disabled{this, "guild_page_disabled"};
    Member<BitmapLabel> m_time{this, "guild_time"};
};
