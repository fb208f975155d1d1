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
        // What changes without being a setting.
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

void SwitchSoftly(GameObject& object, bool isShown) {
    constexpr float Seconds = 0.2f;
    if (object.ActiveSelf() == isShown) return;
    if (isShown) {
        object.SetActive(true);
        auto* group = object.GetOrAdd<CanvasGroup>();
        group->SetAlpha(0);
        Tweens::Fade(group, 1, Seconds).SetUnscaled();
        return;
    }
    if (object.ActiveInHierarchy()) {
        GameObject* picture = StillPicture(object);
        picture->SetSiblingIndex(object.SiblingIndex());
        Tweens::Fade(picture->Get<CanvasGroup>(), 0, Seconds).SetUnscaled().OnComplete({picture, [picture] { picture->Destroy(); }});
    }
    object.SetActive(false);
}

}  // namespace CFramework
