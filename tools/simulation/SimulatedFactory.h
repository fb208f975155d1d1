#pragma once
// The factory as a careful buyer sees it: what the next steps of every machine and ship cost, and what they would bring.
// Each of them has a twin on which levels are tried out, so the sums are the game's own.
#include <functional>
#include <memory>

#include "Diary.h"
#include "world/production/FactoryIncome.h"
#include "models/PlayerModel.h"

// A run of steps toward something that is worth having. Only the first step is bought; then everything is weighed anew.
struct Offer {
    Entry::Kind kind = Entry::Kind::Level;
    size_t place = 0;  // which machine, or which ship
    double step = 0;   // coins for the first step
    double price = 0;  // coins for the whole run
    double gain = 0;   // coins a minute once it is done
    int gems = 0;      // for the evolution at its end
    std::function<std::string()> pay = {};  // takes the first step where it is neither a machine's nor a ship's, and names it
};

class SimulatedFactory {
public:
    SimulatedFactory();  // over the chapter that is played

    double Income();  // coins a minute of the whole factory: what machines earn, and crates that are sold
    double Shown();   // of machines that never stand still: rewards count by it
    double Boxed();   // what raw crates bring on top, which no machine took
    // A crate kind's output a minute, for the orders.
    double CratesPerMinute(SeafoodType kind);
    const std::vector<Offer>& Offers();
    // The next level of a machine or ship that would lower the income most, and by which share. None as long as all of them help.
    struct Setback {
        double share = 0;
        std::string level;
    };
    Setback WorstLevel();
    // The way to a machine with these levels: its price, its gems and its first step. No price when a manager is missing.
    std::optional<Offer> Toward(int machineId, int level, int speedLevel);
    Offer TowardWharf(int wharfId, int load, int speed);

    // Time goes by: says what it brings. Finished crates pile up, and are sold where no room is left.
    double Work(double seconds);
    double Stock(SeafoodType kind) const;
    void TakeCrates(SeafoodType kind, int count);
    void ToMarket(SeafoodType kind, double crates);  // a minute, from now on: so many less are sold for want of room

    // Pays the first step.
    void Buy(const Offer& offer, Entry& entry);
    void Forget();  // managers or buffs have changed

private:
    struct Place {
        MachineModel* machine;
        MachineInfo record;  // as the machine's, but while other levels are tried out
        std::unique_ptr<MachineModel> twin;
        size_t line;
        double coins = 0;    // a cycle
    };
    struct Line {
        WharfModel* wharf;
        WharfInfo record;
        std::unique_ptr<WharfModel> twin;
        std::vector<size_t> places;
        bool isKnown = false;
        double earned = 0;                       // by its machines, a minute
        double pile = 0;                         // finished crates that lie in the warehouse
        FactoryIncome::Yield yield;
        double taken = 0;                        // a minute, to the market
        double Spare() const { return std::max(yield.stored - taken, 0.0); }
        std::vector<Offer> offers;
        double minGain = 0;  // of all next levels
        std::string worstLevel;
    };
    double Coins(Place& place);
    std::vector<double> Cycles(const Line& line);
    double Earn(const Line& line);
    double Try(Place& place, int level, int speedLevel);
    double LevelPrice(Place& place, int from, int to);
    double SpeedPrice(Place& place, int from, int to, int& gems);
    bool MayReach(Place& place, int level) const;
    bool IsEvolution(const Place& place, int speedLevel) const;
    bool MayBuild(WharfModel& wharf);
    double BuildPrice(Place& place);
    void Refresh(Line& line);
    void LookAt(Place& place);
    void LookAtShip(Line& line);
    double Factor() const;
    Place* Find(int machineId);

    PlayerModel& player_;
    std::vector<Place> machines_;
    std::vector<Line> lines_;
    std::vector<Offer> offers_;
    LineFlow::Known flows_;
    double late_ = 0;  // new machines pay when their first cycle ends
    bool isKnown_ = false;
};
