#include "world/logistics/MarketSupplyCom.h"

#include "data/records/OrderInfo.h"
#include "engine/data/Fields.h"
#include "engine/numbers/Random.h"
#include "engine/scene/Need.h"
#include "engine/time/Clock.h"
#include "missions/OrderManager.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/PlayerRecordModel.h"
#include "world/logistics/MarketForkliftCom.h"
#include "world/logistics/WareHouseCom.h"
#include "world/logistics/WareHouseHeapCom.h"

FIELDS_OF(MarketSupplyCom, Component)

static PlayerModel& Player() { return *DataStatic::player(); }
static constexpr int KindsPerRoom = 3;

void MarketSupplyCom::Begin(ICrateYard& yard) {
    yard_ = &yard;
    warehouse_ = Object()->GetInParent<WareHouseCom>();
    forklifts_ = Object()->GetAllInChildren<MarketForkliftCom>();
    for (MarketForkliftCom* forklift : forklifts_) forklift->OnFree().Add({this, &MarketSupplyCom::TrySend});
}

int MarketSupplyCom::OnTheWay() const {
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

// No more than the yard has room for, those counted that are being brought.
void MarketSupplyCom::TrySend() {
    if (!yard_ || !warehouse_ || DataStatic::isSceneChange() || !GetEmptyForklift()) return;
    WareHouseHeapCom* heap = warehouse_->Heap(GetMarketNeedSeafoodType());
    while (MarketForkliftCom* forklift = GetEmptyForklift()) {
        int room = yard_->GetOutsideRemainingCapcity() - OnTheWay();
        if (!heap || room < 1) return;
        CrateClaim goods = heap->RemoveCase(std::min(forklift->CatachCases(), room));
        if (goods.Count() == 0) return;
        Vector3 lie = goods.Place(), from = warehouse_->GetClosetPos(lie);
        auto deliver = [this](const CarryTrip::Delivery& load) {
            DataStatic::playerRecord()->SetSellFoodNum(load.count);
            if (yard_) yard_->Unload(load.seafood, load.count);
        };
        forklift->Send(std::make_shared<CarryTrip>(*forklift, std::move(goods), from, from, Callback<void(const CarryTrip::Delivery&)>(this, deliver)), lie);
    }
}

// ---------------------------------------------------------------- what is brought
int MarketSupplyCom::NeediestRoom(int rooms) {
    constexpr int Turn = 3;
    auto inWarehouse = [this](int room) {
        int count = 0;
        for (int kind = room * KindsPerRoom; kind < (room + 1) * KindsPerRoom; ++kind)
            if (WareHouseHeapCom* heap = warehouse_->Heap(SeafoodType(kind))) count += heap->RealCaseCount();
        return count;
    };
    MarketModel& market = *Player().GetMarketModel();
    bool isForMarket = ++calls_ % Turn != 0;
    int best = 0;
    for (int room = 1; room < rooms; ++room) {
        if (isForMarket ? market.GetCurrentSeafoodCapacityByRoom(room) <= market.GetCurrentSeafoodCapacityByRoom(best) : inWarehouse(room) > inWarehouse(best)) best = room;
    }
    return best;
}

// Any seafood of the room that there is; if it has none, of the room before. What an order waits for is left to it, if there is another.
SeafoodType MarketSupplyCom::GetMarketNeedSeafoodType() {
    const OrderInfo* order = OrderManager::Ins().GetOrderState() == EOrderState::Delivery ? OrderManager::Ins().GetCurrentInfo() : nullptr;
    int ordered = order && !order->seafoodTypes.empty() ? int(order->seafoodTypes[0]) : -1;
    int rooms = std::clamp(Player().GetCurrentChapterUseIndex(), 1, SeafoodCount / KindsPerRoom);
    for (int room = NeediestRoom(rooms); room >= 0; --room) {
        std::vector<int> kinds;
        for (int kind = room * KindsPerRoom; kind < (room + 1) * KindsPerRoom; ++kind)
            if (WareHouseHeapCom* heap = warehouse_->Heap(SeafoodType(kind)); heap && !heap->IsEmpty()) kinds.push_back(kind);
        if (kinds.size() > 1 || room > 0) std::erase(kinds, ordered);
        if (!kinds.empty()) return SeafoodType(kinds[size_t(Random::Shared().Range(0, int(kinds.size())))]);
    }
    return SeafoodType::Salmon;
}
