#include "models/OfflineTimeCounter.h"

#include "core/DebugMode.h"
#include "core/EvtDispatcher.h"
#include "core/NumberUtils.h"
#include "core/SupportBehavior.h"
#include "data/records/NetFishInfo.h"
#include "data/records/PlayerInfo.h"
#include "engine/data/Fields.h"
#include "engine/numbers/Random.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/PlayerRecordModel.h"
#include "models/neighbours/INetFish.h"
#include "models/neighbours/IPanels.h"
#include "models/neighbours/IShop.h"
#include "models/neighbours/ITowns.h"
#include "models/neighbours/ITutorials.h"

FIELDS_OF(OfflineTimeCounter, Component)

namespace {
PlayerModel& Player() { return *DataStatic::player(); }
PlayerRecordModel& Record() { return *DataStatic::playerRecord(); }

// What all worlds do; they differ in where they keep the time and in what a panel needs.
class WorldOfflineTimeHandler : public IOfflineTimeHandler, public Tracked {
public:
    explicit WorldOfflineTimeHandler(GameType world) : world_(world) {}
    void Initialize() override {}
    void Dispose() override {}
    void OnAnswered() override {
        waiting_ = 0;
        RecordTime();
    }
    void HandleOfflineReward() override {
        EvtDispatcher::Trigger(Events::OnFocusGame);
        if (Ask<ITutorials>().IsPanelOpen() || IsHeld()) return;
        int away = MinutesAway(), minutes = OfflineTimeCounter::Cap(away);
        bool isOffered = minutes >= OfflineTimeCounter::showOfflinePanelGapTime && HasEarned(minutes) && Ask<ITutorials>().HasFinishShopTutorial();
        waiting_ = isOffered ? away : 0;
        if (isOffered) Ask<IPanels>().OpenOfflinePanel(world_, minutes);
        AfterOffer(isOffered, away);
        RecordSoon();
    }

protected:
    virtual int MinutesAway() = 0;
    virtual bool HasEarned(int minutes) = 0;
    virtual bool IsHeld() { return false; }
    virtual void AfterOffer(bool /*isOffered*/, int /*minutesAway*/) {}
    // So that the same absence isn't offered twice, and what was played never counts as time away, however the game ends.
    void RecordSoon(float seconds = OfflineTimeCounter::saveGapTime) {
        SupportBehavior::RemoveCallback({this, &WorldOfflineTimeHandler::RecordAndGoOn});
        SupportBehavior::AddCallbackAfter(seconds, {this, &WorldOfflineTimeHandler::RecordAndGoOn}, false);
    }
    void RecordAndGoOn() {
        RecordTime();
        RecordSoon(60);
    }
    GameType world_;
    int waiting_ = 0;  // minutes that were offered and not answered yet
};

class NormalOfflineTimeHandler : public WorldOfflineTimeHandler {
    using WorldOfflineTimeHandler::WorldOfflineTimeHandler;
    void RecordTime() override { Record().RecordLastLeaveGame(waiting_); }
    int MinutesAway() override { return Record().GetOfflineMins(); }
    bool HasEarned(int minutes) override { return OfflineTimeCounter::Estimate(Player().GetAllMachineIncomePerMin(), minutes) > NumberUtils::BigZero; }
    void AfterOffer(bool isOffered, int) override {  // the panel starts them when it closes
        if (!isOffered && Ask<ITutorials>().HasFinishNewerTutorial()) Ask<IPanels>().StartPopUps();
    }
};

class AquariumOfflineTimeHandler : public WorldOfflineTimeHandler {
    using WorldOfflineTimeHandler::WorldOfflineTimeHandler;
    void Initialize() override { DebugLog("Enter AquariumOfflineTimeHandler!!!"); }
    void RecordTime() override { Record().RecordLastLeaveAquariumGame(waiting_); }
    int MinutesAway() override { return Record().GetAquariumOfflineMin(); }
    bool HasEarned(int) override { return Player().GetAllAquariumBuildingIncomePer() > NumberUtils::BigZero; }
    void AfterOffer(bool, int) override { Player().CheckAquariumCrystal(); }
};

class ChristmasOfflineTimeHandler : public WorldOfflineTimeHandler {
    using WorldOfflineTimeHandler::WorldOfflineTimeHandler;
    void Initialize() override { DebugLog("Enter ChristmasOfflineTimeHandler!!!"); }
    void RecordTime() override { Record().RecordLastLeaveChristmasGame(waiting_); }
    int MinutesAway() override { return Record().GetChristmasOfflineMin(); }
    bool HasEarned(int) override { return Player().GetAllChristmasMachineIncomePerMin() > NumberUtils::BigZero; }
};

class LegoLandOfflineTimeHandler : public WorldOfflineTimeHandler {
    using WorldOfflineTimeHandler::WorldOfflineTimeHandler;
    void Initialize() override { DebugLog("Enter LegolandOfflineTimeHandler!!!"); }
    void RecordTime() override { Record().RecordLastLeaveLegoLandGame(waiting_); }
    int MinutesAway() override { return Record().GetLegoLandOfflineMin(); }
    bool HasEarned(int) override { return Player().GetAllLegoBuildingIncomePer() > NumberUtils::BigZero; }
};

class NetFishOfflineTimeHandler : public WorldOfflineTimeHandler {
    using WorldOfflineTimeHandler::WorldOfflineTimeHandler;
    static constexpr int unlockMinutes = 240;  // for the first fish; each next one takes as many more in one absence
    void RecordTime() override { Record().RecordLastLeaveNetFishGame(waiting_); }
    int MinutesAway() override { return std::max(Record().GetNetFishOfflineMin(), 0); }
    bool HasEarned(int) override { return true; }
    bool IsHeld() override { return Ask<INetFish>().PauseGame(); }
    void AfterOffer(bool, int minutesAway) override {
        int unlocked = Record().GetOfflineUnlockNetFishTimes();
        if (minutesAway < std::max(unlocked + 1, 1) * unlockMinutes) return;
        std::vector<int> never;
        for (const NetFishRecordInfo& fish : Player().Info().netFishInfo->records)
            if (fish.caught <= 0) never.push_back(fish.id);
        if (never.empty()) return;
        int fish = Random::Shared().Choice(never);
        Record().SetOfflineUnlockNetFishTimes(unlocked + 1);
        DebugLog("TrueOfflineMin = {} UnlockFishId = {}", minutesAway, fish);
        Ask<INetFish>().SetFishUnlock(fish);
    }
};

// A town keeps its own time and reckons its reward itself.
class TownOfflineTimeHandler : public WorldOfflineTimeHandler {
    using WorldOfflineTimeHandler::WorldOfflineTimeHandler;
    void RecordTime() override { Ask<ITowns>().SignOut(false); }
    void Dispose() override { Ask<ITowns>().SignOut(true); }
    void OnAnswered() override { Ask<ITowns>().OnAnswered(); }
    int MinutesAway() override { return 0; }
    bool HasEarned(int) override { return false; }
    void HandleOfflineReward() override {
        ITowns::Absence absence = Ask<ITowns>().SignIn();
        EvtDispatcher::Trigger(Events::OnFocusGame);
        RecordSoon();
        // An open panel shows the new sum. Whoever is in a lesson is offered it the next time.
        if (absence.reward >= NumberUtils::BigOne && !Ask<ITutorials>().IsPanelOpen()) Ask<IPanels>().OpenOfflinePanel(world_, absence.seconds / 60);
    }
};

std::unique_ptr<IOfflineTimeHandler> HandlerOf(GameType world) {
    switch (world) {
        case GameType::Normal: return std::make_unique<NormalOfflineTimeHandler>(world);
        case GameType::Town: return std::make_unique<TownOfflineTimeHandler>(world);
        case GameType::Aquarium: return std::make_unique<AquariumOfflineTimeHandler>(world);
        case GameType::Christmas: return std::make_unique<ChristmasOfflineTimeHandler>(world);
        case GameType::LegoLand: return std::make_unique<LegoLandOfflineTimeHandler>(world);
        case GameType::NetFish: return std::make_unique<NetFishOfflineTimeHandler>(world);
    }
    return nullptr;
}
}  // namespace

int OfflineTimeCounter::Cap(int minutes) { return std::min(minutes, Ask<IShop>().HasOfflineManager() ? 600 : 120); }

BigInteger OfflineTimeCounter::Estimate(const BigInteger& incomePerMin, int minutes) {
    int counted = std::min(minutes, Ask<IShop>().GetOfflineDuration() * 60);
    return NumberUtils::MultiFloat(incomePerMin, float(counted) * 0.03f * Ask<IShop>().GetOfflineBonus());
}

void OfflineTimeCounter::Init() { inst()->Initialize(); }

void OfflineTimeCounter::Initialize() {
    GameType world = AppStatic().GameType;
    if (isInitHandler) {
        if (offlineTimeHandler) offlineTimeHandler->RecordTime();
        if (lastGameType == world) return HandleOfflineReward();
    }
    if (offlineTimeHandler) offlineTimeHandler->Dispose();
    offlineTimeHandler = HandlerOf(world);
    if (offlineTimeHandler) offlineTimeHandler->Initialize();
    isInitHandler = true;
    lastGameType = world;
    HandleOfflineReward();
}

void OfflineTimeCounter::Forget() {
    offlineTimeHandler.reset();
    isInitHandler = false;
}

void OfflineTimeCounter::HandleOfflineReward() {
    if (Ask<IShop>().IsPurchaseInProgress()) return;  // its dialog takes the focus and gives it back
    Player().CheckRefreshDailyTask();
    if (offlineTimeHandler) offlineTimeHandler->HandleOfflineReward();
}

void OfflineTimeCounter::Save() {
    if (offlineTimeHandler) offlineTimeHandler->RecordTime();
    Player().Save();
}

void OfflineTimeCounter::OnAnswered() {
    if (offlineTimeHandler) offlineTimeHandler->OnAnswered();
}

void OfflineTimeCounter::OnFocus(bool focused) {
    if (focused) HandleOfflineReward();
    else Save();
}
