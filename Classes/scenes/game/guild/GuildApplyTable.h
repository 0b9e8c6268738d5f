#pragma once

#include "model/guild/GuildUser.h"
#include "scenes/game/common/Screen.h"

class GuildApplyCellDelegate {
public:
    virtual ~GuildApplyCellDelegate() = default;
    /// `act` is 1 to accept and 2 to refuse.
    virtual void willDealApply(uint32_t applicationId, int act) = 0;
};

/// Somebody who asks to join the player's guild. Its leader and assistants may answer.
class GuildApplyCell : public TableCell, public LayoutOwner {
public:
    bool init() override;
    void setDelegate(GuildApplyCellDelegate* delegate) { m_delegate = delegate; }
    void setData(guild::GuildApplication* application);

private:
    void callBackAgree();
    void callBackRefuse();

    WeakRef<GuildApplyCellDelegate> m_delegate;
    Ref<guild::GuildApplication> m_application;

    Member<Label> m_name{this, "guild_name"};
    Member<BitmapLabel> m_level{this, "guild_level"};
    Member<BitmapLabel> m_fight{this, "guild_fight"};
    Member<Node> m_pAdmin{this, "m_pAdmin"};
    Member<DButton> m_agree{this, "guild_agree"};
    Member<DButton> m_refuse{this, "guild_refuse"};
};

/// All who ask to join.
class GuildApplyTable : public DLayer, public GuildApplyCellDelegate {
public:
    /// The placeholder is shown while nobody asks; it may be null.
    static GuildApplyTable* create(Size size, Node* placeholder) {
        return eng::create<GuildApplyTable>(&GuildApplyTable::initWithSize, size, placeholder);
    }
    bool initWithSize(Size size, Node* placeholder);
    void onEnter() override;
    void onExit() override;
    void willDealApply(uint32_t applicationId, int act) override;

private:
    void updateView();
    void onAnswer(const Json::Value& request, const Json::Value& answer);

    Ref<DTableView> m_list;
    WeakRef<Node> m_placeholder;
};
