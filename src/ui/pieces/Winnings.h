#pragma once
// What was booked for the player and hasn't reached its counter yet, which leaves it out so long.
//     Winnings gems(ePropId::Gem, 20);              // as he is shown them
//     FlightTarget::Bring(gems, icon->Position());  // as he takes them
// Copies are the same winnings; they count when the last one has landed or is gone.
#include <memory>

#include "core/Kinds.h"
#include "engine/numbers/BigInteger.h"
#include "engine/time/Callback.h"

class Winnings {
public:
    Winnings() = default;
    Winnings(ePropId kind, const BigInteger& amount);
    // For a panel that shows what was just booked: the bar, which would bring it, leaves it to the panel.
    static Winnings TakenOver(ePropId kind, const BigInteger& amount);
    void Land();
    bool AreShownElsewhere() const { return booked_.use_count() > 1; }
    ePropId Kind() const { return booked_->kind; }

    static BigInteger OnTheirWay(ePropId kind);
    static Signal<bool>& Changed();  // true: some have landed

private:
    struct Booked {
        ePropId kind;
        BigInteger amount;
    };
    struct Sky;
    std::shared_ptr<Booked> booked_;
};
