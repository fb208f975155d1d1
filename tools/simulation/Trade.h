#pragma once
// What the market brings, as its scene runs it: people leave their houses, queue at one line after the other, and buy what is there.
#include "Workshop.h"

class Trade {
public:
    explicit Trade(Workshop& workshop);  // over the chapter that is played
    double Income() const { return income_; }  // coins a minute
    // What can be bought for it and brings more.
    const std::vector<Offer>& Offers() const { return offers_; }
    void Look();  // anew: something has changed

private:
    double Crates(int room);  // sold a minute
    double Reckon();
    // A level that a step buys: tried out by one more and one less.
    void Try(double step, const std::function<void(int)>& change, std::function<std::string()> buy);
    void LookAtHouses();
    void LookAtPrices();

    PlayerModel& player_;
    Workshop& workshop_;
    int rooms_;
    std::vector<double> prices_;  // of a crate, in each room
    std::vector<Offer> offers_;
    double income_ = 0;
};
