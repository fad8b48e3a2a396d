#pragma once

#include <array>
#include <cmath>
#include <cstdint>
#include <optional>
#include <string_view>

namespace engine {

inline constexpr float degrees = 3.14159265358979f / 180;  // degrees times this are radians

// Returns whether the number lies in the range. `first` and `last` belong to it.
constexpr bool isWithin(int number, int first, int last)
{
    return number >= first && number <= last;
}

struct Vec2 {
    float x = 0, y = 0;
    bool operator==(const Vec2&) const = default;
};
struct Vec3 {
    float x = 0, y = 0, z = 0;

    Vec3() = default;
    constexpr Vec3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
    constexpr explicit Vec3(Vec2 v) : x(v.x), y(v.y) {}
    explicit operator Vec2() const { return {x, y}; }
    bool operator==(const Vec3&) const = default;
};
struct Vec4 {
    float x = 0, y = 0, z = 0, w = 0;
    bool operator==(const Vec4&) const = default;
};

constexpr Vec2 operator+(Vec2 a, Vec2 b)
{
    return {a.x + b.x, a.y + b.y};
}
constexpr Vec2 operator-(Vec2 a, Vec2 b)
{
    return {a.x - b.x, a.y - b.y};
}
constexpr Vec2 operator-(Vec2 a)
{
    return {-a.x, -a.y};
}
constexpr Vec2 operator*(Vec2 a, float f)
{
    return {a.x * f, a.y * f};
}
constexpr Vec2 operator/(Vec2 a, float f)
{
    return {a.x / f, a.y / f};
}
constexpr Vec2& operator+=(Vec2& a, Vec2 b)
{
    return a = a + b;
}
constexpr Vec2& operator-=(Vec2& a, Vec2 b)
{
    return a = a - b;
}
inline float length(Vec2 a)
{
    return std::hypot(a.x, a.y);
}

constexpr Vec3 operator+(Vec3 a, Vec3 b)
{
    return {a.x + b.x, a.y + b.y, a.z + b.z};
}
constexpr Vec3 operator-(Vec3 a, Vec3 b)
{
    return {a.x - b.x, a.y - b.y, a.z - b.z};
}
constexpr Vec3 operator-(Vec3 a)
{
    return {-a.x, -a.y, -a.z};
}
constexpr Vec3 operator*(Vec3 a, float f)
{
    return {a.x * f, a.y * f, a.z * f};
}
constexpr Vec3 operator*(Vec3 a, Vec3 b)
{
    return {a.x * b.x, a.y * b.y, a.z * b.z};
}
constexpr Vec3 operator/(Vec3 a, float f)
{
    return {a.x / f, a.y / f, a.z / f};
}
constexpr Vec3& operator+=(Vec3& a, Vec3 b)
{
    return a = a + b;
}
constexpr Vec3& operator-=(Vec3& a, Vec3 b)
{
    return a = a - b;
}
constexpr float dot(Vec3 a, Vec3 b)
{
    return a.x * b.x + a.y * b.y + a.z * b.z;
}
constexpr Vec3 cross(Vec3 a, Vec3 b)
{
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
inline float length(Vec3 a)
{
    return std::sqrt(dot(a, a));
}
inline float distance(Vec3 a, Vec3 b)
{
    return length(a - b);
}
inline Vec3 normalized(Vec3 a)
{
    const float size = length(a);
    return size > 1e-5f ? a / size : Vec3();
}
template<class T>
constexpr T lerp(T a, T b, float t)
{
    return a + (b - a) * t;
}

// A rotation. The world is left-handed: x right, y up, z forward.
struct Quat {
    float x = 0, y = 0, z = 0, w = 1;

    static Quat fromEuler(Vec3 angles);  // degrees, applied in the order z, x, y
    static Quat aroundAxis(Vec3 axis, float angle);
    static Quat looking(Vec3 forward, Vec3 up = {0, 1, 0});
    Vec3 toEuler() const;  // angles in degrees, each from 0 to below 360
    Quat inverse() const { return {-x, -y, -z, w}; }
    bool operator==(const Quat&) const = default;
};
Quat operator*(Quat a, Quat b);
Vec3 operator*(Quat rotation, Vec3 v);
Quat slerp(Quat a, Quat b, float t);

struct Color {
    float r = 1, g = 1, b = 1, a = 1;

    static Color fromBytes(int r, int g, int b, int a = 255);
    static Color fromHex(uint32_t rgb, float a = 1);            // 0xRRGGBB
    static std::optional<Color> read(std::string_view digits);  // "RRGGBB" or "RRGGBBAA"
    bool operator==(const Color&) const = default;
};
constexpr Color operator*(Color a, Color b)
{
    return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a};
}
constexpr Color operator*(Color a, float f)
{
    return {a.r * f, a.g * f, a.b * f, a.a * f};
}
constexpr Color operator+(Color a, Color b)
{
    return {a.r + b.r, a.g + b.g, a.b + b.b, a.a + b.a};
}
constexpr Color operator-(Color a, Color b)
{
    return {a.r - b.r, a.g - b.g, a.b - b.b, a.a - b.a};
}

struct Rect {  // x and y are its lower left corner
    float x = 0, y = 0, width = 0, height = 0;
    bool contains(Vec2 p) const
    {
        return p.x >= x && p.y >= y && p.x < x + width && p.y < y + height;
    }
    bool operator==(const Rect&) const = default;
};

struct Bounds {
    Vec3 least, most;
    bool empty = true;

    void include(Vec3 point);
    void include(const Bounds& other);
    Vec3 centre() const { return (least + most) / 2; }
    Vec3 size() const { return most - least; }
    bool contains(Vec3 point) const;
};

struct Ray {
    Vec3 origin, direction;
    Vec3 at(float distance) const { return origin + direction * distance; }
};

// Position, rotation and scale in one. The first three columns are the axes, the last is the
// origin.
struct Transform {
    Vec3 x{1, 0, 0}, y{0, 1, 0}, z{0, 0, 1}, origin;

    static Transform from(Vec3 position, Quat rotation, Vec3 scale);
    Transform inverse() const;
    Vec3 point(Vec3 p) const { return x * p.x + y * p.y + z * p.z + origin; }
    Vec3 direction(Vec3 d) const { return x * d.x + y * d.y + z * d.z; }
};
Transform operator*(const Transform& outer, const Transform& inner);

// Cuts off what follows the decimal point. A number that is too large gives the nearest limit of
// the type, and not-a-number gives 0.
int32_t toInt(double number);
int64_t toLong(double number);

}
