/*
 * Draws what stands at one place, centred on a layer of the design size. Types 1 and 2 are still
 * sprites made once in init, while type 0 and the types from 3 to kTombTypeCount are animations
 * put into m_animation on demand. setData switches between them.
 */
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

/// The light around it is the same for all.
sp::Armature* animatedBox(int tombType) {
    sp::Armature* box = resources()->getUIAnimateOnly("tombBox", sp::ZORDER);
    showInBone(box, "bptsbaoxiang", Sprite::create(boxPicture(tombType)));
    playMovement(box, 0);
    return box;
}

}  // namespace

bool KingTombMine::init() {
    if (!DLayer::init()) return false;
    setContentSize(kDesignSize);
    // Types count from 1 and slots from 0, so slot 0 holds type 1. A picture that fails to load
    // leaves its slot null.
    for (int type = 1; Ref<Sprite> & box : m_boxes) {
        box = Sprite::create(boxPicture(type++));
        if (!box) continue;
        box->setPosition(kCentre + Point(0, kBoxLift));
        addChild(box);
    }

    m_animation->setPosition(kCentre);
    addChild(m_animation);
    // m_type starts at -1, so this first call gets past the equality check and draws the unopened
    // tomb.
    setData(0);
    return true;
}

void KingTombMine::setData(int tombType) {
    // Stores the new type and compares the old one; an unchanged type returns here, so a running
    // animation does not start over.
    if (std::exchange(m_type, tombType) == tombType) return;
    const int boxes = int(m_boxes.size());
    const bool isAnimated = tombType > boxes && tombType <= int(kingTomb::kTombTypeCount);
    // Type 2 gives slot 1, whereas type 0 gives -1 and type 3 gives 2, which match neither box.
    showOnly(m_boxes, tombType - 1);
    fill(m_animation, tombType == 0 ? resources()->getUIAnimate("tombUnopen")
                      : isAnimated  ? animatedBox(tombType)
                                    : nullptr);
}
