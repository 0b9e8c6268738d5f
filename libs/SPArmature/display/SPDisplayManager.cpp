/*
 * Keeps the list of displays that a bone can show and switches between them. A change of index
 * picks a display and hands it to the factory for its kind, and the same factory lookup serves
 * moving, resetting and measuring it. The index, the current display and the render node are
 * separate state: a change to -1 clears the node and the index but leaves the current display set,
 * so it can still be moved and measured. Filling the slot at the shown index goes through the
 * index change again, so that the scene follows.
 */
#include "display/SPDisplayManager.h"

#include "SPArmature.h"
#include "SPBone.h"
#include "core/Log.h"
#include "display/SPDisplayFactory.h"

namespace sp {

using eng::Ref;

namespace {

// The data is read only when there is no sprite, so a display without a sprite must have its data
// set before it comes here.
DisplayFactory* factoryOf(const DecorativeDisplay* display) {
    // A container of the game may stand in for a display of any kind.
    return DisplayFactoryManager::getFactory(display->getSprite() ? DISPLAY_SPRITE
                                                                  : display->getDisplayData()->displayType);
}

}  // namespace

DisplayManager* DisplayManager::create(Bone* bone) {
    return eng::create<DisplayManager>(&DisplayManager::init, bone);
}

// Fails without a bone, but a bone without data is accepted and starts with an empty list.
bool DisplayManager::init(Bone* bone) {
    if (!eng::check(bone, "no bone to show displays of")) return false;
    m_bone = bone;
    if (BoneData* data = bone->getBoneData()) initDisplayList(data);
    return true;
}

// Goes through the setter because the node has to leave its parent too, not just lose this
// reference.
DisplayManager::~DisplayManager() {
    setDisplayRenderNode(nullptr);
}

void DisplayManager::initDisplayList(BoneData* data) {
    if (!data || !m_bone) return;
    // This is a plain pointer into the list, so it is cleared before the list lets go of its
    // displays.
    m_currentDisplay = nullptr;
    m_displays.clear();
    for (DisplayData* displayData : data->getDisplayList()->each<DisplayData>()) {
        auto display = DecorativeDisplay::create();
        display->setDisplayData(displayData);
        factoryOf(display)->createDisplay(m_bone, display);
        m_displays.add(display);
    }
}

// Negative indices are caught before the cast, which would turn -1 into a huge position. Callers
// take null to mean that there is no such display.
DecorativeDisplay* DisplayManager::displayAt(int index) const {
    return index < 0 ? nullptr : static_cast<DecorativeDisplay*>(m_displays.at(size_t(index)));
}

// Reports an index once for as long as the refused one stays the same: 7, 7, 7 gives one report,
// while 7, 8, 7 gives three. A valid index in between does not reset this.
bool DisplayManager::hasDisplay(int index) {
    if (displayAt(index)) return true;
    // The frames of a movement may name the same one in every step.
    if (index != m_refusedIndex) eng::assertion("the _index value is out of range");
    m_refusedIndex = index;
    return false;
}

void DisplayManager::changeDisplayByIndex(int index, bool force) {
    if (!m_bone) return;
    // A refused index returns here, before the force flag is touched, so the former display and
    // its flag both stay.
    if (index != -1 && index != m_displayIndex && !hasDisplay(index)) return;
    setForceChangeDisplay(force);
    // For the index already shown, the call changes no more than the force flag.
    if (index == m_displayIndex) return;
    m_displayIndex = index;
    if (index == -1) {
        setDisplayRenderNode(nullptr);
        dropChildArmature();
        return;
    }
    // A displayed armature starts playing, and its observers may take the display off the list.
    Ref<DecorativeDisplay> display = displayAt(index);
    m_currentDisplay = display;
    // A display keeps the colour that it had when it was shown last.
    m_bone->setColorDirty(true);
    factoryOf(display)->changeDisplay(m_bone, display);
}

void DisplayManager::setForceChangeDisplay(bool force) {
    m_forceChangeDisplay = force;
    // The movement may have its say again.
    if (m_bone) m_bone->wake();
}

// An index that names a display refills that one, any other appends. With three displays, index 1
// refills the second, while -1 or 9 adds a fourth.
void DisplayManager::addDisplay(DisplayData* data, int index) {
    if (!eng::check(data && m_bone, "Argument must be non-nil")) return;
    Ref<DecorativeDisplay> display = displayAt(index);
    if (!display) {
        display = DecorativeDisplay::create();
        m_displays.add(display);
    }
    fill(display, data, index);
}

void DisplayManager::insertDisplay(DisplayData* data, int index) {
    if (!eng::check(data && m_bone, "Argument must be non-nil")) return;
    auto display = DecorativeDisplay::create();
    m_displays.insert(display, size_t(index));
    fill(display, data, index);
}

// The factory is chosen by the new data rather than by factoryOf, since the display may still have
// no data, or that of another kind.
void DisplayManager::fill(DecorativeDisplay* display, DisplayData* data, int index) {
    DisplayFactoryManager::getFactory(data->displayType)->addDisplay(m_bone, display, data);
    if (index != m_displayIndex) return;
    // Without this the call below would find the index unchanged and return early. With index 2
    // shown, it goes from 2 to -1 and back to 2, which shows the new content and also ends a
    // forced display.
    m_displayIndex = -1;
    changeDisplayByIndex(index, false);
}

void DisplayManager::removeDisplay(int index) {
    if (!hasDisplay(index)) return;
    if (index == m_displayIndex) {
        setDisplayRenderNode(nullptr);
        dropChildArmature();
    }
    // Compared by pointer and not by index, because the current display stays set after a change
    // to -1. It must happen before the removal, which may destroy the display.
    if (displayAt(index) == m_currentDisplay) m_currentDisplay = nullptr;
    m_displays.removeAt(size_t(index));
}

void DisplayManager::replaceDisplayAt(eng::Node* node, int index) {
    if (hasDisplay(index)) displayAt(index)->setDisplay(node);
}

// Only takes the old node off its parent and holds the new one; putting the new node on the scene
// is up to the caller. The same node returns early, or it would be taken off the scene.
void DisplayManager::setDisplayRenderNode(eng::Node* node) {
    if (node == m_renderNode) return;
    if (m_renderNode) m_renderNode->removeFromParent();
    m_renderNode = node;
}

void DisplayManager::dropChildArmature() {
    Armature* child = m_bone ? m_bone->getChildArmature() : nullptr;
    if (!child) return;
    // Stopped while the bone still holds the child, as letting go may be the end of it.
    child->getAnimation()->stop();
    m_bone->setChildArmature(nullptr);
    if (Armature* armature = m_bone->getArmature()) armature->setBonesIndexChanged(true);
}

void DisplayManager::updateDisplay() {
    if (m_bone) followBone(m_bone, m_bone->getPose());
}

// The caller supplies the bone, so the weak reference is not consulted here. The current display
// is moved even while the index is -1.
void DisplayManager::followBone(Bone* bone, const FrameData& pose) {
    if (m_currentDisplay) factoryOf(m_currentDisplay)->updateDisplay(bone, m_currentDisplay, &pose);
}

void DisplayManager::resetDisplay() {
    if (auto display = shownDisplay()) factoryOf(display)->resetDisplay(m_bone, display);
}

void DisplayManager::setVisible(bool visible) {
    m_visible = visible;
    // Also those that another frame shows later.
    for (DecorativeDisplay* display : m_displays.each<DecorativeDisplay>())
        if (display->getSprite()) display->getSprite()->setVisible(visible);
    if (Armature* child = m_bone ? m_bone->getChildArmature() : nullptr) child->setVisible(visible);
}

// Calling through a pointer to a virtual method still reaches the override of the factory at hand,
// so one body serves all four measures.
template <class T>
T DisplayManager::measure(T (DisplayFactory::*get)(Bone*, DecorativeDisplay*)) const {
    auto display = shownDisplay();
    return display ? (factoryOf(display)->*get)(m_bone, display) : T();
}

eng::Size DisplayManager::getContentSize() const {
    return measure(&DisplayFactory::getContentSize);
}
eng::Rect DisplayManager::getBoundingBox() const {
    return measure(&DisplayFactory::getBoundingBox);
}
eng::Point DisplayManager::getAnchorPoint() const {
    return measure(&DisplayFactory::getAnchorPoint);
}
eng::Point DisplayManager::getAnchorPointInPoints() const {
    return measure(&DisplayFactory::getAnchorPointInPoints);
}

// Without a render node the bone's transform is undone instead: if it only shifts by (10, 0), the
// point (15, 5) becomes (5, 5). With no bone either, the point comes back unchanged.
eng::Point DisplayManager::convertPointToSpace(eng::Point point) const {
    if (m_renderNode) return m_renderNode->convertToNodeSpace(point);
    return m_bone ? m_bone->getTransform().inverted().apply(point) : point;
}

}  // namespace sp
