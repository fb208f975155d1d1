#include "ui/hud/UnlockTours.h"

#include "core/EvtDispatcher.h"
#include "framework/AppStatic.h"
#include "framework/GameAudioManager.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "models/DataStatic.h"
#include "models/PlayerRecordModel.h"
#include "models/interfaces/ITutorials.h"
#include "models/interfaces/IWorldCamera.h"
#include "services/InAppReviewUtil.h"
#include "ui/dialogs/RateUsPanel.h"
#include "ui/dialogs/SupportMail.h"
#include "world/logistics/ShipCom.h"
#include "world/presentation/EmojiCom.h"

UnlockTours::UnlockTours(Callback<void(bool)> blockInput, Finder managerOf, Finder wharfOf)
    : blockInput_(std::move(blockInput)), wharfOf_(wharfOf), managerOf_(managerOf) {
    EvtDispatcher::AddListener(Events::ShowUnlockWharf, {this, [this](const EventArgs& args) { Queue(wharves_, args); }});
    EvtDispatcher::AddListener(Events::ShowUnlockManger, {this, [this](const EventArgs& args) { Queue(UnlockManagerId, args); }});
}

// [id], or [-1] to start the tour now.
void UnlockTours::Queue(std::vector<int>& queue, const EventArgs& args) {
    int id = args.Get<int>(0);
    if (id < 0) Go();
    else if (std::find(queue.begin(), queue.end(), id) == queue.end()) queue.push_back(id);
}

void UnlockTours::Go() {
    if (!isRunning_ && !(wharves_.empty() && UnlockManagerId.empty())) UnlockManagerAnim();
}

Routine UnlockTours::UnlockManagerAnim() {
    struct TourGuard {  // allows touches and the next tour, however this one ends
        Ref<UnlockTours> tour;
        ~TourGuard() {
            if (!tour) return;
            tour->isRunning_ = false;
            tour->blockInput_(false);
        }
    } guard{this};
    isRunning_ = true;
    bool hasMetManagers = false;
    Ref<GameObject> last;
    co_await Until([] { return Mgr::uiMgr()->TopLayerIsMainPanel(); });  // wait, because the manager may have been hired in a panel
    while (!wharves_.empty() || !UnlockManagerId.empty()) {
        bool isWharf = !wharves_.empty();
        hasMetManagers |= !isWharf;
        std::vector<int>& queue = isWharf ? wharves_ : UnlockManagerId;
        GameObject* place = (isWharf ? wharfOf_ : managerOf_)(queue.front());
        queue.erase(queue.begin());
        if (!place) continue;
        last = place;
        if (auto* mood = place->Get<EmojiCom>()) mood->PlayRandomEmoji();
        blockInput_(true);
        Service<IWorldCamera>().Follow(*place, 0);  // follow, because a captain's ship may be moving
        if (Mgr::audioMgr()) Mgr::audioMgr()->PlaySound("unlock", true, 1);
        co_await RealSeconds(1);
    }
    if (!last.IsEmpty()) {
        // The camera stays at the last place, so that the player can look around. If that is on a ship or a tutorial is due, the camera
        // returns to where it was.
        const bool isCalled = Service<ITutorials>().IsOneDue();
        if (last && !last->GetInParent<ShipCom>() && !isCalled) Service<IWorldCamera>().Stay();
        else Service<IWorldCamera>().Release();
        co_await RealSeconds(isCalled ? 0.7f : 0.3f);
    }
    blockInput_(false);
    if (hasMetManagers) AskForStars();
}

// Asks for a rating, at most once and not in the theme park. The game needs a page in the store and an address for mails, because the stars
// decide which of them opens.
void UnlockTours::AskForStars() {
    if (AppStatic().GameType == GameType::LegoLand || !HasSupportMail() || !InAppReviewUtil::HasStorePage()) return;
    if (Mgr::uiMgr()->TopLayerIsMainPanel() && !DataStatic::playerRecord()->GetIsScore() && Service<ITutorials>().HasFinishShopTutorial())
        Mgr::uiMgr()->Add<RateUsPanel>();
}
