/*
 * Builds the matrix that shows the world from an eye looking at the origin, out of three unit axes
 * at right angles to each other.
 */
#include "graphics/Matrix.h"

#include <cmath>

namespace eng {

namespace {

Vector3 cross(Vector3 a, Vector3 b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}

float dot(Vector3 a, Vector3 b) {
    return a.x * b.x + a.y * b.y + a.z * b.z;
}

Vector3 normalized(Vector3 v) {
    float length = std::sqrt(dot(v, v));
    return length > 0 ? Vector3{v.x / length, v.y / length, v.z / length} : Vector3{0, 0, 1};
}

}  // namespace

Matrix Matrix::lookFrom(Vector3 eye) {
    Vector3 back = normalized(eye);
    // An eye straight above or below has no "up" of its own.
    Vector3 right = back.x == 0 && back.z == 0 ? Vector3{1, 0, 0} : normalized(cross({0, 1, 0}, back));
    Vector3 up = cross(back, right);
    Matrix matrix;
    // The axes fill the rows, so a point is measured along them, and the last column brings the
    // eye to zero. An eye at (0, 0, 5) sees the origin at z = -5.
    matrix.columns[0] = Matrix::Column{right.x, up.x, back.x, 0};
    matrix.columns[1] = Matrix::Column{right.y, up.y, back.y, 0};
    matrix.columns[2] = Matrix::Column{right.z, up.z, back.z, 0};
    matrix.columns[3] = Matrix::Column{-dot(right, eye), -dot(up, eye), -dot(back, eye), 1};
    return matrix;
}

}  // namespace eng
