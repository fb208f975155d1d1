#pragma once
// A plot with a building: first the empty lot, then the site with builders and the time that is left, then the finished building. It
// follows the progress of a model. A tap tells what is missing, opens the building panel or, if no time is left, finishes the building.
//
//     site->OnBuilt = {this, &X::Open};          // called once: now, or when the building is finished
//     site->OnLockedTap = {this, [] { ... }};
//     site->Init(*model, Events::OnMarketBuildStateChange);
#include "core/Events.h"
#include "engine/physics/Collider.h"
#include "models/BuildPanels.h"
#include "world/presentation/BubbleRequests.h"

class BuildingSiteCom : public Component {
    REFLECTED
public:
    Callback<void()> OnBuilt, OnLockedTap;
    void Init(IBuildPanelModel& model, Events news);
    void Refresh();  // call it when the progress changes without the event that Init() got
    BuildProgress Stage() const { return model_ ? model_->GetBuildProgress() : BuildProgress::Lock; }
    GameObject* Spot() const { return spot_.Get(); }  // the middle of the plot; active while the plot takes taps

private:
    void OnTap();
    void ShowTimeLeft();
    void Rise();
    std::vector<Ref<GameObject>> stages_;  // lot, site, building
    Ref<GameObject> spot_;                 // has a ClickObjCom for taps on the plot
    float width_ = 20;                     // metres; width of the effect around the finished building
    Ref<IBuildPanelModel> model_;
    SliderBubbleInfo timeLeft_;
    bool isBuilt_ = false, isSilent_ = true;  // isSilent_: during Init(), a finished building appears without sound and movement
};
