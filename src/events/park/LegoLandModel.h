#pragma once
// The theme park's event: its days, rides, missions and tokens, and the sea monsters that the cannon shoots at. All of them refer to the
// player's record. Call UpdateInfo() whenever the record is replaced.
#include <memory>
#include <vector>

#include "core/Kinds.h"
#include "events/park/LegoLandMachineModel.h"
#include "events/park/LegoLandMissionModel.h"
#include "events/park/LegoLandTokens.h"
#include "events/park/LegoMonopolyTypes.h"
#include "missions/events/EventWindow.h"

struct LegoLandInfo;

struct LegoMonsterData {
    int MonsterId, Health, MonsterRewardDiamonds;  // Health: hits that it can take; MonsterRewardDiamonds: gems that it guards
    static LegoMonsterData GetNew(int monsterId, int health, int monsterRewardDiamonds) { return {monsterId, health, monsterRewardDiamonds}; }
};

class LegoLandModel : public BaseEventsModel, public LegoLandTokens {
public:
    static LegoLandModel& Inst();
    void UpdateInfo(LegoLandInfo& legoLandInfo);
    LegoLandInfo& Info() const { return *info_; }
    Signal<> onInfoUpdate;  // the record was replaced or reset

    // ---- balances; the setters go through PlayerModel
    BigInteger CurrentMoney() const;
    BigInteger TotalCumulativeMoney() const;  // all coins received in this event; spending doesn't lower it
    void SetMoney(const BigInteger& value);
    int LegoBlock() const;
    void SetLegoBlock(int value);
    int LegoBattery() const;
    void SetLegoBattery(int value);
    int NumberOfThrows() const;
    void SetNumberOfThrows(int value);
    Signal<const BigInteger&, const BigInteger&> onMoneyChanged;  // [balance before, balance now]
    Signal<const BigInteger&> onMoneyAdd;                         // [all coins received in this event]
    Signal<> onBlockChanged;
    Signal<int> onThrowTimesChanged;
    void BalanceChanged(ePropId kind, const BigInteger& before);  // PlayerModel calls it after each change

    // ---- board
    static constexpr int PlayResult[] = {6, 12, 10, 10, 3, 9, 11, 4, 9, 10, 11};      // totals of an event's first rolls
    static constexpr LegoMonopolyCards CardResult[] = {LegoMonopolyCards::Advance5};  // an event's first cards
    int DicePlayTimes() const;
    void SetDicePlayTimes(int times);
    int CardPlayTimes() const;
    void SetCardPlayTimes(int times);
    int CurrentPlayerIndex() const;
    void SetCurrentPlayerIndex(int index);
    int RewardMagnification() const;  // factor of the next square's reward
    void SetNextRewardsMagnification(int magnification);
    int DiceMagnification() const;  // pairs of dice in the next roll: 1 or 2
    void SetNextDiceMagnification(int magnification);
    int GetRemainedArtilleryBullet() const;
    void SetRemainArtilleryBullet(int remained);

    // ---- monsters
    std::vector<LegoMonsterData> monsters;  // after the last monster, the first one follows
    void InitializeMonsterData();
    const LegoMonsterData& CurrentBoss() const;
    int CurrentBossHealth() const;
    bool HitCurrentBossOnce();
    bool CheckCurrentMonsterHealth();  // if the monster is beaten, pays its gems, moves on to the next one and returns true
    Signal<int> onCurrentBossChanged;

    // ---- rides and missions
    const std::vector<std::unique_ptr<LegoLandMachineModel>>& GetAllMachineModels() const { return machines; }
    const auto& GetAllLegoLandMachineModel() const { return machines; }  // the same as GetAllMachineModels()
    LegoLandMachineModel* GetMachineModel(int id) const;
    BigInteger GetAllIncome() const;  // what one visitor of each ride pays, added up
    static const LegoLandMissions::Missions& GetAllMissionModels() { return LegoLandMissions::Inst().GetAllMissions(); }

    // ---- states of screen and chests
    bool HasOpenChest() const;
    void SetOpenChest(bool isOpened);
    bool HideTopBattlePass() const;
    void SetHideTopBattlePass(bool hides);

    // ---- days
    int GetPriority() override;
    void OpenEvent() override;
    GameType GetGameType() const override { return GameType::LegoLand; }
    void Initial() override;
    void ResetForNextEvent() override;

protected:
    std::string& StoredEnd() override;
    TutorialFlag EntranceTutorial() const override;

private:
    void MakeModels();
    void OnMoneyChanged(const BigInteger& before, const BigInteger& now);
    LegoLandInfo* info_ = nullptr;
    std::vector<std::unique_ptr<LegoLandMachineModel>> machines;
};
