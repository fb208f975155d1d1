#pragma once
// One reward of a star: its picture, or the manager's card, and how many.
#include "framework/ui/PanelView.h"

class Row;
struct PropInfo;

class TaskRewardItemCom : public PanelView {
    REFLECTED
public:
    void Init(const PropInfo& prop);
    // One cell for each reward beside the template, which stays hidden.
    static void Fill(GameObject& row, GameObject& cell, const std::vector<PropInfo>& props, std::vector<Ref<GameObject>>& cells);
    static std::string Picture(const PropInfo& prop);  // large

private:
    void ShowPieces(int building);  // 0: it is something else
    static void MakeRoom(Row& row, float wide);
};
