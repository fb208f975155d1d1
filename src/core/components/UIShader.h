#pragma once
// Grey and blurred pictures of the interface.
class Button;
class Graphic;

namespace UIShader {
void SetUIGray(Graphic* img, float fadeValue);  // below 1 it also fades
void SetUIGrayNoFade(Graphic* img);
void SetUIVague(Graphic* img);
void Recovery(Graphic* img);
// A button that waits for the player to learn what it is for: grey, and deaf to taps.
void Lock(Button& button, bool isLocked);
}  // namespace UIShader
