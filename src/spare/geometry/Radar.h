#pragma once
// The flight of a thrown body, which reaches its end point after the given time.
#include "spare/geometry/MathPath.h"

class Radar : public MathPath {
public:
    static constexpr float GRAVITY = 10;
    // If this changes later, the body misses its end point, because its initial speeds stay the same.
    float G = GRAVITY;

    Radar(Vector3 start, Vector3 end, float time, float g = GRAVITY);
    Vector3 GetPointAt(float sec) const override;
    Vector3 GetPointAroundZ(float z) const override;
    Vector3 GetSpeedAt(float sec, float cell) const;  // measured over a step of `cell` seconds
    // Seconds from the start until the body comes down through the height `p`; -1 if `p` isn't below GetVertex().
    float GetSecAroundY(float p) const;
    Vector3 GetPointAroundY(float p) const;
    Vector3 GetVertex() const;

private:
    float m_yspeed = 0, m_xspeed = 0, m_zspeed = 0;
};
