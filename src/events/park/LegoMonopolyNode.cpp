#include "events/park/LegoMonopolyNode.h"

#include "core/EvtDispatcher.h"
#include "engine/anim/ClipPlayer.h"
#include "engine/assets/Template.h"
#include "engine/data/Fields.h"
#include "engine/render/WorldPictures.h"
#include "engine/scene/Need.h"
#include "engine/text/FillText.h"
#include "engine/tween/Tween.h"
#include "events/park/LegoLandSystem.h"
#include "models/Texts.h"

FIELDS_OF(LegoMonopolyPartCom, Component)

using T = LegoMonopolyTypes;

// Makes a thing on the board appear by growing, or disappear by shrinking.
void ShrinkOrGrow(GameObject& thing, bool isShown, float seconds) {
    Tweens::KillAll(&thing);
    thing.SetActive(true);
    Tweens::Scale(&thing, isShown ? 1 : 0, seconds).OnComplete({&thing, [&thing, isShown] { thing.SetActive(isShown); }});
}

// ---------------------------------------------------------------- thing on a square
void LegoMonopolyPartCom::SetMonopolyTypes(T types) {
    _partBubbleInfo.target = Object();
    _partBubbleInfo.Id = Object()->InstanceId();
    _partBubbleInfo.SId = int(types);
}
void LegoMonopolyPartCom::OnClick() { EvtDispatcher::Trigger(Events::OnLegoLandShowPartBubble, {&_partBubbleInfo}); }

GameObject* LegoMonopolyPartCom::GetItemTransform() const { return Object()->Find("Look/Item"); }
GameObject* LegoMonopolyPartCom::GetBottomTransform() const { return Need<GameObject>(Object(), "Look/Base"); }
GameObject* LegoMonopolyPartCom::GetTittleTransform() const { return Need<GameObject>(Object(), "Title"); }
GameObject* LegoMonopolyPartCom::GetArtilleryBulletPosition() const { return Need<GameObject>(Object(), "Look/Barrel/Mouth"); }

void LegoMonopolyPartCom::SetTittle(const std::string& content) { Need<WorldText>(GetTittleTransform())->SetText(content); }
void LegoMonopolyPartCom::ShowTittle(bool isShown, float seconds) {
    GameObject* title = GetTittleTransform();
    if (title->ActiveSelf() != isShown || Tweens::IsTweening(title)) ShrinkOrGrow(*title, isShown, seconds);
}
void LegoMonopolyPartCom::SetItemState(bool value, float seconds) {
    if (GameObject* item = GetItemTransform()) ShrinkOrGrow(*item, value, seconds);
}

static const std::string Still = "Model_Cannon_Animation_1", Up = "Model_Cannon_Animation_2", Fire = "Model_Cannon_Animation_3", Down = "Model_Cannon_Animation_4";
ClipPlayer& LegoMonopolyPartCom::Cannon() const { return *Need<ClipPlayer>(Object(), "Look"); }
float LegoMonopolyPartCom::PlayArtilleryAnimation() {
    Cannon().Play(Up);
    return Cannon().Length(Up);
}
float LegoMonopolyPartCom::PlayArtilleryAnimationShoot() {
    Cannon().Play(Fire);
    return Cannon().Length(Fire);
}
float LegoMonopolyPartCom::StopArtilleryAnimation() {
    Cannon().Play(Down);
    Cannon().Queue(Still);
    return Cannon().Length(Down);
}

// ---------------------------------------------------------------- square
LegoMonopolyNode::LegoMonopolyNode(const LegoMonopolyPartModel<T>& partModel, GameObject& partParentTransform)
    : partModel(partModel), _partParentTransform(&partParentTransform) {
    partCom = Need<GameObject>(Templates::Build(fmt::format("LegoLand/{}", EnumName(MonopolyTypes())), &partParentTransform))->Add<LegoMonopolyPartCom>();
    partCom->SetMonopolyTypes(MonopolyTypes());
    OnChangeLanguage();
    partCom->ShowTittle(false, 0);
    EvtDispatcher::AddListener(Events::ChangeLanguage, {this, &LegoMonopolyNode::OnChangeLanguage});
}

void LegoMonopolyNode::OnChangeLanguage() { partCom->SetTittle(GetPartTittle(MonopolyTypes())); }
std::string LegoMonopolyNode::GetPartTittle(T type) {
    if (type <= T::BigCash) return Localized("ShopPanel_CASH");
    if (type <= T::HyperPackage) return Localized("LegoMonopolyTittle_CardPack");
    if (type <= T::BigLego) return Localized("LegoMonopolyTittle_Block");
    if (type <= T::NextTripleReward) return FillText(Localized("LegoMonopolyTittle_Rewards"), type == T::NextDoubleReward ? 2 : 3);
    return "";
}

bool LegoMonopolyNode::GetReward() const { return LegoLandSystem::Inst().GetReward(MonopolyTypes()); }

Vector3 LegoMonopolyNode::GetPlayerPositionOffset(T type) { return {0, type <= T::BigLego ? 1.55f : type <= T::NextTripleReward ? 2.05f : 3.5f, 0}; }
Vector3 LegoMonopolyNode::GetPlayerPosition() const { return partCom->Object()->Position() + GetPlayerLocalPosition(); }
void LegoMonopolyNode::AddTransformToParent(GameObject& target) { target.SetParent(_partParentTransform.Get()); }

float LegoMonopolyNode::Shake() {
    constexpr float ShakeTime = 0.15f, Depth = 0.12f;
    Tweens::CompleteAll(_partParentTransform.Get());
    Tweens::LocalMove(_partParentTransform.Get(), {0, -Depth, 0}, ShakeTime).SetRelative().SetLoops(2, Loop::Yoyo);
    return ShakeTime;
}

float LegoMonopolyNode::PlayArtilleryShoot() {
    constexpr float Leaves = 0.76f;  // share of the clip after which the pearl leaves the barrel
    return Leaves * partCom->PlayArtilleryAnimationShoot();
}
