#pragma once
// What a bingo board is made of, as BingoGameManager sees it: the cells, a view that shows each of them, and who has them all.
#include <vector>

#include "engine/time/Callback.h"

class RewardItem;

struct IBingoCellCom {
    enum Animation { LineHighlight = 1, MapChange = 2 };
    struct AnimateData {
        int Index = 0;      // its step of the whole
        int TotalData = 0;  // how many there are
        int AnimateType = 0;
        Callback<void()> OnAnimationOver = {};
        friend bool operator==(const AnimateData& a, const AnimateData& b) { return a.Index == b.Index && a.AnimateType == b.AnimateType; }
    };
    virtual float OnGetReward() = 0;                         // shows that it is paid, and tells how many seconds that takes
    virtual void AddAnimation(const AnimateData& data) = 0;  // nothing when it waits for an equal one

protected:
    ~IBingoCellCom() = default;
};

struct IBingoCell : Tracked {
    enum class CellType { GameCell, RewardCell };  // of the board; the prize of a full line
    virtual int GetIndex() const = 0;
    virtual CellType GetCellType() const = 0;
    virtual bool IsRewarded() const = 0;
    virtual bool CanGetReward() const = 0;
    virtual void SetCanGetReward(bool rewardState) = 0;
    virtual void GetReward() = 0;  // pays, once its view has shown it
    virtual const RewardItem& GetRewardItem() const = 0;
    virtual BigInteger PaidCoins() const = 0;  // 0: none, or not yet
    virtual void Register(IBingoCellCom* view) = 0;
    virtual void Unregister(IBingoCellCom* view) = 0;
    virtual IBingoCellCom* GetBingoCellCom() const = 0;  // or none

    bool IsGameCell() const { return GetCellType() == CellType::GameCell; }
    bool IsLocked() const { return !IsRewarded() && !CanGetReward(); }
};

struct IBingoInitialDataProvider : Tracked {
    using Cells = std::vector<IBingoCell*>;
    virtual int GetBingoDimension() const = 0;            // cells along each side
    virtual const Cells& GetBingoCells() const = 0;       // row by row
    virtual const Cells& GetVerticalReward() const = 0;   // a prize for each column
    virtual const Cells& GetHorizontalReward() const = 0; // and for each row
    virtual IBingoCell* GetForwardSlashReward() const = 0;   // /
    virtual IBingoCell* GetBackwardSlashReward() const = 0;  // the other diagonal
};
