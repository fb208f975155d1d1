#include "services/ads/ADRewardManager.h"

#include "core/TimeUtils.h"
#include "models/DataStatic.h"
#include "models/interfaces/IShop.h"
#include "models/interfaces/ITutorials.h"
#include "ui/pieces/OpenShop.h"

static bool IsFreeMoneyReady() {
    float last = DataStatic::values().lastGerFreeMoneyTime;
    return last == 0 || TimeUtils::GetGameTime() - last >= (Service<IShop>().HasNoad() ? 90.0f : 30.0f);
}

bool ADRewardManager::CanWatchAD(eADType e) {
    switch (e) {
        case eADType::FreeMoney: return IsFreeMoneyReady();
        case eADType::FreeBox: return Service<ITutorials>().HasFinishShopTutorial() && Service<IShop>().FreeBox().IsFree();
        case eADType::FreeGem: return Service<ITutorials>().HasFinishShopTutorial() && Service<IShop>().FreeGem().IsFree();
        default: return Service<IOfferPanels>().IsShown(e);
    }
}

static constexpr eADType InOrder[] = {eADType::VIP, eADType::Helicopter, eADType::FreeMoney, eADType::FreeBox, eADType::FreeGem, eADType::Accel, eADType::Double};

bool ADRewardManager::GetADCanWatch(const std::string& sourcePage) {
    auto first = std::find_if(std::begin(InOrder), std::end(InOrder), &CanWatchAD);
    if (first == std::end(InOrder)) return false;
    if (*first != eADType::FreeBox && *first != eADType::FreeGem) return Service<IOfferPanels>().Open(*first);
    OpenShop(*first == eADType::FreeBox ? "FreeChest" : "Gem2", sourcePage);
    return true;
}

bool ADRewardManager::CheckAllADCanWatch() { return std::any_of(std::begin(InOrder), std::end(InOrder), &CanWatchAD); }
