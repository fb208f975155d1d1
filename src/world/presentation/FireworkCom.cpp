// A firework: its model grows for a second, sinks and fades. The next one begins some seconds later, a few metres to the side.
#include "engine/data/Fields.h"
#include "engine/render/Model.h"
#include "engine/time/Clock.h"
#include "engine/tween/Ease.h"

class FireworkCom : public Component {
    REFLECTED
public:
    void Awake() override;
    void Update() override;

private:
    float every_ = 8, begins_ = 0;  // every_: seconds from one firework to the next; begins_: seconds until the first
    float time_ = 0;                // seconds since the current firework began
    int count_ = 0;
    Vector3 home_{0, 0, 0}, size_{1, 1, 1};
};
FIELDS_OF(FireworkCom, Component, every_, begins_)

void FireworkCom::Awake() {
    home_ = Object()->LocalPosition();
    size_ = Object()->LocalScale();
    time_ = -begins_;
}

void FireworkCom::Update() {
    constexpr float Bloom = 1, End = 3, Sink = 0.5f, Aside = 4;  // End: seconds after which it is invisible; Sink and Aside: metres
    auto* light = Object()->Get<Model>();
    if (!light) return;
    time_ += Clock::Delta();
    if (time_ >= every_) {
        time_ -= every_;
        ++count_;
    }
    light->SetVisible(time_ >= 0 && time_ < End);
    if (!light->IsVisible()) return;
    float faded = Math::Clamp01((time_ - Bloom) / (End - Bloom));
    faded *= faded;
    light->SetTint({1, 1, 1, 1 - faded});
    Object()->SetLocalScale(size_ * ApplyEase(Ease::OutCubic, std::min(time_ / Bloom, 1.0f)));
    Object()->SetLocalPosition(home_ + Vector3(Aside * std::sin(2.4f * float(count_)), -Sink * faded, 0));
}
