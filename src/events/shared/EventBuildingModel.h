#pragma once
// A building of an event world, where visitors pay when they enter: a tank of the aquarium, or a ride of the theme park. It is upgraded
// level by level. At the levels of GetEvolveLv(), the income per visit jumps. A world derives from it and adds its own rules.
#include <memory>

#include "core/Kinds.h"
#include "engine/time/Callback.h"
#include "models/BuildPanels.h"
#include "models/LevelTable.h"

class EventBuildingModel : public Tracked, public IMachineBuildPanel {
public:
    int Id() const { return rules_.id; }
    const std::string& BuildingName() const { return rules_.name; }  // name of its objects in the scene
    int Lv() const { return Level(); }
    int MaxLv() const { return rules_.maxLv; }
    bool IsMaxLv() const { return Lv() >= MaxLv(); }
    bool IsUnlock() const { return Lv() > 0; }
    std::span<const int> GetEvolveLv() const { return rules_.evolveLv; }        // levels at which the income jumps
    // Factors of the basic income. Each applies from its level in GetEvolveLv() until the next jump.
    std::span<const float> GetIncomeBuff() const { return rules_.incomeBuff; }
    bool IsEvolveLv() const { return LevelTable::Holds(GetEvolveLv(), Lv()); }
    bool IsNextEvolve() const { return LevelTable::Holds(GetEvolveLv(), Lv() + 1); }
    virtual void UnlockBuilding() { if (!IsUnlock()) SetLv(1); }  // opens it without payment
    void SetLv(int lv);
    Signal<> onBuildingUnlocked;
    Signal<int> onBuildingLvChanged;  // [new level]; also triggered when the building opens

    // Income per visit, with all bonuses.
    BigInteger GetCurrentIncome() const { return GetIncome(Lv()); }
    BigInteger GetNextIncome() const { return GetIncome(Lv() + 1); }
    BigInteger GetIncome(int lv) const;  // 0 while the building is locked
    ManagerModel* Manager() const;

    // Currency and price of the next level.
    virtual ePropId CostKind() const;
    virtual BigInteger GetCurrentLvUpCost() const { return GetLvUpCost(Lv()); }
    virtual bool CanBuyLevel() const;  // false at the highest level, or if the player can't pay
    bool BuyLevel();                   // pays for the next level; returns false if CanBuyLevel() does

    // Levels and factors of the last and the next jump. When all jumps are reached, the levels are 0 and MaxLv().
    int GetCurIncomeJumpLv() const;
    int GetNextIncomeJumpLv() const { return LevelTable::GetNextJumpLv(GetEvolveLv(), Lv(), MaxLv()); }
    float GetCurrentIncomeJumpValue() const { return GetCurrentJumpValue(Lv()); }
    float GetNextIncomeJumpValue() const { return GetCurrentJumpValue(GetNextIncomeJumpLv()); }

    // ---- locked building
    BigInteger GetUnlockCost() override { return rules_.unlockCost; }
    std::string GetSubTittle() override { return ""; }
    std::string GetCostStr() override { return ""; }
    std::string GetCostIcon() override;
    bool CanUnlock() override;
    GameType GetGameType() override { return world_; }
    void OnClickBuild() override;

protected:
    struct Rules {
        int id, maxLv;
        std::string name;
        std::span<const int> evolveLv;
        std::span<const float> incomeBuff;
        BigInteger unlockCost, income, upgradeCost;
        float incomeValue, upgradeCostValue;
        template <class Row>
        static Rules Of(const Row& row) {
            return {row.Id,     row.MaxLv,   row.Name,       row.EvolveLv,         row.IncomeBuff, Amount(row.UnlockCost), Amount(row.Income), Amount(row.UpgradeCost),
                    row.IncomeValue, row.UpgradeCostValue};
        }
    };
    EventBuildingModel(GameType world, eManagerType manager, Rules rules) : world_(world), managerType_(manager), rules_(std::move(rules)) {}
    virtual int& Level() const = 0;                   // the level in its record
    virtual float IncomeFactor() const { return 1; }  // additional factor of the income, from the derived class
    virtual void Announce(int /*before*/) {}          // called after a change of the level, before the signals
    virtual void PayUnlock();

private:
    static BigInteger Amount(const std::string& text);
    BigInteger GetLvUpCost(int lv) const;
    float GetCurrentJumpValue(int lv) const { return LevelTable::GetCurrentJumpValue(GetEvolveLv(), GetIncomeBuff(), lv, 1); }
    GameType world_;
    eManagerType managerType_;
    Rules rules_;
    mutable Ref<ManagerModel> manager_;
};
