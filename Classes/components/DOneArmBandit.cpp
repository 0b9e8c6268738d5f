/*
 * Plays a slot machine race as a skeleton animation whose document is written here from a table of
 * keys. setData() stores the result and the racing nodes, and start() hangs each one on its bone
 * and plays the movement. When that is complete, the armature is thrown away and the result stands
 * alone in the container. While a race runs, m_running turns away both new data and another start.
 * Drawing is clipped to the container, so nodes show only as they pass through the window.
 */
#include "components/DOneArmBandit.h"

#include <string>

#include "SPArmature.h"
#include "core/Format.h"
#include "core/Text.h"
#include "display/SPContainer.h"
#include "graphics/ScissorClip.h"
#include "utils/SPArmatureDataManager.h"

using namespace eng;

namespace {

constexpr const char* kSkeleton = "OneArmBandit";
constexpr const char* kArmature = "OneArmBanditFk";
constexpr const char* kMainBone = "six";
// These names must match bones in kReels, since display() looks the bones up by them. Their order
// is that of the reels given to setData().
constexpr const char* kReelBones[] = {"one", "two", "three", "four", "five"};

/// How a bone moves: "height:frames" for each key, or "hide:frames". Each is 151 frames long.
struct Reel {
    const char* bone;
    int zOrder;
    // Heights are offsets from the resting place: 160, 0, -160 enters from above, passes through
    // the window and leaves below. Only "six" ends on a height of 0, so that the result stays in
    // view.
    const char* keys;
};
// When one key is changed, another of the same bone has to make up for it, so that the frames
// still add up to the 151 that skeleton() writes for the whole movement.
constexpr Reel kReels[] = {
    {"six", 0,
     "hide:34 160:3 0:1 -70:1 hide:4 160:1 0:1 -160:1 hide:4 160:1 0:1 -160:1 hide:4 160:1 0:1 -160:1 hide:4 "
     "160:1 0:1 -160:1 hide:4 160:1 0:2 -160:1 hide:15 160:5 0:6 -160:1 hide:36 160:8 26.65:4 0:1"},
    {"five", 1,
     "hide:30 160:4 0:3 -160:1 hide:4 160:1 0:1 -160:1 hide:4 160:1 0:1 -160:1 hide:4 160:1 0:1 -160:1 "
     "hide:4 160:1 0:1 -160:1 hide:4 160:1 0:1 -160:1 hide:13 160:4 0:5 -160:1 hide:31 160:11 0:12 -160:1"},
    {"four", 2,
     "hide:24 160:6 0:4 -170:1 hide:6 170:1 0:1 -170:1 hide:4 170:1 0:1 -170:1 hide:4 170:1 0:1 -170:1 "
     "hide:4 170:1 0:1 -170:1 hide:4 170:1 0:1 -170:1 hide:10 170:4 0:4 -170:1 hide:26 170:10 0:11 -170:1 "
     "hide:12"},
    {"three", 3,
     "hide:16 160:8 0:6 -160:1 hide:9 160:1 0:1 -160:1 hide:4 160:1 0:1 -160:1 hide:4 160:1 0:1 -160:1 "
     "hide:4 160:1 0:1 -160:1 hide:4 160:1 0:1 -160:1 hide:7 160:4 0:4 -160:1 hide:21 160:9 0:10 -160:1 "
     "hide:23"},
    {"two", 4,
     "160:5 137.15:11 0:8 -160:1 hide:14 160:1 0:1 -170:1 hide:4 160:1 0:1 -170:1 hide:4 160:1 0:1 -170:1 "
     "hide:4 160:1 0:1 -170:1 hide:4 160:1 0:1 -170:1 hide:5 160:3 0:4 -170:1 hide:18 160:7 0:9 -160:1 "
     "hide:33"},
    {"one", 5,
     "0:5 -22.85:11 -162.85:1 hide:20 160:2 0:1 -160:1 hide:4 160:1 0:1 -160:1 hide:4 160:1 0:1 -160:1 "
     "hide:4 160:1 0:1 -160:1 hide:4 160:1 0:1 -160:1 hide:4 160:2 0:3 -160:1 hide:16 160:6 0:7 -160:1 "
     "hide:42"},
};

/// The skeleton document; heights count down in it.
std::string skeleton() {
    std::string bones, moves;
    for (const Reel& reel : kReels) {
        // The one nameless display gives the bone a slot 0, into which display() later puts the
        // real node.
        bones += format("<b name='%s'><d name=''/></b>", reel.bone);
        moves += format("<b name='%s'>", reel.bone);
        for (const std::string& key : split(reel.keys, " ")) {
            // The frames follow the colon and the height comes before it: "160:3" becomes y -160
            // with dr 3, while "hide:34" becomes display index -1, which shows nothing, with dr
            // 34.
            int frames = int(toInteger(std::string_view(key).substr(key.find(':') + 1)));
            if (key.starts_with("hide"))
                moves += format("<f dI='-1' dr='%d' z='%d'/>", frames, reel.zOrder);
            else
                moves += format("<f y='%f' dr='%d' z='%d'/>", -toFloat(key), frames, reel.zOrder);
        }
        moves += "</b>";
    }
    return format(
        "<skeleton name='%s' frameRate='24' exportScale='1' version='2.0'>"
        "<armatures><armature name='%s'>%s</armature></armatures>"
        "<animations><animation name='%s'><mov name='%s' dr='151' lp='0'>%s</mov></animation></animations>"
        "<TextureAtlas name='fk' width='1' height='1'/></skeleton>",
        kSkeleton, kArmature, bones, kArmature, kArmature, moves);
}

sp::Armature* createArmature() {
    auto manager = sp::ArmatureDataManager::sharedArmatureDataManager();
    // The document is written and parsed for the first race only; later ones find its data in the
    // shared manager.
    if (!manager->getArmatureData(kSkeleton, kArmature)) {
        std::string document = skeleton();
        manager->addArmatureFileInfo(kSkeleton, document.data(), document.size());
    }
    return sp::Armature::create(kSkeleton, kArmature, sp::BATCHNODE_ZORDER, true);
}

void standInCorner(Node* node) {
    // Layers ignore their anchor point by default. With that off, every kind of node is placed by
    // its lower left corner.
    node->setIgnoreAnchorPointForPosition(false);
    node->setAnchorPoint({0, 0});
    node->setPosition(0, 0);
}

}  // namespace

DOneArmBandit* DOneArmBandit::create(Node* content, DOneArmBanditDelegate* delegate, Size size) {
    return eng::create<DOneArmBandit>(
        [&](DOneArmBandit* bandit) { return bandit->init(content, delegate, size); });
}

bool DOneArmBandit::init(Node* content, DOneArmBanditDelegate* delegate, Size size) {
    m_container = Node::create();
    m_container->setContentSize(size);
    if (content) {
        standInCorner(content);
        m_container->addChild(content);
    }
    addChild(m_container);
    m_delegate = delegate;
    return Node::init();
}

void DOneArmBandit::setData(Node* mainNode, Array* reels) {
    // Swapping nodes during a race would leave the old ones on the bones while onComplete() shows
    // the new result. Without an array the earlier data stays in place.
    if (!reels || m_running) return;
    m_mainNode = mainNode;
    if (mainNode) standInCorner(mainNode);
    for (size_t i = 0; i < m_reels.size(); ++i) {
        // A slot may be null; display() then leaves its bone empty and the others race on.
        m_reels[i] = reels->at<Node>(i);
        if (m_reels[i]) standInCorner(m_reels[i]);
    }
}

void DOneArmBandit::start() {
    if (m_running) return;
    // The armature is made before anything changes, so a failure leaves the old picture standing
    // and start() can be tried again.
    sp::Armature* armature = createArmature();
    if (!armature) return;
    m_running = true;
    // The content from init() is let go here, while the result and the reels live on through the
    // references in this class.
    m_container->removeAllChildren();
    display(armature, kMainBone, m_mainNode);
    for (size_t i = 0; i < m_reels.size(); ++i) display(armature, kReelBones[i], m_reels[i]);

    sp::Animation* animation = armature->getAnimation();
    animation->addObserver(this, &DOneArmBandit::onComplete, "complete");
    animation->playByIndex(0);
    animation->setAnimationScale(0.5f);
    m_container->addChild(armature);
    // The delegate is held weakly and may be gone by now, so it is fetched into a local pointer
    // and tested.
    if (DOneArmBanditDelegate* delegate = m_delegate) delegate->onStart(this);
}

void DOneArmBandit::display(sp::Armature* armature, const char* bone, Node* node) {
    if (!node) return;
    auto container = sp::SPContainer::create(armature->getRenderType());
    // It may still stand in the last race.
    node->removeFromParent();
    container->addChild(node);
    // The bone moves the wrapping container, so the node keeps its own position of 0, 0 inside it.
    armature->getBone(bone)->replaceDisplayAt(container, 0);
}

void DOneArmBandit::onComplete(sp::Armature*, std::string_view, std::string_view) {
    m_running = false;
    m_container->removeAllChildren();
    if (m_mainNode) {
        // The result still has its bone's container as parent, even though the armature has left
        // the scene, and must leave it before it can be added here.
        m_mainNode->removeFromParent();
        m_container->addChild(m_mainNode);
    }
    // This comes last, with m_running already false, so the delegate may set new data and start
    // the next race from its callback.
    if (DOneArmBanditDelegate* delegate = m_delegate) delegate->onComplete(this);
}

void DOneArmBandit::visit() {
    ScissorClip clip;
    // The size is read from the container because init() sets it there and not on this node. Where
    // begin() reports false, nothing is drawn, but end() is still called.
    if (clip.begin(nodeToWorldTransform().apply(Rect({}, m_container->getContentSize())))) Node::visit();
    clip.end();
}
