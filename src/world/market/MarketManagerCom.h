#pragma once
// The market as a part of the town: its building site, its village, and the market itself once it is built.
#include "engine/scene/Object.h"

class BuildingSiteCom;
class CommunityCom;
class MarketMainCom;
class MarketModel;

class MarketManagerCom : public Component {
    REFLECTED
public:
    void Init(MarketModel& model);
    BuildingSiteCom& Site() const { return *site_; }
    CommunityCom* GetCommunityCom() const { return village_.Get(); }
    MarketMainCom* Hall() const { return hall_.Get(); }
    bool IsInit() const { return isInit_; }  // the market is built and works

private:
    void Open();
    void ShowVillage();
    Ref<BuildingSiteCom> site_;
    Ref<MarketMainCom> hall_;
    Ref<CommunityCom> village_;
    Ref<MarketModel> model_;
    bool isInit_ = false;
};
