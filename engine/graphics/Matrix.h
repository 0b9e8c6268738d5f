#pragma once

#include "core/Geometry.h"

namespace eng {

/// A 4 × 4 matrix as four columns of four floats, which the compiler keeps in vector registers. A point goes
/// to x · columns[0] + y · columns[1] + z · columns[2] + columns[3].
struct Matrix {
    using Column = float __attribute__((vector_size(16)));
    Column columns[4] = {{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}, {0, 0, 0, 1}};

    Column apply(float x, float y, float z) const {
        return columns[0] * x + columns[1] * y + columns[2] * z + columns[3];
    }
    /// The other matrix first, then this one.
    Matrix operator*(const Matrix& other) const {
        Matrix result;
        for (int i = 0; i < 4; ++i) {
            const Column& c = other.columns[i];
            result.columns[i] = columns[0] * c[0] + columns[1] * c[1] + columns[2] * c[2] + columns[3] * c[3];
        }
        return result;
    }
    /// The same for a flat transform lifted to a height.
    Matrix operator*(const AffineTransform& t) const { return placed(t, 0); }
    Matrix placed(const AffineTransform& t, float z) const {
        return {{columns[0] * t.a + columns[1] * t.b, columns[0] * t.c + columns[1] * t.d, columns[2],
                 columns[0] * t.tx + columns[1] * t.ty + columns[2] * z + columns[3]}};
    }
    const float* data() const { return reinterpret_cast<const float*>(columns); }

    /// What an eye sees that looks at the origin, y being up.
    static Matrix lookFrom(Vector3 eye);
};

}  // namespace eng
