#include "events/town/TownServiceCom.h"

#include "core/EvtDispatcher.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "engine/tween/Tween.h"
#include "events/town/TownBuildingCom.h"
#include "events/town/TownBuildingsFullPanel.h"
#include "events/town/TownMainPanel.h"
#include "events/town/TownModel.h"
#include "framework/Mgr.h"
#include "framework/assets/EffectManager.h"
#include "framework/ui/IUIManager.h"
#include "models/Sounds.h"
#include "models/interfaces/IWorldCamera.h"
#include "models/interfaces/Service.h"

FIELDS_OF(TownServiceCom, Component)

void TownServiceCom::Initialize(TownModel& town, GameObject& looks) {
    const auto& models = town.GetAllBuildingModels();
    if (Object()->ChildCount() < int(models.size())) throw std::invalid_argument("building transform less than building model");
    centre_ = Need<GameObject>(&looks, town.ServiceName());
    UpdateServiceBuilding(town.Lv());
    town.onTownLvChange.Add({this, &TownServiceCom::UpgradeServiceBuilding});
    for (size_t i = 0; i < models.size(); ++i)
        Need<TownBuildingCom>(Object()->Child(int(i)))->Initialize(*models[i], *Need<GameObject>(&looks, models[i]->Name()));
    EvtDispatcher::AddListener(Events::OnTownCenterUpgrade, {this, &TownServiceCom::OnTownCenterUpgrade});
}

void TownServiceCom::OnClick() { Mgr::uiMgr()->Add<TownBuildingsFullPanel>(); }
TownBuildingCom* TownServiceCom::GetTutorialBuild() const { return Object()->GetInChildren<TownBuildingCom>(); }

// ---------------------------------------------------------------- growth of the centre
void TownServiceCom::UpdateServiceBuilding(int lv) {
    preBuilding_ = curBuilding_ = centre_->Child(lv);
    for (GameObject* look : centre_->Children()) look->SetActive(look == curBuilding_.Get());
}
void TownServiceCom::UpgradeServiceBuilding(int lv) { curBuilding_ = centre_->Child(lv); }

void TownServiceCom::OnTownCenterUpgrade() { PlayTownCenterUpgrade(); }

Routine TownServiceCom::PlayTownCenterUpgrade() {
    constexpr float Height = 10;
    struct Mask {  // unlocks the screen even if the routine stops early
        static void Set(bool isOn) {
            if (auto* hud = Mgr::uiMgr() ? Mgr::uiMgr()->Get<TownMainPanel>() : nullptr) hud->OnChangeMainPanelMask(isOn);
        }
        Mask() { Set(true); }
        ~Mask() {
            Set(false);
            Service<IWorldCamera>().Release();
        }
    } mask;
    co_await Seconds(0.2f);
    Service<IWorldCamera>().FocusOn(centre_->Position(), 0);
    co_await Seconds(1);
    Mgr::effectMgr()->ShowUnlock(centre_->Position() + Vector3(0, Height, 0), 20);
    PlaySound("Evolve");
    ChangeBuilding();
    co_await Seconds(1);
}

void TownServiceCom::ChangeBuilding() {
    GameObject *before = preBuilding_.Get(), *now = curBuilding_.Get();
    preBuilding_ = now;
    if (before && now && before != now) ShowChangeNode(*before, *now);
}

// The old look shrinks to the ground, then the new one grows from there.
void TownServiceCom::ShowChangeNode(GameObject& oldNode, GameObject& newNode) {
    Tweens::Scale(&oldNode, {1, 0, 1}, 0.4f).SetEase(Ease::InBack).OnComplete({newNode, [old = Ref<GameObject>(&oldNode), next = &newNode] {
        if (old) old->SetActive(false), old->SetLocalScale(Vector3(1));
        next->SetActive(true);
        next->SetLocalScale({1, 0, 1});
        Sequence rise;
        rise.Append(Tweens::Scale(next, {1, 1.3f, 1}, 0.5f).SetEase(Ease::OutBack));
        rise.Append(Tweens::Scale(next, {1, 1, 1}, 0.3f).SetEase(Ease::OutExpo));
    }});
}
