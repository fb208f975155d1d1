#pragma once
// Vectors, rotations and colours. The world is left-handed: x right, y up, z forward. Angles are in degrees. A rotation of (x, y, z) is
// applied about z first, then about x, then about y.
#ifndef GLM_FORCE_LEFT_HANDED
#define GLM_FORCE_LEFT_HANDED
#endif
#define GLM_ENABLE_EXPERIMENTAL
#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>

using Vector2 = glm::vec2;
using Vector3 = glm::vec3;
using Vector4 = glm::vec4;
using Quaternion = glm::quat;
using Matrix4 = glm::mat4;

struct Color {
    float r = 1, g = 1, b = 1, a = 1;
    friend bool operator==(const Color&, const Color&) = default;
};

// y points up unless a comment says otherwise.
struct Rect {
    float x = 0, y = 0, width = 0, height = 0;
    float XMax() const { return x + width; }
    float YMax() const { return y + height; }
    Vector2 Center() const { return {x + width / 2, y + height / 2}; }
    bool Contains(Vector2 p) const { return p.x >= x && p.x < XMax() && p.y >= y && p.y < YMax(); }
    friend bool operator==(const Rect&, const Rect&) = default;
};

namespace Math {
constexpr float Pi = 3.14159265358979f;
inline float Radians(float degrees) { return degrees * (Pi / 180.0f); }
inline float Degrees(float radians) { return radians * (180.0f / Pi); }
inline float Clamp01(float v) { return v < 0 ? 0 : v > 1 ? 1 : v; }
inline float Lerp(float a, float b, float t) { return a + (b - a) * t; }

Quaternion FromEuler(Vector3 degrees);
// Each angle is at least 0 and below 360.
Vector3 ToEuler(const Quaternion& turn);
// The rotation that looks along `forward`, or no rotation when `forward` is zero.
Quaternion LookRotation(Vector3 forward, Vector3 up = {0, 1, 0});
// Reads "#RRGGBB" or "#RRGGBBAA". For other texts, returns false and leaves `out` unchanged.
bool ParseColor(std::string_view text, Color& out);
}  // namespace Math
