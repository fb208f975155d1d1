#include "world/market/CommunityCom.h"

#include "core/EvtDispatcher.h"
#include "engine/data/Fields.h"
#include "world/market/MarketRoomCom.h"

FIELDS_OF(CommunityCom, Component, type_, square_, gardens_)

void CommunityCom::Init(const Houses& houses, BuildProgress stage) {
    models_ = &houses;
    stage_ = stage;
    auto rooms = Object()->GetAllInChildren<MarketRoomCom>(true);
    for (MarketRoomCom* room : rooms) room->Object()->SetActive(stage == BuildProgress::Unlock);
    UpdateVillageState();
    if (stage != BuildProgress::Unlock || !rooms_.empty()) return;
    if (rooms.size() != houses.size()) return Log::Error("marketRooms and roomModels do not match.marketRooms:{},roomModels:{}", rooms.size(), houses.size());
    rooms_ = rooms;
    for (size_t i = 0; i < rooms_.size(); ++i) rooms_[i]->Init(*houses[i], i ? houses[i - 1].get() : nullptr, square_->Position(), type_);
    EvtDispatcher::AddListener(Events::OnMarketRoomRefreshLvChange, {this, &CommunityCom::UpdateVillageState});
}

void CommunityCom::UpdateVillageState() {
    bool isGrand = std::all_of(models_->begin(), models_->end(), [](const auto& house) { return house->GetCurrentHyperState(); });
    size_t shown = stage_ != BuildProgress::Unlock ? 0 : isGrand ? 2 : 1;
    for (size_t i = 0; i < gardens_.size(); ++i)
        if (gardens_[i]) gardens_[i]->SetActive(i == shown);
}

MarketRoomCom* CommunityCom::GetTutorialMarketRoomCom(int id) const {
    auto found = std::find_if(rooms_.begin(), rooms_.end(), [id](MarketRoomCom* room) { return room->GetRoomId() == id; });
    return found == rooms_.end() ? nullptr : *found;
}
