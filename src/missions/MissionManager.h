#pragma once
// Manages the missions of the player's chapter: counts what the game reports, keeps the list of shown missions, and pays claimed ones. A
// claim, its reward and the star experience are saved together.
#include <memory>
#include <vector>

#include "core/TimeCounter.h"
#include "missions/MissionModel.h"
#include "models/interfaces/IMissions.h"

class MissionManager : public IMissions {
public:
    static MissionManager& Inst();
    void InitMission();  // call it at each start of the harbour

    const std::vector<MissionModel*>& GetTopTreeMissions();  // updates the list of shown missions and returns it
    MissionModel* GetMissionById(int id) const;              // null if the chapter has no such mission
    bool IsAnyFinished();

    void AddMissionCurrentValueByType(eMissionType type, eMissionChildType child, int extParam) override;
    void UpdateMissionCurrentValueByType(eMissionType type, eMissionChildType child, int extParam, int value) override;

    void ComplereMissionByMissionId(int id);  // claims a shown mission; doesn't check whether it is finished
    void FakeAddStarExp() { AddExperience(1); }
    void AddStarLevel();  // adds the experience of one whole star

    // ---- the hand that points at a mission when the player hasn't used a panel for a minute
    TimeCounter ShowDirect{60, 0};
    int GetDirectedMissionId();  // -1 if there is no mission to point at
    bool CanShowDirected(int& id) { return (id = GetDirectedMissionId()) != -1; }
    static bool CanDirected(eMissionChildType child);

private:
    void UpdateTopTreeMissions();
    void SetValue(MissionModel& mission, int value);  // announces a listed mission that is now finished
    std::vector<MissionModel*> MatchingMissions(eMissionType type, eMissionChildType child, int extParam) const;
    void AddExperience(int count);
    void Refresh();
    std::vector<std::unique_ptr<MissionModel>> all_;
    std::vector<MissionModel*> shown_;
};
