/*
 * Does the arithmetic of rotations, colours, boxes and transforms, and cuts doubles to integers.
 * Products of rotations and of transforms apply the right operand first, which fromEuler() relies
 * on for its order. Rotations are taken to have length 1; nothing here checks it.
 */
#include "engine/base/math.h"

#include <algorithm>
#include <charconv>
#include <limits>

namespace engine {

Quat operator*(Quat a, Quat b)
{
    return {a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y,
            a.w * b.y + a.y * b.w + a.z * b.x - a.x * b.z,
            a.w * b.z + a.z * b.w + a.x * b.y - a.y * b.x,
            a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z};
}

Vec3 operator*(Quat q, Vec3 v)
{
    const Vec3 axis{q.x, q.y, q.z};
    // Gives the same as q * v * inverse(q) with fewer multiplications. For 90 degrees around y and
    // v = (0, 0, 1), t is (1.41, 0, 0), and the sum is (0, 0, 1) + (1, 0, 0) + (0, 0, -1) = (1, 0,
    // 0): forward turns to the right.
    const Vec3 t = cross(axis, v) * 2;
    return v + t * q.w + cross(axis, t);
}

Quat Quat::aroundAxis(Vec3 axis, float angle)
{
    // A quaternion holds half the angle: 90 degrees around y gives y = w = sin 45° = 0.707.
    const Vec3 part = normalized(axis) * std::sin(angle * degrees / 2);
    return {part.x, part.y, part.z, std::cos(angle * degrees / 2)};
}

Quat Quat::fromEuler(Vec3 angles)
{
    return aroundAxis({0, 1, 0}, angles.y) * aroundAxis({1, 0, 0}, angles.x) *
           aroundAxis({0, 0, 1}, angles.z);
}

Vec3 Quat::toEuler() const
{
    const auto positive = [](float radians) {
        // The remainder lies from -180 to 180, so -90 becomes 270. A tiny negative rounding error
        // becomes 0 instead of almost 360.
        const float angle = std::remainder(radians / degrees, 360.f);
        return angle < -1e-4f ? angle + 360 : std::max(angle, 0.f);
    };
    // Rounding can push this slightly past 1, where asin gives not-a-number.
    const float sinX = std::clamp(2 * (w * x - y * z), -1.f, 1.f);
    // Within about 0.26 degrees of the vertical, yaw and roll turn around the same axis, and both
    // arguments of the atan2 calls below come close to 0.
    if (std::abs(sinX) > 0.99999f)  // when it looks straight up or down, all turning counts as yaw
        return {positive(std::asin(sinX)), positive(2 * std::atan2(y, w)), 0};
    return {positive(std::asin(sinX)),
            positive(std::atan2(2 * (w * y + x * z), 1 - 2 * (x * x + y * y))),
            positive(std::atan2(2 * (w * z + x * y), 1 - 2 * (x * x + z * z)))};
}

Quat Quat::looking(Vec3 forward, Vec3 up)
{
    const Vec3 z = normalized(forward);
    if (z == Vec3())
        return {};
    Vec3 x = normalized(cross(up, z));
    // `up` is parallel to the view. Looking straight up with the default `up` gives y = (0, 0,
    // -1), so the top points backward.
    if (x == Vec3())
        x = {1, 0, 0};
    const Vec3 y = cross(z, x);
    // x, y and z are the columns of a rotation matrix, whose trace is 4w² - 1. So s is 4w here.
    // Otherwise w may be near 0, and the branches below divide by four times the largest of the
    // other components instead.
    const float trace = x.x + y.y + z.z;
    if (trace > 0) {
        const float s = std::sqrt(trace + 1) * 2;
        return {(y.z - z.y) / s, (z.x - x.z) / s, (x.y - y.x) / s, s / 4};
    }
    if (x.x > y.y && x.x > z.z) {
        const float s = std::sqrt(1 + x.x - y.y - z.z) * 2;
        return {s / 4, (x.y + y.x) / s, (z.x + x.z) / s, (y.z - z.y) / s};
    }
    if (y.y > z.z) {
        const float s = std::sqrt(1 + y.y - x.x - z.z) * 2;
        return {(x.y + y.x) / s, s / 4, (y.z + z.y) / s, (z.x - x.z) / s};
    }
    const float s = std::sqrt(1 + z.z - x.x - y.y) * 2;
    return {(z.x + x.z) / s, (y.z + z.y) / s, s / 4, (x.y - y.x) / s};
}

Quat slerp(Quat a, Quat b, float t)
{
    float cosine = a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
    // b and -b are the same rotation. Flipping the sign takes the shorter way round.
    if (cosine < 0) {
        b = {-b.x, -b.y, -b.z, -b.w};
        cosine = -cosine;
    }
    float shareA = 1 - t, shareB = t;
    // For nearly equal rotations sin(angle) approaches 0, so the plain linear shares stay in use.
    // Their result is slightly too short, which the division by `size` mends.
    if (cosine < 0.9995f) {
        const float angle = std::acos(cosine);
        shareA = std::sin((1 - t) * angle) / std::sin(angle);
        shareB = std::sin(t * angle) / std::sin(angle);
    }
    const Quat q{a.x * shareA + b.x * shareB, a.y * shareA + b.y * shareB,
                 a.z * shareA + b.z * shareB, a.w * shareA + b.w * shareB};
    const float size = std::sqrt(q.x * q.x + q.y * q.y + q.z * q.z + q.w * q.w);
    return {q.x / size, q.y / size, q.z / size, q.w / size};
}

Color Color::fromBytes(int r, int g, int b, int a)
{
    return {float(r) / 255, float(g) / 255, float(b) / 255, float(a) / 255};
}

Color Color::fromHex(uint32_t rgb, float a)
{
    Color color = fromBytes(int(rgb >> 16 & 255), int(rgb >> 8 & 255), int(rgb & 255));
    color.a = a;
    return color;
}

std::optional<Color> Color::read(std::string_view digits)
{
    uint32_t number = 0;
    const char* const end = digits.data() + digits.size();
    // Six or eight hex digits always fit into 32 bits, so only a foreign character can stop the
    // parser early. "FF800080" gives the colour FF8000 with alpha 128 / 255.
    if ((digits.size() != 6 && digits.size() != 8) ||
        std::from_chars(digits.data(), end, number, 16).ptr != end)
        return std::nullopt;
    return digits.size() == 6 ? fromHex(number) : fromHex(number >> 8, float(number & 255) / 255);
}

void Bounds::include(Vec3 p)
{
    // The first point becomes both corners. Comparing it with the default corners would draw the
    // origin into the box.
    least =
        empty ? p : Vec3{std::min(least.x, p.x), std::min(least.y, p.y), std::min(least.z, p.z)};
    most = empty ? p : Vec3{std::max(most.x, p.x), std::max(most.y, p.y), std::max(most.z, p.z)};
    empty = false;
}

void Bounds::include(const Bounds& other)
{
    // The corners of an empty box are no real points and must not be included.
    if (!other.empty) {
        include(other.least);
        include(other.most);
    }
}

bool Bounds::contains(Vec3 p) const
{
    return !empty && p.x >= least.x && p.y >= least.y && p.z >= least.z && p.x <= most.x &&
           p.y <= most.y && p.z <= most.z;
}

Transform Transform::from(Vec3 position, Quat rotation, Vec3 scale)
{
    // Each axis is scaled before it is turned, and the position is added last.
    return {rotation * Vec3{scale.x, 0, 0}, rotation * Vec3{0, scale.y, 0},
            rotation * Vec3{0, 0, scale.z}, position};
}

Transform operator*(const Transform& outer, const Transform& inner)
{
    // Axes are directions and must not take on the outer origin; the inner origin is a point and
    // does.
    return {outer.direction(inner.x), outer.direction(inner.y), outer.direction(inner.z),
            outer.point(inner.origin)};
}

Transform Transform::inverse() const
{
    const float volume = dot(x, cross(y, z));
    if (volume == 0)  // a scale of 0 has no inverse, so every point becomes the origin
        return {{}, {}, {}, {}};
    // These are the rows of the inverse: rowX gives 1 with x and 0 with y and z. They are turned
    // into columns below. With x = (2, 0, 0) and origin (6, 0, 0), rowX is (0.5, 0, 0) and the new
    // origin's x is -3.
    const Vec3 rowX = cross(y, z) / volume, rowY = cross(z, x) / volume,
               rowZ = cross(x, y) / volume;
    return {{rowX.x, rowY.x, rowZ.x},
            {rowX.y, rowY.y, rowZ.y},
            {rowX.z, rowY.z, rowZ.z},
            {-dot(rowX, origin), -dot(rowY, origin), -dot(rowZ, origin)}};
}

template<class Int>
static Int cut(double number)
{
    // Not-a-number fails every comparison, so it would reach the cast below.
    if (std::isnan(number))
        return 0;
    // Casting a number outside the type's range is undefined, so the limits come first. The
    // largest int64_t rounds up to 2^63 as a double, which >= still catches.
    if (number >= double(std::numeric_limits<Int>::max()))
        return std::numeric_limits<Int>::max();
    if (number <= double(std::numeric_limits<Int>::min()))
        return std::numeric_limits<Int>::min();
    return Int(number);
}

int32_t toInt(double number)
{
    return cut<int32_t>(number);
}

int64_t toLong(double number)
{
    return cut<int64_t>(number);
}

}
