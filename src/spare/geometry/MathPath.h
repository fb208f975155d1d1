#pragma once
// A path from a start to an end that takes a fixed time. GetPointAt() of this base class always returns the end.
#include "engine/Math.h"

class MathPath {
public:
    virtual ~MathPath() = default;
    virtual Vector3 GetPointAt(float /*sec*/) const { return m_end; }
    virtual Vector3 GetStartPoint() const { return m_start; }
    virtual Vector3 GetEndPoint() const { return m_end; }
    virtual float GetFullTime() const { return m_time; }
    // Seconds from the point with this `z` to the end.
    virtual float GetCurrentPathLastSec(float z) const { return std::abs(z - m_end.z) / (std::abs(m_end.z - m_start.z) / m_time); }
    virtual Vector3 GetPointAroundZ(float z) const { return m_start + (m_end - m_start) * ((z - m_start.z) / (m_end.z - m_start.z)); }

protected:
    Vector3 m_start{0}, m_end{0};
    float m_time = 0;
};
