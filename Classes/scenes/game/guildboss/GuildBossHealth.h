// Nothing here shows this; it stays for the phone.
#pragma once

#include "scenes/game/guildboss/GuildBossViewDelegate.h"

/// Shows whom a notice of the fight is about.
class GuildBossHealth : public DLayer, public LayoutOwner {
public:
    bool init() override { return DLayer::init() && addLayout(this, "ui/ccb/guildBoss/guildBossHealth"); }
    void setNotice(guildboss::GuildBossNotice* notice) { setLabel(m_pTTFName, notice->getTargetName()); }

private:
    void callBackClose() { removeFromParent(); }

    Member<Label> m_pTTFName{this, "m_pTTFName"};
    Callbacks m_callbacks{this, {{"callBackClose", &GuildBossHealth::callBackClose}}};
};

/// A day of the fight with its countdown, as a layout may place it.
class GuildBossPoint : public Node, public LayoutOwner {
public:
    void setCleared(bool cleared);
    void setCountingDown(int seconds);
    void setDayCountingDown(int days) { setLabel(m_pBMFTime, days); }
    bool getIsOpen() const;

private:
    void callBackPoint() {}

    Member<MenuItem> m_pBtnPoint{this, "m_pBtnPoint"};
    Member<BitmapLabel> m_pBMFTime{this, "m_pBMFTime"};
    Member<Node> m_pNodeTime{this, "m_pNodeTime"};
    Callbacks m_callbacks{this, {{"callBackPoint", &GuildBossPoint::callBackPoint}}};
};
