#pragma once
// The sailing adventure as an event of five days: it opens and ends it, counts what the player does in the harbour towards its missions,
// pays what his managers earn each minute, and moves the boat. The panels ask it; the rules of ship and points stand in SailingAdventureModel.
#include "core/TimeCounter.h"
#include "events/sailing/SailingAdventureModel.h"
#include "events/sailing/SailingEventModel.h"
#include "events/sailing/SailingMissionModel.h"
#include "missions/events/EventWindow.h"

class SailingAdventureSystem : public BaseEventsModel {
public:
    using Missions = EventMissionSystem<SailingMissionModel, SailingMissionModel::MissionUpdateType, SailingMissionModel::MissionTargetType>;
    static SailingAdventureSystem& Inst();
    SailingAdventureModel model;

    // ---- its days
    int GetPriority() override;
    int EventRewardDays() const override { return 3; }
    int EventLastTime() const { return EventDurationDays(); }
    void Initial() override;
    bool IsOpened() { return GetEventSystemState() == EventSystemState::Opened; }
    bool CanEnterEvent() override;  // also in the days when only its prizes are left
    bool CanEnterOtherAdventure();  // its last prizes were fetched five days ago or more
    void ResetEvent();     // begins anew at once
    static void ShowSample();  // opens it for tools that look at its panels

    // ---- the boat
    int CurrentTargetEvent() const;  // the number of the place that it heads for; one more than there are when it has passed them all
    bool IsAdventureFinish() const;
    bool AdventureCanGoAhead();
    bool AdventureGoAheadConsume();  // one step; false when none was taken
    bool IsAllEventFinish() const;
    bool IsHaveEventReady() const;
    std::optional<SailingEventModel> GetSailingEventModel(int id) const;  // none when the route has no such place

    // ---- missions
    std::vector<SailingMissionModel*> GetAllSailingMissionModels();  // sorted for the player; none but while it is open
    SailingMissionModel* GetSailingMissionModel(int id);
    bool HaveGetRewardMission();
    void Count(SailingMissionModel::MissionTargetType target, const BigInteger& value);

    TimeCounter PerMinRewardCounter{60, 0};

protected:
    std::string& StoredEnd() override { return SailingAdventureModel::Info().eventEndTime; }
    bool TutorialInfo::*EntranceLesson() const override;
    int EventDurationDays() const override { return 5; }
    void OnOpen() override;

private:
    void Update();
    void CheckDay();
    void PerMinReward();
    Missions& MissionSystem();
    TimeCounter nextLook_{1, 0};
    EventSystemState shown_ = EventSystemState::None;
};
