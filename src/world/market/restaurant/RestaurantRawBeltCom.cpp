#include "world/market/restaurant/RestaurantRawBeltCom.h"

#include "core/EvtDispatcher.h"
#include "core/NumberUtils.h"
#include "core/StringUtils.h"
#include "core/components/GridLayoutGroup3DCom.h"
#include "engine/assets/Template.h"
#include "engine/data/Fields.h"
#include "engine/nav/Spline.h"
#include "engine/scene/Need.h"
#include "engine/tween/Hop.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/interfaces/ITutorials.h"
#include "world/market/restaurant/RestaurantCarriageCom.h"
#include "world/market/restaurant/RestaurantManagerCom.h"
#include "world/market/restaurant/RestaurantPreBoxCom.h"
#include "world/market/restaurant/RestaurantRawMachineCom.h"
#include "world/market/restaurant/WharfHandleMachineCom.h"
#include "world/production/RoomCom.h"
#include "world/production/SplineInitCom.h"
#include "world/production/WharfCom.h"

FIELDS_OF(RestaurantRawBeltCom, Component, rail_, slide_)

static RestaurantModel& Restaurant() { return *DataStatic::player()->GetRestaurantModel(); }

GridLayoutGroup3DCom& RestaurantRawBeltCom::Heap() const { return *Need<GridLayoutGroup3DCom>(Object(), "Heap"); }
GameObject* RestaurantRawBeltCom::GetOutsideHeapHeadTrans() const { return Heap().Object()->Child(0); }
int RestaurantRawBeltCom::GetOutsideRemainingCapcity() const { return Heap().Object()->ChildCount(); }
bool RestaurantRawBeltCom::IsOutsideHeapFull() const { return Heap().IsFull(); }
bool RestaurantRawBeltCom::IsOutsideHeapEmpty() const { return Heap().IsEmpty(); }
RestaurantCarriageCom& RestaurantRawBeltCom::Carriage() const { return *Need<RestaurantCarriageCom>(Object(), "Carriage"); }

// ---------------------------------------------------------------- set-up
void RestaurantRawBeltCom::OnRestaurantInit(RestaurantManagerCom& restaurant) {
    restaurant_ = &restaurant;
    for (Events event : {Events::OnRestaurantBuildStateChange, Events::OnTutorialFinish})
        EvtDispatcher::AddListener(event, {this, &RestaurantRawBeltCom::TryInit});
    TryInit();
}

void RestaurantRawBeltCom::TryInit() {
    if (Restaurant().GetBuildProgress() != BuildProgress::Unlock || !Service<ITutorials>().HasFinishResantTutorial()) return;
    Init();
    SetCarriageWork();
}

void RestaurantRawBeltCom::Init() {
    if (std::exchange(isInit_, true)) return;
    Need<GameObject>(Object(), "Works")->SetActive(true);
    Need<GameObject>(Object(), "Barrier")->SetActive(false);
    Carriage().Object()->SetActive(true);
    for (const RestaurantCasesInfo& saved : Restaurant().GetFactoryOutCases()) AddACaseToOutsideHeap(RestaurantPreBoxCom::Make(saved.type, saved.count));
    MakeMachines();
}

void RestaurantRawBeltCom::SetCarriageWork() { Carriage().Init(*this, *restaurant_); }

// Makes a trolley for each wharf with a packing station, whether the wharf is built or not. All start at the same time, so that they never meet.
void RestaurantRawBeltCom::MakeMachines() {
    // Metres along the rail between a trolley's start and its packing station. In the tutorial there are more, so that the first box is
    // ready when the trolley arrives.
    constexpr float Begins = 5, BeginsInTutorial = 40;
    float before = Service<ITutorials>().HasFinishResantTutorial() ? Begins : BeginsInTutorial;
    SplineInitCom* factory = SplineInitCom::inst();
    for (RoomCom* room : factory ? factory->GetRoomComs() : std::vector<RoomCom*>())
        for (WharfCom* wharf : room->Object()->GetAllInChildren<WharfCom>(true)) {
            if (!wharf->PackingStation()) continue;
            auto* machine = Need<RestaurantRawMachineCom>(Templates::Build("HoistTrolley", Need<GameObject>(Object(), "Works")));
            machine->Init(*this, *wharf, rail_->NearestTo(wharf->PackingStation()->RackPosition()), rail_->NearestTo(Landing()), before);
            machines_.push_back(machine);
        }
}

// ---------------------------------------------------------------- boxes
Vector3 RestaurantRawBeltCom::Landing() const { return slide_->PointAt(0); }

void RestaurantRawBeltCom::Carry(GameObject* box) {
    box->SetParent(Object());
    Slide(box);
}

Routine RestaurantRawBeltCom::Slide(Ref<GameObject> box) {
    constexpr float Time = 4;
    auto place = [this, box](float way) {
        if (box) box->SetPosition(slide_->PointAt(way));
    };
    Tweens::Number(0, slide_->Length(), Time, {this, place}).SetEase(Ease::Linear);
    co_await Seconds(Time);
    if (box) Land(*box);
}

bool RestaurantRawBeltCom::AddACaseToOutsideHeap(GameObject* box) { return RestaurantPreBoxCom::Put(box, Heap()); }

void RestaurantRawBeltCom::Land(GameObject& box) {
    const auto* content = Need<RestaurantPreBoxCom>(&box);
    WorldPose landing = WorldPose::Of(box);
    if (!AddACaseToOutsideHeap(&box)) return;
    Vector3 slot = box.Position();
    Tweens::Hop(&box, landing, 0.6f, 0.35f);
    Restaurant().AddBoxToFactoryOutside(content->type(), content->count());
    PlayerModel& player = *DataStatic::player();
    BigInteger pay = NumberUtils::MultiFloat(player.GetAllMachineIncomePerMin(), float(content->count()) * PayPerCrate);
    player.SetMoney(player.GetMoney() + pay, false);
    EvtDispatcher::Trigger(Events::AddMultiCoinEffect, {slot + Vector3(0, 1, 0), StringUtils::GetNumStr(pay)});
    if (!Service<ITutorials>().HasFinishResantTutorial()) EvtDispatcher::Trigger(Events::OnRestaurantPreBoxDown);
}
