#pragma once

#include "engine/maths/quaternion.h"
#include "engine/maths/vector.h"

namespace game {

// A 4 by 4 matrix, column by column, as the device takes it.
struct Matrix {
    float m[16] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};

    static Matrix Of(Vector3 position, const Quaternion& rotation, Vector3 scale) {
        const Vector3 x = rotation * Vector3::Right * scale.x;
        const Vector3 y = rotation * Vector3::Up * scale.y;
        const Vector3 z = rotation * Vector3::Forward * scale.z;
        return {
            {x.x, x.y, x.z, 0, y.x, y.y, y.z, 0, z.x, z.y, z.z, 0, position.x, position.y, position.z, 1}};
    }

    // A view matrix: from the world into the space of something that stands there.
    static Matrix Into(Vector3 position, const Quaternion& rotation) {
        const Vector3 x = rotation * Vector3::Right;
        const Vector3 y = rotation * Vector3::Up;
        const Vector3 z = rotation * Vector3::Forward;
        return {{x.x, y.x, z.x, 0, x.y, y.y, z.y, 0, x.z, y.z, z.z, 0, -Vector3::Dot(x, position),
                 -Vector3::Dot(y, position), -Vector3::Dot(z, position), 1}};
    }

    // A perspective projection, by the tangents of half the angle across and up.
    static Matrix Perspective(float across, float up, float near, float far) {
        Matrix p;
        p.m[0] = 1 / across;
        p.m[5] = 1 / up;
        p.m[10] = (far + near) / (far - near);
        p.m[11] = 1;
        p.m[14] = -2 * far * near / (far - near);
        p.m[15] = 0;
        return p;
    }

    // An orthographic projection of a box of half this size around the origin.
    static Matrix Parallel(Vector3 half) {
        Matrix p;
        p.m[0] = 1 / half.x;
        p.m[5] = 1 / half.y;
        p.m[10] = 1 / half.z;
        return p;
    }

    friend Matrix operator*(const Matrix& a, const Matrix& b) {
        Matrix product;
        for (int column = 0; column < 4; ++column) {
            for (int row = 0; row < 4; ++row) {
                float sum = 0;
                for (int i = 0; i < 4; ++i) sum += a.m[i * 4 + row] * b.m[column * 4 + i];
                product.m[column * 4 + row] = sum;
            }
        }
        return product;
    }

    Vector4 Row(int i) const { return {m[i], m[4 + i], m[8 + i], m[12 + i]}; }
};

}  // namespace game
