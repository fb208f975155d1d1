#pragma once
// The theme park's event: its window of days, its rides, missions and figures, and the sea monsters that the cannon drives off. All of it
// stands over the player's record, which may be replaced at any time: UpdateInfo takes it up.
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
    int MonsterId, Health, MonsterRewardDiamonds;  // the hits that it bears, and the gems that it guards
    static LegoMonsterData GetNew(int monsterId, int health, int monsterRewardDiamonds) { return {monsterId, health, monsterRewardDiamonds}; }
};

class LegoLandModel : public BaseEventsModel, public LegoLandTokens {
public:
    static LegoLandModel& Inst();
    void UpdateInfo(LegoLandInfo& legoLandInfo);
    LegoLandInfo& Info() const { return *info_; }
    Signal<> onInfoUpdate;  // there is another record

    // ---- what he has. Setting it does all that PlayerModel does for it
    BigInteger CurrentMoney() const;
    BigInteger TotalCumulativeMoney() const;  // all that he earned; spending doesn't lower it
    void SetMoney(const BigInteger& value);
    int LegoBlock() const;
    void SetLegoBlock(int value);
    int LegoBattery() const;
    void SetLegoBattery(int value);
    int NumberOfThrows() const;
    void SetNumberOfThrows(int value);
    Signal<const BigInteger&, const BigInteger&> onMoneyChanged;  // before and now
    Signal<const BigInteger&> onMoneyAdd;                         // all that he earned
    Signal<> onBlockChanged;
    Signal<int> onThrowTimesChanged;
    void BalanceChanged(ePropId kind, const BigInteger& before);  // PlayerModel tells of each change

    // ---- the board
    static constexpr int PlayResult[] = {6, 12, 10, 10, 3, 9, 11, 4, 9, 10, 11};               // the first throws of an event
    static constexpr LegoMonopolyCards CardResult[] = {LegoMonopolyCards::Advance5};          // and its first card
    int DicePlayTimes() const;
    void SetDicePlayTimes(int times);
    int CardPlayTimes() const;
    void SetCardPlayTimes(int times);
    int CurrentPlayerIndex() const;
    void SetCurrentPlayerIndex(int index);
    int RewardMagnification() const;  // of the next landing
    void SetNextRewardsMagnification(int magnification);
    int DiceMagnification() const;  // of the next throw
    void SetNextDiceMagnification(int magnification);
    int GetRemainedArtilleryBullet() const;
    void SetRemainArtilleryBullet(int remained);

    // ---- monsters
    std::vector<LegoMonsterData> monsters;  // one comes after the other, round and round
    void InitializeMonsterData();
    const LegoMonsterData& CurrentBoss() const;
    int CurrentBossHealth() const;
    bool HitCurrentBossOnce();
    bool CheckCurrentMonsterHealth();  // one that is beaten pays, and the next one comes
    Signal<int> onCurrentBossChanged;

    // ---- rides and missions
    const std::vector<std::unique_ptr<LegoLandMachineModel>>& GetAllMachineModels() const { return machines; }
    const auto& GetAllLegoLandMachineModel() const { return machines; }  // the same
    LegoLandMachineModel* GetMachineModel(int id) const;
    BigInteger GetAllIncome() const;  // what a guest of each ride pays
    static const LegoLandMissions::Missions& GetAllMissionModels() { return LegoLandMissions::Inst().GetAllMissions(); }

    // ---- what the screen and the chests remember
    bool HasOpenChest() const;
    void SetOpenChest(bool isOpened);
    bool HideTopBattlePass() const;
    void SetHideTopBattlePass(bool hides);

    // ---- its days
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
