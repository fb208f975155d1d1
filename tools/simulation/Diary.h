#pragma once
// What the simulated player did, in order. The timeline is printed from it, and the pace is measured on it.
#include <string>
#include <vector>

struct Entry {
    enum class Kind { Visit, Machine, Ship, Level, Speed, Evolution, Jump, Market, Manager, Card, Order, Star, Chapter, Gems };
    Kind kind;
    double played = 0, clock = 0;  // seconds since the first start: spent in the game, and by the clock
    double waited = 0;             // seconds in the game since the purchase before; a visit's: away; a card's: since its post stands
    double idle = 0;               // of these, until anything worth buying could be paid
    int chapter = 0;               // counted from 0
    double income = 0;             // coins a minute
    double price = 0, purse = 0;   // coins; what was in the purse before
    double paysBack = 0;           // minutes until a new machine has earned its price and first levels
    int count = 0;                 // a machine's line, a manager's rarity, a star's number, gems, a visit's purchases without a wait
    std::string what;

    // Coins went into the factory.
    bool IsPurchase() const { return kind >= Kind::Machine && kind <= Kind::Market; }
};
using Diary = std::vector<Entry>;
