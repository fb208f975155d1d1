#pragma once
// A village beside the market or the restaurant. Its houses stand as soon as the building does that they belong to, and send people there.
#include "core/Kinds.h"
#include "engine/scene/Object.h"

class MarketRoomCom;
class MarketRoomModel;

class CommunityCom : public Component {
    REFLECTED
public:
    using Houses = std::vector<std::unique_ptr<MarketRoomModel>>;
    // Again whenever its building's stage has changed. Before it stands, gardens are all there is.
    void Init(const Houses& houses, BuildProgress stage);
    void UpdateVillageState();  // its gardens, which are finest when all houses are
    HouseType BelongsTo() const { return type_; }
    MarketRoomCom* GetTutorialMarketRoomCom(int id) const;

private:
    HouseType type_ = HouseType::Market;
    Ref<GameObject> square_;                // where its people decide where to go
    std::vector<Ref<GameObject>> gardens_;  // before, with houses, with grand houses
    const Houses* models_ = nullptr;
    BuildProgress stage_ = BuildProgress::Lock;
    std::vector<MarketRoomCom*> rooms_;
};
