/*
 * Draws one warrior or his souls and turns touches into calls of add() on the data. The head does
 * not redraw itself after adding: the data posts a notification, which the head observes, and that
 * runs updateView. A repeating timer serves the hold, and it is stopped on release, on cancel, on
 * exit and when the data changes.
 */
#include "scenes/game/destiny/DestinyWarriorHead.h"

namespace {

// In seconds: a hold begins to add after half a second, then adds about 20 times a second.
constexpr float kHoldDelay = 0.5f, kInterval = 0.05f;

}  // namespace

void DestinyWarriorHead::onEnter() {
    DLayer::onEnter();
    updateView();
}

void DestinyWarriorHead::onExit() {
    stopAdding();
    DLayer::onExit();
}

void DestinyWarriorHead::setData(DestinyWarriorData* data) {
    // Setting the same data again must not register the observers twice.
    if (data == m_data) return;
    stopAdding();
    if (m_data) m_data->removeAllObservers(this);
    m_data = data;
    if (data)
        for (const char* change : {"destiny warrior update", "destiny warrior add"})
            data->addObserver(this, &DestinyWarriorHead::updateView, change);
    updateView();
}

void DestinyWarriorHead::updateView() {
    // Without data the last drawing stays as it is; nothing is cleared.
    if (!m_data) return;
    tint(m_pGrade, m_data->getColor());
    fill(m_pContainer, resources()->getWarriorIcon40PForFormation(int(m_data->getAvatarId())));
    showEither(m_pBorderHighLight, m_pBorder, m_data->getGrade() > warrior::kWarGradeBlue);
    showIf(m_pStars, m_data->getGrade() > warrior::kWarGradePurple);
    showEither(m_pWarriorMark, m_pSoulMark, m_data->getIsWarrior());
    setLabel(m_pName, m_data->getName());
    // What is left, not what is owned: 5 owned with 2 put in shows 3.
    setLabel(m_pCount, m_data->getRemain());
}

// --- touches ---

bool DestinyWarriorHead::dTouchBegan(eng::Touch* touch, eng::Event*, bool*) {
    const eng::Rect box = nodeToWorldTransform().apply(eng::Rect(Point(), getContentSize()));
    if (!box.contains(touch->getLocation())) return false;
    schedule(&DestinyWarriorHead::addOne, kInterval, eng::Scheduler::kForever, kHoldDelay);
    return true;
}

void DestinyWarriorHead::dTouchEnded(eng::Touch*, eng::Event*) {
    stopAdding();
    // A tap shorter than the delay never reaches the timer, so its one piece is added here.
    addOne();
}

void DestinyWarriorHead::addOne(float) {
    // The local reference keeps the data alive while its observers run, even if one of them gives
    // this head other data.
    if (Ref<DestinyWarriorData> data = m_data) data->add();
}

void DestinyWarriorHead::stopAdding() {
    unschedule(&DestinyWarriorHead::addOne);
}

// --- in a list ---

bool DestinyWarriorListCell::init() {
    if (!TableCell::init()) return false;
    m_head = eng::as<DestinyWarriorHead>(
        addLayoutTo(this, nullptr, "ui/ccb/destiny/destinyWarriorCell", {destinyWarriorHeadLoader()}));
    return m_head;
}
