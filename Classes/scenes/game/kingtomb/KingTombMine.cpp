#include "scenes/game/kingtomb/KingTombMine.h"

#include <utility>

#include "model/kingtomb/KingTombTables.h"
#include "scenes/game/common/Armatures.h"

namespace {

constexpr Point kCentre{kDesignSize.width / 2, kDesignSize.height / 2};
constexpr float kBoxLift = 88;

std::string boxPicture(int tombType) {
    return eng::format("SN_ui/banghui/banghui_tanxian_bx_%d.png", tombType);
}

}  // namespace

bool KingTombMine::init() {
    if (!DLayer::init()) return false;
    setContentSize(kDesignSize);
    m_unopened->setPosition(kCentre);
    addChild(m_unopened);
    for (int type = 1; Ref<Sprite> & box : m_boxes) {
        box = Sprite::create(boxPicture(type++));
        if (!box) continue;
        box->setPosition(kCentre + Point(0, kBoxLift));
        addChild(box);
    }

    m_boxAnimate->setPosition(kCentre);
    addChild(m_boxAnimate);
    if (sp::Armature* box = resources()->getUIAnimateOnly("tombBox", sp::ZORDER)) {
        putInBone(box, "bptsbaoxiang", m_boxPicture);
        m_boxAnimate->addChild(box);
        playMovement(box, 0);
    }
    setData(0);
    return true;
}

void KingTombMine::setData(int tombType) {
    if (std::exchange(m_type, tombType) == tombType) return;
    const int boxes = int(m_boxes.size());
    const bool isAnimated = tombType > boxes && tombType <= int(kingTomb::kTombTypeCount);
    fill(m_unopened, tombType == 0 ? resources()->getUIAnimate("tombUnopen") : nullptr);
    showOnly(m_boxes, tombType - 1);
    showIf(m_boxAnimate, isAnimated);
    if (isAnimated) fill(m_boxPicture, Sprite::create(boxPicture(tombType)));
}
