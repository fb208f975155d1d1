#pragma once
// For a text that shows an amount: it counts up or down to a new amount.
#include "engine/numbers/BigInteger.h"
#include "engine/ui/Widget.h"

class RollingNumber : public Component {
    REFLECTED
public:
    using Writer = std::string (*)(const BigInteger&);
    void Show(const BigInteger& amount);    // shows the amount immediately
    void RollTo(const BigInteger& amount);  // counts from the amount that is shown now
    void Follow(const BigInteger& amount);  // shows the amount immediately, or changes the end of a running count
    const BigInteger& Amount() const { return to_; }
    void SetWriter(Writer write) { write_ = write; }  // by default, amounts look like "1.2K"
    void Update() override;

private:
    void Write(const BigInteger& amount);
    float seconds_ = 0.6f;
    float passed_ = 0;
    BigInteger from_, to_, shown_;
    Writer write_ = nullptr;
};
