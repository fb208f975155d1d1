#pragma once
// A place on the route of the sailing adventure: whether the boat has reached it, how many turns are left there, and the choices that it
// offers. It looks its record up each time, since a cloud save puts another one in its place; UpdateState is for after such changes.
#include <optional>

#include "core/RewardItem.h"
#include "data/records/SailingInfo.h"
#include "data/tables/EventRows.h"

class SailingOptionModel;

class SailingEventModel : public Tracked {
public:
    using Options = std::vector<std::shared_ptr<SailingOptionModel>>;
    explicit SailingEventModel(const ActivityEventData& row);

    int Id() const { return m_data->EventId; }
    int EventPoint() const { return m_data->EventPointAmount; }  // spent points that reach it
    int StartPoint() const;                                      // those of the place before
    float Progress() const;                                      // of the way between the two; beyond 1 it lies behind the boat
    SailingEventState CurrentState() const { return m_state; }
    void UpdateState();
    int GetActTimes() const;  // how many turns are left
    bool IsTaken(const SailingOptionModel& choice) const;  // a plain one, in his last turn of that kind
    bool IsPlainTaken() const;  // a turn went to a plain one
    int GetMaxActTimes() const { return m_data->RandomTimes; }

    Options GetSailingOptionModels();  // the drawn prize alone, while one waits
    std::optional<RewardItem> SavedReward() const;
    void OnClickOptionItem(const SailingOptionModel& sailingOption);  // it was chosen: draws its prize, or counts the turn

    int GetIconIndex() const { return m_data->EventIcon; }
    std::string GetEventNodeIcon() const;
    std::string GetEventIcon() const;
    ManagerModel* GetNeedManager() const;  // of whom it speaks
    std::string GetNeedManagerName() const;

private:
    SailingEventInfo& Info() const;
    const ActivityEventData* m_data;
    SailingEventState m_state = SailingEventState::None;
    Options m_noramalOptions;
};
