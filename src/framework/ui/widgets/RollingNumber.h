#pragma once
// On a text that shows an amount: it counts to a new one instead of jumping there.
#include "engine/numbers/BigInteger.h"
#include "engine/ui/Widget.h"

class RollingNumber : public Component {
    REFLECTED
public:
    using Writer = std::string (*)(const BigInteger&);
    void Show(const BigInteger& amount);    // at once
    void RollTo(const BigInteger& amount);  // from what it shows now
    void Follow(const BigInteger& amount);  // at once, or as the end of the way that it is on
    const BigInteger& Amount() const { return to_; }
    void SetWriter(Writer write) { write_ = write; }  // "1.2K" unless it is told otherwise
    void Update() override;

private:
    void Write(const BigInteger& amount);
    float seconds_ = 0.6f;
    float passed_ = 0;
    BigInteger from_, to_, shown_;
    Writer write_ = nullptr;
};
