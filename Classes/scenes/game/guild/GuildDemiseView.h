#pragma once

#include "core/Array.h"
#include "model/guild/GuildUser.h"
#include "scenes/game/common/Screen.h"

class GuildDemiseViewDelegate {
public:
    virtual ~GuildDemiseViewDelegate() = default;
    /// The popup closes.
    virtual void closeGuildDemiseView() = 0;
    virtual void demiseToUser(uint32_t userId) = 0;
};

/// A member who could lead the guild.
class GuildDemiseCell : public TableCell, public LayoutOwner {
public:
    bool init() override;
    void setData(guild::GuildUserBasics* member);
    void setSelected(bool selected);

private:
    Member<BitmapLabel> m_level{this, "guild_level"};
    Member<Label> m_knighthood{this, "guild_knighthood"};
    Member<Label> m_name{this, "guild_name"};
    Member<DButton> m_selected{this, "guild_selected"};
};

/// Where the leader picks the member who is to lead after him.
class GuildDemiseView : public DPopup, public LayoutOwner {
public:
    bool init() override;
    void onEnter() override;
    void setDelegate(GuildDemiseViewDelegate* delegate) { m_delegate = delegate; }

private:
    void updateView();
    void select(unsigned row);
    void callBackEnter();
    void callBackCancel();
    void confirmToDemise(MessageType answer, DMessageBox* box);

    WeakRef<GuildDemiseViewDelegate> m_delegate;
    Ref<eng::Array> m_candidates = eng::Array::create();
    Ref<DTableView> m_list;
    /// The user id of whom the leader has picked, or 0.
    uint32_t m_selected = 0;

    Member<DButton> m_enter{this, "guild_enter"};
    Member<DButton> m_cancel{this, "guild_cancel"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
    Member<Node> m_pContainer{this, "m_pContainer"};
};
