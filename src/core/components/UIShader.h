#pragma once
// Grey and blurred pictures of the interface.
class Graphic;

namespace UIShader {
void SetUIGray(Graphic* img, float fadeValue);  // below 1 it also fades
void SetUIGrayNoFade(Graphic* img);
void SetUIVague(Graphic* img);
void Recovery(Graphic* img);
}  // namespace UIShader
