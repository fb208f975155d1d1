#pragma once
// A mission of an event world: open a building, raise it, earn, throw dice, raise the managers. It stands in one of three lines; the first of
// each that isn't claimed shows below the world's strip. What the world itself knows, such as a building's level, is asked for each
// time, until the event's days are over; what must be counted is stored. A world derives from it, and hands its list to EventMissionSystem.
#include "core/Kinds.h"
#include "core/RewardItem.h"
#include "framework/AppStatic.h"
#include "missions/events/EventMissionSystem.h"

struct SailingMissionInfo;

enum class MissionUpdateType { None, LINE_1, LINE_2, LINE_3 };
enum class MissionTargetType { None, UnlockBuilding, UpgradeBuilding, GetMoney, UseDice, ManagerLevel };

class EventMission : public IEventMission<MissionUpdateType, MissionTargetType> {
public:
    struct World {
        GameType type;
        const char* name;                                         // "LegoLand": its texts begin with it, and its claims are counted so
        const char *buildingName, *buildingPicture;               // the building's number follows
        const char *moneyPicture, *dicePicture;
        bool countsOn = false;  // also beyond the target
    };
    int GetId() const override { return rules_.id; }
    MissionUpdateType GetMissionUpdateType() const override { return rules_.line; }
    MissionTargetType GetMissionTargetType() const override { return rules_.goal; }
    int LineId() const { return rules_.lineId; }  // its place in the line
    int BuildingId() const { return rules_.building; }
    std::string GetBuildingName() const;
    void SetPrevModel(EventMission* before) { before_ = before; }  // in the list

    const BigInteger& TargetValue() const { return rules_.target; }
    BigInteger CurrentValue() const;
    MissionState GetMissionState() const;
    bool CanGetReward() const { return GetMissionState() == MissionState::Ready; }
    bool IsFinish() const { return GetMissionState() == MissionState::Finish; }
    bool IsMissed() const { return IsPast() && GetMissionState() == MissionState::NotReady; }
    void CheckProgress();                                             // it is seen: if it is ready, that is no news any more
    void UpdateMission(const BigInteger& value) override;             // so much more was done
    void UpdateMission(const BigInteger& value, int building) override;
    Signal<> OnUpdateProgress;
    void OnFinishMission();                                           // marks it and pays

    float GetProgress() const;
    std::string GetProgressStr() const;
    std::string GetTaskDescribe() const;
    std::string GetTaskTargetIconPath() const;
    PropInfo Reward() const;
    int GetRewardPropId() const;
    std::string GetRewardStr() const;

    // Where a mission is done that isn't ready yet.
    virtual bool CanJumpMission() const { return false; }
    virtual void JumpMission() {}

    // The first of each line that isn't claimed. When the days are over, one that was missed holds nobody up.
    template <class Missions>
    static std::vector<EventMission*> Top(const Missions& all) {
        std::vector<EventMission*> top;
        for (MissionUpdateType line : {MissionUpdateType::LINE_1, MissionUpdateType::LINE_2, MissionUpdateType::LINE_3})
            for (const auto& mission : all)
                if (mission->GetMissionUpdateType() == line && !mission->IsFinish() && !mission->IsMissed()) {
                    top.push_back(mission.get());
                    break;
                }
        return top;
    }
    static bool CanClaim(const std::vector<EventMission*>& missions) { return std::ranges::any_of(missions, &EventMission::CanGetReward); }
    static std::vector<PropInfo> ClaimAll(const std::vector<EventMission*>& missions);

protected:
    struct Rules {
        int id;
        MissionUpdateType line;
        int lineId;
        MissionTargetType goal;
        int building;
        BigInteger target;
        RewardItem reward;
        template <class Row>
        static Rules Of(const Row& row, int building) {
            return Make(row.Id, row.MissionLine, row.Type, building, row.Value, row.Rewards);
        }
        static Rules Make(int id, const std::string& line, int goal, int building, const std::string& target, const std::string& reward);
    };
    EventMission(const World& world, Rules rules) : world_(world), rules_(std::move(rules)) {}
    virtual SailingMissionInfo& Record() const = 0;   // asked for anew each time, since a cloud save replaces it
    virtual int BuildingLevel(int building) const = 0;
    virtual bool IsPast() const = 0;                   // the event's days: its missions rest
    virtual bool Waits() const { return true; }        // it counts only after the one before it in its line was claimed

private:
    BigInteger Reached() const;   // today
    void CheckCurrentProgress();  // stores it, for when the days are over
    void Notify();
    World world_;
    Rules rules_;
    Ref<EventMission> before_;
    bool canSendEvent = true;  // it wasn't ready yet
};
