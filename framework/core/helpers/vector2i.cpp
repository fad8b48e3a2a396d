/*
 * Implements the vector's element access, lengths, rotations and cell loops. The members that
 * change a vector compute the result with the static method of the same name and assign it, so the
 * arithmetic stands in one place.
 */
#include "core/helpers/vector2i.h"

#include <fmt/format.h>

namespace Codes::Maren::IntVectors {

int32_t& Vector2i::operator[](int index)
{
    if (index != X_INDEX && index != Y_INDEX)
        throw RangeFault("Invalid Vector2i index!");
    return index == X_INDEX ? x : y;
}

int32_t Vector2i::operator[](int index) const
{
    // The cast lets both operators share one range check; nothing is written through it.
    return const_cast<Vector2i&>(*this)[index];
}

float Vector2i::sqrMagnitude() const
{
    // Converts before multiplying, since the square of a large coordinate would overflow int32_t.
    return float(x) * float(x) + float(y) * float(y);
}

float Vector2i::magnitude() const
{
    return std::sqrt(sqrMagnitude());
}

bool Vector2i::IsWithinBounds(Vector2i from, Vector2i to) const
{
    return from.x <= x && x < to.x && from.y <= y && y < to.y;
}

void Vector2i::Set(int32_t new_x, int32_t new_y)
{
    *this = {new_x, new_y};
}

void Vector2i::Scale(Vector2i scale)
{
    *this = Scale(*this, scale);
}

void Vector2i::RotateCW()
{
    *this = RotateCW(*this);
}

void Vector2i::RotateCCW()
{
    *this = RotateCCW(*this);
}

Text Vector2i::ToString() const
{
    return fmt::format("({}, {})", x, y);
}

int32_t Vector2i::GetHashCode() const
{
    // Different vectors may share a hash: (1, 0) and (0, 64) both give 64. Equality has to tell
    // them apart.
    return (x << 6) ^ y;
}

Vector2i Vector2i::Scale(Vector2i a, Vector2i b)
{
    return {a.x * b.x, a.y * b.y};
}

Vector2i Vector2i::RotateCW(Vector2i a)
{
    // With y pointing up, (0, 1) becomes (1, 0). RotateCCW undoes this.
    return {a.y, -a.x};
}

Vector2i Vector2i::RotateCCW(Vector2i a)
{
    return {-a.y, a.x};
}

Vector2i Vector2i::Min(Vector2i lhs, Vector2i rhs)
{
    return {std::min(lhs.x, rhs.x), std::min(lhs.y, rhs.y)};
}

Vector2i Vector2i::Max(Vector2i a, Vector2i b)
{
    return {std::max(a.x, b.x), std::max(a.y, b.y)};
}

int32_t Vector2i::Dot(Vector2i lhs, Vector2i rhs)
{
    return lhs.x * rhs.x + lhs.y * rhs.y;
}

float Vector2i::Distance(Vector2i a, Vector2i b)
{
    return (a - b).magnitude();
}

float Vector2i::Magnitude(Vector2i a)
{
    return a.magnitude();
}

float Vector2i::SqrMagnitude(Vector2i a)
{
    return a.sqrMagnitude();
}

void Vector2i::RectLoop(Vector2i from, Vector2i to, const Callback<Vector2i>& body)
{
    // Checked before the loops, so a missing body throws even for an empty range.
    if (!body)
        throw NoneFault("body");
    // From (0, 0) to (2, 2) the order is (0, 0), (0, 1), (1, 0), (1, 1). If `to` is not beyond
    // `from` on both axes, there are no calls.
    for (int32_t x = from.x; x < to.x; ++x)
        for (int32_t y = from.y; y < to.y; ++y)
            body({x, y});
}

}
