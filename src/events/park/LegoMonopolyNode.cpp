#include "events/park/LegoMonopolyNode.h"

#include "core/EvtDispatcher.h"
#include "engine/assets/Template.h"
#include "engine/data/Fields.h"
#include "engine/render/WorldPictures.h"
#include "engine/scene/Need.h"
#include "engine/text/FillText.h"
#include "engine/tween/Tween.h"
#include "models/Texts.h"

FIELDS_OF(LegoMonopolyPartCom, Component)

using T = LegoMonopolyTypes;

void LegoMonopolyPartCom::SetMonopolyTypes(T type) {
    _partBubbleInfo.target = Object();
    _partBubbleInfo.Id = Object()->InstanceId();
    _partBubbleInfo.SId = int(type);
}
void LegoMonopolyPartCom::OnClick() { EvtDispatcher::Trigger(Events::OnLegoLandShowPartBubble, {&_partBubbleInfo}); }

LegoMonopolyNode::LegoMonopolyNode(GameObject& place, T type) : place_(&place), type_(type) {
    part_ = Templates::Build(fmt::format("LegoLand/{}", EnumName(type)), &place);
    part_->Add<LegoMonopolyPartCom>()->SetMonopolyTypes(type);
    SetTittle();
    ShowTitle(false);
}

Vector3 LegoMonopolyNode::GetPlayerPosition() const {
    float height = type_ <= T::BigLego ? 1.55f : type_ <= T::NextTripleReward ? 2.05f : 3.5f;
    return part_->Position() + Vector3(0, height, 0);
}

// The corners keep theirs; only the piece hides at the cannon.
void LegoMonopolyNode::SetItemState(bool isShown) {
    if (GameObject* item = part_->Find("Look/Item")) item->SetActive(isShown);
}
void LegoMonopolyNode::ShowTitle(bool isShown) { Need<GameObject>(part_.Get(), "Title")->SetActive(isShown); }

void LegoMonopolyNode::SetTittle() {
    std::string title;
    if (type_ <= T::BigCash) title = Localized("ShopPanel_CASH");
    else if (type_ <= T::HyperPackage) title = Localized("LegoMonopolyTittle_CardPack");
    else if (type_ <= T::BigLego) title = Localized("LegoMonopolyTittle_Block");
    else if (type_ <= T::NextTripleReward) title = FillText(Localized("LegoMonopolyTittle_Rewards"), type_ == T::NextDoubleReward ? 2 : 3);
    Need<WorldText>(part_.Get(), "Title")->SetText(title);
}

void LegoMonopolyNode::Shake() {
    Tweens::CompleteAll(place_.Get());
    Tweens::LocalMove(place_.Get(), {0, -0.12f, 0}, 0.15f).SetRelative().SetLoops(2, Loop::Yoyo);
}
