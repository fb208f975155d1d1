#pragma once
// The factory as a careful buyer sees it: what the next steps of every machine and ship cost, and what they would bring.
// Each machine has a twin on which levels are tried out, so the sums are the game's own.
#include <functional>
#include <memory>

#include "Diary.h"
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

class Workshop {
public:
    // Over the chapter that is played. Work is the part of the models' income that the factory really brings in while somebody
    // plays: workers walk, and belts run empty.
    explicit Workshop(double work);

    double Income();  // coins a minute of the whole factory
    // A crate kind's output a minute, for the orders.
    double CratesPerMinute(SeafoodType kind) const;
    const std::vector<Offer>& Offers();
    // The way to a machine with these levels: its price, its gems and its first step. No price when a manager is missing.
    std::optional<Offer> Toward(int machineId, int level, int speedLevel);
    Offer TowardWharf(int wharfId, int load);

    // Pays the first step.
    void Buy(const Offer& offer, Entry& entry);
    void Forget();  // managers or buffs have changed

private:
    struct Place {
        MachineModel* machine;
        MachineInfo record;
        std::unique_ptr<MachineModel> twin;
        size_t line;
        double income = 0;
        bool isKnown = false;
        std::vector<Offer> offers;
    };
    struct Line {
        WharfModel* wharf;
        std::vector<size_t> places;
        double share = 1;  // of its machines' income, as far as the ship brings enough fish
    };
    double Try(Place& place, int level, int speedLevel);
    double LevelPrice(Place& place, int from, int to);
    double SpeedPrice(Place& place, int from, int to, int& gems);
    bool MayReach(Place& place, int level) const;
    bool IsEvolution(const Place& place, int speedLevel) const;
    bool MayBuild(WharfModel& wharf);
    double BuildPrice(Place& place);
    void Look(Place& place);
    void LookAtShip(Line& line);
    double Share(const Line& line, int fish) const;
    Place* Find(int machineId);

    PlayerModel& player_;
    double work_;
    std::vector<Place> places_;
    std::vector<Line> lines_;
    std::vector<Offer> offers_;
    double income_ = 0;
    bool isKnown_ = false;
};
