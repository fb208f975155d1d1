#include "events/netfish/NetFishClicks.h"

#include "core/components/VibationUtils.h"
#include "data/tables/Const.h"
#include "engine/data/Fields.h"
#include "engine/time/Clock.h"
#include "events/netfish/NetFishMainPanel.h"
#include "events/netfish/NetFishModel.h"
#include "framework/GameAudioManager.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/interfaces/INetFish.h"
#include "models/interfaces/ITutorials.h"

FIELDS_OF(NetFishPearlOysterClickCom, Component, TargetEffectGo)
FIELDS_OF(NetFishUpgradeClickCom, Component)

void NetFishPearlOysterClickCom::Init() {
    _canClick = NetFishModel::Inst().CanGetPearlOyster();
    TargetEffectGo->SetActive(_canClick);
}

void NetFishPearlOysterClickCom::Update() {
    if (_canClick || (sinceCheck_ += Clock::RealDelta()) < 1) return;
    sinceCheck_ = 0;
    Init();
}

void NetFishPearlOysterClickCom::OnClick() {
    if (!_canClick || (Service<ITutorials>().IsPanelOpen() && Service<INetFish>().IsRoundOn())) return;
    _canClick = false;
    TargetEffectGo->SetActive(false);
    NetFishModel::Inst().SetLastPearlOysterTime();
    DataStatic::player()->SetNetFishPearl(NetFishModel::Inst().Pearl() + Const::NetFishPearlOysterCount, true);
}

void NetFishUpgradeClickCom::OnClick() {
    OnClickSound();
    if (auto* screen = Mgr::uiMgr()->Get<NetFishMainPanel>()) screen->OnClickUpgradeBtn();
}

void NetFishUpgradeClickCom::OnClickSound() {
    VibationUtils::VibrateLight();
    Mgr::audioMgr()->PlayTap();
}
