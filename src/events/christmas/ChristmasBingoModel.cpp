#include "events/christmas/ChristmasBingoModel.h"

#include "core/ExpansionMethod.h"
#include "core/NumberUtils.h"
#include "core/StringUtils.h"
#include "data/records/PropInfo.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"

using CellModel = ChristmasBingoCellModel;

// ---------------------------------------------------------------- a cell
CellModel::ChristmasBingoCellModel(ChristmasBingoCellInfo& info, CellType type, const std::string& prize)
    : info_(info), type_(type), reward_(RewardItem::GetRewardItem(prize)) {}

// Never next to nothing, also for who comes late.
BigInteger CellModel::Coins() const {
    BigInteger least = IsGameCell() ? 50 : 150;
    return std::max(least, NumberUtils::MultiFloat(DataStatic::player()->GetAllChristmasMachineIncomePerMin(), reward_.GetRewardAmount()));
}
std::string CellModel::GetRewardStr() const {
    return "x" + (reward_.GetPropId() == ePropId::ChristmasMoney ? StringUtils::GetNumStr(Coins()) : reward_.GetRewardStr());
}

void CellModel::GetReward() {
    if (std::exchange(info_.rewarded, true)) return;
    PropInfo prize = reward_.GetPropId() == ePropId::ChristmasMoney ? PropInfo::GetNew(int(ePropId::ChristmasMoney), Coins()) : reward_.GetPropInfo();
    DataStatic::player()->AddProp(prize, true);
}

// ---------------------------------------------------------------- the board
ChristmasBingoModel::ChristmasBingoModel(ChristmasInfo& info, const ChristmasBingoData& board) {
    auto make = [](auto& models, std::vector<ChristmasBingoCellInfo>& records, size_t i, CellModel::CellType type, const std::vector<std::string>& prizes) {
        return models.emplace_back(std::make_unique<CellModel>(records.at(i), type, prizes.at(i))).get();
    };
    constexpr int N = Dimension;
    for (size_t i = 0; i < size_t(N * N); ++i) make(cells_, info.bingoCellInfos, i, CellModel::CellType::Normal, board.CommonRewards);
    auto line = [&](CellModel* prize, auto&& place) {
        Line& made = lines_.emplace_back(Line{prize, {}});
        for (int step = 0; step < N; ++step) {
            auto [row, column] = place(step);
            made.cells.push_back(&Cell(row, column));
        }
    };
    using At = std::pair<int, int>;
    for (int i = 0; i < N; ++i)
        line(make(prizes_, info.horizontalRewardInfos, size_t(i), CellModel::CellType::HorizonReward, board.HorizontalRewards), [i](int step) { return At(i, step); });
    for (int i = 0; i < N; ++i)
        line(make(prizes_, info.verticalRewardInfos, size_t(i), CellModel::CellType::VerticalReward, board.VerticalRewards), [i](int step) { return At(step, i); });
    line(make(prizes_, info.xcrossRewardInfos, 1, CellModel::CellType::BackwardSlashReward, board.XcrossRewards), [](int step) { return At(step, step); });
    line(make(prizes_, info.xcrossRewardInfos, 0, CellModel::CellType::ForwardSlashReward, board.XcrossRewards), [](int step) { return At(N - 1 - step, step); });
}

CellModel* ChristmasBingoModel::GetRandomCell() const {
    std::vector<CellModel*> closed;
    for (const auto& cell : cells_)
        if (!cell->IsRewarded()) closed.push_back(cell.get());
    return closed.empty() ? nullptr : ExpansionMethod::GetRandomElement(closed);
}

std::vector<const ChristmasBingoModel::Line*> ChristmasBingoModel::CheckBingoReward() const {
    std::vector<const Line*> full;
    for (const Line& line : lines_) {
        if (line.prize->IsRewarded() || line.prize->CanGetReward()) continue;
        if (!std::all_of(line.cells.begin(), line.cells.end(), [](const auto* cell) { return cell->IsRewarded(); })) continue;
        line.prize->SetCanGetReward();
        full.push_back(&line);
    }
    return full;
}

float ChristmasBingoModel::OpenShare() const {
    auto open = std::count_if(cells_.begin(), cells_.end(), [](const auto& cell) { return cell->IsRewarded(); });
    return float(open) / float(cells_.size());
}
bool ChristmasBingoModel::IsAllReward() const {
    auto isPaid = [](const auto& cell) { return cell->IsRewarded(); };
    return std::all_of(cells_.begin(), cells_.end(), isPaid) && std::all_of(prizes_.begin(), prizes_.end(), isPaid);
}
