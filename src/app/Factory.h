#pragma once
// Joins the chapter's factory to the models below it and to the chapter controller, which brings its scene up.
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
