#include "framework/ui/StillPicture.h"

#include "engine/data/Fields.h"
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

}  // namespace CFramework
