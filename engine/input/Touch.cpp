/*
 * Stores a finger's places in window coordinates and converts them to world points through the
 * director's view at each read.
 */
#include "input/Touch.h"

#include "scene/Director.h"

namespace eng {

Touch* Touch::create(int id, Point window) {
    auto touch = make<Touch>();
    touch->setWindowLocation(id, window);
    return touch;
}

void Touch::setWindowLocation(int id, Point window) {
    m_id = id;
    // On the first call previous equals now, so getDelta starts at zero.
    m_previous = m_begun ? m_now : window;
    m_now = window;
    if (!m_begun) m_start = window;
    m_begun = true;
}

Point Touch::getLocation() const {
    return Director::shared().getView().windowToWorld(m_now);
}
Point Touch::getPreviousLocation() const {
    return Director::shared().getView().windowToWorld(m_previous);
}
Point Touch::getStartLocation() const {
    return Director::shared().getView().windowToWorld(m_start);
}

}  // namespace eng
