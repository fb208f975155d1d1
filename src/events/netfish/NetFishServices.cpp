// Net fishing's services for other parts of the game, such as the shop and the badges.
#include "engine/scene/Scene.h"
#include "events/netfish/NetFishManagerCom.h"
#include "events/netfish/NetFishModel.h"
#include "events/netfish/NetFishRewardPanel.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "models/interfaces/INetFish.h"
#include "tutorial/TutorialModel.h"
#include "ui/pieces/LeavePanel.h"

namespace {
struct Fishing : INetFish {
    // A round lasts until the player has seen and taken its rewards.
    bool IsRoundOn() override {
        auto* round = Scenes::FindFirst<NetFishManagerCom>();
        return (round && round->IsBusy()) || Mgr::uiMgr()->Get<NetFishRewardPanel>();
    }
    // Pauses a running round with the panel that asks whether to leave it. Returns whether that panel is open.
    bool PauseGame() override {
        auto* round = Scenes::FindFirst<NetFishManagerCom>();
        auto isAsked = [] { return Mgr::uiMgr()->Get<LeavePanel>() != nullptr; };
        if (round && round->CurrentState() != NetFishManagerCom::NetFishState::Idle && !isAsked()) LeavePanel::AddByNetFish();
        return isAsked();
    }
    int PearlsOf(int minutes) override { return NetFishing().PearlsOf(minutes); }
    int PearlsForVideo() override { return NetFishing().PearlsForVideo(); }
    void SetFishUnlock(int fishId) override { NetFishing().SetFishUnlock(fishId); }
    void Rebind(NetFishInfo& info) override { NetFishing().Initialize(info); }
    bool HasUncaughtFish() override {
        constexpr int FirstRare = 3;
        auto isMissing = [](const NetFishRecordInfo& fish) { return fish.id >= FirstRare && fish.caught <= 0; };
        return TutorialModel::Inst().HasFinishNetFishTutorial() && std::ranges::any_of(NetFishing().GetNetFishRecordInfos(), isMissing);
    }
};
struct Upgrades : INetFishUpgrades {
    std::vector<Line> Lines() override {
        std::vector<Line> lines;
        for (const auto& upgrade : NetFishing().GetIncreaseSaveModels()) lines.push_back({upgrade->GetLv(), upgrade->GetMaxLv(), upgrade->CanUpgrade()});
        return lines;
    }
};
}  // namespace

static const AtGameStart joins([] {
    SetService<INetFish>(&Context::Of<Fishing>());
    SetService<INetFishUpgrades>(&Context::Of<Upgrades>());
});
