#pragma once
// One reward in a row of rewards: its picture or a manager's card, and the number.
#include "framework/ui/PanelView.h"

class Row;
struct PropInfo;

class TaskRewardItemCom : public PanelView {
    REFLECTED
public:
    void Init(const PropInfo& prop);
    // Fills `row` with a copy of `cell` for each reward, and destroys the previous `cells`. `cell` must be hidden in the template.
    static void Fill(GameObject& row, GameObject& cell, const std::vector<PropInfo>& props, std::vector<Ref<GameObject>>& cells);
    static std::string Picture(const PropInfo& prop);  // name of a sprite

private:
    void ShowPieces(int building);  // building: id of a town building; 0 hides the pieces
    static void MakeRoom(Row& row, float wide);
};
