#include "events/sailing/SailingAdventureSystem.h"

#include "core/EvtDispatcher.h"
#include "core/SupportBehavior.h"
#include "core/TimeUtils.h"
#include "data/tables/Const.h"
#include "data/tables/DicStatic.h"
#include "engine/time/Clock.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/neighbours/ISailing.h"
#include "tutorial/TutorialModel.h"

using Target = SailingMissionModel::MissionTargetType;
SailingAdventureSystem& SailingAdventureSystem::Inst() { return Context::Of<SailingAdventureSystem>(); }
static SailingAdventureSystem& Sailing() { return SailingAdventureSystem::Inst(); }

namespace {
struct HarbourWork : ISailing {
    void GetMoney(const BigInteger& money) override { Sailing().Count(Target::GetMoney, money); }
    void CostDiamonds(int diamonds) override { Sailing().Count(Target::ConsumeDiamond, diamonds); }
    void GetConstructionCoin(const BigInteger& coin) override { Sailing().Count(Target::GetConstructionPoints, coin); }
    void UpgradeMachine(int times) override { Sailing().Count(Target::UpgradeMachine, times); }
    void UnlockManager(int times) override { Sailing().Count(Target::UnlockManagersCount, times); }
    void CompleteOrder(int count) override { Sailing().Count(Target::CompleteOrder, count); }
    void WatchAd(int times) override { Sailing().Count(Target::WatchAd, times); }
    void OpenChest(int times) override { Sailing().Count(Target::OpenChest, times); }
};
struct Badges : ISailingRoute {
    Window State() override {
        EventSystemState state = Sailing().GetEventSystemState();
        return state == EventSystemState::Opened ? Window::Opened : state == EventSystemState::Reward ? Window::Reward : Window::Closed;
    }
    bool IsAllEventFinish() override { return Sailing().IsAllEventFinish(); }
    bool CanGoAhead() override { return Sailing().AdventureCanGoAhead(); }
    bool IsHaveEventReady() override { return Sailing().IsHaveEventReady(); }
    bool HaveGetRewardMission() override { return Sailing().HaveGetRewardMission(); }
};
}  // namespace

static const JoinsGame joins([] {
    Answer<ISailing>(&Context::Of<HarbourWork>());
    Answer<ISailingRoute>(&Context::Of<Badges>());
});

// ---------------------------------------------------------------- its days
int SailingAdventureSystem::GetPriority() { return Const::SailingAdventurePriority; }
bool TutorialInfo::*SailingAdventureSystem::EntranceLesson() const { return &TutorialInfo::hasFinishOpenSailingAdventureTutorial; }

bool SailingAdventureSystem::CanEnterEvent() {
    EventSystemState state = GetEventSystemState();
    return state == EventSystemState::Opened || state == EventSystemState::Reward;
}

bool SailingAdventureSystem::CanEnterOtherAdventure() {
    constexpr int Pause = 5;
    return GetEventSystemState() == EventSystemState::Closed && EventEndTime().AddDays(EventRewardDays() + Pause) < TimeUtils::GetDateTime();
}

// With each new chapter, too, and with the records of another saved game.
void SailingAdventureSystem::Initial() {
    std::erase_if(SailingAdventureModel::Info().workedManager, [](int id) { return !DataStatic::player()->GetManagerById(id); });
    SupportBehavior::AddUpdateAction({this, &SailingAdventureSystem::Update});
    CheckDay();
    if (DataStatic::player()->GetCurrentChapterUseIndex() > 0) Count(Target::UnlockHawaii, 1);
}

void SailingAdventureSystem::OnOpen() {
    Initial();
    Count(Target::OpenEvent, 1);
    Count(Target::UnlockManagersCount, int(DataStatic::player()->GetAllUnlockedManager().size()));
}

void SailingAdventureSystem::ResetEvent() {
    SailingAdventureModel::Info().resetEvent = true;
    SailingAdventureModel::Info().Reset();
    OpenEvent();
}

void SailingAdventureSystem::ShowSample() {
    AppStatic().OpenSailingAdventureIndex = 0;
    if (!Inst().CanEnterEvent()) Inst().ResetEvent();
}

void SailingAdventureSystem::Update() {
    nextLook_.Step(Clock::RealDelta());
    if (nextLook_.IsFinish()) {
        nextLook_.Reset();
        CheckDay();
    }
    if (shown_ == EventSystemState::Opened) PerMinReward();
}

// Once a second: players leave the game running over midnight, and come back to it days later.
void SailingAdventureSystem::CheckDay() {
    EventSystemState now = GetEventSystemState();
    bool isNewDay = now == EventSystemState::Opened && model.SignIn();
    if (isNewDay) {
        MissionSystem().UpdateMissionByUpdateType(SailingMissionModel::MissionUpdateType::Daily);
        Count(Target::SignIn, 1);
    }
    if (std::exchange(shown_, now) != now || isNewDay) EvtDispatcher::Trigger(Events::OnUpdateUI);
}

void SailingAdventureSystem::PerMinReward() {
    if (SailingAdventureModel::Info().workedManager.empty() || model.ManagerRewardFull()) return;
    PerMinRewardCounter.Step(Clock::Delta());
    if (!PerMinRewardCounter.IsFinish()) return;
    PerMinRewardCounter.Reset();
    model.UpdateCurrentManagerReward();
    EvtDispatcher::Trigger(Events::OnShowManagerReward);  // first, since the total waits for the coins that this sends
    EvtDispatcher::Trigger(Events::OnUpdateUI);
}

// ---------------------------------------------------------------- the boat
int SailingAdventureSystem::CurrentTargetEvent() const {
    const auto& route = DicStatic::Rows<ActivityEventData>();
    auto ahead = std::ranges::find_if(route, [&](const ActivityEventData& row) { return row.EventPointAmount > model.GetSailingPointUsed(); });
    return int(ahead - route.begin()) + 1;
}
bool SailingAdventureSystem::IsAdventureFinish() const { return CurrentTargetEvent() > int(DicStatic::Rows<ActivityEventData>().size()); }

bool SailingAdventureSystem::AdventureCanGoAhead() { return IsOpened() && !IsAdventureFinish() && model.GetEventPoints() >= SailingAdventureModel::AdventureConsumePoint; }

bool SailingAdventureSystem::AdventureGoAheadConsume() {
    if (!AdventureCanGoAhead()) return false;
    model.SetSailingPointUsed(model.GetSailingPointUsed() + SailingAdventureModel::AdventureConsumePoint);
    model.SetEventPoints(model.GetEventPoints() - SailingAdventureModel::AdventureConsumePoint, true);
    return true;
}

static bool IsAny(SailingEventState state) {
    return std::ranges::any_of(SailingEventModel::All(), [state](const SailingEventModel& place) { return place.CurrentState() == state; });
}
bool SailingAdventureSystem::IsAllEventFinish() const {
    return std::ranges::all_of(SailingEventModel::All(), [](const SailingEventModel& place) { return place.CurrentState() == SailingEventState::Complete; });
}
bool SailingAdventureSystem::IsHaveEventReady() const { return IsAny(SailingEventState::Ready); }

std::optional<SailingEventModel> SailingAdventureSystem::GetSailingEventModel(int id) const {
    const ActivityEventData* row = DicStatic::GetActivityEventData(id);
    return row ? std::optional(SailingEventModel(*row)) : std::nullopt;
}

// ---------------------------------------------------------------- missions
SailingAdventureSystem::Missions& SailingAdventureSystem::MissionSystem() {
    Missions& missions = Missions::Inst();
    if (missions.Inited()) return missions;
    Missions::Missions all;
    for (const ActivityMissionData& row : DicStatic::Rows<ActivityMissionData>()) all.push_back(std::make_shared<SailingMissionModel>(row));
    missions.Initial(std::move(all));
    return missions;
}

std::vector<SailingMissionModel*> SailingAdventureSystem::GetAllSailingMissionModels() {
    std::vector<SailingMissionModel*> all;
    if (!IsOpened()) return all;
    MissionSystem().Sort();
    for (const auto& mission : MissionSystem().GetAllMissions()) all.push_back(mission.get());
    return all;
}

SailingMissionModel* SailingAdventureSystem::GetSailingMissionModel(int id) { return IsOpened() ? MissionSystem().GetMissionById(id) : nullptr; }

bool SailingAdventureSystem::HaveGetRewardMission() {
    return std::ranges::any_of(MissionSystem().GetAllMissions(), [](const auto& mission) { return mission->CanGetReward(); });
}

void SailingAdventureSystem::Count(Target target, const BigInteger& value) {
    if (IsOpened()) MissionSystem().UpdateMissionByTargetType(target, value);
}
