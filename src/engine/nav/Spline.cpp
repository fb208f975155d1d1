#include "engine/nav/Spline.h"

#include "engine/Context.h"
#include "engine/data/Fields.h"
#include "engine/time/Clock.h"

FIELDS_OF(Spline, Component, points_, radii_, closed_, shape_)
FIELDS_OF(Follower, Component, way_, position_, speed_, loops_, faces_, paused_)

void Spline::SetPoints(std::vector<Vector3> points, bool closed, Shape shape) {
    points_ = std::move(points);
    radii_.clear();
    closed_ = closed;
    shape_ = shape;
    line_.clear();
}

void Spline::Build() const {
    line_.clear();
    at_.clear();
    corners_.clear();
    last_ = 1;
    int n = int(points_.size());
    std::vector<size_t> cornerAt;
    auto at = [&](int i) { return closed_ ? points_[size_t((i % n + n) % n)] : points_[size_t(std::clamp(i, 0, n - 1))]; };
    if (n == 0) line_.push_back(Vector3(0));
    for (int i = 0; i < n; ++i) {
        Vector3 p = points_[i];
        float radius = radii_.empty() ? 0 : radii_.size() == 1 ? radii_[0] : i < int(radii_.size()) ? radii_[i] : 0;
        bool isEnd = !closed_ && (i == 0 || i == n - 1);
        if (shape_ == Shape::Smooth && n > 2) {
            cornerAt.push_back(line_.size());
            if (i == n - 1 && !closed_) {
                line_.push_back(p);
                continue;
            }
            Vector3 a = at(i - 1), b = p, c = at(i + 1), d = at(i + 2);
            for (int s = 0; s < 10; ++s) {
                float t = float(s) / 10, t2 = t * t, t3 = t2 * t;
                line_.push_back(0.5f * (2.0f * b + (c - a) * t + (2.0f * a - 5.0f * b + 4.0f * c - d) * t2 + (3.0f * b - a - 3.0f * c + d) * t3));
            }
            continue;
        }
        Vector3 in = at(i - 1) - p, out = at(i + 1) - p;
        float inLength = glm::length(in), outLength = glm::length(out);
        if (shape_ != Shape::Rounded || isEnd || radius <= 0 || inLength < 1e-4f || outLength < 1e-4f) {
            cornerAt.push_back(line_.size());
            line_.push_back(p);
            continue;
        }
        in /= inLength;
        out /= outLength;
        float half = std::acos(std::clamp(glm::dot(in, out), -1.0f, 1.0f)) / 2;
        if (half > Math::Pi / 2 - 1e-3f || half < 1e-3f) {  // the path goes straight on or straight back
            cornerAt.push_back(line_.size());
            line_.push_back(p);
            continue;
        }
        // An arc that touches both legs and takes at most half of each.
        float cut = std::min({radius / std::tan(half), inLength * 0.5f, outLength * 0.5f});
        radius = cut * std::tan(half);
        Vector3 center = p + glm::normalize(in + out) * (radius / std::sin(half));
        Vector3 from = p + in * cut - center, to = p + out * cut - center;
        float angle = Math::Pi - 2 * half;
        int steps = std::max(2, int(std::ceil(angle / 0.13f)));
        for (int s = 0; s <= steps; ++s) {
            if (s == steps / 2) cornerAt.push_back(line_.size());
            float t = float(s) / float(steps);
            line_.push_back(center + (std::sin((1 - t) * angle) * from + std::sin(t * angle) * to) / std::sin(angle));
        }
    }
    if (closed_ && n > 1) {
        // Begin a closed path at its first control point. If the corner there is round, begin in the middle of the arc.
        size_t first = cornerAt[0];
        std::rotate(line_.begin(), line_.begin() + ptrdiff_t(first), line_.end());
        for (size_t& c : cornerAt) c = (c + line_.size() - first) % line_.size();
        line_.push_back(line_.front());
    }
    at_.push_back(0);
    for (size_t i = 1; i < line_.size(); ++i) at_.push_back(at_.back() + glm::distance(line_[i - 1], line_[i]));
    for (size_t c : cornerAt) corners_.push_back(at_[c]);
}

float Spline::Length() const {
    if (line_.empty()) Build();
    return at_.back();
}

float Spline::DistanceOfPoint(int index) const {
    if (line_.empty()) Build();
    return index >= 0 && index < int(corners_.size()) ? corners_[size_t(index)] : 0;
}

static float Wrapped(float distance, float length, bool closed) {
    if (!closed || length <= 0) return std::clamp(distance, 0.0f, length);
    distance = std::fmod(distance, length);
    return distance < 0 ? distance + length : distance;
}

Vector3 Spline::PointAt(float distance) const {
    float length = Length();
    distance = Wrapped(distance, length, closed_);
    int n = int(line_.size());
    if (n < 2) return Object()->ToWorld(line_[0]);
    if (last_ >= n || at_[last_ - 1] > distance || (last_ + 8 < n && at_[last_ + 8] < distance))
        last_ = std::clamp(int(std::upper_bound(at_.begin(), at_.end(), distance) - at_.begin()), 1, n - 1);
    while (last_ < n - 1 && at_[last_] < distance) ++last_;
    float span = at_[last_] - at_[last_ - 1];
    float t = span > 0 ? (distance - at_[last_ - 1]) / span : 0;
    return Object()->ToWorld(line_[last_ - 1] + (line_[last_] - line_[last_ - 1]) * t);
}

Vector3 Spline::DirectionAt(float distance) const {
    float length = Length();
    if (line_.size() < 2 || length <= 0) return Object()->Forward();
    // Measure the direction over up to 0.3 m of the path, so that followers turn smoothly.
    float half = std::min(0.15f, length / 4);
    float from = distance - half, to = distance + half;
    if (!closed_) {
        from = std::clamp(from, 0.0f, length - half);
        to = std::clamp(to, half, length);
    }
    Vector3 way = PointAt(to) - PointAt(from);
    float size = glm::length(way);
    return size > 1e-6f ? way / size : Object()->Forward();
}

float Spline::NearestTo(Vector3 worldPoint) const {
    Length();
    Vector3 p = Object()->ToLocal(worldPoint);
    float best = 0, bestSquare = std::numeric_limits<float>::max();
    for (size_t i = 1; i < line_.size(); ++i) {
        Vector3 way = line_[i] - line_[i - 1];
        float square = glm::dot(way, way);
        float t = square > 0 ? Math::Clamp01(glm::dot(p - line_[i - 1], way) / square) : 0;
        Vector3 off = line_[i - 1] + way * t - p;
        if (float s = glm::dot(off, off); s < bestSquare) {
            bestSquare = s;
            best = at_[i - 1] + (at_[i] - at_[i - 1]) * t;
        }
    }
    return best;
}

// ---------------------------------------------------------------- followers
namespace {
struct Followers {
    std::vector<Follower*> all, walk;
};
}  // namespace

void Follower::OnEnable() {
    auto& all = Context::Of<Followers>().all;
    listIndex_ = int(all.size());
    all.push_back(this);
    if (way_) Place();
}

void Follower::OnDisable() {
    Followers& f = Context::Of<Followers>();
    f.all[listIndex_] = f.all.back();
    f.all[listIndex_]->listIndex_ = listIndex_;
    f.all.pop_back();
    std::replace(f.walk.begin(), f.walk.end(), this, static_cast<Follower*>(nullptr));
}

void Follower::SetSpline(Spline* way, float position) {
    way_ = way;
    SetPosition(position);
}
void Follower::SetPosition(float distance) {
    position_ = distance;
    atEnd_ = false;
    ++set_;
    if (way_) Place();
}
float Follower::Part() const { return way_ && way_->Length() > 0 ? position_ / way_->Length() : 0; }
void Follower::SetPart(float part) {
    if (way_) SetPosition(part * way_->Length());
}
void Follower::SetPartsPerSecond(float speed) {
    if (way_) speed_ = speed * way_->Length();
}

void Follower::Place() {
    Object()->SetPosition(way_->PointAt(position_));
    if (faces_) Object()->SetRotation(Math::LookRotation(way_->DirectionAt(position_) * (speed_ < 0 ? -1.0f : 1.0f)));
}

// Moves the follower to `to` and reports the control points in the order in which it passes them. False when a handler moved the follower,
// or removed it or its path.
bool Follower::Go(float to) {
    float from = std::exchange(position_, to);
    uint32_t set = set_;
    Place();
    int count = onPoint_.Count() > 0 ? way_->PointCount() : 0;
    for (int n = 0; n < count; ++n) {
        // A closed path passes its first point again at its end.
        int i = speed_ > 0 ? n + (way_->Closed() ? 1 : 0) : count - 1 - n;
        float at = i == count ? way_->Length() : way_->DistanceOfPoint(i);
        if (speed_ > 0 ? at > from && at <= to : at < from && at >= to) onPoint_(i % count);
        if (IsGone() || !way_ || set_ != set) return false;
    }
    return true;
}

void Follower::Advance(float delta) {
    if (paused_ || speed_ == 0 || delta == 0 || !way_) return;
    float length = way_->Length(), end = speed_ > 0 ? length : 0, begin = length - end;
    if (loops_ && length <= 0) return;
    if (atEnd_ && position_ == end) {
        if (!loops_) return;  // stays at the end
        position_ = begin;
    }
    atEnd_ = false;
    float to = position_ + speed_ * delta, beyond = (to - end) * (speed_ > 0 ? 1.0f : -1.0f);
    if (beyond < 0) {
        Go(to);
        return;
    }
    // Move to the end first: handlers find the follower there, and may remove it.
    if (!Go(end)) return;
    atEnd_ = true;
    uint32_t set = set_;
    onEnd_();
    if (IsGone() || !way_ || set_ != set || !loops_ || paused_ || !IsActiveAndEnabled()) return;
    atEnd_ = false;
    // Begin just before the start of an open path, so that the control point there is reported, too. A closed path has reported it at its end.
    position_ = way_->Closed() ? begin : begin + (speed_ > 0 ? -1e-3f : 1e-3f);
    beyond = std::fmod(beyond, length);
    Go(speed_ > 0 ? beyond : length - beyond);
}

void Follower::Step() {
    Followers& f = Context::Of<Followers>();
    f.walk = f.all;
    float delta = Clock::Delta();
    for (size_t i = 0; i < f.walk.size(); ++i) {
        if (!f.walk[i] || f.walk[i]->IsGone()) continue;
        try {
            f.walk[i]->Advance(delta);
        } catch (...) {
            LogFailure("a follower");
        }
    }
}
