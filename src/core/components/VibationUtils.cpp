#include "core/components/VibationUtils.h"

#include "engine/Context.h"

namespace {
struct Motor {
    bool vibrate = false;
    void (*play)(bool) = nullptr;
};
Motor& TheMotor() { return Context::Of<Motor>(); }
void Play(bool heavy) {
    if (TheMotor().vibrate && TheMotor().play) TheMotor().play(heavy);
}
}  // namespace

void VibationUtils::Init(bool vibrate) { TheMotor().vibrate = vibrate; }
void VibationUtils::Change(bool index) { TheMotor().vibrate = index; }
bool VibationUtils::IsOn() { return TheMotor().vibrate; }
void VibationUtils::SetMotor(void (*play)(bool heavy)) { TheMotor().play = play; }
void VibationUtils::VibrateLight() { Play(false); }
void VibationUtils::VibrateHeavy() { Play(true); }
