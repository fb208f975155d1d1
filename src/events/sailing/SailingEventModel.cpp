#include "events/sailing/SailingEventModel.h"

#include "core/DebugMode.h"
#include "core/EvtDispatcher.h"
#include "data/tables/Const.h"
#include "engine/text/FillText.h"
#include "events/sailing/SailingAdventureSystem.h"
#include "events/sailing/SailingOptionModel.h"
#include "models/ManagerModel.h"
#include "models/interfaces/IAnalytics.h"

static constexpr const char *EventIcon = "SailingEventIconAtlas/event_{0}", *EventNodeIcon = "SailingEventIconAtlas/event_node_{0}";

SailingEventModel::SailingEventModel(const ActivityEventData& row) : m_data(&row) {
    for (size_t i = 0; i < row.EventType.size(); ++i) {
        auto option = std::make_shared<SailingOptionModel>(*this, int(i));
        option->SetOptionType(row.EventType[i]);
        option->SetCurrentManager(row.ManagerNeed.at(i));
        if (row.EventCost.at(i) != "-1") option->AddCost(row.EventCost[i]);
        if (row.EventGet.at(i) != "-1") option->AddReward(row.EventGet[i]);
        if (row.RandomReward.at(0) != "-1") option->AddReward(row.RandomReward);
        m_noramalOptions.push_back(std::move(option));
    }
}

// Adds a missing record, because the route may have grown since the adventure began. A new place has all its turns.
SailingEventInfo& SailingEventModel::Info() const {
    std::vector<SailingEventInfo>& all = SailingAdventureModel::Info().events;
    auto known = std::ranges::find(all, Id(), &SailingEventInfo::eventId);
    SailingEventInfo& info = known != all.end() ? *known : all.emplace_back(SailingEventInfo{Id(), SailingEventState::None, 1, "0_0", ""});
    if (info.eventState == SailingEventState::None) {
        info.eventState = SailingEventState::NotReady;
        info.actTimes = GetMaxActTimes();
    }
    return info;
}

// ---------------------------------------------------------------- progress
int SailingEventModel::StartPoint() const {
    const SailingEventModel* before = SailingAdventureSystem::Inst().GetSailingEventModel(Id() - 1);
    return before ? before->EventPoint() : 0;
}

float SailingEventModel::Progress() const {
    int start = StartPoint();
    return float(SailingAdventureSystem::Inst().GetSailingPointUsed() - start) / float(std::max(EventPoint() - start, 1));
}

void SailingEventModel::UpdateState() {
    using enum SailingEventState;
    int used = SailingAdventureSystem::Inst().GetSailingPointUsed();
    m_state = GetActTimes() < 1 ? Complete : used >= EventPoint() ? Ready : used >= StartPoint() ? Visible : NotReady;
}

int SailingEventModel::GetActTimes() const { return std::clamp(Info().actTimes, 0, GetMaxActTimes()); }
bool SailingEventModel::IsTaken(const SailingOptionModel& choice) const { return choice.Type() == SailingOptionModel::OptionType::Normal && Info().taken == choice.GetId(); }
bool SailingEventModel::HasTakenNormalChoice() const { return !Info().taken.empty(); }

// ---------------------------------------------------------------- choices
std::optional<RewardItem> SailingEventModel::SavedReward() const {
    const std::string& saved = Info().savedReward;
    if (saved.empty() || saved == RewardItem::DefaultString) return {};
    RewardItem drawn = RewardItem::GetRewardItem(saved);
    return drawn == RewardItem::Default() ? std::nullopt : std::optional(drawn);
}

SailingEventModel::Options SailingEventModel::GetSailingOptionModels() {
    if (auto drawn = SavedReward()) return {std::make_shared<SailingOptionModel>(*drawn, *this)};
    SailingAdventureSystem& sailing = SailingAdventureSystem::Inst();
    Options choices = m_noramalOptions;
    // If the boat can't move any more, remove the choices that bring a larger ship, because the ship would be useless.
    if (sailing.IsAdventureFinish() || !sailing.EventCheck()) std::erase_if(choices, [](const auto& choice) { return choice->BringsShip(); });
    return choices;
}

void SailingEventModel::OnClickOptionItem(const SailingOptionModel& sailingOption) {
    SailingEventInfo& info = Info();
    const RewardItem* drawn = sailingOption.IsRandom() ? sailingOption.GetRandomReward() : nullptr;
    info.savedReward = drawn ? drawn->ToString() : RewardItem::DefaultString;
    if (!drawn) info.actTimes = GetActTimes() - 1;
    if (sailingOption.Type() == SailingOptionModel::OptionType::Normal) info.taken = sailingOption.GetId();
    UpdateState();
    if (m_state != SailingEventState::Complete) return;
    Json parameters = Json::Object();
    parameters.Set("choose", sailingOption.GetId());
    Service<IAnalytics>().Event(FillText(Const::SAILINGADVENTUREEVENT_ID, Id()), parameters);
    EvtDispatcher::Trigger(Events::OnSailingEventFinish, {Id()});
}

// ---------------------------------------------------------------- sprites and names
std::string SailingEventModel::GetEventIcon() const { return FillText(EventIcon, fmt::format("{:02}", GetIconIndex())); }
std::string SailingEventModel::GetEventNodeIcon() const {
    return FillText(EventNodeIcon, m_state == SailingEventState::Complete ? "complete" : fmt::format("{:02}", GetIconIndex()));
}

ManagerModel* SailingEventModel::GetNeedManager() const {
    for (const auto& option : m_noramalOptions)
        if (ManagerModel* manager = option->Manager()) return manager;
    for (const auto& option : m_noramalOptions)
        for (const RewardItem& reward : option->GetAllReward())
            if (ManagerModel* manager = nullptr; reward.ItemId == ePropId::ManagerSoul && reward.GetManagerModel(manager)) return manager;
    return nullptr;
}

std::string SailingEventModel::GetNeedManagerName() const {
    ManagerModel* manager = GetNeedManager();
    if (!manager) DebugLog("event{} has not target manager!", Id());
    return manager ? manager->GetName() : "xx";
}
