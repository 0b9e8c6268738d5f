#pragma once

#include <optional>

#include "action/Action.h"

/// Moves the point from which a node is seen. Moves made by others meanwhile stay in effect.
class CameraEyeAction : public eng::IntervalAction {
public:
    /// By the vector if `relative`, else to it.
    static CameraEyeAction* create(float duration, bool relative, eng::Vector3 vector) {
        return eng::create<CameraEyeAction>(&CameraEyeAction::initWithDuration, duration, relative, vector);
    }
    bool initWithDuration(float duration, bool relative, eng::Vector3 vector);

    /// Where to start from instead of the place at that time.
    void setStart(eng::Vector3 eye) { m_givenStart = eye; }

    void start(eng::Node* target) override;
    void step(float progress) override;

private:
    eng::Vector3 m_vector, m_way;
    bool m_relative = false;
    std::optional<eng::Vector3> m_givenStart;
    eng::Vector3 m_startEye, m_previousEye;
};
