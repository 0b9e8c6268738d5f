// Nothing here shows this; it stays for the phone.
#pragma once

#include "model/drop/Drop.h"
#include "scenes/game/common/AwardPopup.h"

/// Shows the points that a share has earned.
class AwardShareItemView : public AwardPopup {
public:
    /// Null without a reward.
    static AwardShareItemView* create(drop::Drop* reward);
    using DPopup::init;
    bool init(drop::Drop* reward);

    /// The glow in the colour of a warrior, a soul, an item or a piece of equipment; null without a grade.
    template <class Record>
    static sp::Armature* getAnimation(Record* record) {
        return glowOf(drop::Drop::create(record));
    }

private:
    static sp::Armature* glowOf(const drop::Drop* reward);
    void setPointInfo(uint32_t points);

    Member<Node> m_pContainer{this, "m_pContainer"};
    Member<Label> m_pName{this, "m_pName"};
    Member<Label> m_pDesc{this, "m_pDesc"};
    Member<BitmapLabel> m_pItemNum{this, "m_pItemNum"};
    Member<DButton> m_pButton{this, "m_pButton"};
};
