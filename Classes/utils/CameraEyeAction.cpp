/*
 * Moves a camera's eye along a straight way, placing it anew at each step.
 */
#include "utils/CameraEyeAction.h"

#include "scene/Node.h"

bool CameraEyeAction::initWithDuration(float duration, bool relative, eng::Vector3 vector) {
    m_vector = vector;
    m_relative = relative;
    return IntervalAction::initWithDuration(duration);
}

void CameraEyeAction::start(eng::Node* target) {
    IntervalAction::start(target);
    m_previousEye = target->camera().getEye();
    m_startEye = m_givenStart.value_or(m_previousEye);
    m_way = m_relative ? m_vector : m_vector - m_startEye;
}

void CameraEyeAction::step(float progress) {
    eng::Camera& camera = getTarget()->camera();
    // What others have moved since the last step shifts the start too: left at 10 and found at 13,
    // it moves by 3.
    m_startEye = m_startEye + camera.getEye() - m_previousEye;
    m_previousEye = m_startEye + m_way * progress;
    camera.setEye(m_previousEye);
}
