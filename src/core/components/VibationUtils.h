#pragma once
// Light and heavy vibrations. The device's motor is set at the start; without one, nothing happens.
namespace VibationUtils {
void Init(bool vibrate);  // the player's setting
void Change(bool index);
void VibrateLight();
void VibrateHeavy();
bool IsOn();
void SetMotor(void (*play)(bool heavy));
}  // namespace VibationUtils
