#pragma once
// The sheet of a house that is built: its manager, grade, income and bonus, and its next level. Arrows lead to the other houses that are built.
#include "events/town/TownBuildingModel.h"
#include "ui/pieces/WorldSheet.h"

class ManagerNode;
class TownBuildingPanelCom;
class TownBuildingUIShowItem;

class TownBuildingPanel : public WorldSheet {
public:
    using Finder = ICameraTargetFinder<TownBuildingModel>;
    static void AddPanel(Finder& building);
    static void ShowSample();
    TownBuildingPanel();
    ~TownBuildingPanel() override;
    void Init() override;

private:
    void Step(bool toRight) override;
    void InitData(Finder& building);
    void InitData(TownBuildingModel& building);
    void UpdateView();
    void SetHeight(float height);
    Ref<TownBuildingPanelCom> m_panel;
    Ref<TownBuildingModel> _townBuildingModel;
    Ref<Finder> _finder;
    std::unique_ptr<TownBuildingUIShowItem> _buildingItem;
    std::unique_ptr<ManagerNode> _managerNode;
};
