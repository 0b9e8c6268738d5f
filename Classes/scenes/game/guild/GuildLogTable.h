// Nothing here shows this; it stays for the phone.
#pragma once

#include "scenes/game/common/Screen.h"

/// What has happened in the guild on one day.
class GuildLogTableCell : public TableCell, public LayoutOwner {
public:
    bool init() override;
    /// The day's guild::GuildLog.
    void setData(eng::Array* day);

private:
    Member<Node> m_pSelfBj{this, "m_pSelfBj"};
    Member<RichLabelTTF> m_pText{this, "m_pText"};
    Member<Node> m_pTextBg{this, "m_pTextBg"};
    Member<Label> m_pGuildName{this, "m_pGuildName"};
};

/// The guild's log, a row for each day. Whoever shows it asks the server for the entries.
class GuildLogTable : public DLayer {
public:
    static GuildLogTable* create(Size size) {
        return eng::create<GuildLogTable>(&GuildLogTable::initWithSize, size);
    }
    bool initWithSize(Size size);
    void onEnter() override;

private:
    void updateView() { m_days->reloadData(); }

    Ref<DTableView> m_days;
};
