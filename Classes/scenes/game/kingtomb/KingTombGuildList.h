#pragma once

#include "core/Array.h"
#include "model/guild/GuildUser.h"
#include "scenes/game/common/Screen.h"
#include "scenes/game/kingtomb/KingTombDelegate.h"

class KingTombGuildListCellDelegate {
public:
    virtual ~KingTombGuildListCellDelegate() = default;
    /// The player wants this member at his side.
    virtual void guildPlaySelete(guild::GuildUserBasics* member) = 0;
};

class KingTombGuildListCell : public TableCell, public LayoutOwner {
public:
    bool init() override;
    void setDelegate(KingTombGuildListCellDelegate* delegate) { m_delegate = delegate; }
    void setData(guild::GuildUserBasics* member);

private:
    void seleteCallBack();

    WeakRef<KingTombGuildListCellDelegate> m_delegate;
    Ref<guild::GuildUserBasics> m_member;

    Member<Label> m_pTTFName{this, "m_pTTFName"};
    Member<BitmapLabel> m_pBMFLevel{this, "m_pBMFLevel"};
    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<DButton> m_pBtnAdd{this, "m_pBtnAdd"};
};

/// The members of the guild who can assist in the fight for a tomb. It stands in for the popup of the fight,
/// which comes back after it.
class KingTombGuildList : public DPopup, public LayoutOwner, public KingTombGuildListCellDelegate {
public:
    bool init() override;
    void onEnter() override;
    void onBackKey() override;
    void setDelegate(KingTombDelegate* delegate) { m_delegate = delegate; }
    /// The place of the fight to fill, 1 or 2.
    void setIndex(unsigned index) { m_index = index; }

    void guildPlaySelete(guild::GuildUserBasics* member) override;

private:
    void refresh();
    void closeCallBack();

    unsigned m_index = 0;
    WeakRef<KingTombDelegate> m_delegate;
    Ref<eng::Array> m_candidates = eng::Array::create();
    Ref<DTableView> m_list;

    Member<Node> m_pTableContainer{this, "m_pTableContainer"};
    Member<Label> m_pTitleTf{this, "m_pTitleTf"};
    Member<DButton> m_pCloseButton{this, "m_pCloseButton"};
};
