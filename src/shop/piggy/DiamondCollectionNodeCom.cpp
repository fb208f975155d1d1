// The piggy bank on the main screen: collected gems fly into it. Once it is full, it shakes and has a badge.
#include "core/EventArgs.h"
#include "core/EvtDispatcher.h"
#include "engine/data/Fields.h"
#include "engine/numbers/Random.h"
#include "engine/scene/Need.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Widget.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "framework/ui/PanelView.h"
#include "models/interfaces/ITutorials.h"
#include "shop/piggy/DiamondCollectionModel.h"
#include "shop/piggy/DiamondCollectionPanel.h"

class DiamondCollectionNodeCom : public PanelView {
    REFLECTED
public:
    void Start() override;

private:
    void UpdateUI();
    void OnBackToMain();
    void Fly(int count);
    void Shake(bool isFull);
    int collected_ = 0, level_ = -1;
    bool isShaking_ = false;
};
FIELDS_OF(DiamondCollectionNodeCom, PanelView)

void DiamondCollectionNodeCom::Start() {
    Need<Button>(Object())->OnClick().Add({this, [] { Mgr::uiMgr()->Add<DiamondCollectionPanel>(); }});
    for (Events news : {Events::OnUpdateUI, Events::OnMainMoneyChange, Events::OnUpdateDiamondCollectPanel, Events::OnTutorialFinish})
        EvtDispatcher::AddListener(news, {this, &DiamondCollectionNodeCom::UpdateUI});
    // [gems]
    EvtDispatcher::AddListener(Events::OnDiamondCollected, {this, [this](const EventArgs& args) { collected_ += args.Get<int>(0); }});
    EvtDispatcher::AddListener(Events::OnBackToMain, {this, &DiamondCollectionNodeCom::OnBackToMain});
    UpdateUI();
}

void DiamondCollectionNodeCom::UpdateUI() {
    constexpr float MinFill = 0.1f;
    DiamondCollectionModel& bank = DiamondCollectionModel::Inst();
    Need<CanvasGroup>(Object())->SetAlpha(Service<ITutorials>().HasFinishShopTutorial() ? 1 : 0);
    Need<CanvasGroup>(Object())->SetBlocksTouches(Service<ITutorials>().HasFinishShopTutorial());
    if (std::exchange(level_, bank.Lv()) != bank.Lv()) {
        Need<Image>(Object(), "Piggy")->SetSprite(fmt::format("Main/Piggy/piggy_lv0{}", level_));
        Need<Image>(Object(), "PiggyBg")->SetSprite(fmt::format("Main/Piggy/piggy_lv0{}", level_));
    }
    Need<Image>(Object(), "Piggy")->SetFillAmount(std::max(float(bank.CurrentDiamond()) / float(std::max(bank.Capacity(), 1)), MinFill));
    Need<GameObject>(Object(), "Full")->SetActive(bank.CanLevelUp());
    Shake(bank.CanLevelUp());
}

void DiamondCollectionNodeCom::Shake(bool isFull) {
    if (std::exchange(isShaking_, isFull) == isFull) return;
    GameObject* piggy = Need<GameObject>(Object(), "Piggy");
    Tweens::KillAll(piggy);
    piggy->SetLocalRotation(Math::FromEuler({0, 0, 0}));
    if (isFull) Tweens::LocalRotate(piggy, {0, 0, 8}, 0.25f).SetEase(Ease::InOutSine).SetLoops(-1, Loop::Yoyo);
}

// Collected gems fly in when the player returns to the main screen.
void DiamondCollectionNodeCom::OnBackToMain() {
    constexpr int Max = 15;
    int count = std::min(std::exchange(collected_, 0), Max);
    if (count > 0 && Service<ITutorials>().HasFinishShopTutorial()) Fly(count);
}

void DiamondCollectionNodeCom::Fly(int count) {
    GameObject* gem = Need<GameObject>(Object(), "Diamond");
    Random& random = Random::Shared();
    for (int i = 0; i < count; ++i) {
        GameObject* copy = gem->Clone(Object());
        copy->SetActive(true);
        copy->SetPosition(Vector3{random.Range(-0.4f, 0.4f), random.Range(-0.4f, 0.4f), gem->Position().z});
        Tweens::LocalMove(copy, Vector3(0), 0.7f).SetEase(Ease::InBack).SetDelay(0.04f * float(i)).OnComplete({copy, [copy] { copy->Destroy(); }});
    }
}
