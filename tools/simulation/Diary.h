#pragma once
// What the simulated player did, in order. The timeline is printed from it, and the pace is measured on it.
#include <string>
#include <vector>

struct Entry {
    enum class Kind { Visit, Machine, Ship, Voyage, Level, Speed, Evolution, Jump, Market, Manager, Card, Order, Star, Chapter, Opening, Bench, Gems };
    Kind kind;
    double played = 0, clock = 0;  // seconds since the first start: spent in the game, and by the clock
    int chapter = 0;               // counted from 0
    double income = 0;             // coins a minute
    double shown = 0;              // the same if no machine ever stood still: rewards count by it
    double trade = 0;              // coins a minute that the market brings besides
    double waited = 0;             // seconds: of play since the purchase before, away before a visit, for a post's first card
    double idle = 0;               // of a purchase's wait, until anything worth buying could be paid
    double paysBack = 0;           // minutes until a new machine has earned its price and first levels
    double share = 0;              // of the purse, that the third purchase takes which waits at a visit
    double setback = 0;            // the share of the income that the worst next level would cost, beside its price
    std::string worstLevel;        // and which one that is
    int count = 0;                 // a machine's line, a card's rarity, a star's number, gems, purchases that wait at a visit
    std::string what;

    // Coins went into the factory.
    bool IsPurchase() const { return kind >= Kind::Machine && kind <= Kind::Market; }
};
using Diary = std::vector<Entry>;
