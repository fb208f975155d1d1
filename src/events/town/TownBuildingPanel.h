#pragma once
// The sheet of one house that stands: its manager, its grade, what it earns and gives, and its next level. Arrows lead to the others.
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
    void Step(bool forward) override;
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
