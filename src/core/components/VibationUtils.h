#pragma once
// Light and heavy vibrations. Nothing happens until SetMotor() has set the device's motor, which only tests do today.
namespace VibationUtils {
void Init(bool vibrate);  // the player's setting
void Change(bool index);
void VibrateLight();
void VibrateHeavy();
bool IsOn();
void SetMotor(void (*play)(bool heavy));
}  // namespace VibationUtils
