#include "events/sailing/SailingMissionModel.h"

#include "core/NumberUtils.h"
#include "core/StringUtils.h"
#include "data/records/EventMissionInfo.h"
#include "data/tables/Const.h"
#include "engine/data/EnumNames.h"
#include "engine/text/FillText.h"
#include "events/sailing/SailingAdventureSystem.h"
#include "models/Texts.h"
#include "models/interfaces/IAnalytics.h"
#include "models/interfaces/IShop.h"

// Adds a missing record, because the game may have got more missions since the adventure began.
SailingMissionInfo& SailingMissionModel::Info() const {
    std::vector<SailingMissionInfo>& all = SailingAdventureModel::Info().missions;
    auto known = std::ranges::find(all, GetId(), &SailingMissionInfo::id);
    return known != all.end() ? *known : all.emplace_back(SailingMissionInfo{GetId(), "0", false});
}

BigInteger SailingMissionModel::Target() const { return NumberUtils::ParseBigInteger(m_data->TargetValue); }
BigInteger SailingMissionModel::CurrentProgress() const { return NumberUtils::ParseBigInteger(Info().currentProgress); }

MissionState SailingMissionModel::GetMissionState() const {
    if (Info().getReward) return MissionState::Finish;
    return CurrentProgress() >= Target() ? MissionState::Ready : MissionState::NotReady;
}

void SailingMissionModel::UpdateMission() { Info().Refresh(); }

void SailingMissionModel::UpdateMission(const BigInteger& value) {
    SailingMissionInfo& info = Info();
    BigInteger progress = CurrentProgress(), target = Target();
    if (info.getReward || progress >= target) return;
    info.currentProgress = std::min(progress + value, target).ToString();
}

void SailingMissionModel::OnFinishMission(bool directRefreshValue) {
    if (!CanGetReward()) return;
    Info().getReward = true;
    Service<IAnalytics>().EventOfDay(FillText(Const::SAILINGADVENTUREMISSION_ID, GetId()));
    SailingAdventureSystem& sailing = SailingAdventureSystem::Inst();
    sailing.SetEventPoints(sailing.GetEventPoints() + Reward(), directRefreshValue);
}

int SailingMissionModel::GetProgressRank() const { return (CurrentProgress() / Target()).ToInt(); }

// Claimable missions come first, claimed ones last.
int SailingMissionModel::CompareTo(const SailingMissionModel& other) const {
    auto place = [](const SailingMissionModel& mission) {
        return std::tuple(mission.IsFinish(), mission.IsFinish() ? 0 : -mission.GetProgressRank(), mission.GetMissionUpdateType(), mission.GetId());
    };
    auto order = place(*this) <=> place(other);
    return order < 0 ? -1 : order > 0;
}

// ---------------------------------------------------------------- texts of its row
std::string SailingMissionModel::GetProgressStr() const { return fmt::format("{}/{}", StringUtils::GetNumStr(CurrentProgress()), StringUtils::GetNumStr(Target())); }

std::string SailingMissionModel::GetTittleStr() const { return KindOf(GetMissionUpdateType() != MissionUpdateType::Daily); }

std::string SailingMissionModel::GetTargetStr() const {
    // Players without ads see no videos. For them, the mission counts the rewards that other players get for a video.
    if (GetMissionTargetType() == MissionTargetType::WatchAd && Service<IShop>().HasNoad()) return Localized("ShopPanel_NOADS");
    return FillText(Localized(FillText(MissionStringPrefix, EnumName(GetMissionTargetType()))), StringUtils::GetNumStr(Target()));
}

std::string SailingMissionModel::GetRewardStr() const { return StringUtils::GetNumStr(Reward()); }
std::string SailingMissionModel::GetBg() const { return PlateOf(GetMissionUpdateType() != MissionUpdateType::Daily); }
