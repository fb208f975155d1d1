#pragma once
// A wharf and its ship: levels for speed and load with their prices, and the ship's looks. The wharves of the Christmas village derive from
// this class, because they have their own rows, coins and managers.
#include "data/records/ChapterInfo.h"
#include "data/tables/HarbourRows.h"
#include "engine/scene/Ref.h"
#include "models/BuildPanels.h"
#include "models/LevelTable.h"

// A wharf's index, which is its id - 1.
enum class WharfIndex : int {};

class WharfModel : public Tracked, public IMachineBuildPanel, public IShipDetailPanelModel {
public:
    explicit WharfModel(WharfInfo& info);

    int GetWharfId() const { return data->Id; }
    WharfIndex GetWharfIndex() const { return WharfIndex(data->Id - 1); }
    bool IsUnlock() const { return info.IsUnlock; }
    void SetUnlock(bool value) { info.IsUnlock = value; }
    int GetCurrentShipLv() const { return info.ShipSpeedLv; }
    int GetCurrentShipAmountLv() const { return info.ShipAmountLv; }
    void SetCurrentShipLv(int value);
    void SetCurrentShipAmountLv(int value);
    BigInteger GetShipCurrentLvUpCost() const;
    BigInteger GetShipCurrentAmountLvUpCost() const;
    float GetShipPos() const { return info.pos; }
    void SetShipPos(float value) { info.pos = value; }
    float GetCurrentShipSpeed();
    float GetShipSpeed();  // the manager's factor on the speed, at least 1
    // Seconds between two fish from the hopper after a trip with `value` fish.
    float GetCurrentFishSpeed(int value) const;
    int GetFishAmount() const;  // fish for each trip, without the manager's extra fish
    int GetCurrentShipAppearanceLv() const { return LevelTable::CountReached(GetShipChangeLv(), info.ShipAmountLv); }
    virtual SeafoodType GetGenerateSeafoodType() const { return SeafoodType(data->Type - 1); }
    int GetUnlockNeedMachine() const { return data->UnlockMachineCondition; }
    int GetNeedRoomId() const { return data->Roomid; }
    int GetNeedFactoryLv() const { return data->NeedFactoryLv; }
    std::vector<EmptyCaseInfo>& GetMainEmptyCasesInfos() { return info.MainEmptyCases; }
    void SetMainEmptyCasesInfo(std::vector<EmptyCaseInfo> cases) { info.MainEmptyCases = std::move(cases); }
    BigInteger GetBaseLvUpCost() const;
    BigInteger GetBaseAmountLvUpCost() const;
    float GetSpeedPriceValue() const { return data->SpeedPriceValue; }
    float GetAmountPriceValue() const { return data->AmountPriceValue; }
    const std::vector<std::string>& GetAmoutPriceAll() const { return data->AmountPriceAll; }
    const std::vector<float>& GetBoatSpeedValues() const { return data->BoatSpeed; }
    virtual LevelTable::Levels GetShipChangeLv() const { return data->ChangeLv; }
    const std::vector<float>& GetFishSpeed() const { return data->FishSpeed; }
    const std::vector<float>& GetFishWaitTime() const { return data->FishWaitTime; }

    // ---- the build panel
    BigInteger GetUnlockCost() override;
    std::string GetSubTittle() override;
    std::string GetTittle() override;
    std::string GetCostStr() override { return ""; }
    std::string GetMachineIcon() override { return GetIconSprite(); }
    std::string GetCostIcon() override { return ""; }
    bool CanUnlock() override { return EnoughCost(GetUnlockCost()); }
    GameType GetGameType() override { return GameType::Normal; }
    bool GetExtraBoolInfo() override { return false; }
    std::string GetExtraSpriteInfo() override { return ""; }
    std::string GetExtraStringInfo() override { return ""; }
    void OnClickBuild() override;
    bool OnClickBuyMoney() override { return false; }

    // ---- the ship panel
    bool IsUnlocked() override { return info.IsUnlock; }
    ManagerModel* GetManager() override;
    std::string GetDesc() override { return std::to_string(GetFishAmount()); }
    std::string GetGenerateTimes() override;
    std::string GetIconSprite() override;
    virtual std::string GetShipPicture() const;  // sprite of the ship's current look
    std::string GetMoneySprite() override { return ""; }
    bool EnoughCost(const BigInteger& cost) override;
    std::string GetAmountItemDesc() override;
    int GetAmountLv() override { return info.ShipAmountLv; }
    int GetCurrentShipAppearanceJumpLv() override { return LevelTable::GetCurrentJumpLv(data->ChangeLv, info.ShipAmountLv); }
    int GetNextShipAppearanceJumpLv() override;
    BigInteger GetAmountLvUpCost() override { return GetShipCurrentAmountLvUpCost(); }
    void OnAmountUpgrade(const BigInteger& cost) override;
    bool NeedJumpBeforeStop() override { return true; }
    std::string GetSpeedItemDesc() override;
    int GetSpeedLv() override { return info.ShipSpeedLv; }
    BigInteger GetSpeedLvUpCost() override { return GetShipCurrentLvUpCost(); }
    void OnSpeedUpgrade(const BigInteger& cost) override;
    void Register(ICameraTargetFinder<IShipDetailPanelModel>* finder) override { _targetFinder = finder; }
    void Unregister() override { _targetFinder = nullptr; }
    ICameraTargetFinder<IShipDetailPanelModel>* GetCameraTargetFinder() override { return _targetFinder.Get(); }

protected:
    WharfModel(WharfInfo& info, const WharfData* row);
    virtual ManagerModel* FindManager();
    virtual void OnLoadUpgraded();  // reports an upgrade of the load to the missions
    WharfInfo& info;
    const WharfData* data;

private:
    void Announce(const std::string& ship, int level);
    bool askedManager_ = false;
    Ref<ManagerModel> _manager;
    Ref<ICameraTargetFinder<IShipDetailPanelModel>> _targetFinder;
};
