#pragma once

#include "model/guildwar/GuildWarInfo.h"
#include "model/kingtomb/KingTombInfo.h"
#include "scenes/game/common/Screen.h"

class KingTombfightCellDelegate {
public:
    virtual ~KingTombfightCellDelegate() = default;
    /// The player wants an assistant, or another one, for that place.
    virtual void addAttack(unsigned index) = 0;
};

/// Two fighters against each other: a place of the fight for a tomb, or a fight of the guild war.
class KingTombfightCell : public Node, public LayoutOwner {
public:
    void setDelegate(KingTombfightCellDelegate* delegate) { m_delegate = delegate; }
    void setIndex(unsigned index) { m_index = index; }

    // --- a place for a tomb ---

    /// The player himself.
    void setMyData();
    /// Null leaves the place free for an assistant; only one who `mayChange` can be replaced.
    void setAttackData(const kingTomb::userData* fighter, bool mayChange = false);
    /// An empty place, open for an assistant or closed.
    void isActivate(bool enable);
    void setEnemyData(const kingTomb::userData* fighter);
    /// Marks who fights next.
    void attackIsFight(bool shown) { showIf(m_pisFight1, shown); }
    void enemyIsFight(bool shown) { showIf(m_pisFight2, shown); }

    // --- a fight of the guild war ---

    void setFight(const guildwar::MatchInfo::Fight& fight);
    const Member<DButton>& getBtnView() const { return m_pBtnView; }
    const Member<DButton>& getBtnReplay() const { return m_pBtnReplay; }

private:
    enum Side : uint8_t { kOwn, kEnemy };

    void showFighter(Side side, std::string_view name, uint32_t level, Sprite* head);
    void place(Side side, std::string_view name, uint32_t level, uint32_t avatarId, bool isDead = false);
    void place(Side side, const kingTomb::userData& fighter);
    void showNobody(Side side);
    void addFriendCallBack();

    WeakRef<KingTombfightCellDelegate> m_delegate;
    unsigned m_index = 0;

    Members<Label, 2> m_names{this, {"m_pNameTf", "m_pNameEnemyTf"}};
    Members<BitmapLabel, 2> m_levels{this, {"m_pLvTF", "m_pLvEnemyTF"}};
    Members<Node, 2> m_heads{this, {"m_pContainer", "m_pEnemyContainer"}};
    Members<Node, 2> m_faces{this, {"m_pdefaultFace", "m_pdefaultEnemyFace"}};
    /// In the fight for a tomb these mark the dead.
    Members<Node, 2> m_winMarks{this, {"m_pWinImg", "m_pEnemyWinImg"}};

    Member<MenuItem> m_pAddFriendBtn{this, "m_pAddFriendBtn?"};
    Member<UIAnimate> m_pClickImg{this, "m_pClickImg?"};
    Member<Node> m_pisFight1{this, "m_pisFight1?"};
    Member<Node> m_pisFight2{this, "m_pisFight2?"};

    Member<Node> m_pLoseImg{this, "m_pLoseImg?"};
    Member<Node> m_pEnemyLoseImg{this, "m_pEnemyLoseImg?"};
    Member<DButton> m_pBtnView{this, "m_pBtnView?"};
    Member<DButton> m_pBtnReplay{this, "m_pBtnReplay?"};
    Callbacks m_callbacks{this, {{"addFriendCallBack", &KingTombfightCell::addFriendCallBack}}};
};

using KingTombfightCellLoader = eng::LoaderOf<KingTombfightCell>;

/// It is not among the shared loaders: `addLayout(this, name, {fightCellLoader()})`.
inline OwnLoader fightCellLoader() {
    return loaderOf<KingTombfightCell>("KingTombfightCell");
}
