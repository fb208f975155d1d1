#pragma once
// A town: its service centre, its houses, the people who live there, and what it earned while the player was away. The more people,
// the further he has climbed its pass.
//
//     TownModel& town = TownModel::Current();  // where the player is, or the one that he would visit
#include <array>
#include <memory>

#include "events/town/TownBuildingModel.h"

struct TownData;
struct TownInfo;

class TownModel : public Tracked {
public:
    static constexpr int MaxLevel = 2;
    static constexpr int MaxOfflineSeconds = 7200;  // more of an absence isn't paid
    static TownModel& Current();
    static std::vector<std::unique_ptr<TownModel>>& All();  // in the order of the player's records

    explicit TownModel(const TownData& row);
    int Id() const;
    const std::string& ServiceName() const;  // of the centre's object in the scene
    int Lv() const;
    void SetLv(int lv);
    bool IsHaveFreeType(TownBuildingModel::BuildingType type) const;

    const std::vector<std::unique_ptr<TownBuildingModel>>& GetAllBuildingModels() const { return buildings_; }
    TownBuildingModel* GetTownBuildingModel(int id) const;
    int Population() { return UpToDate().population_; }
    float GetBuff(TownBuffType type, int id);  // asked all the time, reckoned when a house changes

    // ---- time away
    // Who signs in finds ready what was earned since he left, with what was never answered. Who is there already only when forced.
    void SignIn(bool force);
    void SignOut(bool exit);    // time away counts from now on; exit: he leaves the town
    void OnAnswered();          // it was paid
    int OfflineReward() const;
    int OfflineTimeSecond() const { return offlineTimeSecond_; }  // of the last absence that were paid; -1: he isn't signed in
    int OfflineTimeTrueSecond() const;                            // all that led to the reward
    int GetCurrentIncome() const;                                 // since he left, without touching it
    int GetOfflineMaxReward(int second) const;

    void UpdateData();          // a house has changed
    void Rebind();              // the records are others
    TownInfo& Info() const;     // asked for anew each time: another saved game may have taken its place
    TownBuildingInfo& BuildingInfo(int id) const;

    Signal<int> onTownLvChange, onPopulationChanged;

private:
    TownModel& UpToDate();
    void CalculateBuffs();
    double SecondsAway() const;  // since he left
    double Doubled(int secondsAway) const;
    const TownData& row_;
    std::vector<std::unique_ptr<TownBuildingModel>> buildings_;
    std::array<std::vector<float>, 5> buffs_;  // by kind, then by what they help
    int population_ = 0, offlineTimeSecond_ = -1;
    bool isKnown_ = false;
};
