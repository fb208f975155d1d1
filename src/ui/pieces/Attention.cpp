/*
 * Scales widgets up and back to size 1, either in repeated pulses or in one swell.
 */
#include "ui/pieces/Attention.h"

#include "engine/tween/Tween.h"
#include "engine/ui/Widget.h"

void Attention::Pulse(GameObject* object, float size) {
    // Ends a running pulse first, so that the new one doesn't start from an enlarged size.
    Tweens::CompleteAll(object);
    object->SetLocalScale(Vector3(1));
    // Six legs of 0.16 seconds make three pulses. An even number ends at the normal size.
    Tweens::Scale(object, size, 0.16f).SetLoops(6, Loop::Yoyo).OnComplete({object, [object] { object->SetLocalScale(Vector3(1)); }});
}

void Attention::Swell(GameObject& widget, float size, Vector2 from) {
    UiRect& rect = *widget.Rect();
    const Vector2 low = rect.OffsetMin(), high = rect.OffsetMax();
    rect.SetPivot(from);
    // The offsets are restored so that the new pivot doesn't move the widget.
    rect.SetOffsets(low, high);
    Sequence swelling;
    swelling.Append(Tweens::Scale(&widget, size, 0.08f));
    swelling.Append(Tweens::Scale(&widget, 1, 0.2f).SetEase(Ease::InOutSine));
    swelling.SetUnscaled();
}
