#pragma once
// A choice at a place of the sailing adventure: what it costs, whom it needs and what it brings. A choice with an unknown prize draws one,
// which then waits as the place's only choice until it is claimed.
#include <optional>

#include "core/RewardItem.h"
#include "engine/numbers/BigInteger.h"

class SailingEventModel;

class SailingOptionModel {
public:
    enum class OptionType { Normal, FakeGamble, RandomReward, Result };
    struct Chance {
        RewardItem reward;  // the first of its kind; of cards, the first of their rarity
        float percent;
    };
    SailingOptionModel(SailingEventModel& eventModel, int id);
    SailingOptionModel(const RewardItem& reward, SailingEventModel& eventModel);  // the drawn prize

    // ---- as the tables write it
    void SetOptionType(OptionType type);  // a drawn prize stays one
    void SetOptionType(int type) { SetOptionType(OptionType(type)); }
    void SetCurrentManager(int id) { m_manager = id; }  // -1: it needs nobody
    void SetCurrentManager(const ManagerModel* manager);
    void AddCost(const std::string& cost);
    void AddReward(const std::string& reward);  // several are joined by "/"
    void AddReward(const std::vector<std::string>& rewards);

    OptionType Type() const { return m_optionType; }
    bool IsRandom() const { return m_optionType == OptionType::RandomReward || m_optionType == OptionType::FakeGamble; }
    std::string GetId() const;
    ManagerModel* Manager() const;  // without whom it can't be chosen

    // ---- choosing it
    bool BringsShip() const;     // a larger one, for the rest of the way
    bool IsHighlighted() const;  // the ship's choice, or else the first
    bool HasCost() const { return m_cost.has_value(); }
    bool IsManagerFinish() const;
    bool IsCostFinish() const;
    bool CanGet() const;
    bool OnOptionReward();  // false when it can't be chosen now
    static void GetReward(const RewardItem& reward);  // pays it

    // ---- what it brings
    const std::vector<RewardItem>& GetAllReward() const;    // of a plain choice
    const std::vector<RewardItem>& GetMultiReward() const;  // and of the drawn prize: what the player knows before
    const RewardItem* GetNormalReward() const;              // the first of all
    const RewardItem* GetRandomReward() const;              // draws
    std::vector<Chance> GetRandomDic() const;               // how likely each draw is
    std::vector<float> GetGambleDic() const;                // of a gamble: the win, and nothing

    // ---- what the player reads
    std::string GetTitleStr() const;
    std::string GetCostStr() const;
    ePropId GetPropId() const;  // what it costs

private:
    BigInteger Price() const;
    void Pay() const;
    Ref<SailingEventModel> m_eventModel;
    std::string m_id;
    OptionType m_optionType = OptionType::Normal;
    int m_manager = -1;
    std::optional<RewardItem> m_cost;
    std::vector<RewardItem> rewardItems;
};
