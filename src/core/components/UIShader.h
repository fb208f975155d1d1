#pragma once
// Grey and blurred effects for widgets.
class Button;
class Graphic;

namespace UIShader {
void SetUIGray(Graphic* img, float fadeValue);  // also makes the widget fainter when `fadeValue` is below 1
void SetUIGrayNoFade(Graphic* img);
void SetUIVague(Graphic* img);
void Recovery(Graphic* img);
// Makes a button grey and disables it, or undoes both: for buttons that the player can't use yet.
void Lock(Button& button, bool isLocked);
}  // namespace UIShader
