#pragma once
// The aquarium as an event of seven days. It opens the world, knows whether the player looks at the halls or at the dice board, and hands what
// he does to model and missions.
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
    enum class AquariumState { Aquarium, Monopoly };  // the halls, the dice board
    static AquariumSystem& Inst();
    AquariumSystem();
    AquariumModel& GetAquariumModel() { return model_; }
    AquariumBoard& Board() { return board_; }

    // ---- its days
    int GetPriority() override;
    GameType GetGameType() const override { return GameType::Aquarium; }
    void ResetForNextEvent() override;
    bool IsOpened() { return GetEventSystemState() == EventSystemState::Opened; }

    // ---- its missions. What the player does counts for them while the event is open.
    static AquariumMissions& MissionSystem() { return AquariumMissions::Inst(); }
    static std::vector<EventMission*> GetTopMissionModels();  // the one of each line whose turn it is
    static std::vector<EventMission*> GetAllMissionModels(bool sort);  // sorted: what can be claimed comes first, what was claimed last
    static AquariumMissionModel* GetMissionModel(int id) { return MissionSystem().GetMissionById(id); }
    bool EventCheck();
    void UpdateUpgradeUnlock(int buildingId);
    void UpdateUpgradeBuilding(int buildingId);
    void ManagerLevelUp(int managerId, int lv);
    void GetCoin(const BigInteger& coin);
    void RollDice(int times);

    // ---- what the player looks at
    AquariumState AquariumGameState() const { return state_; }
    void ChangeAquariumState(AquariumState state);
    Signal<AquariumState> onAquariumStateChanged;
    void OpenDiceBoard();  // from wherever he is in this world

    // ---- its scene, which says so when it stands
    void SetAquariumMainCamera(WorldCamera* camera);  // of the halls; it rests while he looks at the ring, which has its own
    void SetAquariumManager(AquariumManager* tanks);
    void SetVisitorRegister(IVisitorRegister* groups);
    AquariumManager* GetAquariumManager() const;  // none outside the aquarium
    void RegisterVisitor(IVisitorDataProvider& dataProvider, int index);  // another guest of this building, who comes with that group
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
