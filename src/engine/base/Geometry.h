// Points, colours and the flat transformations of the scene. Y points up.
#pragma once

#include <cmath>
#include <cstdint>

// Equality here, as in the other types below, is exact for each component, with no tolerance for
// rounding.
struct Vector2 {
    float x = 0, y = 0;
    constexpr Vector2() = default;
    constexpr Vector2(float x, float y) : x(x), y(y) {}
    constexpr Vector2 operator+(Vector2 b) const { return {x + b.x, y + b.y}; }
    constexpr Vector2 operator-(Vector2 b) const { return {x - b.x, y - b.y}; }
    constexpr Vector2 operator-() const { return {-x, -y}; }
    constexpr Vector2 operator*(float f) const { return {x * f, y * f}; }
    // Component by component, as for scaling each axis separately; this is not a dot product.
    constexpr Vector2 operator*(Vector2 b) const { return {x * b.x, y * b.y}; }
    constexpr Vector2 operator/(float f) const { return {x / f, y / f}; }
    constexpr Vector2& operator+=(Vector2 b) { return *this = *this + b; }
    constexpr Vector2& operator-=(Vector2 b) { return *this = *this - b; }
    constexpr bool operator==(const Vector2&) const = default;
    float Length() const { return std::sqrt(x * x + y * y); }
    Vector2 Normalized() const {
        const float length = Length();
        // The zero vector has no direction and stays zero, which avoids dividing by zero.
        return length > 0 ? *this / length : Vector2();
    }
};

struct Vector2Int {
    std::int32_t x = 0, y = 0;
    constexpr bool operator==(const Vector2Int&) const = default;
};

struct Vector3 {
    float x = 0, y = 0, z = 0;
    constexpr Vector3 operator+(Vector3 b) const { return {x + b.x, y + b.y, z + b.z}; }
    constexpr Vector3 operator-(Vector3 b) const { return {x - b.x, y - b.y, z - b.z}; }
    constexpr Vector3 operator*(float f) const { return {x * f, y * f, z * f}; }
    constexpr bool operator==(const Vector3&) const = default;
};

struct Vector4 {
    float x = 0, y = 0, z = 0, w = 0;
    constexpr Vector4 operator+(Vector4 b) const { return {x + b.x, y + b.y, z + b.z, w + b.w}; }
    constexpr Vector4 operator-(Vector4 b) const { return {x - b.x, y - b.y, z - b.z, w - b.w}; }
    constexpr Vector4 operator*(float f) const { return {x * f, y * f, z * f, w * f}; }
    constexpr bool operator==(const Vector4&) const = default;
};

// Works for any type with +, - and * by a float, such as the vectors and Colour. The part isn't
// clamped: 0 gives from, 0.25 between 10 and 20 gives 12.5, and 1.5 runs past the end to 25.
template <class V>
V Between(V from, V to, float part) {
    return from + (to - from) * part;
}

// Red, green, blue and alpha from 0 to 1.
struct Colour {
    float r = 1, g = 1, b = 1, a = 1;
    // 0xRRGGBB, with the alpha apart.
    static constexpr Colour Hex(std::uint32_t rgb, float alpha = 1) {
        // Each shift brings one channel to the low eight bits and the mask drops the rest, so bits
        // above the lowest 24 are ignored. 0xFF8000 gives r = 1, g = 128 / 255, about 0.5, and b =
        // 0.
        return {static_cast<float>(rgb >> 16 & 255) / 255, static_cast<float>(rgb >> 8 & 255) / 255,
                static_cast<float>(rgb & 255) / 255, alpha};
    }
    constexpr Colour WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    // Sums and differences may leave the range 0 to 1, as nothing is clamped; Between relies on
    // such differences, which can be negative.
    constexpr Colour operator+(Colour o) const { return {r + o.r, g + o.g, b + o.b, a + o.a}; }
    constexpr Colour operator-(Colour o) const { return {r - o.r, g - o.g, b - o.b, a - o.a}; }
    constexpr Colour operator*(float f) const { return {r * f, g * f, b * f, a * f}; }
    // Tints one colour by another, alpha included; white with alpha 1, the default, changes
    // nothing.
    constexpr Colour operator*(Colour o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    constexpr bool operator==(const Colour&) const = default;
};

struct Rect {
    float x = 0, y = 0, width = 0, height = 0;  // x and y are the lower left corner
    constexpr float Right() const { return x + width; }
    constexpr float Top() const { return y + height; }
    constexpr Vector2 Center() const { return {x + width / 2, y + height / 2}; }
    constexpr Vector2 Size() const { return {width, height}; }
    constexpr bool Contains(Vector2 p) const {
        // All four edges count as inside, so a point on the shared edge of two neighbouring
        // rectangles lies in both.
        return p.x >= x && p.x <= Right() && p.y >= y && p.y <= Top();
    }
    constexpr bool operator==(const Rect&) const = default;
};

// A flat affine transformation: x' = a x + c y + tx, y' = b x + d y + ty.
struct Matrix {
    float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;
    constexpr Vector2 operator*(Vector2 p) const {
        return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty};
    }
    // First `inner`, then this one.
    constexpr Matrix operator*(const Matrix& inner) const {
        // The inner shift passes through the outer linear part before the outer shift is added, so
        // order matters. Doubling after a shift by (3, 0) gives tx = 2 * 3 = 6, and (1, 0) lands
        // on (8, 0).
        return {a * inner.a + c * inner.b,        b * inner.a + d * inner.b,
                a * inner.c + c * inner.d,        b * inner.c + d * inner.d,
                a * inner.tx + c * inner.ty + tx, b * inner.tx + d * inner.ty + ty};
    }
    constexpr float Determinant() const { return a * d - b * c; }
    // A flattened transformation (scale 0) has no inverse; every point then maps to the origin.
    constexpr Matrix Inverse() const {
        const float det = Determinant();
        // Only an exact 0 counts as flattened; a tiny determinant still gives a very large
        // inverse.
        if (det == 0) return {0, 0, 0, 0, 0, 0};
        // For a = 2, d = 4, tx = 10, ty = 20 the determinant is 8 and the inverse has a = 0.5, d =
        // 0.25, tx = -5, ty = -5; it takes (12, 24) back to (1, 1).
        return {
            d / det, -b / det, -c / det, a / det, (c * ty - d * tx) / det, (b * tx - a * ty) / det};
    }
};
