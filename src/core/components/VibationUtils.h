#pragma once
// Light and heavy ticks under the finger. The device's motor is handed in at start; a machine without one stays still.
namespace VibationUtils {
void Init(bool vibrate);  // the player's setting
void Change(bool index);
void VibrateLight();
void VibrateHeavy();
bool IsOn();
void SetMotor(void (*play)(bool heavy));
}  // namespace VibationUtils
