#include "framework/ui/widgets/RollingNumber.h"

#include "core/StringUtils.h"
#include "engine/data/Fields.h"
#include "engine/time/Clock.h"

FIELDS_OF(RollingNumber, Component, seconds_)

void RollingNumber::Show(const BigInteger& amount) {
    from_ = to_ = amount;
    Write(amount);
}

void RollingNumber::RollTo(const BigInteger& amount) {
    if (amount == to_) return;
    from_ = shown_;
    to_ = amount;
    passed_ = 0;
}

void RollingNumber::Follow(const BigInteger& amount) {
    if (shown_ == to_) Show(amount);
    else to_ = amount;
}

void RollingNumber::Update() {
    if (shown_ == to_) return;
    passed_ += Clock::RealDelta();
    if (passed_ >= seconds_) return Show(to_);
    constexpr int Steps = 10'000;
    float way = passed_ / seconds_;
    Write(from_ + (to_ - from_) * int(Steps * way * (2 - way)) / Steps);  // slower towards the end
}

void RollingNumber::Write(const BigInteger& amount) {
    shown_ = amount;
    if (Text* text = Object()->Get<Text>()) text->SetText(write_ ? write_(amount) : StringUtils::GetNumStr(amount));
}
