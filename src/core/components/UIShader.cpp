#include "core/components/UIShader.h"

#include "core/NumberUtils.h"
#include "engine/ui/Widget.h"

void UIShader::SetUIGray(Graphic* img, float fadeValue) {
    if (fadeValue > 1 || NumberUtils::Equal(fadeValue, 1)) return SetUIGrayNoFade(img);
    img->SetEffect(Graphic::Effect::GreyFaded);
}
void UIShader::SetUIGrayNoFade(Graphic* img) { img->SetEffect(Graphic::Effect::Grey); }
void UIShader::SetUIVague(Graphic* img) { img->SetEffect(Graphic::Effect::Blurred); }
void UIShader::Recovery(Graphic* img) { img->SetEffect(Graphic::Effect::Normal); }
void UIShader::Lock(Button& button, bool isLocked) {
    button.SetInteractable(!isLocked);
    for (Image* picture : button.Object()->GetAllInChildren<Image>(true)) {
        if (isLocked) SetUIGray(picture, 0.7f);
        else Recovery(picture);
    }
}
