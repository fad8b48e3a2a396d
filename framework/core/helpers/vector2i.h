/*
 * Defines a small value type for whole coordinates, with its operators, named directions and a
 * hash. Vectors are passed and returned by value, and the operators build on one another:
 * subtraction adds the negated vector, and both products share one body. Conversion to the
 * engine's float vectors is implicit, but the way back must be written out because it loses the
 * fraction.
 */
#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"

namespace Codes::Maren::IntVectors {

// A pair of whole coordinates, such as a cell of the map.
struct Vector2i {
    static constexpr int X_INDEX = 0, Y_INDEX = 1;
    // Only declared here, as the type is still incomplete inside its own body; the constexpr
    // definitions follow the operators.
    static const Vector2i down, up, left, right, one, zero;

    int32_t x = 0, y = 0;

    constexpr Vector2i() = default;
    constexpr Vector2i(int32_t x, int32_t y) : x(x), y(y) {}
    // The casts cut toward zero instead of rounding down: (1.7, -1.7) becomes (1, -1). Values
    // outside the range of int32_t must not be passed.
    explicit Vector2i(Vec2 v) : x(int32_t(v.x)), y(int32_t(v.y)) {}
    explicit Vector2i(Vec3 v) : x(int32_t(v.x)), y(int32_t(v.y)) {}
    operator Vec2() const { return {float(x), float(y)}; }
    operator Vec3() const { return {float(x), float(y)}; }

    int32_t& operator[](int index);
    int32_t operator[](int index) const;
    // Compares both coordinates exactly, which fits the hash below: equal vectors have equal
    // hashes.
    bool operator==(const Vector2i&) const = default;

    float sqrMagnitude() const;
    float magnitude() const;
    // Cells on the edges of `to` lie outside.
    bool IsWithinBounds(Vector2i from, Vector2i to) const;
    void Set(int32_t new_x, int32_t new_y);
    void Scale(Vector2i scale);
    void RotateCW();
    void RotateCCW();
    Text ToString() const;
    int32_t GetHashCode() const;

    static Vector2i Scale(Vector2i a, Vector2i b);
    static Vector2i RotateCW(Vector2i a);
    static Vector2i RotateCCW(Vector2i a);
    static Vector2i Min(Vector2i lhs, Vector2i rhs);
    static Vector2i Max(Vector2i a, Vector2i b);
    static int32_t Dot(Vector2i lhs, Vector2i rhs);
    static float Distance(Vector2i a, Vector2i b);
    static float Magnitude(Vector2i a);
    static float SqrMagnitude(Vector2i a);
    // Calls `body` for each cell, column by column, without the edges of `to`.
    static void RectLoop(Vector2i from, Vector2i to, const Callback<Vector2i>& body);
};

constexpr Vector2i operator+(Vector2i a, Vector2i b)
{
    return {a.x + b.x, a.y + b.y};
}
constexpr Vector2i operator-(Vector2i a)
{
    return {-a.x, -a.y};
}
constexpr Vector2i operator-(Vector2i a, Vector2i b)
{
    return a + -b;
}
constexpr Vector2i operator*(int32_t d, Vector2i a)
{
    return {d * a.x, d * a.y};
}
constexpr Vector2i operator*(Vector2i a, int32_t d)
{
    return d * a;
}
constexpr Vector2i operator/(Vector2i a, int32_t d)
{
    // Division by zero yields (0, 0) instead of undefined behaviour, so a caller can't tell it
    // from a true zero result.
    if (d == 0)
        return {};
    // Each quotient is cut toward zero: (7, -7) / 2 gives (3, -3).
    return d == -1 ? -a : Vector2i(a.x / d, a.y / d);
}

inline constexpr Vector2i Vector2i::down(0, -1);
inline constexpr Vector2i Vector2i::up(0, 1);
inline constexpr Vector2i Vector2i::left(-1, 0);
inline constexpr Vector2i Vector2i::right(1, 0);
inline constexpr Vector2i Vector2i::one(1, 1);
inline constexpr Vector2i Vector2i::zero(0, 0);

}

// Lets the vector serve as a key in the standard hash containers.
template<>
struct std::hash<Codes::Maren::IntVectors::Vector2i> {
    size_t operator()(Codes::Maren::IntVectors::Vector2i v) const
    {
        // Going through uint32_t keeps a negative hash from being sign-extended: -1 becomes
        // 4294967295 on every platform.
        return size_t(uint32_t(v.GetHashCode()));
    }
};
