#pragma once
// A house of the town. Pieces of a puzzle build it and bring it over each step, the restaurant's points raise it in between. It earns
// town money cycle by cycle: each one waits to be fetched before the next begins, until its manager works without a pause. And it helps the harbour.
#include "core/Kinds.h"
#include "engine/time/Callback.h"
#include "models/BuildPanels.h"

class TownModel;
struct TownBuildingData;
struct TownBuildingInfo;

class TownBuildingModel : public Tracked, public IMachineBuildPanel {
public:
    enum class BuildingType { None, Normal, NormalLv2, Rare, RareLv2 };  // Lv2 need the larger service centre
    TownBuildingModel(TownModel& town, const TownBuildingData& row) : town_(town), row_(row) {}

    int Id() const;
    const std::string& Name() const;  // of its objects in the scene
    std::string NameDes() const;
    std::string DetailDes() const;
    BuildingType BuildType() const;
    bool IsRare() const { return BuildType() >= BuildingType::Rare; }
    std::string PieceIcon() const { return IsRare() ? "TownAtlas/ic_puzzle_purple" : "TownAtlas/ic_puzzle_yellow"; }
    ManagerModel* Manager() const;

    // ---- what it earns
    int GetIncome() const;                   // a cycle
    float Duration() const;                  // its seconds
    float CurrentTimePercent() const;
    bool IsAutoReward() const;               // its manager never waits for the player
    bool CanGetReward() const { return CurrentTimePercent() >= 1; }  // a cycle is full
    int GetCurrentIncome(bool isReward);     // what lies there; it is gone when taken
    int GetCurrentIncome(int spanTime);      // what would lie there after so many more seconds
    void StepTimer(float deltaTime);
    int StepOfflineTime(float offlineTime);  // reckons these seconds and takes it all
    int GetOfflineMaxReward(float second) const;

    // ---- how it rises
    int Lv() const;
    int MaxLv() const;
    bool IsUnlock() const { return Lv() > 0; }
    bool IsMaxLv() const { return Lv() >= MaxLv(); }
    bool IsEvolveLv() const;                 // the next level is a step, which takes pieces
    bool NeedsPieces() const { return !IsUnlock() || IsEvolveLv(); }
    int Piece() const;
    void SetPiece(int pieces);
    BigInteger GetBaseUpgradeCost() const;   // in points, before it grows with the level
    BigInteger GetCurrentLvUpCost() const;
    bool HasPlace() const;                   // the centre is large enough
    bool CanBuild() const;                   // it isn't there, and can be
    void SetLevel(int lv);
    int GetAppearanceLv() const { return IsUnlock(); }  // which of its looks it has: 0 is the empty lot
    int GetCurrentPopulationIndex() const;   // steps that it has taken; -1: none yet
    int GetCurrentPopulation() const;
    int GetNextPopulation() const;

    // ---- what it does for the harbour
    TownBuffType BuffType() const;
    const std::vector<int>& SkillTarget() const;
    bool CanBuff(int id) const;              // a machine, or the restaurant (1)
    float GetBuff(int id) const;             // changes nothing for whom it can't help
    float GetBuffValue(int lv) const;
    float GetCurrentBuffValue() const { return GetBuffValue(Lv()); }
    float GetNextBuffValue() const { return GetBuffValue(Lv() + 1); }
    std::string GetBuffStr() const { return BuffText(GetCurrentBuffValue()); }
    std::string GetNextBuffStr() const { return BuffText(GetNextBuffValue()); }

    Signal<> onPieceChanged, onLevelChanged, onStarChanged, onRewardTimesChanged;

    BigInteger GetUnlockCost() override { return GetCurrentLvUpCost(); }
    std::string GetSubTittle() override { return DetailDes(); }
    std::string GetTittle() override { return NameDes(); }
    std::string GetCostStr() override;
    std::string GetMachineIcon() override;
    std::string GetCostIcon() override { return PieceIcon(); }
    bool CanUnlock() override;               // the next step can be paid
    GameType GetGameType() override { return GameType::Town; }
    bool GetExtraBoolInfo() override { return false; }
    std::string GetExtraSpriteInfo() override { return ""; }
    std::string GetExtraStringInfo() override { return ""; }
    void OnClickBuild() override;            // one level
    bool OnClickBuyMoney() override { return true; }

private:
    TownBuildingInfo& Info() const;
    int FullCycles(float time) const { return int(time / Duration()); }
    int PopulationOf(int index) const;
    std::string BuffText(float value) const;
    TownModel& town_;
    const TownBuildingData& row_;
};
