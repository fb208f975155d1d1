#include "ui/pieces/Attention.h"

#include "engine/tween/Tween.h"

void Attention::Pulse(GameObject* object, float size) {
    Tweens::CompleteAll(object);
    object->SetLocalScale(Vector3(1));
    Tweens::Scale(object, size, 0.16f).SetLoops(6, Loop::Yoyo).OnComplete({object, [object] { object->SetLocalScale(Vector3(1)); }});
}

void Attention::Swell(GameObject* object, float size) {
    Sequence swelling;
    swelling.Append(Tweens::Scale(object, size, 0.08f));
    swelling.Append(Tweens::Scale(object, 1, 0.2f));
    swelling.SetUnscaled();
}
