#pragma once
// The rules of net fishing and the player's record of it: which fish comes next, how long a round lasts and what it scores, all catches,
// and the upgrades that pearls buy.
#include <memory>

#include "data/records/NetFishInfo.h"
#include "engine/Context.h"
#include "events/netfish/NetFishingFishManagerModel.h"
#include "events/netfish/NetFishingIncreaseSaveModel.h"

class NetFishModel : public Tracked, public ModelTemplate<NetFishInfo> {
public:
    using RewardType = NetFishingFishOddsModel::RewardType;
    using UpgradeType = NetFishingUpgradeModel::UpgradeType;

    static NetFishModel& Inst() { return Context::Of<NetFishModel>(); }
    NetFishModel();
    void Initialize(NetFishInfo& data) override;  // call it again when another record replaces this one

    // ---- catches
    static int CountOf(const std::vector<NetFishRecordInfo>& fish, int id);
    static NetFishRecordInfo& EntryOf(std::vector<NetFishRecordInfo>& fish, int id);  // adds an entry if there is none
    void AddFishRecord(const std::vector<NetFishRecordInfo>& recordInfos);            // adds the catch of one round
    int GetFishRecord(int fishId) const;                                              // all catches of this species; SetFishUnlock() raises 0 to 1
    int GetHighestFishRecord(int fishId) const;                                       // the most that were caught in one round
    void SetFishUnlock(int fishId);                                                   // marks the species as caught
    std::vector<NetFishRecordInfo>& GetNetFishRecordInfos() const { return Data->records; }

    // Call it when the ticket is paid. If the game ends before GetScore(), the next Initialize() returns the ticket.
    void BeginRound() { Data->isRoundOpen = true; }

    // ---- the end of a round
    // Scores the catch and stores it, so call it once for each round. `fish` has one entry for each caught species.
    int GetScore(const std::vector<NetFishRecordInfo>& fish, std::vector<const NetFishingMissionModel*>& finishedMission);
    std::vector<RewardItem> GetRewardItems(int score) const { return _fishManagerModel.GetRewardList(score); }
    const std::vector<NetFishingRewardModel>& GetNetFishingRewardModels() const { return _fishManagerModel.GetNetFishingRewardModels(); }
    Signal<> OnScoreSettle;

    // ---- the next fish
    const NetFishingFishModel& GetFishModel() { return _fishManagerModel.GetRandomFish(GetRewardType()); }
    const NetFishingFishOddsModel::Weights& GetNetFishingProbability();
    void RefreshCurrentRareFish() { _fishManagerModel.RefreshCurrentRareFish(); }
    const std::vector<const NetFishingFishModel*>& GetCurrentRareFish() const { return _fishManagerModel.GetCurrentRareFish(); }

    // ---- upgrades
    float GetGameTime(float& rewardsTime) const { return _fishManagerModel.GetGameTime(GetTimeLevel(), rewardsTime); }
    float GetFishGenerateSpeed() const { return _fishManagerModel.GetFishGenerateSpeed(GetFishGenerateLv()); }
    int GetPoolLevel() const { return _fishManagerModel.GetPoolLevel(GetFishGenerateLv()); }
    float GetFishingSpeed() const { return _fishManagerModel.GetFishingSpeed(GetFishSpeedLv()); }
    float GetPearlValue() const { return _fishManagerModel.GetPearlValue(GetPearlValueLv()); }
    int GetTimeLevel() const { return Data->timeLevel; }
    int GetFishGenerateLv() const { return Data->fishGenerateLv; }
    int GetFishSpeedLv() const { return Data->fishingSpeedLv; }
    int GetPearlValueLv() const { return Data->pearlValueLv; }
    // These setters only change the record and don't trigger OnLevelUp. When the player buys an upgrade, call SetLv() of its model in
    // GetIncreaseSaveModels() instead.
    void UpgradeGameTimeLv(int lv) { Data->timeLevel = lv; }
    void UpgradeFishGenerateSpeedLv(int lv) { Data->fishGenerateLv = lv; }
    void UpgradeFishingSpeedLv(int lv) { Data->fishingSpeedLv = lv; }
    void UpgradePearlValueLv(int lv) { Data->pearlValueLv = lv; }
    const std::vector<std::unique_ptr<NetFishingIncreaseSaveModel>>& GetIncreaseSaveModels() const { return _increaseSaveModel; }
    Signal<>& GetFishingUpgradeEvent(UpgradeType upgradeType) { return _increaseSaveModel.at(size_t(upgradeType))->OnLevelUp; }

    // ---- balances: PlayerModel's setters also save and notify
    int Pearl() const { return Data->pearl; }
    int Ticket() const { return Data->ticket; }
    void SetPearl(int value) { Data->pearl = value; }
    void SetTicket(int value) { Data->ticket = value; }
    int PearlsOf(int minutes);  // pearls that net fishing earns in this time without the player
    int PearlsForVideo() const;

    // ---- the fish book
    int GetNetFishCollectionReward(int fishId) const { return _fishManagerModel.GetNetFishCollectionReward(fishId); }
    bool IsGetFishCollectReward(int fishId) const;
    void SetFishCollectReward(int fishId);
    const std::string& GetNetFishName(int fishId) const { return _fishManagerModel.GetNetFishName(fishId); }
    std::string GetLocalizationNetFishName(int fishId) const;

    // ---- the oyster, which gives pearls once a day
    bool CanGetPearlOyster() const;
    void SetLastPearlOysterTime();

    int LuckBubbleShowTimes() const { return Data->luckBubbleShowTimes; }
    void SetLuckBubbleShowTimes(int times) { Data->luckBubbleShowTimes = times; }

private:
    RewardType GetRewardType();
    NetFishingFishManagerModel _fishManagerModel;
    std::vector<NetFishingMissionModel> _missions, _specialMission;
    std::vector<std::unique_ptr<NetFishingIncreaseSaveModel>> _increaseSaveModel;  // in the order of UpgradeType
};

inline NetFishModel& NetFishing() { return NetFishModel::Inst(); }
