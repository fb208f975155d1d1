#include "services/ads/VideoButton.h"

#include "core/EvtDispatcher.h"
#include "engine/data/Fields.h"
#include "framework/Mgr.h"
#include "models/interfaces/IShop.h"
#include "models/interfaces/ITutorials.h"
#include "services/ads/GameADManager.h"

FIELDS_OF(CFramework::VideoButton, Button)

namespace CFramework {

void VideoButton::Start() {
    if (Service<ITutorials>().IsPanelOpen() || Service<IShop>().HasNoad()) return ShowNoAd();
    GameADManager* ads = Mgr::adMgr();
    if (!ads) return;
    EvtDispatcher::AddListener(Events::OnRewardVideoReady, {this, &VideoButton::OnReady});
    bool isReady = ads->IsRewardADReady();
    SetBtnIsReady(isReady);
    if (!isReady) ads->PreloadRewardVideo();
}

// [whether a video is ready]
void VideoButton::OnReady(const EventArgs& args) { SetBtnIsReady(args.Get<bool>(0)); }

void VideoButton::Show(const char* part, bool isShown) {
    if (GameObject* found = Object()->Find(part)) found->SetActive(isShown);
}

void VideoButton::SetBtnIsReady(bool isReady) {
    Show("Ready", isReady);
    Show("NotReady", !isReady);
    SetInteractable(isReady);
}

void VideoButton::SetTxt(const std::string& txt) {
    for (const char* part : {"Ready/Root/Text", "NotReady/Root/Text"})
        if (GameObject* found = Object()->Find(part)) found->Get<Text>()->SetText(txt);
}

void VideoButton::ShowNoAd() {
    for (const char* part : {"Ready/Root/Icon", "NotReady/Root/Icon", "NotReady"}) Show(part, false);
    Show("Ready", true);
}

}  // namespace CFramework
