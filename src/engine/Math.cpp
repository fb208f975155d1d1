#include "engine/Math.h"

// Rotations are applied about z, then x, then y; with column vectors that is Y * X * Z. glm's quaternions work unchanged in this
// left-handed world, because it is the mirror image of a right-handed one with the same matrices.
Quaternion Math::FromEuler(Vector3 degrees) {
    Vector3 r = degrees * (Pi / 180.0f);
    Quaternion x = glm::angleAxis(r.x, Vector3(1, 0, 0));
    Quaternion y = glm::angleAxis(r.y, Vector3(0, 1, 0));
    Quaternion z = glm::angleAxis(r.z, Vector3(0, 0, 1));
    return y * x * z;
}

Vector3 Math::ToEuler(const Quaternion& turn) {
    glm::mat3 m = glm::mat3_cast(turn);  // m[column][row]
    float sinX = -m[2][1];
    Vector3 r;
    if (std::abs(sinX) > 0.99999f) {  // looking straight up or down: use 0 for z
        r = {std::copysign(Pi / 2, sinX), std::atan2(-m[0][2], m[0][0]), 0};
    } else {
        r = {std::asin(sinX), std::atan2(m[2][0], m[2][2]), std::atan2(m[0][1], m[1][1])};
    }
    for (int i = 0; i < 3; ++i) {
        r[i] = Degrees(r[i]);
        if (r[i] < 0) r[i] += 360;
        if (r[i] >= 360) r[i] -= 360;
    }
    return r;
}

Quaternion Math::LookRotation(Vector3 forward, Vector3 up) {
    float length = glm::length(forward);
    if (length < 1e-6f) return Quaternion(1, 0, 0, 0);
    Vector3 z = forward / length;
    Vector3 x = glm::cross(up, z);
    float across = glm::length(x);
    x = across < 1e-6f ? Vector3(1, 0, 0) : x / across;
    Vector3 y = glm::cross(z, x);
    return glm::normalize(glm::quat_cast(glm::mat3(x, y, z)));
}

bool Math::ParseColor(std::string_view text, Color& out) {
    if (text.size() != 7 && text.size() != 9) return false;
    if (text[0] != '#') return false;
    float parts[4] = {0, 0, 0, 1};
    for (size_t i = 1; i < text.size(); i += 2) {
        int value = 0;
        for (char c : text.substr(i, 2)) {
            int digit = c >= '0' && c <= '9' ? c - '0' : c >= 'a' && c <= 'f' ? c - 'a' + 10 : c >= 'A' && c <= 'F' ? c - 'A' + 10 : -1;
            if (digit < 0) return false;
            value = value * 16 + digit;
        }
        parts[i / 2] = float(value) / 255.0f;
    }
    out = {parts[0], parts[1], parts[2], parts[3]};
    return true;
}
