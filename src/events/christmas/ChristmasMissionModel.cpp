#include "events/christmas/ChristmasMissionModel.h"

#include "core/EvtDispatcher.h"
#include "core/NumberUtils.h"
#include "core/StringUtils.h"
#include "data/records/EventMissionInfo.h"
#include "data/records/PropInfo.h"
#include "data/tables/DicStatic.h"
#include "engine/text/FillText.h"
#include "events/christmas/ChristmasModel.h"
#include "events/christmas/ChristmasOrderManager.h"
#include "events/christmas/ChristmasSystem.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "models/DataStatic.h"
#include "models/ManagerModel.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"
#include "ui/management/MachineBuildPanel.h"
#include "ui/management/MachinePanel.h"
#include "ui/management/ManagerPanel.h"
#include "ui/management/ShipDetailPanel.h"
#include "ui/pieces/Wallet.h"

using enum ChristmasMission::TargetType;

std::vector<std::shared_ptr<ChristmasMissionModel>> ChristmasMissionModel::MakeAll() {
    ChristmasMissions::Missions all;
    const auto& rows = DicStatic::m_christmasMissionDatas();
    for (size_t i = 0; i < rows.size(); ++i) all.push_back(std::make_shared<ChristmasMissionModel>(i, rows[i]));
    std::stable_sort(all.begin(), all.end(), [](const auto& a, const auto& b) { return a->CompareTo(*b) < 0; });
    for (size_t i = 1; i < all.size(); ++i) {
        all[i]->SetPrevModel(all[i - 1].get());
        all[i - 1]->SetNextModel(all[i].get());
    }
    return all;
}
int ChristmasMissionModel::CompareTo(const ChristmasMissionModel& other) const {
    if (line_ != other.line_) return int(line_) - int(other.line_);
    return order_ != other.order_ ? order_ - other.order_ : (CurrentProgress() - other.CurrentProgress()).Sign();
}

ChristmasMissionModel::ChristmasMissionModel(size_t index, const ChristmasMissionData& row)
    : index_(index), row_(row), target_(NumberUtils::ParseBigInteger(row.Value)), reward_(RewardItem::GetRewardItem(row.Rewards)) {
    int line = 0;
    if (std::sscanf(row.MissionLine.c_str(), "%d_%d", &line, &order_) == 2) line_ = UpdateType(line);
    else Log::Error("Christmas mission {}: MissionLine must have the form line_position", row.Id);
}

ChristmasMissionInfo& ChristmasMissionModel::Record() const { return ChristmasModel::Inst().Info().missionInfos.at(index_); }
MachineModel* ChristmasMissionModel::Machine() const { return Player().GetChristmasMachineModelById(row_.TargetId); }
WharfModel* ChristmasMissionModel::Ship() const { return Player().GetChristmasWharfById(row_.TargetId); }

// ---------------------------------------------------------------- progress
bool ChristmasMissionModel::IsCounted() const {
    TargetType type = GetMissionTargetType();
    return type == Login || type == CompleteOrder || type == EarnMoney;
}
// After the last day only saved progress counts, not levels that are reached later.
BigInteger ChristmasMissionModel::CurrentProgress() const {
    return IsCounted() || ChristmasModel::Inst().IsPast() ? NumberUtils::ParseBigInteger(Record().currentProgress) : RefreshFixedValueMission();
}
void ChristmasMissionModel::Keep() {
    if (!IsCounted() && !ChristmasModel::Inst().IsPast()) Record().currentProgress = NumberUtils::ToInvariantString(RefreshFixedValueMission());
}
BigInteger ChristmasMissionModel::RefreshFixedValueMission() const {
    auto limit = [this](int value) { return std::min(BigInteger(value), target_); };
    switch (GetMissionTargetType()) {
        case UnlockMachine: return Machine() && Machine()->IsUnlocked() ? target_ : BigInteger();
        case UpgradeMachine: return Machine() && Machine()->IsUnlocked() ? limit(Machine()->GetCurrentIncomeLv()) : BigInteger();
        case UpgradeShip: return Ship() ? limit(Ship()->GetCurrentShipAmountLv()) : BigInteger();
        case TotalManagerLv: {
            int levels = 0;
            for (const ManagerModel* manager : Player().GetManagerByGameType(GameType::Christmas)) levels += manager->GetLv();
            return limit(levels);
        }
        default: return {};
    }
}

MissionState ChristmasMissionModel::GetMissionState() const {
    if (Record().getReward) return MissionState::Finish;
    return CurrentProgress() >= target_ ? MissionState::Ready : MissionState::NotReady;
}

// Earned coins count only after the line's previous mission is claimed.
void ChristmasMissionModel::UpdateMission(const BigInteger& value) {
    Keep();
    if (IsCounted() && GetMissionState() != MissionState::NotReady) return;
    if (GetMissionTargetType() == EarnMoney && before_ && before_->line_ == line_ && before_->GetMissionState() != MissionState::Finish) return;
    if (IsCounted()) Record().currentProgress = NumberUtils::ToInvariantString(CurrentProgress() + value);
    OnUpdateProgress();
}
void ChristmasMissionModel::UpdateMission(const BigInteger& value, int target) {
    if (target == row_.TargetId) UpdateMission(value);
}

void ChristmasMissionModel::OpenRefresh() {
    Keep();
    if (!IsCounted()) OnUpdateProgress();
}

void ChristmasMissionModel::OnFinishMission(bool) {
    if (GetMissionState() != MissionState::Ready) return;
    Record().getReward = true;
    if (reward_.GetPropId() == ePropId::ChristmasVoucher) EvtDispatcher::Trigger(Events::OnChristmasBingoVoucherChange);
    Player().AddProp(reward_.GetPropInfo(), true);
    Player().Save();
    ChristmasSystem::Instance().OnClaimMission(*this, Successor());
}

// Skip claimed missions: a new version may have inserted this one before them.
ChristmasMissionModel* ChristmasMissionModel::Successor() const {
    if (IsLineLastMission()) return nullptr;
    ChristmasMissionModel* next = next_.Get();
    while (next->GetMissionState() == MissionState::Finish && !next->IsLineLastMission()) next = next->next_.Get();
    return next;
}

// ---------------------------------------------------------------- texts and sprites
float ChristmasMissionModel::GetProgress() const { return std::clamp(NumberUtils::Quotient(CurrentProgress(), target_), 0.0f, 1.0f); }
std::string ChristmasMissionModel::GetProgressStr() const { return StringUtils::GetNumStr(CurrentProgress()) + "/" + StringUtils::GetNumStr(target_); }
std::string ChristmasMissionModel::GetTittleStr() const {
    std::string text = Localized(fmt::format("ChristmasMission_{}", EnumName(GetMissionTargetType()))), target = StringUtils::GetNumStr(target_);
    switch (GetMissionTargetType()) {
        case UnlockMachine:
        case UpgradeMachine: return Machine() ? FillText(text, Machine()->GetMachineName(), fmt::format("{:02}", Machine()->GetPosIdNum()), target) : text;
        case UpgradeShip: return Ship() ? FillText(text, Localized(std::string(EnumName(Ship()->GetGenerateSeafoodType()))), target) : text;
        default: return FillText(text, target);
    }
}
std::string ChristmasMissionModel::GetTargetStr() const { return fmt::format("{} Target str", EnumName(GetMissionTargetType())); }
std::string ChristmasMissionModel::GetBg() const {
    switch (GetMissionTargetType()) {
        case UnlockMachine:
        case UpgradeMachine: return Machine() ? Machine()->GetMachineIcon() : "";
        case UpgradeShip: return fmt::format("ChristmasWharfAtlas/boat_{}_2", row_.TargetId);
        case CompleteOrder: return "Main/ic_order";
        case TotalManagerLv: return "worker";
        case EarnMoney: return Wallet::Of(ePropId::ChristmasMoney).picture;
        default: return "calendar";
    }
}

// ---------------------------------------------------------------- panel
bool ChristmasMissionModel::CanGoToTarget() const {
    switch (GetMissionTargetType()) {
        case UnlockMachine:
        case UpgradeMachine: return Machine() && (!Machine()->PreMachineModel() || Machine()->PreMachineModel()->IsUnlocked());
        case UpgradeShip: return Ship() && Ship()->IsUnlock();
        case CompleteOrder:
        case TotalManagerLv: return true;
        default: return false;
    }
}

// If the machine isn't built yet, lead the player to building it.
bool ChristmasMissionModel::OnClickDisMissionItem() const {
    if (!CanGoToTarget()) return false;
    switch (GetMissionTargetType()) {
        case UnlockMachine:
        case UpgradeMachine:
            if (Machine()->IsUnlocked()) MachinePanel::OpenPanel(Machine()->GetCameraTargetFinder(), {OperationType::InCome});
            else MachineBuildPanel::GoAndBuild(*Machine());
            break;
        case UpgradeShip: ShipDetailPanel::OpenPanel(*Ship(), {ItemType::FishAmount}); break;
        case CompleteOrder: ChristmasOrderManager::Ins().OpenPanel(); break;
        default: Mgr::uiMgr()->Add<ManagerPanel>(); break;
    }
    return true;
}
