#include "tutorial/TutorialModel.h"

#include "data/records/PlayerInfo.h"
#include "data/records/StoredRecord.h"
#include "data/tables/Const.h"
#include "engine/Context.h"
#include "engine/storage/KeyValueStore.h"
#include "engine/storage/Storage.h"
#include "framework/ui/IUIManager.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/interfaces/IAnalytics.h"
#include "tutorial/Tutorial.h"
#include "tutorial/TutorialMgr.h"
#include "tutorial/TutorialPanel.h"

namespace {
struct Options {
    bool skipsTutorials = false;
};

// Saved games from before the first tutorials have no record of them. If the player has achieved anything, the tutorials for new players
// and for the belt count as finished; isAlreadyKnown conditions mark some of the others.
void SkipFirstTutorials(TutorialInfo& info) { info.hasFinishNewerTutorial = info.hasFinishConveyorTutorial = true; }

bool HasReachedAnything() {
    PlayerInfo player = Mgr::saveMgr()->Load<PlayerInfo>(), fresh;
    fresh.InitDefault();
    if (player.gem != fresh.gem || player.star != fresh.star || player.chapters.size() != fresh.chapters.size()) return true;
    auto isBuilt = [](const RoomInfo& room) { return std::any_of(room.Machines.begin(), room.Machines.end(), [](const MachineInfo& m) { return m.isUnlocked; }); };
    for (size_t i = 0; i < player.chapters.size(); ++i) {
        const ChapterInfo &now = player.chapters[i], &begin = fresh.chapters[i];
        if (now.money != begin.money || now.isUnlocked != begin.isUnlocked || now.StarExperience != begin.StarExperience || now.StarLv != begin.StarLv) return true;
        if (std::any_of(now.rooms.begin(), now.rooms.end(), isBuilt)) return true;
    }
    return false;
}

bool IsFinishedIn(const TutorialInfo& info, TutorialModel::Flag flag) {
    return flag.field ? info.*flag.field : std::ranges::find(info.finished, flag.name) != info.finished.end();
}
void Put(TutorialInfo& info, TutorialModel::Flag flag, bool isOver) {
    if (flag.field) info.*flag.field = isOver;
    else if (std::erase(info.finished, flag.name); isOver) info.finished.emplace_back(flag.name);
}

class Record : public StoredRecord<TutorialInfo> {
public:
    Record() : StoredRecord(&Record::Take) {}

    void Load() const override {
        bool isKnown = IsReadable();
        StoredRecord::Load();
        if (isKnown || !HasReachedAnything()) return;
        auto info = Mgr::saveMgr()->Load<TutorialInfo>();
        SkipFirstTutorials(info);
        Mgr::saveMgr()->Save(info);
        StoredRecord::Load();
    }
    std::function<void(bool)> ReadOlder() const override {
        auto past = std::make_shared<TutorialInfo>(*Get());
        SkipFirstTutorials(*past);
        return [this, past, before = Get()](bool isNew) { Set(isNew ? past : before); };
    }

private:
    static bool IsReadable() {
        auto text = Storage::Player().Get("TutorialInfo");
        TutorialInfo info;
        std::string error;
        return text && JsonFields::Read(info, *text, error);
    }
    static void Take(Info info) {
        if (!Context::Of<Options>().skipsTutorials) return;
        for (const TutorialScript* tutorial : Tutorial::All()) Put(*info, tutorial->flag, true);
    }
};
const Record record;

// The analytics event of a finished tutorial; null if it has none.
const char* EventOf(TutorialModel::Flag flag) {
    using T = TutorialInfo;
    static const std::pair<TutorialModel::Flag, const char*> events[] = {
        {&T::hasFinishNewerTutorial, Const::Tutorial_NewPlayer_Finish},
        {&T::hasFinishCollectTutorial, Const::Tutorial_Collect_Finish},
        {&T::hasFinishOpenMarketTutorial, Const::Tutorial_OpenMarket_Finish},
        {&T::hasFinishMarketTutorial, Const::Tutorial_Market_Finish},
        {&T::hasFinishOpenMapTutorial, Const::Tutorial_OpenMap_Finish},
        {&T::hasFinishMapTutorial, Const::Tutorial_Map_Finish},
        {&T::hasFinishOrderTutorial, Const::Tutorial_Order_Finish},
        {&T::hasFinishVipAdTutorial, Const::Tutorial_VipAd_Finish},
        {&T::hasFinishShopTutorial, Const::Tutorial_Shop_Finish},
        {&T::hasFinishOpenResantTutorial, Const::Tutorial_OpenRestaurant_Finish},
        {&T::hasFinishResantTutorial, Const::Tutorial_Restaurant_Finish},
        {&T::hasFinishTownTutorial, Const::Tutorial_Town_Finish},
    };
    for (const auto& [known, event] : events)
        if (known == flag) return event;
    return nullptr;
}

constexpr TutorialModel::Hint EventWorlds[] = {&TutorialInfo::OpenSailingAdventureTutorialIndex, &TutorialInfo::OpenChristmasTutorialIndex,
                                               &TutorialInfo::OpenAquariumTutorialIndex, &TutorialInfo::OpenLegoLandTutorialIndex};
}  // namespace

TutorialModel& TutorialModel::Inst() { return Context::Of<TutorialModel>(); }
void TutorialModel::SkipTutorials() { Context::Of<Options>().skipsTutorials = true; }

// Before the record is loaded, all tutorials count as finished, so none starts.
bool TutorialModel::IsFinished(const Flag& flag) const { return !record.Get() || IsFinishedIn(*record.Get(), flag); }
bool TutorialModel::HasTownChest() const { return record.Get() && record.Get()->hasTownChest; }
int TutorialModel::At(Hint hint) const { return record.Get() ? (*record.Get()).*hint : 0; }

void TutorialModel::Set(const Flag& flag, bool isOver) {
    TutorialInfo& info = record.Live();
    if (const char* event = IsFinishedIn(info, flag) == isOver ? nullptr : EventOf(flag)) Service<IAnalytics>().EventOfDay(event);
    Put(info, flag, isOver);
    DataStatic::SaveAllData();
}

void TutorialModel::SetAt(Hint hint, int index) {
    record.Live().*hint = index;
    if (std::find(std::begin(EventWorlds), std::end(EventWorlds), hint) != std::end(EventWorlds))
        DataStatic::player()->CheckAchiByAchiType(AchievementType::PlayActivity);
    DataStatic::SaveAllData();
}

void TutorialModel::FinishConveyorTutorial() {
    if (!HasFinishConveyorTutorial()) Set(&TutorialInfo::hasFinishConveyorTutorial);
}
int TutorialModel::StartedEventTutorials() {
    return int(std::count_if(std::begin(EventWorlds), std::end(EventWorlds), [this](Hint hint) { return At(hint) > 0; }));
}
bool TutorialModel::IsPanelOpen() { return TutorialPanel::Current(); }

void TutorialModel::CheckStarts() { TutorialMgr::CheckStarts(); }
bool TutorialModel::IsOneDue() { return TutorialMgr::Due(); }
void TutorialModel::StartVipAd() { TutorialMgr::StartVipAd(); }
bool TutorialModel::StartMap() {
    if (HasFinishMapTutorial()) return false;
    TutorialMgr::Start(TutorialType::Map);
    SetFinishMapTutorial(true);  // even if the tutorial didn't start: it is offered only once
    return true;
}
