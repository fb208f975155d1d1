#include "ui/hud/UnlockTours.h"

#include "core/EvtDispatcher.h"
#include "engine/scene/Scene.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/PlayerRecordModel.h"
#include "models/neighbours/ITutorials.h"
#include "ui/dialogs/RateUsPanel.h"
#include "world/logistics/ManagerPeopleCom.h"
#include "world/logistics/WorkerBaseCom.h"
#include "world/market/MarketMainCom.h"
#include "world/market/MarketManagerCom.h"
#include "world/market/restaurant/RestaurantMainCom.h"
#include "world/market/restaurant/RestaurantManagerCom.h"
#include "world/presentation/EmojiCom.h"
#include "world/presentation/IWorldCamera.h"
#include "world/production/SplineInitCom.h"

static PlayerModel& Player() { return *DataStatic::player(); }

UnlockTours::UnlockTours(Callback<void(bool)> keepFingersAway) : keepFingersAway_(std::move(keepFingersAway)) {
    EvtDispatcher::AddListener(Events::ShowUnlockWharf, {this, [this](const EventArgs& args) { Queue(wharves_, args); }}, false);
    EvtDispatcher::AddListener(Events::ShowUnlockManger, {this, [this](const EventArgs& args) { Queue(managers_, args); }}, false);
}

// [id], or -1: now.
void UnlockTours::Queue(std::vector<int>& queue, const EventArgs& args) {
    int id = args.Get<int>(0);
    if (id < 0) Go();
    else if (std::find(queue.begin(), queue.end(), id) == queue.end()) queue.push_back(id);
}

void UnlockTours::Go() {
    if (!isOnTheWay_ && !(wharves_.empty() && managers_.empty())) Tour();
}

// What has no place to be seen at is left out.
GameObject* UnlockTours::WharfPlace(int id) {
    WharfModel* wharf = Player().GetWharfById(id);
    auto* finder = wharf ? wharf->GetCameraTargetFinder() : nullptr;
    return finder ? finder->GetCurrentTarget() : nullptr;
}

GameObject* UnlockTours::ManagerPlace(int id) {
    ManagerModel* manager = Player().GetManagerById(id);
    if (!manager) return nullptr;
    if (MachineModel* machine = Player().GetMachineByManager(manager))
        return machine->GetCameraTargetFinder() ? machine->GetCameraTargetFinder()->GetCurrentTarget() : nullptr;
    SplineInitCom* factory = SplineInitCom::inst();
    MarketManagerCom* market = factory ? factory->GetMarketManagerCom() : nullptr;
    if (market && market->IsInit())
        if (auto* who = market->Hall()->GetManagerPeopleCom(manager->Type(), manager->GetPositionId())) return who->Object();
    RestaurantManagerCom* restaurant = factory ? factory->GetRestaurantManagerCom() : nullptr;
    if (restaurant && restaurant->IsInit())
        if (auto* who = restaurant->GetRestaurantMainCom()->GetManagerPeopleCom(manager->Type(), manager->GetPositionId())) return who->Object();
    for (auto* figure : Scenes::FindAll<ManagerPeopleCom>())
        if (figure->managerId == id) return figure->Object();
    WharfModel* wharf = Player().GetWharfByManager(manager);
    return wharf ? WharfPlace(wharf->GetWharfId()) : nullptr;
}

Routine UnlockTours::Tour() {
    struct Way {  // however it ends
        Ref<UnlockTours> tour;
        ~Way() {
            if (!tour) return;
            tour->isOnTheWay_ = false;
            tour->keepFingersAway_(false);
        }
    } way{this};
    isOnTheWay_ = true;
    bool hasMetManagers = false;
    std::optional<Vector3> last;
    while (!wharves_.empty() || !managers_.empty()) {
        bool isWharf = !wharves_.empty();
        hasMetManagers |= !isWharf;
        std::vector<int>& queue = isWharf ? wharves_ : managers_;
        GameObject* place = isWharf ? WharfPlace(queue.front()) : ManagerPlace(queue.front());
        queue.erase(queue.begin());
        if (!place) continue;
        last = place->Position();
        if (auto* mood = place->Get<EmojiCom>()) mood->PlayRandomEmoji();
        keepFingersAway_(true);
        Ask<IWorldCamera>().FocusOn(*last, 0);
        co_await RealSeconds(1);
    }
    if (hasMetManagers) AskForStars();
    if (!last) co_return;
    Ask<IWorldCamera>().Release();
    Ask<IWorldCamera>().GoTo(*last);  // he was led there to look around
    co_await RealSeconds(0.3f);
}

// Once in a life, when nothing else is on the screen.
void UnlockTours::AskForStars() {
    if (Mgr::uiMgr()->TopLayerIsMainPanel() && !DataStatic::playerRecord()->GetIsScore() && Ask<ITutorials>().HasFinishShopTutorial())
        Mgr::uiMgr()->Add<RateUsPanel>();
}
