#pragma once
// A mission of an event world: open a building, upgrade it, earn coins, roll the dice, or level up managers. Missions form three lines; the
// first unclaimed one of each is shown below the world's strip. What the world itself knows, such as a building's level, is computed on each
// call until the event has ended; all other progress is counted and saved. A world derives from it, and passes its list to EventMissionSystem.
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
        const char* name;                            // such as "LegoLand": first part of its text keys, and part of its analytics events
        const char *buildingName, *buildingPicture;  // the building's id is appended
        const char *moneyPicture, *dicePicture;
        bool canExceedTarget = false;
    };
    int GetId() const override { return rules_.id; }
    MissionUpdateType GetMissionUpdateType() const override { return rules_.line; }
    MissionTargetType GetMissionTargetType() const override { return rules_.goal; }
    int LineId() const { return rules_.lineId; }  // position in its line, from 1
    int BuildingId() const { return rules_.building; }
    std::string GetBuildingName() const;
    void SetPrevModel(EventMission* before) { before_ = before; }  // the previous mission in the list

    const BigInteger& TargetValue() const { return rules_.target; }
    BigInteger CurrentValue() const;
    MissionState GetMissionState() const;
    bool CanGetReward() const { return GetMissionState() == MissionState::Ready; }
    bool IsFinish() const { return GetMissionState() == MissionState::Finish; }
    bool IsMissed() const { return IsPast() && GetMissionState() == MissionState::NotReady; }
    // Call it when the player sees the mission. A mission that is ready by then isn't announced later.
    void CheckProgress();
    void UpdateMission(const BigInteger& value) override;  // `value`: additional coins or rolls; missions with other goals ignore it
    void UpdateMission(const BigInteger& value, int building) override;
    Signal<> OnUpdateProgress;
    void OnFinishMission();  // marks the mission as claimed and pays its reward

    float GetProgress() const;
    std::string GetProgressStr() const;
    std::string GetTaskDescribe() const;
    std::string GetTaskTargetIconPath() const;
    PropInfo Reward() const;
    int GetRewardPropId() const;
    std::string GetRewardStr() const;

    // JumpMission() leads to the place where the mission can be done. Some missions have no such place.
    virtual bool CanJumpMission() const { return false; }
    virtual void JumpMission() {}

    // The first unclaimed mission of each line. After the last day, missed missions are skipped.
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
    virtual SailingMissionInfo& Record() const = 0;  // looked up on each call, because a cloud save replaces it
    virtual int BuildingLevel(int building) const = 0;
    virtual bool IsPast() const = 0;             // whether the event's days have ended; then only saved progress counts
    virtual bool Waits() const { return true; }  // coins and rolls count only after the line's previous mission is claimed

private:
    BigInteger Reached() const;   // progress at this moment
    void CheckCurrentProgress();  // saves the progress for the time after the last day
    void Notify();
    World world_;
    Rules rules_;
    Ref<EventMission> before_;
    bool canSendEvent = true;  // whether the mission will be announced when it becomes ready
};
