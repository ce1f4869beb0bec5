// Points, rectangles and the flat transform of everything on screen. The y axis points up; 100 units are one unit of
// world space.
#pragma once
#include <cmath>

struct Vector2 {
    float x = 0;
    float y = 0;

    constexpr bool operator==(Vector2 const&) const = default;
    constexpr Vector2 operator+(Vector2 o) const { return {x + o.x, y + o.y}; }
    constexpr Vector2 operator-(Vector2 o) const { return {x - o.x, y - o.y}; }
    constexpr Vector2 operator*(Vector2 o) const { return {x * o.x, y * o.y}; }
    constexpr Vector2 operator*(float f) const { return {x * f, y * f}; }
    constexpr Vector2 operator/(float f) const { return {x / f, y / f}; }
    constexpr Vector2 operator-() const { return {-x, -y}; }
    constexpr Vector2& operator+=(Vector2 o) { return *this = *this + o; }
    constexpr Vector2& operator-=(Vector2 o) { return *this = *this - o; }
    constexpr Vector2& operator*=(float f) { return *this = *this * f; }

    float Length() const { return std::hypot(x, y); }
};

struct Vector3 {
    float x = 0;
    float y = 0;
    float z = 0;

    constexpr bool operator==(Vector3 const&) const = default;
};

struct Vector4 {
    float x = 0;
    float y = 0;
    float z = 0;
    float w = 0;

    constexpr bool operator==(Vector4 const&) const = default;
};

constexpr float Lerp(float from, float to, float t) { return from + (to - from) * t; }
constexpr float LerpClamped(float from, float to, float t) { return Lerp(from, to, t < 0 ? 0 : t > 1 ? 1 : t); }
constexpr Vector2 Lerp(Vector2 from, Vector2 to, float t) { return from + (to - from) * t; }

// A rectangle by its lower left corner and its size.
struct Rect {
    float x = 0;
    float y = 0;
    float width = 0;
    float height = 0;

    constexpr bool operator==(Rect const&) const = default;
    constexpr Vector2 Min() const { return {x, y}; }
    constexpr Vector2 Max() const { return {x + width, y + height}; }
    constexpr Vector2 Size() const { return {width, height}; }
    constexpr Vector2 Center() const { return {x + width / 2, y + height / 2}; }
    constexpr bool Contains(Vector2 p) const { return p.x >= x && p.y >= y && p.x < x + width && p.y < y + height; }
    constexpr bool Empty() const { return width <= 0 || height <= 0; }
    constexpr bool Overlaps(Rect const& o) const {
        return x < o.x + o.width && o.x < x + width && y < o.y + o.height && o.y < y + height;
    }

    static constexpr Rect FromCorners(Vector2 min, Vector2 max) { return {min.x, min.y, max.x - min.x, max.y - min.y}; }
    // What both cover; empty when they don't meet.
    constexpr Rect Intersection(Rect const& o) const {
        Vector2 const low{x > o.x ? x : o.x, y > o.y ? y : o.y};
        Vector2 const high{x + width < o.x + o.width ? x + width : o.x + o.width,
                           y + height < o.y + o.height ? y + height : o.y + o.height};
        if (high.x <= low.x || high.y <= low.y) return {low.x, low.y, 0, 0};
        return FromCorners(low, high);
    }
};

// Left, bottom, right, top.
struct Edges {
    float left = 0;
    float bottom = 0;
    float right = 0;
    float top = 0;

    constexpr bool operator==(Edges const&) const = default;
};

// Scale, rotation and shift in the plane: x' = a x + c y + tx, y' = b x + d y + ty.
struct Affine {
    float a = 1;
    float b = 0;
    float c = 0;
    float d = 1;
    float tx = 0;
    float ty = 0;

    constexpr bool operator==(Affine const&) const = default;
    constexpr Vector2 operator()(Vector2 p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
    // First the right one, then the left one.
    constexpr Affine operator*(Affine const& o) const {
        return {a * o.a + c * o.b, b * o.a + d * o.b,        a * o.c + c * o.d,
                b * o.c + d * o.d, a * o.tx + c * o.ty + tx, b * o.tx + d * o.ty + ty};
    }
    constexpr float Determinant() const { return a * d - b * c; }
    // An object scaled to nothing has no way back; its points all lie in its origin.
    constexpr Affine Inverse() const {
        float const det = Determinant();
        if (det == 0) return {0, 0, 0, 0, 0, 0};
        return {d / det, -b / det, -c / det, a / det, (c * ty - d * tx) / det, (b * tx - a * ty) / det};
    }
};
