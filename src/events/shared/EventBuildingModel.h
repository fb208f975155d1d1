#pragma once
// A building of an event world, whose guests pay when they come in: a hall of the aquarium, a ride of the theme park. It rises level by level;
// at the levels of its row where it evolves, a visit is suddenly worth more. A world derives from it and says what else it takes.
#include <memory>

#include "core/Kinds.h"
#include "engine/time/Callback.h"
#include "models/BuildPanels.h"
#include "models/LevelTable.h"

class EventBuildingModel : public Tracked, public IMachineBuildPanel {
public:
    int Id() const { return rules_.id; }
    const std::string& BuildingName() const { return rules_.name; }  // of its objects in the scene
    int Lv() const { return Level(); }
    int MaxLv() const { return rules_.maxLv; }
    bool IsMaxLv() const { return Lv() >= MaxLv(); }
    bool IsUnlock() const { return Lv() > 0; }
    std::span<const int> GetEvolveLv() const { return rules_.evolveLv; }       // where it leaps
    std::span<const float> GetIncomeBuff() const { return rules_.incomeBuff; }  // and how often it pays its first income from then on
    bool IsEvolveLv() const { return LevelTable::Holds(GetEvolveLv(), Lv()); }
    bool IsNextEvolve() const { return LevelTable::Holds(GetEvolveLv(), Lv() + 1); }
    virtual void UnlockBuilding() { if (!IsUnlock()) SetLv(1); }  // without its price
    void SetLv(int lv);
    Signal<> onBuildingUnlocked;
    Signal<int> onBuildingLvChanged;  // the new level, also of its opening

    // What a visit is worth. Its manager and the world's double income are reckoned in.
    BigInteger GetCurrentIncome() const { return GetIncome(Lv()); }
    BigInteger GetNextIncome() const { return GetIncome(Lv() + 1); }
    BigInteger GetIncome(int lv) const;  // at that level, with the leaps of today
    ManagerModel* Manager() const;

    // The next level, and in what it is paid.
    virtual ePropId CostKind() const;
    virtual BigInteger GetCurrentLvUpCost() const { return GetLvUpCost(Lv()); }

    // The way from one leap to the next.
    int GetCurIncomeJumpLv() const;
    int GetNextIncomeJumpLv() const { return LevelTable::GetNextJumpLv(GetEvolveLv(), Lv(), MaxLv()); }
    float GetCurrentIncomeJumpValue() const { return GetCurrentJumpValue(Lv()); }
    float GetNextIncomeJumpValue() const { return GetCurrentJumpValue(GetNextIncomeJumpLv()); }

    // ---- while it is a plan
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
    EventBuildingModel(GameType world, eManagerType manager, Rules rules) : world_(world), post_(manager), rules_(std::move(rules)) {}
    virtual int& Level() const = 0;                      // in its record
    virtual float IncomeFactor() const { return 1; }     // what this world adds
    virtual void Announce(int /*before*/) {}             // its level has changed; before the signals
    virtual void PayUnlock();

private:
    static BigInteger Amount(const std::string& text);
    BigInteger GetLvUpCost(int lv) const;
    float GetCurrentJumpValue(int lv) const { return LevelTable::GetCurrentJumpValue(GetEvolveLv(), GetIncomeBuff(), lv, 1); }
    GameType world_;
    eManagerType post_;
    Rules rules_;
    mutable Ref<ManagerModel> manager_;
};
