#pragma once
// A place in the list of the managers on the ship. It is free, or has a manager, who earns points or dozes when the day's limit is reached.
#include "engine/tween/Tween.h"
#include "framework/ui/widgets/BaseItemAdapter.h"

class ManagerCellItemCom;
class ManagerModel;

class ManagerCellItem : public BaseItemAdapter {
public:
    void Init(GameObject* cell) override;
    void UpdateView(int at, const ItemValue& param) override;

private:
    enum class CellState { None, ManagerWork, ManagerStop, NullManager };
    void UpdateAnim();
    void OnShowManagerReward();
    Ref<ManagerCellItemCom> m_panel;
    Ref<ManagerModel> m_managerModel;
    CellState _state = CellState::None;
    Tween dozeSequence;
};
