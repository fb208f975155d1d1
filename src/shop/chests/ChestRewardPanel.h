#pragma once
// All that chests gave, on one page. It pays nothing: everything was paid before.
#include "data/records/PropInfo.h"
#include "framework/ui/UIObject.h"
#include "shop/chests/ChestContents.h"
#include "ui/pieces/Winnings.h"

class ChestRewardPanelCom;

class ChestRewardPanel : public CFramework::UIObject {
public:
    static void OpenChestReward(const std::vector<ChestReward>& chests, Callback<void()> act = {});  // act: when it closes
    static void OpenGoods(std::vector<PropInfo> goods);  // of a pack; chests show themselves
    static void ShowSample();
    int GetCurrentSortLayer() override { return 9712; }
    void Init() override;
    void Close() override;

private:
    void InitData(const std::vector<ChestReward>& chests);
    void Fill(const std::vector<PropInfo>& rows);
    void NotifyPerCell();
    void OnChestRewardAdd();
    void LetScroll();
    void FlyAway();
    Ref<ChestRewardPanelCom> m_panel;
    std::vector<Ref<GameObject>> cells_;
    std::vector<Winnings> winnings_;  // what lies in them
    int _addRewardIndex = 0;          // cells that have come in
    Callback<void()> _callBack;
};
