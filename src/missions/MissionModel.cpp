#include "missions/MissionModel.h"

#include "core/NumberUtils.h"
#include "core/StringUtils.h"
#include "data/tables/TradeRows.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"

MissionModel::MissionModel(const MissionData& row) : row_(row), max_(NumberUtils::ParseBigInteger(row.TargetValue)), prop_(ReadReward(row.Reward)) {}

int MissionModel::Id() const { return row_.Id; }
int MissionModel::MissionId() const { return row_.MissionID; }
std::string MissionModel::Desc() const { return Localized(fmt::format("Mission{}", row_.MissionID)); }
eMissionType MissionModel::MissionType() const { return eMissionType(row_.MissionType); }
eMissionChildType MissionModel::MissionChildType() const { return eMissionChildType(row_.MissionChildType); }
int MissionModel::ExtParam() const { return row_.ExtParam; }
int MissionModel::StarGroup() const { return row_.StarGroup; }
bool MissionModel::IsMainTask() const { return row_.MainTask == 1; }
int MissionModel::Exp() const { return row_.StarExperience; }

// Sets the amount both as text and, if it fits into an int, as PropNum: coins, gems and stars are paid from the text, chests from PropNum.
PropInfo MissionModel::ReadReward(const std::string& reward) {
    size_t cut = reward.find('_');
    if (cut == std::string::npos) throw std::invalid_argument(fmt::format("a mission's reward must be written as kind_amount, not '{}'", reward));
    std::string amount = reward.substr(cut + 1);
    PropInfo prop = PropInfo::GetNew(std::stoi(reward), amount);
    BigInteger whole = NumberUtils::ParseBigInteger(amount);
    if (whole <= BigInteger(std::numeric_limits<int>::max())) prop.PropNum = int(whole.ToDouble());
    return prop;
}

MissionInfo* MissionModel::Info() const {
    auto& infos = DataStatic::player()->GetNowMissionInfos();
    auto found = std::find_if(infos.begin(), infos.end(), [&](const MissionInfo& info) { return info.MissionId == row_.MissionID; });
    return found == infos.end() ? nullptr : &*found;
}

int MissionModel::CurrentValue() const { return Info() ? Info()->Value : 0; }
bool MissionModel::IsGet() const { return Info() && Info()->IsGet; }
void MissionModel::SetGet() {
    if (MissionInfo* info = Info()) info->IsGet = true;
}
std::string MissionModel::ProgressStr() const {
    return fmt::format("{}/{}", StringUtils::GetNumStr(std::min(BigInteger(CurrentValue()), max_)), StringUtils::GetNumStr(max_));
}
float MissionModel::Progress() const { return (BigInteger(CurrentValue()) * 100 / max_).ToFloat() / 100; }

bool MissionModel::UpdateCurrentValue(int value) {
    MissionInfo* info = Info();
    if (!info || info->Value >= value || IsFinish()) return false;
    info->Value = value;
    return IsFinish();
}
