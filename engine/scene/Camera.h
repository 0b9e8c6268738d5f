#pragma once

#include "core/Geometry.h"

namespace eng {

/// The point from which a node is seen. At rest it looks straight at the node, which is then drawn flat.
class Camera {
public:
    Vector3 getEye() const { return m_eye; }
    void setEye(Vector3 eye) { m_eye = eye; }
    bool isAtRest() const { return m_eye == Vector3{0, 0, kRestZ}; }
    void reset() { m_eye = {0, 0, kRestZ}; }

private:
    static constexpr float kRestZ = 1.1920929e-7f;
    Vector3 m_eye{0, 0, kRestZ};
};

}  // namespace eng
