#pragma once

#include "scenes/game/destiny/DestinyInfoView.h"
#include "scenes/game/destiny/DestinyWarriorHead.h"

/// The page of a destiny that takes any warrior outside the line-up and any soul. What the player puts in
/// shows at once on a copy of the destiny, and is sent when he confirms it.
class DestinyInfoViewAny : public DestinyInfoView {
public:
    bool init() override;
    void onEnter() override;
    void onExit() override;

private:
    void updateDestinyInfo() override;
    void listCandidates();
    /// The candidate into which one more was put.
    void onAdded(Object* candidate);
    void updateView();
    /// Lets the copy take what is put in.
    void raisePreview();
    /// What all that is put in counts for.
    uint32_t offerValue() const;
    bool isPreviewFull() const { return m_preview->isEqUserLevel() || m_preview->isFullLevel(); }
    destiny::DestinySlotAny* previewSlot() const;
    void showLevelUp();

    void resetCallBack();
    void submitCallBack();
    void improveCallBack(const Json::Value& request, const Json::Value& answer);

    Ref<eng::Array> m_candidates = eng::Array::create();
    Ref<DList> m_list;
    Ref<destiny::DestinyInfo> m_preview = destiny::DestinyInfo::create();
    Ref<sp::Armature> m_levelUpEffect;
    /// 0 for none yet.
    unsigned m_shownLevel = 0;

    Member<Node> m_pListContainer{this, "m_pListContainer"};
    Member<Node> m_pFullEffect{this, "m_pFullEffect"};
    Member<ImageMenuItem> m_pGiveup{this, "m_pGiveup"};
    Member<ImageMenuItem> m_pSubmit{this, "m_pSubmit"};
};
