#pragma once
// A village beside the market or the restaurant. Its lots appear when that building is finished. The houses on them send residents to the
// village's square.
#include "core/Kinds.h"
#include "engine/scene/Object.h"

class MarketRoomCom;
class MarketRoomModel;

class CommunityCom : public Component {
    REFLECTED
public:
    using Houses = std::vector<std::unique_ptr<MarketRoomModel>>;
    // Call it again whenever the progress of the market or restaurant changes. Until that building is finished, the village has only gardens.
    void Init(const Houses& houses, BuildProgress stage);
    void UpdateVillageState();  // shows the gardens for the current progress; the finest when all houses are grand
    HouseType GetHouseType() const { return type_; }
    MarketRoomCom* GetTutorialMarketRoomCom(int id) const;

private:
    HouseType type_ = HouseType::Market;
    Ref<GameObject> square_;                // where residents decide where to go
    std::vector<Ref<GameObject>> gardens_;  // one for each stage: no houses, houses, only grand houses
    const Houses* models_ = nullptr;
    BuildProgress stage_ = BuildProgress::Lock;
    std::vector<MarketRoomCom*> rooms_;
};
