#pragma once
// A place on the ship, as the list of the managers on the ship shows it: free, or with a manager, who either earns points or dozes because the day's limit is reached.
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
