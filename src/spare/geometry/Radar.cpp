#include "spare/geometry/Radar.h"

Radar::Radar(Vector3 start, Vector3 end, float time, float g) : G(g) {
    m_start = start;
    m_end = end;
    m_time = time;
    if (time == 0) {
        Log::Error("Time is 0");
        return;
    }
    m_xspeed = (end.x - start.x) / time;
    m_yspeed = (end.y - start.y) / time + time * g * 0.5f;
    m_zspeed = (end.z - start.z) / time;
}

Vector3 Radar::GetPointAt(float sec) const {
    Vector3 point(m_start.x + m_xspeed * sec, m_start.y + m_yspeed * sec - 0.5f * G * sec * sec, m_start.z + m_zspeed * sec);
    bool isFinite = std::isfinite(point.x) && std::isfinite(point.y) && std::isfinite(point.z);
    return isFinite ? point : Vector3(0);
}

Vector3 Radar::GetPointAroundZ(float z) const { return GetPointAt((z - m_start.z) / m_zspeed); }

Vector3 Radar::GetSpeedAt(float sec, float cell) const {
    float from = sec == 0 ? 0 : sec - cell;
    return (GetPointAt(sec == 0 ? cell : sec) - GetPointAt(from)) / cell;
}

float Radar::GetSecAroundY(float p) const {
    float d = m_yspeed * m_yspeed - 2 * G * (p - m_start.y);
    return d <= 0 ? -1 : (m_yspeed + std::sqrt(d)) / G;
}

Vector3 Radar::GetPointAroundY(float p) const {
    float sec = GetSecAroundY(p);
    return sec == -1 ? Vector3(0) : GetPointAt(sec);
}

Vector3 Radar::GetVertex() const { return GetPointAt(m_yspeed / G); }
