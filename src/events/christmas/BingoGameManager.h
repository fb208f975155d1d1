#pragma once
// A bingo board of any size. It pays cells, finds full lines, whose prizes can then be taken, and lets the views show that. Its cells belong
// to whoever provides them. It plays without any list, too: then nobody sees it.
#include "engine/scene/Object.h"
#include "events/christmas/IBingoCell.h"

class BingoCell;
class UGUIListAdapter;

class BingoGameManager : public Component {
    REFLECTED
public:
    using Cells = IBingoInitialDataProvider::Cells;
    BingoGameManager();
    ~BingoGameManager() override;
    Signal<IBingoCell&> OnGetCellReward;

    void Awake() override;
    void OnDestroyRequested() override;
    void OnDestroy() override;
    virtual void Initial(IBingoInitialDataProvider& dataProvider, bool needChangeAnimate);
    IBingoCell* GetRandomCell() const;   // that isn't open yet; none when all are
    void GetReward(IBingoCell* cell);    // nothing when it is paid already
    void CheckBingoReward();             // finds at most one line of each direction
    void HorizontalCheckBingoReward();
    void VerticalCheckBingoReward();
    void BackwardSlashReward();
    void ForwardSlashReward();
    virtual void MapChangeAnimation();

protected:
    const Cells& ListBingoCells() const { return _dataProvider->GetBingoCells(); }
    const Cells& HorizontalRewardData() const { return _dataProvider->GetHorizontalReward(); }
    const Cells& VerticalRewardData() const { return _dataProvider->GetVerticalReward(); }
    IBingoCell* ForwardSlashRewardData() const { return _dataProvider->GetForwardSlashReward(); }
    IBingoCell* BackwardSlashRewardData() const { return _dataProvider->GetBackwardSlashReward(); }

    template <class Cell>
    void ShowWith();  // the views are of this class
    virtual void ShowLine(const Cells& cells, IBingoCell& prize);  // it has just become full
    static void ShowCells(const Cells& cells);  // one after another; the prize is the last step
    void ShowWave(Callback<void()> over);  // from corner to corner

private:
    template <class Place>
    bool CheckLine(IBingoCell* prize, Place place);
    Ref<UGUIListAdapter> bingoGameMap, horizontalReward, verticalReward;
    Ref<GameObject> rewardForwardSlash, rewardBackwardSlash;
    std::unique_ptr<BingoCell> _rewardForwardSlashCell, _rewardBackwardSlashCell;
    Ref<IBingoInitialDataProvider> _dataProvider;
};
