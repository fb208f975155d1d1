#include "tutorial/TutorialMgr.h"

#include "framework/AppStatic.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/PlayerRecordModel.h"
#include "models/neighbours/IShop.h"
#include "services/AnalyticsManager.h"
#include "tutorial/TutorialPanel.h"
#include "ui/management/MachineBuildPanel.h"
#include "ui/management/MachinePanel.h"
#include "ui/management/ShipDetailPanel.h"
#include "world/market/MarketManagerCom.h"
#include "world/market/restaurant/RestaurantManagerCom.h"
#include "world/presentation/CameraMovementController.h"
#include "world/production/SplineInitCom.h"

std::vector<const TutorialScript*> TutorialMgr::All() {
    using namespace TutorialScripts;
    return {&newPlayer, &openMarket, &market, &openRestaurant, &restaurant, &openMap, &map, &order, &vip, &shop, &wharf, &collect, &conveyor};
}

const TutorialScript* TutorialMgr::ScriptOf(TutorialType type) {
    for (const TutorialScript* script : All())
        if (script->type == type) return script;
    return nullptr;
}

bool TutorialMgr::Start(TutorialType type) {
    const TutorialScript* script = ScriptOf(type);
    if (!script || !TutorialPanel::Begin(*script)) return false;
    if (type == TutorialType::NewPlayer) Mgr::analyMgr()->TutorialStart();
    return true;
}

void TutorialMgr::StartVipAd() {
    CFramework::IUIManager& ui = *Mgr::uiMgr();
    CFramework::UIObject* top = ui.GetTopLayer();
    if (top && !ui.TopLayerIsMainPanel()) {
        if (!top->canBack || TutorialPanel::Current() || Ask<IShop>().IsPurchaseInProgress()) return;
        ui.Close(top, true, false);
    }
    ui.Close<MachineBuildPanel>();
    ui.Close<ShipDetailPanel>();
    ui.Close<MachinePanel>();
    Start(TutorialType::Vip);
}

namespace {
using T = TutorialInfo;
PlayerModel& Player() { return *DataStatic::player(); }
int Chapter() { return Player().GetCurrentChapterUseIndex(); }
int Stars() { return Player().GetCurrentNormalChapter()->GetStarNum(); }
int Salmon() { return DataStatic::playerRecord()->GetProducedSalmonNum(); }
bool IsViewFree() {
    auto* camera = CameraMovementController::inst();
    return !camera || camera->GetCanControl();
}

// In the order in which they are looked at. Who is in a later chapter than the lesson's own knows the thing already: `isLate`.
struct Lesson {
    TutorialType type;
    TutorialModel::Flag flag;
    bool (*isDue)();
    bool (*isLate)();
};
bool IsPastFirst() { return Chapter() > 0; }
bool IsPastSecond() { return Chapter() > 1; }
RestaurantManagerCom* Restaurant() { return SplineInitCom::inst() ? SplineInitCom::inst()->GetRestaurantManagerCom() : nullptr; }
bool IsFarEnoughToDine() { return Chapter() > 1 || (Chapter() == 1 && Stars() > 2); }
MarketManagerCom* Market() { return SplineInitCom::inst() ? SplineInitCom::inst()->GetMarketManagerCom() : nullptr; }
const Lesson lessons[] = {
    {TutorialType::Shop, &T::hasFinishShopTutorial, [] { return Chapter() == 0 && Stars() >= 1; }, &IsPastFirst},
    {TutorialType::Order, &T::hasFinishOrderTutorial, [] { return IsViewFree() && Salmon() >= AppStatic().OpenOrderTutorial; }, &IsPastFirst},
    {TutorialType::Vip, &T::hasFinishVipAdTutorial, [] { return IsViewFree() && Salmon() > 1; }, &IsPastFirst},
    {TutorialType::OpenMarket, &T::hasFinishOpenMarketTutorial, [] { return Chapter() == 1 && Stars() == 1 && Market(); }, &IsPastSecond},
    {TutorialType::Market, &T::hasFinishMarketTutorial, [] { return Chapter() == 1 && Market() && Market()->IsInit(); }, &IsPastSecond},
    {TutorialType::OpenMap, &T::hasFinishOpenMapTutorial, [] { return Chapter() == 0 && Player().GetCurrentNormalChapter()->IsStarMax(); }, &IsPastFirst},
    {TutorialType::OpenRestaurant, &T::hasFinishOpenResantTutorial, [] { return IsFarEnoughToDine() && Restaurant(); }, nullptr},
    {TutorialType::Restaurant, &T::hasFinishResantTutorial,
     [] { return TutorialModel::Inst().Has(&T::hasFinishOpenResantTutorial) && IsFarEnoughToDine() && Restaurant() && Restaurant()->IsInit(); }, nullptr},
};
}  // namespace

std::optional<TutorialType> TutorialMgr::Due() {
    for (const Lesson& lesson : lessons)
        if (!TutorialModel::Inst().Has(lesson.flag) && ScriptOf(lesson.type) && lesson.isDue()) return lesson.type;
    return std::nullopt;
}

void TutorialMgr::CheckStarts() {
    if (!TutorialModel::Inst().HasFinishNewerTutorial() || !Mgr::uiMgr()->TopLayerIsMainPanel()) return;
    for (const Lesson& lesson : lessons)
        if (!TutorialModel::Inst().Has(lesson.flag) && lesson.isLate && lesson.isLate() && !lesson.isDue()) TutorialModel::Inst().Set(lesson.flag);
    if (Chapter() > 0 && !TutorialModel::Inst().Has(&T::hasFinishMapTutorial)) TutorialModel::Inst().Set(&T::hasFinishMapTutorial);
    if (auto due = Due()) Start(*due);
}
