#pragma once
// A place on the route of the sailing adventure, and the choices that it offers. Both are light: they read the player's record each time
// they are asked, so panels may keep copies.
#include <optional>

#include "core/RewardItem.h"
#include "data/records/SailingInfo.h"
#include "data/tables/EventRows.h"

class SailingOptionModel;

class SailingEventModel {
public:
    explicit SailingEventModel(const ActivityEventData& row) : m_data(&row) {}
    static std::vector<SailingEventModel> All();  // as they lie on the route

    int Id() const { return m_data->EventId; }
    int EventPoint() const { return m_data->EventPointAmount; }  // spent points that reach it
    int StartPoint() const;                                      // those of the place before
    float Progress() const;                                      // of the way between the two; beyond 1 it lies behind the boat
    SailingEventState CurrentState() const;
    int GetActTimes() const;  // how many turns are left
    int GetMaxActTimes() const { return m_data->RandomTimes; }
    std::vector<SailingOptionModel> GetSailingOptionModels() const;  // the drawn prize alone, while one waits
    std::optional<RewardItem> SavedReward() const;

    std::string GetEventNodeIcon() const;
    std::string GetEventIcon() const;
    ManagerModel* GetNeedManager() const;  // of whom it speaks
    std::string GetNeedManagerName() const;

private:
    friend class SailingOptionModel;
    SailingEventInfo& Info() const;
    const ActivityEventData* m_data;
};

class SailingOptionModel {
public:
    enum class OptionType { Normal, FakeGamble, RandomReward, Result };
    struct Chance {
        RewardItem reward;  // the first of its kind
        float percent;
    };
    SailingOptionModel(SailingEventModel place, int index);
    SailingOptionModel(SailingEventModel place, const RewardItem& drawn) : m_eventModel(place), m_optionType(OptionType::Result), rewardItems{drawn} {}

    OptionType Type() const { return m_optionType; }
    bool IsRandom() const { return m_optionType == OptionType::RandomReward || m_optionType == OptionType::FakeGamble; }
    ManagerModel* Manager() const;  // without whom it can't be chosen
    const std::optional<RewardItem>& Cost() const { return m_cost; }
    const std::vector<RewardItem>& Rewards() const { return rewardItems; }  // all of them, or what one is drawn from
    std::vector<Chance> GetRandomDic() const;

    bool IsManagerFinish() const;
    bool IsCostFinish() const;
    bool CanGet() const;
    bool OnOptionReward();  // false when it can't be chosen now

    std::string GetTitleStr() const;
    std::string GetCostStr() const;

private:
    BigInteger Price() const;
    void Pay() const;
    static void GetReward(const RewardItem& reward);
    SailingEventModel m_eventModel;
    OptionType m_optionType;
    int m_index = 0;
    std::optional<RewardItem> m_cost;
    std::vector<RewardItem> rewardItems;
};
