#pragma once
// A plot on which a building goes up: the empty lot, then the site with its builders and the time that is left, then the finished house. It
// follows a model's stage of building; a tap says what is missing, or leads to the building panel.
//
//     site->OnBuilt = {this, &X::Open};          // once: now, or when the house is finished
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
    void Refresh();  // also when something else has changed the stage
    BuildProgress Stage() const { return model_ ? model_->GetBuildProgress() : BuildProgress::Lock; }
    GameObject* Spot() const { return spot_.Get(); }  // the middle of the plot, as long as it takes taps

private:
    void OnTap();
    void ShowTimeLeft();
    void Rise();
    std::vector<Ref<GameObject>> stages_;  // lot, site, house
    Ref<GameObject> spot_;                 // a ClickObjCom over all of the plot
    float width_ = 20;                     // of the light round the finished house
    Ref<IBuildPanelModel> model_;
    SliderBubbleInfo timeLeft_;
    bool isBuilt_ = false, isSilent_ = true;  // who comes back needs no fanfare
};
