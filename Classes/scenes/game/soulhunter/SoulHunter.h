/*
 * Declares the root of the soul hunt, which its pages reach through SoulHunterDelegate. The pages
 * report a choice or a refusal, and the root alone talks to the server about it and decides which
 * popup lies on top.
 */
#pragma once

#include "scenes/game/BackKeyInterface.h"
#include "scenes/game/Features.h"
#include "scenes/game/NavigationDelegate.h"
#include "scenes/game/common/DetailHolder.h"
#include "scenes/game/soulhunter/SoulHunterRivalView.h"
#include "scenes/game/soulhunter/SoulHunterView.h"

/// Hunting other players for the souls of one's own warriors.
class SoulHunter : public DLayer,
                   public LayoutOwner,
                   public SoulHunterDelegate,
                   public BackKeyInterface,
                   public BattleResultView {
public:
    static SoulHunter* create(NavigationDelegate*) { return eng::create<SoulHunter>(); }
    bool init() override;
    void onEnter() override;
    void onBackKey() override;
    // m_popups holds either the rival list or a result, so an open popup that is not the list is a
    // result.
    bool showsBattleResult() const override { return m_popups->isOpen() && !isChoosingRival(); }

    void sendRivalRequst(warrior::WarriorCurInfo* warrior) override;
    void changeRinalViewClosed() override { m_popups->close(); }

private:
    void fetch();
    void refresh(float) { fetch(); }
    void updateView();
    void showChooseRivalView();
    // The list may outlive its closing for a while, so having a parent, not merely existing, tells
    // that it is open.
    bool isChoosingRival() const { return m_rivals && m_rivals->getParent(); }
    void showHunterFinish();

    Ref<DetailHolder> m_popups;
    Ref<SoulHunterView> m_warriors;
    WeakRef<SoulHunterRivalView> m_rivals;
    Ref<warrior::WarriorCurInfo> m_chosen;

    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<BitmapLabel> m_pRemainChTimes{this, "m_pRemainChTimes"};
};
