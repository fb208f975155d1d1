#pragma once
// What market and restaurant bring, as their scene runs them: people leave their houses, queue at one line after the other and buy what is there,
// or eat.
#include "SimulatedFactory.h"

class Trade {
public:
    explicit Trade(SimulatedFactory& factory);  // over the chapter that is played
    double Income() const { return income_; }  // coins a minute
    // What can be bought for it and brings more.
    const std::vector<Offer>& Offers() const { return offers_; }
    void Refresh();  // anew: something has changed
    double BenchPaysBack(int number);  // minutes until the next bench has cooked its price, from 1

private:
    // Who leaves his house a minute for the market, or for the restaurant: both get half of them once both stand.
    template <class Visit>
    void Send(Visit visit);
    double Made(int room);
    double Crates(int room, double& sales);  // sold a minute, in so many sales
    double Calculate();
    // A level that a step buys: tried out by one more and one less.
    void Try(double step, const std::function<void(int)>& change, std::function<std::string()> buy);
    void LookAtHouses();
    void LookAtPrices();

    PlayerModel& player_;
    SimulatedFactory& factory_;
    int rooms_;
    std::vector<double> prices_;  // of a crate, in each room
    std::vector<Offer> offers_;
    double income_ = 0;
};
