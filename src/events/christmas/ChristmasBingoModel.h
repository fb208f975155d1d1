#pragma once
// The bingo board of the Christmas event: 25 cells that vouchers open, and a prize for each full row, column and diagonal. It stands
// over the player's record; a full board is followed by the next one.
#include <memory>
#include <vector>

#include "core/RewardItem.h"
#include "data/records/ChristmasInfo.h"

class ChristmasBingoCellModel : public Tracked {
public:
    enum class CellType { Normal, HorizonReward, VerticalReward, ForwardSlashReward, BackwardSlashReward };
    ChristmasBingoCellModel(ChristmasBingoCellInfo& info, CellType type, const std::string& prize);
    bool IsGameCell() const { return type_ == CellType::Normal; }
    bool IsRewarded() const { return info_.rewarded; }
    bool CanGetReward() const { return info_.canReward && !info_.rewarded; }  // a line's prize, once the line is full
    void SetCanGetReward() { info_.canReward = true; }
    const RewardItem& GetRewardItem() const { return reward_; }
    BigInteger Coins() const;       // what a prize in coins is worth now
    std::string GetRewardStr() const;
    void GetReward();               // marks it and pays; who calls stores both

private:
    ChristmasBingoCellInfo& info_;
    CellType type_;
    RewardItem reward_;
};

class ChristmasBingoModel {
public:
    static constexpr int Dimension = 5;
    struct Line {
        ChristmasBingoCellModel* prize;
        std::vector<ChristmasBingoCellModel*> cells;  // from its beginning to the prize
    };
    ChristmasBingoModel(ChristmasInfo& info, const ChristmasBingoData& board);
    ChristmasBingoCellModel& Cell(int row, int column) const { return *cells_.at(size_t(row * Dimension + column)); }
    const std::vector<Line>& Lines() const { return lines_; }  // rows, columns, and the diagonals: \, then /
    ChristmasBingoCellModel* GetRandomCell() const;            // that isn't open yet; none when all are
    std::vector<const Line*> CheckBingoReward() const;         // lets the prizes of full lines be taken, and tells whose that are
    float OpenShare() const;
    bool IsAllReward() const;  // all cells are open, and all prizes taken

private:
    std::vector<std::unique_ptr<ChristmasBingoCellModel>> cells_, prizes_;
    std::vector<Line> lines_;
};
