#pragma once
// Two services: FactoryWorlds lets models use the scenes of the worlds, and FactorySteps prepares the scene of a chapter.
#include "models/interfaces/IChapterSteps.h"
#include "models/interfaces/IWorlds.h"

class FactoryWorlds : public IWorlds {
public:
    std::vector<std::pair<WharfIndex, float>> BeltEnergies() override;
    GameObject* MachineObject(GameType world, int machineId) override;
    GameObject* MarketMoneyObject() override;
    void ReleaseCrates() override;
    void LeaveChapter() override;
    void FillGemBoard() override;
    Vector3 MarketSellPlace(int& room, bool forward) override;
    GameObject* ManagerPlace(int managerId) override;
    void CheckAllActivity(bool isSceneStart) override;
    void RestartEvents() override;
    void OpenDiceBoard() override;
};

class FactorySteps : public IChapterSteps {
public:
    void PlaceManagers() override;
    void StartOrders() override;
    void StartMergeGems() override;
    void BuildRooms() override;
    void AddNewerTutorial() override;
};
