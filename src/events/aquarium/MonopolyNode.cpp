#include "events/aquarium/MonopolyNode.h"

#include "core/StringUtils.h"
#include "engine/tween/Tween.h"
#include "events/aquarium/AquariumModel.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "models/OwedRewards.h"
#include "models/Texts.h"
#include "shop/chests/ChestOpenPanel.h"
#include "ui/dialogs/GetNewGemPanel.h"
#include "ui/pieces/Wallet.h"

MonopolyNode::MonopolyNode(const MonopolyPartModel& partModel, GameObject& shadow) : _shadow(&shadow) { OnMapChanged(partModel); }

void MonopolyNode::OnMapChanged(const MonopolyPartModel& changedModel) {
    if (_monopolyPart && PartModel == changedModel) return;
    if (_monopolyPart) MonopolySystem::RecyclingMonopolyPartGameObject(*_monopolyPart);
    PartModel = changedModel;
    _monopolyPart = MonopolySystem::GetMonopolyPartGameObject(PartModel.RewardTypes);
    if (!_monopolyPart) return;
    GameObject* part = _monopolyPart->Object();
    part->SetParent(_shadow.Get(), false);
    part->SetLocalPosition({0, 0, 0});
    part->SetLocalAngles({0, 0, 0});
    CheckItemState(false);
}

void MonopolyNode::CheckItemState(bool stop) {
    if (!_monopolyPart) return;
    GameObject* item = _monopolyPart->Item();
    Tweens::KillAll(item);
    _monopolyPart->ResetItemPosition();
    if (stop) return;
    if (PartModel.RewardTypes == MonopolyRewardTypes::FishCard || PartModel.RewardTypes == MonopolyRewardTypes::Key)
        Tweens::LocalMove(item, {0, 0.5f, 0}, 1.5f).SetRelative().SetEase(Ease::Linear).SetLoops(-1, Loop::Yoyo);
    if (PartModel.RewardTypes == MonopolyRewardTypes::Star)
        Tweens::LocalRotate(item, {0, 360, 0}, 3.6f, Tweens::Turn::Relative).SetEase(Ease::Linear).SetLoops(-1, Loop::Incremental);
}

void MonopolyNode::SelectIndex(int selectIndex) {
    if (_monopolyPart) _monopolyPart->ShowItem(PartModel.Index != selectIndex);
}
void MonopolyNode::SetLevel(int lv) {
    if (_monopolyPart) _monopolyPart->SetLv(lv);
}
void MonopolyNode::PreParticle(bool value) {
    if (_monopolyPart) _monopolyPart->PreParticle(value);
}
void MonopolyNode::PlayNormalCaskAnimation() {
    if (_monopolyPart) _monopolyPart->PlayNormalCaskAnimation();
}

void MonopolyNode::Shake() {
    constexpr float Half = 0.3f;
    Tweens::CompleteAll(_shadow.Get());
    Tweens::LocalMove(_shadow.Get(), {0, -0.5f, 0}, Half).SetRelative().SetEase(Ease::InOutSine).SetLoops(2, Loop::Yoyo);
}

void MonopolyNode::GetReward(const AquariumBoard::Landing& landing, Callback<void()> onGetReward) {
    using Data = GetNewGemPanel::NewGemPanelData;
    std::string title = Localized("Common_GetRewards");
    GetNewGemPanel* panel = nullptr;
    if (landing.animal != AquariumBiologicalTypes::None) {
        panel = GetNewGemPanel::OpenPanel(Data::GetNewItemUnlockPanelData(title, AquariumModel::NameOf(landing.animal), AquariumModel::GetBiologicalSprite(landing.animal, false)));
    } else if (landing.coins > 0) {
        panel = GetNewGemPanel::OpenPanel(Data::GetAddOldItemPanelData(title, "+" + StringUtils::GetNumStr(landing.coins), "Shop/aquariummoney_01", Wallet::Of(ePropId::AquariumMoney).picture));
    } else {
        OwedRewards::Pay(landing.owed);
        if (auto* cask = Mgr::uiMgr()->Get<ChestOpenPanel>()) {
            cask->over = std::move(onGetReward);
            return;
        }
    }
    if (panel) panel->OnPanelClose.push_back(std::move(onGetReward));
    else onGetReward();
}
