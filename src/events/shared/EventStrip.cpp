#include "events/shared/EventStrip.h"

#include "core/StringUtils.h"
#include "core/TimeUtils.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "engine/tween/Tween.h"
#include "framework/ui/widgets/AnimateSlider.h"

FIELDS_OF(EventStrip, Component, look_, star_, empty_, hasCount_)

static constexpr int Stars = 10;

GameObject* EventStrip::Part(std::string_view path) const { return Need<GameObject>(Object(), path); }

void EventStrip::Awake() {
    Need<Image>(Object(), "Head")->SetSprite("ui/strip_" + look_);
    Need<Image>(Object(), "Head/Slider")->SetSprite("ui/strip_track_" + look_);
    for (int i = 0; i < Stars; ++i) {
        GameObject* slot = Part("Head/Slots")->Child(i);
        slot->Get<Image>()->SetSprite(empty_.empty() ? "ui/strip_star_" + look_ : empty_);
        Part("Head/Fire")->Child(i)->Get<Image>()->SetSprite(star_);
    }
    Part("Head/CountTxt")->SetActive(hasCount_);
    for (const char* button : {"Head", "Head/DetailBtn"}) Need<Button>(Object(), button)->OnClick().Add({this, [this] { OnTap(); }});
}

// The last level keeps its ten stars; each other begins the next row when the first is full.
void EventStrip::ShowLevel(int level, int last) {
    int lit = level <= 0 ? 0 : (level - 1) % Stars + 1;
    for (int i = 0; i < Stars; ++i) Part("Head/Fire")->Child(i)->SetActive(i < lit);
    Need<Text>(Object(), "Head/CountTxt")->SetText(fmt::format("{}/{}", level, last));
    Part("Head/GiftBg")->SetActive(level < last);
    Part("Head/DetailBtn")->SetActive(level < last);
    Part("Head/Complete")->SetActive(level >= last);
    if (int before = std::exchange(level_, level); before >= 0 && level > before) PopStar(lit - 1);
}

void EventStrip::PopStar(int index) {
    GameObject* star = Part("Head/Fire")->Child(index);
    Tweens::KillAll(star);
    star->SetLocalScale(Vector3(0));
    Sequence pop;
    pop.Append(Tweens::Scale(star, 1.12f, 0.2f).SetEase(Ease::OutBack));
    pop.Append(Tweens::Scale(star, 1, 0.1f));
}

void EventStrip::ShowProgress(const BigInteger& has, const BigInteger& target) {
    Need<AnimateSlider>(Object(), "Head/Slider")->SetValue(target.Sign() > 0 ? Math::Clamp01(has.ToFloat() / target.ToFloat()) : 1);
    Need<Text>(Object(), "Head/Slider/ProcessNum")->SetText(StringUtils::GetNumStr(has) + "/" + StringUtils::GetNumStr(target));
}
