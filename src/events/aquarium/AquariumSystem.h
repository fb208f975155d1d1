#pragma once
// The aquarium as an event of seven days. It opens the world, knows whether the player looks at the halls or at the dice board, and hands what
// he does to model and missions.
#include "events/aquarium/AquariumBoard.h"
#include "events/aquarium/AquariumModel.h"
#include "missions/events/EventWindow.h"

class EventTask;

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
    bool IsOpened() { return GetEventSystemState() == EventSystemState::Opened; }

    static std::vector<EventTask*> GetTopMissionModels();  // the one of each line whose turn it is
    static std::vector<EventTask*> GetAllMissionModels(bool sort);  // sorted: what can be claimed comes first, what was claimed last

    // ---- what the player looks at
    AquariumState AquariumGameState() const { return state_; }
    void ChangeAquariumState(AquariumState state);
    Signal<AquariumState> onAquariumStateChanged;
    void OpenDiceBoard();  // from wherever he is in this world

protected:
    std::string& StoredEnd() override;
    bool TutorialInfo::*EntranceLesson() const override;

private:
    AquariumModel model_;
    AquariumBoard board_{model_};
    AquariumState state_ = AquariumState::Aquarium;
};
