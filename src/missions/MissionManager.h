#pragma once
// The missions of the player's chapter: it collects what the game reports, keeps the list that is shown, and pays what is claimed.
// A claim, its reward and the star that it brings are stored in one step.
#include <memory>
#include <vector>

#include "core/TimeCounter.h"
#include "missions/MissionModel.h"
#include "models/interfaces/IMissions.h"

class MissionManager : public IMissions {
public:
    static MissionManager& Inst();
    void InitMission();  // when the chapter's screen opens

    const std::vector<MissionModel*>& GetTopTreeMissions();  // what is shown now, chosen anew
    MissionModel* GetMissionById(int id) const;              // none when the chapter hasn't it
    bool IsAnyFinished();

    void AddMissionCurrentValueByType(eMissionType type, eMissionChildType child, int extParam) override;
    void UpdateMissionCurrentValueByType(eMissionType type, eMissionChildType child, int extParam, int value) override;

    void ComplereMissionByMissionId(int id);  // the player claims it
    void FakeAddStarExp() { AddExperience(1); }
    void AddStarLevel();  // all that the present star lacks

    // ---- the hand that points at a mission when nothing was done for a minute
    TimeCounter ShowDirect{60, 0};
    int GetDirectedMissionId();  // -1: none
    bool CanShowDirected(int& id) { return (id = GetDirectedMissionId()) != -1; }
    static bool CanDirected(eMissionChildType child);

private:
    void UpdateTopTreeMissions();
    std::vector<MissionModel*> Reported(eMissionType type, eMissionChildType child, int extParam) const;
    void AddExperience(int count);
    void Refresh();
    std::vector<std::unique_ptr<MissionModel>> all_;
    std::vector<MissionModel*> shown_;
};
