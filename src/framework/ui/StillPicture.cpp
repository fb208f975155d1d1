#include "framework/ui/StillPicture.h"

#include "engine/data/Fields.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Widget.h"

namespace CFramework {

static bool IsDrawn(const Component& part) {
    return part.Enabled() && std::ranges::any_of(std::array{&Graphic::StaticType(), &Canvas::StaticType(), &CanvasGroup::StaticType(), &RectMask::StaticType()},
                                                 [&](const ComponentType* type) { return part.Type().Is(*type); });
}

static GameObject* Copy(const GameObject& from, GameObject* parent) {
    GameObject* to = GameObject::Create({}, parent);
    to->SetLayer(from.Layer());
    to->MakeRect()->Copy(*from.Rect());
    to->Rect()->Apply();
    to->SetLocalRotation(from.LocalRotation());
    to->SetLocalScale(from.LocalScale());
    for (const Component* part : from.Components()) {
        if (!IsDrawn(*part)) continue;
        Component* twin = to->Add(part->Type());
        for (const ComponentType* type = &part->Type(); type; type = type->base)
            for (const Field& field : type->fields->fields) field.type->copy(field.In(twin), field.In(part));
        twin->OnFieldsSet();
        // Also copy state that FIELDS_OF doesn't list.
        if (const auto* text = dynamic_cast<const Text*>(part)) static_cast<Text*>(twin)->SetVisibleLetters(text->VisibleLetters());
        if (const auto* shade = dynamic_cast<const HoleShade*>(part)) static_cast<HoleShade*>(twin)->SetHole(shade->GetHole());
    }
    for (const GameObject* child : from.Children())
        if (child->ActiveSelf() && child->Rect()) Copy(*child, to);
    return to;
}

GameObject* StillPicture(const GameObject& of) {
    GameObject* picture = Copy(of, of.Parent());
    picture->GetOrAdd<CanvasGroup>()->SetBlocksTouches(false);
    return picture;
}

static constexpr float FadeSeconds = 0.2f;

static Tween LeavePicture(const GameObject& of, int siblingIndex) {
    GameObject* picture = StillPicture(of);
    picture->SetSiblingIndex(siblingIndex);
    return Tweens::Fade(picture->Get<CanvasGroup>(), 0, FadeSeconds).SetUnscaled().OnComplete({picture, [picture] { picture->Destroy(); }});
}

static Tween LightUp(GameObject& object, float seconds = FadeSeconds) {
    auto* group = object.GetOrAdd<CanvasGroup>();
    group->SetAlpha(0);
    return Tweens::Fade(group, 1, seconds).SetUnscaled();
}

// The copy fades linearly and the new look appears faster, so that what is behind them hardly shines through.
void CrossFade(GameObject& object) {
    if (!object.ActiveInHierarchy()) return;
    LeavePicture(object, object.SiblingIndex() + 1).SetEase(Ease::Linear);
    LightUp(object, FadeSeconds / 2).SetEase(Ease::OutExpo);
}

void SetActiveFaded(GameObject& object, bool isShown) {
    if (object.ActiveSelf() == isShown) return;
    if (isShown) {
        object.SetActive(true);
        LightUp(object);
        return;
    }
    if (object.ActiveInHierarchy()) LeavePicture(object, object.SiblingIndex());
    object.SetActive(false);
}

}  // namespace CFramework
