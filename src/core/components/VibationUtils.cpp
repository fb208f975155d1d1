#include "core/components/VibationUtils.h"

#include "engine/Context.h"

namespace {
struct State {
    bool vibrate = false;
    void (*play)(bool) = nullptr;
};
State& Get() { return Context::Of<State>(); }
void Play(bool heavy) {
    if (Get().vibrate && Get().play) Get().play(heavy);
}
}  // namespace

void VibationUtils::Init(bool vibrate) { Get().vibrate = vibrate; }
void VibationUtils::Change(bool index) { Get().vibrate = index; }
bool VibationUtils::IsOn() { return Get().vibrate; }
void VibationUtils::SetMotor(void (*play)(bool heavy)) { Get().play = play; }
void VibationUtils::VibrateLight() { Play(false); }
void VibationUtils::VibrateHeavy() { Play(true); }
