#include "world/market/MarketManagerCom.h"

#include "core/EvtDispatcher.h"
#include "engine/data/Fields.h"
#include "models/MarketModel.h"
#include "ui/management/ManagerRoastPanel.h"
#include "world/market/BuildingSiteCom.h"
#include "world/market/CommunityCom.h"
#include "world/market/MarketMainCom.h"

FIELDS_OF(MarketManagerCom, Component, site_, hall_, village_)

void MarketManagerCom::Init(MarketModel& model) {
    model_ = &model;
    EvtDispatcher::AddListener(Events::OnMarketBuildStateChange, {this, &MarketManagerCom::ShowVillage});
    site_->OnLockedTap = {this, [] { ManagerRoastPanel::OpenWharf(ManagerRoastPanel::RoastType::MarketLocked); }};
    site_->OnBuilt = {this, &MarketManagerCom::Open};
    site_->Init(model, Events::OnMarketBuildStateChange);
    ShowVillage();
}

void MarketManagerCom::ShowVillage() { village_->Init(model_->GetRoomModels(), model_->GetBuildProgress()); }

void MarketManagerCom::Open() {
    isInit_ = true;
    hall_->Init(*model_);
}
