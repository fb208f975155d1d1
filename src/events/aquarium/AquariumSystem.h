#pragma once
// The aquarium as an event of seven days. It owns the model and the dice board, knows whether the player sees the tanks or the board, and
// passes the player's actions on to the missions.
#include "events/aquarium/AquariumBoard.h"
#include "events/aquarium/AquariumMissionModel.h"
#include "events/aquarium/AquariumModel.h"
#include "missions/events/EventWindow.h"

class AquariumManager;
class VisitorCom;
class WorldCamera;
struct IVisitorDataProvider;
struct IVisitorRegister;

class AquariumSystem : public BaseEventsModel {
public:
    enum class AquariumState { Aquarium, Monopoly };  // the tanks or the dice board
    static AquariumSystem& Inst();
    AquariumSystem();
    AquariumModel& GetAquariumModel() { return model_; }
    AquariumBoard& Board() { return board_; }

    // ---- the event's days
    int GetPriority() override;
    GameType GetGameType() const override { return GameType::Aquarium; }
    void ResetForNextEvent() override;
    bool IsOpened() { return GetEventSystemState() == EventSystemState::Opened; }

    // ---- missions: they progress only while the event is open
    static AquariumMissions& MissionSystem() { return AquariumMissions::Inst(); }
    static std::vector<EventMission*> GetTopMissionModels();           // the current mission of each line
    static std::vector<EventMission*> GetAllMissionModels(bool sort);  // sort: claimable missions first, claimed ones last
    static AquariumMissionModel* GetMissionModel(int id) { return MissionSystem().GetMissionById(id); }
    bool EventCheck();
    void UpdateUpgradeUnlock(int buildingId);
    void UpdateUpgradeBuilding(int buildingId);
    void ManagerLevelUp(int managerId, int lv);
    void GetCoin(const BigInteger& coin);
    void RollDice(int times);

    // ---- the visible part: tanks or board
    AquariumState AquariumGameState() const { return state_; }
    void ChangeAquariumState(AquariumState state);
    Signal<AquariumState> onAquariumStateChanged;
    void OpenDiceBoard();  // works from any panel of the aquarium

    // ---- the scene's parts, which the scene sets
    void SetAquariumMainCamera(WorldCamera* camera);  // the camera of the tanks, switched off while the dice board's own camera is used
    void SetAquariumManager(AquariumManager* tanks);
    void SetVisitorRegister(IVisitorRegister* groups);
    AquariumManager* GetAquariumManager() const;  // null outside the aquarium
    // Creates a visitor for the building `dataProvider`, and adds them to the group `index` of VisitorManager.
    void RegisterVisitor(IVisitorDataProvider& dataProvider, int index);
    void UnregisterVisitor(VisitorCom& visitor);

protected:
    std::string& StoredEnd() override;
    TutorialFlag EntranceTutorial() const override;

private:
    AquariumModel model_;
    AquariumBoard board_{model_};
    AquariumState state_ = AquariumState::Aquarium;
    Ref<WorldCamera> camera_;
    Ref<AquariumManager> tanks_;
    Ref<IVisitorRegister> groups_;
};

inline AquariumSystem& AquariumEvent() { return AquariumSystem::Inst(); }
