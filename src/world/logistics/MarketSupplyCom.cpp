#include "world/logistics/MarketSupplyCom.h"

#include "data/records/OrderInfo.h"
#include "engine/data/Fields.h"
#include "engine/numbers/Random.h"
#include "engine/time/Clock.h"
#include "missions/OrderManager.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/PlayerRecordModel.h"
#include "world/logistics/MarketForkliftCom.h"
#include "world/logistics/WareHouseCom.h"
#include "world/logistics/WareHouseHeapCom.h"

FIELDS_OF(MarketSupplyCom, Component)

void MarketSupplyCom::Begin(ICrateYard& yard) {
    yard_ = &yard;
    warehouse_ = Object()->GetInParent<WareHouseCom>();
    forklifts_ = Object()->GetAllInChildren<MarketForkliftCom>();
    for (MarketForkliftCom* forklift : forklifts_) forklift->OnFree().Add({this, &MarketSupplyCom::TrySend});
}

int MarketSupplyCom::CountInTransit() const {
    int count = 0;
    for (MarketForkliftCom* forklift : forklifts_)
        if (CarryTrip* trip = forklift->Trip()) count += trip->Count();
    return count;
}

MarketForkliftCom* MarketSupplyCom::GetEmptyForklift() const {
    auto found = std::find_if(forklifts_.begin(), forklifts_.end(), [](MarketForkliftCom* forklift) { return !forklift->IsOnWork(); });
    return found == forklifts_.end() ? nullptr : *found;
}

void MarketSupplyCom::Update() {
    constexpr float Gap = 5;
    if (!yard_ || (time_ += Clock::Delta()) < Gap) return;
    time_ = 0;
    TrySend();
}

// Space in the yard, minus the crates that forklifts are bringing.
int MarketSupplyCom::FreeSlotsFor(SeafoodType seafood) const {
    int ofItsRoom = 0;
    for (MarketForkliftCom* forklift : forklifts_)
        if (CarryTrip* trip = forklift->Trip(); trip && RoomOf(trip->Seafood()) == RoomOf(seafood)) ofItsRoom += trip->Count();
    return std::min(yard_->GetOutsideRemainingCapcity() - CountInTransit(), yard_->FreeSlotsFor(seafood) - ofItsRoom);
}

void MarketSupplyCom::TrySend() {
    if (!yard_ || !warehouse_ || DataStatic::isSceneChange() || !GetEmptyForklift()) return;
    SeafoodType seafood = GetMarketNeedSeafoodType();
    WareHouseHeapCom* heap = warehouse_->Heap(seafood);
    while (MarketForkliftCom* forklift = GetEmptyForklift()) {
        int room = FreeSlotsFor(seafood);
        if (!heap || room < 1) return;
        CrateClaim goods = heap->RemoveCase(std::min(forklift->CatachCases(), room));
        if (goods.Count() == 0) return;
        Vector3 lie = goods.Place(), from = warehouse_->GetClosetPos(lie);
        auto deliver = [this](const CarryTrip::Delivery& load) {
            DataStatic::playerRecord()->SetSellFoodNum(load.count);
            if (yard_) yard_->Unload(load.seafood, load.count, load.from);
        };
        forklift->Send(std::make_shared<CarryTrip>(*forklift, std::move(goods), from, from, Callback<void(const CarryTrip::Delivery&)>(this, deliver)), lie);
    }
}

// ---------------------------------------------------------------- choice of the seafood
// The seafoods of a room that are in the warehouse, without the one that the current order needs. If the first room has only that one, it is kept.
std::vector<SeafoodType> MarketSupplyCom::Offer(int room) const {
    std::vector<SeafoodType> kinds;
    for (int i = 0; i < KindsPerRoom; ++i)
        if (WareHouseHeapCom* heap = warehouse_->Heap(KindInRoom(room, i)); heap && !heap->IsEmpty()) kinds.push_back(KindInRoom(room, i));
    const OrderInfo* order = OrderManager::Ins().OrderInDelivery();
    if (order && !order->seafoodTypes.empty() && (kinds.size() > 1 || room > 0)) std::erase(kinds, order->seafoodTypes[0]);
    return kinds;
}

// Chooses one of the rooms for which the warehouse has seafood and the yard has space, and returns a random seafood of it. If there is no
// such room, returns Salmon.
SeafoodType MarketSupplyCom::GetMarketNeedSeafoodType() {
    constexpr int Turn = 3;
    bool isForMarket = ++calls_ % Turn != 0;
    auto need = [&](int room) {
        if (isForMarket) return -Player().GetMarketModel()->GetCurrentSeafoodCapacityByRoom(room);
        int count = 0;
        for (int i = 0; i < KindsPerRoom; ++i)
            if (WareHouseHeapCom* heap = warehouse_->Heap(KindInRoom(room, i))) count += heap->RealCaseCount();
        return count;
    };
    std::vector<SeafoodType> best;
    for (int room = 0; room < MarketModel::LineCount(); ++room) {
        std::vector<SeafoodType> kinds = Offer(room);
        if (!kinds.empty() && FreeSlotsFor(kinds[0]) > 0 && (best.empty() || need(room) > need(RoomOf(best[0])))) best = std::move(kinds);
    }
    return best.empty() ? SeafoodType::Salmon : best[size_t(Random::Shared().Range(0, int(best.size())))];
}
