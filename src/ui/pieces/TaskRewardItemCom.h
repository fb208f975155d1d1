#pragma once
// One reward, such as that of a star: its picture or a manager's card, and the number.
#include "framework/ui/PanelView.h"

class Row;
struct PropInfo;

class TaskRewardItemCom : public PanelView {
    REFLECTED
public:
    void Init(const PropInfo& prop);
    // Creates one cell for each reward, from a template that stays hidden.
    static void Fill(GameObject& row, GameObject& cell, const std::vector<PropInfo>& props, std::vector<Ref<GameObject>>& cells);
    static std::string Picture(const PropInfo& prop);  // sprite of the large picture

private:
    void ShowPieces(int building);  // 0: not a town building
    static void MakeRoom(Row& row, float wide);
};
