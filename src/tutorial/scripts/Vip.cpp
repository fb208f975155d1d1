// Tutorial of the VIP and the gift, then of the jewel board: the player opens two boxes and merges the jewels.
#include "core/EvtDispatcher.h"
#include "engine/Context.h"
#include "engine/numbers/Random.h"
#include "engine/scene/Scene.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "minigames/mergegems/MergeGemNodeCom.h"
#include "minigames/mergegems/MergeGemsPanel.h"
#include "models/interfaces/IShop.h"
#include "tutorial/Tutorial.h"
#include "tutorial/scripts/Camera.h"
#include "tutorial/scripts/Harbour.h"
#include "ui/hud/MainPanel.h"
#include "ui/hud/VipArrivals.h"
#include "ui/pieces/VipNodeCom.h"
#include "world/visitors/DolphinCom.h"

using namespace TutorialWords;

namespace {
void BringVip() {
    BeginInHarbour();
    EvtDispatcher::Trigger(Events::OnTutorialShowVipGo);
    if (Service<IShop>().GetCoupons() == 0) Service<IShop>().SetCoupons(1);  // a coupon that pays for the gift instead of a video
}
void CallVip() { EvtDispatcher::Trigger(Events::OnTutorialStartVipGo); }
void ShowVip() {
    LookAt("VipBoat");
    auto* menu = Mgr::uiMgr()->Get<MainPanel>();
    // Show the VIP's button until the player has taken the gift.
    if (VipNodeCom* sign = menu ? menu->GetVipArrivals().vipShipNode() : nullptr) sign->Active(std::numeric_limits<float>::infinity());
}

void ShowGemBox() {
    LookAt("Machine1");  // instead of the VIP's boat, which is leaving or has left
    GameObject* box = Targets::Find("GemBoard");
    if (!box) return;
    box->SetActive(true);
    MergeGemSystem::Inst().ShowNodeNewBox(Random::Shared().Range(1, 6));
    if (auto* node = box->Get<MergeGemNodeCom>()) node->ChangeState(IMergeGemNode::State::Exclaim, 0);
}

// Counts the jewels on the board, because each merge leaves one less.
struct Gems {
    long most = 0;
    static long Count() {
        const auto& slots = MergeGemSystem::Inst().GetGemList();
        return std::count_if(slots.begin(), slots.end(), [](GemType type) { return type != GemType::None && type != GemType::Box; });
    }
};
void ShowDrag() {
    Context::Of<Gems>().most = Gems::Count();
    EvtDispatcher::Trigger(Events::OnTutorialOpenGemDrag);
}
bool HasMerged() {
    long now = Gems::Count(), &most = Context::Of<Gems>().most;
    if (now < most || !MergeGemSystem::Inst().FindPair() || !Mgr::uiMgr()->Get<MergeGemsPanel>()) return true;
    most = now;
    return false;
}

GameObject* VipBoat() { return ObjectOf(Scenes::FindFirst<DolphinCom>()); }
const TutorialTargets vipTargets{
    {.name = "VipBoat", .find = &VipBoat},
    {"Guest", "MainPanel", "Center/ActivityLygp/VIPBtn"},
    {"TakeGift", "VIPPanel", "Root/InRoot/Center/ButtonSet/ConfirmBtn"},
    {"GemBoard", "MainPanel", "Center/LeftMenuLygp/MergeGemNode"},
    {"FirstGem", "MergeGemsPanel", "Root/Center/MainGame/Row1"},
    {"SecondGem", "MergeGemsPanel", "Root/Center/MainGame/Row2"},
    {"GemMoney", "MergeGemsPanel", "Root/Center/Money/MoneyRect"},
};
}  // namespace

static const Tutorial vip{{
    .type = TutorialType::Vip,
    .flag = &TutorialInfo::hasFinishVipAdTutorial,
    .order = 3,
    .isDue = [] { return ProducedSalmon() > 1; },
    .isAlreadyKnown = &IsPastFirstChapter,
    .steps = {
        Do(0.1f, &BringVip),
        Say("TutorialVipAd1").WithTarget("VipBoat"),
        Do(0.1f, &CallVip),
        Do(0.1f, &ShowVip),
        Wait(0.2f),
        Tap("Guest"),
        Wait(0.2f),
        Say("TutorialVipAd2"),
        Tap("TakeGift"),
        Wait(0.2f).CountsAsFinished(),
        Say("TutorialVipAd3"),
        Do(0.2f, &ShowGemBox),
        Wait(0.5f),
        Say("TutorialVipAd4"),
        Tap("GemBoard"),
        Wait(1.7f),  // until the boxes have stopped moving
        Tap("FirstGem"),
        Wait(0.1f),
        Tap("SecondGem"),
        Wait(0.1f),
        Say("TutorialVipAd5"),
        Do(0.1f, &ShowDrag),
        Await(Events::GetNewGem).Until(&HasMerged).Free(),
        Wait(0.2f),
        Say("TutorialVipAd6"),
        Wait(0.2f),
        Tap("NewProduct"),
        Wait(0.1f),
        Show("GemMoney", "TutorialVipAd7"),
    },
}};
