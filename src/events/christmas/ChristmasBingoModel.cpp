#include "events/christmas/ChristmasBingoModel.h"

#include "core/NumberUtils.h"
#include "core/StringUtils.h"
#include "data/records/PropInfo.h"
#include "events/christmas/ChristmasSystem.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"

using CellModel = ChristmasBingoCellModel;

// ---------------------------------------------------------------- cell
static const std::string& PrizeOf(const ChristmasBingoData& board, CellModel::CellType type, size_t index) {
    switch (type) {
        case CellModel::CellType::Normal: return board.CommonRewards.at(index);
        case CellModel::CellType::HorizonReward: return board.HorizontalRewards.at(index);
        case CellModel::CellType::VerticalReward: return board.VerticalRewards.at(index);
        case CellModel::CellType::ForwardSlashReward: return board.XcrossRewards.at(0);
        case CellModel::CellType::BackwardSlashReward: return board.XcrossRewards.at(1);
    }
    throw std::out_of_range("unknown type of bingo cell");
}

CellModel::ChristmasBingoCellModel(ChristmasBingoCellInfo& record, CellType type, const ChristmasBingoData& board)
    : info(record), _type(type), _reward(RewardItem::GetRewardItem(PrizeOf(board, type, size_t(record.bingoCellIndex)))) {
    if (IsGameCell()) info.canReward = true;
}

void CellModel::Unregister(IBingoCellCom* view) {
    if (_cellCom == view) _cellCom = nullptr;
}

// An unpaid prize has a minimum, for players with a small income. A paid one keeps its amount, even if the income grows.
BigInteger CellModel::Coins(const IBingoCell& cell) {
    if (BigInteger paid = cell.PaidCoins(); paid.Sign() > 0) return paid;
    BigInteger least = cell.IsGameCell() ? 50 : 150;
    return std::max(least, NumberUtils::MultiFloat(Player().GetAllChristmasMachineIncomePerMin(), cell.GetRewardItem().GetRewardAmount()));
}
std::string CellModel::GetRewardStr(const IBingoCell& cell) {
    const RewardItem& reward = cell.GetRewardItem();
    return "×" + (reward.GetPropId() == ePropId::ChristmasMoney ? StringUtils::GetNumStr(Coins(cell)) : reward.GetRewardStr());
}

void CellModel::GetReward() {
    if (info.rewarded || payout_.IsRunning()) return;
    payout_ = Payout(_cellCom ? _cellCom->OnGetReward() : 0);
}

// A player who leaves the village before the payment keeps the voucher.
Routine CellModel::Payout(float delay) {
    if (delay > 0) co_await Seconds(delay);
    if (!DataStatic::isSceneChange()) Pay();
    chargesVoucher_ = false;
}

PropInfo CellModel::Prize() const {
    return _reward.GetPropId() == ePropId::ChristmasMoney ? PropInfo::GetNew(int(ePropId::ChristmasMoney), Coins(*this)) : RewardItem(_reward).GetPropInfo();
}
PropInfo CellModel::PayAtOnce() {
    PropInfo prize = Player().DrawnChristmasCard(Prize());
    info.rewarded = true;
    Player().AddProp(prize, false);
    return prize;
}

// Save voucher, mark and prize together, so that none of them is stored without the others.
void CellModel::Pay() {
    PropInfo prize = Prize();
    info.rewarded = true;
    if (_reward.GetPropId() == ePropId::ChristmasMoney) info.coins = prize.BigPropNum;
    if (std::exchange(chargesVoucher_, false)) Player().SetChristmasVoucher(Player().GetChristmasVoucher() - 1, false);
    Player().AddProp(prize, true);
    ChristmasSystem::Instance().OnBingoCellGetReward(*this);
    Player().Save();
}

// ---------------------------------------------------------------- board
ChristmasBingoModel::ChristmasBingoModel(ChristmasInfo& info, const ChristmasBingoData& board) {
    using enum CellModel::CellType;
    auto make = [&](CellModels& models, ChristmasBingoCellInfo& record, CellModel::CellType type) { models.push_back(&all_.emplace_back(record, type, board)); };
    for (auto& record : info.bingoCellInfos) make(cellModels, record, Normal);
    for (auto& record : info.verticalRewardInfos) make(verticalRewardModels, record, VerticalReward);
    for (auto& record : info.horizontalRewardInfos) make(horizontalRewardModels, record, HorizonReward);
    make(xcrossRewardModels, info.xcrossRewardInfos.at(0), ForwardSlashReward);
    make(xcrossRewardModels, info.xcrossRewardInfos.at(1), BackwardSlashReward);
    _cellsModels.assign(cellModels.begin(), cellModels.end());
    _verticalRewardModels.assign(verticalRewardModels.begin(), verticalRewardModels.end());
    _horizontalRewardModels.assign(horizontalRewardModels.begin(), horizontalRewardModels.end());
}

bool ChristmasBingoModel::IsAllReward() const { return std::none_of(all_.begin(), all_.end(), CheckCellRewardState); }
ChristmasBingoModel::CellModels ChristmasBingoModel::FullLines() const {
    const size_t n = size_t(GetBingoDimension());
    CellModels full;
    auto look = [&](CellModel* prize, size_t first, size_t step) {
        bool isFull = !prize->IsRewarded();
        for (size_t i = 0; i < n; ++i) isFull &= cellModels.at(first + i * step)->IsRewarded();
        if (isFull) full.push_back(prize);
    };
    for (size_t i = 0; i < n; ++i) look(horizontalRewardModels.at(i), i * n, 1), look(verticalRewardModels.at(i), i, n);
    look(GetChristmasBackwardSlashReward(), 0, n + 1);
    look(GetChristmasForwardSlashReward(), n - 1, n - 1);
    return full;
}
float ChristmasBingoModel::OpenShare() const {
    auto open = std::count_if(cellModels.begin(), cellModels.end(), [](const auto* cell) { return cell->IsRewarded(); });
    return float(open) / float(cellModels.size());
}
int ChristmasBingoModel::HeldVouchers() const {
    return int(std::count_if(cellModels.begin(), cellModels.end(), [](const auto* cell) { return cell->HoldsVoucher(); }));
}
