#include "spare/components/OffLineMan.h"

#include "engine/data/Fields.h"
#include "engine/render/WorldPictures.h"
#include "engine/tween/Tween.h"

FIELDS_OF(OffLineMan, PanelView)

void OffLineMan::SetOrderLayer(int layerOrder) {
    Left->SetOrder(layerOrder);
    Body->SetOrder(layerOrder + 1);
    Right->SetOrder(layerOrder + 1);
}

void OffLineMan::AnimAlpha(float from, float to, float sec) {
    for (WorldSprite* picture : {Left.Get(), Body.Get(), Right.Get()}) {
        Color color = picture->Color();
        color.a = from;
        Tweens::KillAll(picture->Object());  // an earlier fade may still be running
        picture->SetColor(color);
        Tweens::Fade(picture, to, sec).SetUnscaled();
    }
}
