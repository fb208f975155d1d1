#include "ui/pieces/Winnings.h"

#include "engine/Context.h"

struct Winnings::Flying {
    std::vector<std::weak_ptr<Booked>> flying;
    Signal<bool> changed;
};

Signal<bool>& Winnings::Changed() { return Context::Of<Flying>().changed; }

Winnings::Winnings(ePropId kind, const BigInteger& amount) : booked_(new Booked{kind, amount}) {
    auto& flying = Context::Of<Flying>().flying;
    std::erase_if(flying, [](const auto& one) { return one.expired(); });
    flying.push_back(booked_);
    Changed()(false);
}

Winnings Winnings::TakeFromTopBar(ePropId kind, const BigInteger& amount) {
    Winnings known;
    for (const auto& one : Context::Of<Flying>().flying)
        if (auto booked = one.lock(); booked && booked->kind == kind && booked->amount == amount) known.booked_ = booked;
    if (!known.booked_) known = Winnings(kind, amount);
    return known;
}

void Winnings::Land() {
    if (std::exchange(booked_, {}).use_count() == 1) Changed()(true);
}

BigInteger Winnings::PendingAmount(ePropId kind) {
    BigInteger all;
    for (const auto& one : Context::Of<Flying>().flying)
        if (auto booked = one.lock(); booked && booked->kind == kind) all = all + booked->amount;
    return all;
}
