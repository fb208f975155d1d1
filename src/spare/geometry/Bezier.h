#pragma once
// A quadratic curve for BezierFlyCom. GetPointAt() reaches the end after a fixed time.
#include "engine/Math.h"

class Bezier {
public:
    Bezier(Vector3 s, Vector3 e, Vector3 m, float t) : m_middle(m), m_start(s), m_end(e), m_time(t) {}
    Vector3 GetPointAt(float sec) const {
        float t = m_time > 0 ? Math::Clamp01(sec / m_time) : 1;
        Vector3 a = m_start + (m_middle - m_start) * t;
        Vector3 b = m_middle + (m_end - m_middle) * t;
        return a + (b - a) * t;
    }

private:
    Vector3 m_middle, m_start, m_end;
    float m_time;
};
