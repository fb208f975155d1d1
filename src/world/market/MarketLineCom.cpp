#include "world/market/MarketLineCom.h"

#include "core/EvtDispatcher.h"
#include "engine/assets/Template.h"
#include "engine/data/Fields.h"
#include "engine/numbers/Random.h"
#include "engine/scene/Need.h"
#include "engine/tween/Tween.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "world/logistics/CrateStackCom.h"
#include "world/logistics/PlayerAnimCom.h"
#include "world/logistics/WorkerBaseCom.h"
#include "world/market/ResidentCom.h"
#include "world/market/WaitingLineCom.h"
#include "world/presentation/EmojiCom.h"
#include "world/production/CasesCom.h"
#include "world/production/SplineInitCom.h"

FIELDS_OF(MarketLineCom, Component, shelves_, queue_, clerkPlace_, porterPlace_, shelfPoint_)

static WorkerBaseCom* Hire(GameObject* place, int index, bool isMale) {
    auto* worker = Need<WorkerBaseCom>(Templates::Build("Employee", place));
    worker->Init(index);
    worker->ChangeCurrentCharacter(WorkerBaseCom::WorkerModelName(4, isMale));
    return worker;
}

void MarketLineCom::Init(MarketModel& model, int index) {
    model_ = &model;
    index_ = index;
    clerk_ = Hire(clerkPlace_.Get(), index, false);
    porter_ = Hire(porterPlace_.Get(), index, true);
    ShowStaff();
    for (int i = 0; i < KindsPerRoom; ++i) shelves_->Fill(Kind(i), model.GetInsideCasesHeap().at(size_t(Kind(i))));
    // Save what is on the shelves.
    shelves_->OnChanged().Add({this, [this] {
        for (int i = 0; i < KindsPerRoom; ++i) model_->GetInsideCasesHeap().at(size_t(Kind(i))) = shelves_->Count(Kind(i));
        EvtDispatcher::Trigger(Events::OnMarketCasesCountChange);
    }});
    queue_->OnTurn = {this, &MarketLineCom::OnTurn};
    queue_->IsServing = {this, [this] { return isServing_; }};
    UpdateQueue();
    SplineInitCom::AddMarketSellVector(index, clerkPlace_->Position());
}

void MarketLineCom::ShowStaff() {
    ManagerModel* manager = Player().GetManagerAt(eManagerType::MarketSelling, index_);
    if (!manager || !manager->IsUnlocked()) return;
    clerk_->ChangeCurrentCharacter(manager->GetModelName());
    clerk_->GetAnim()->ShowOwnTool(false);  // there is no space for the tool behind the counter
    clerk_->ShowManagerEffect();
}

void MarketLineCom::UpdateQueue() { queue_->SetCapacity(Player().GetMarketModelByType(MarketUpgrade::Queue)->GetCurrentQueue(index_)); }

// ---------------------------------------------------------------- shelves
CrateStackCom& MarketLineCom::Shelves() const { return *shelves_; }
int MarketLineCom::Capacity() const { return Player().GetMarketModelByType(MarketUpgrade::Capacity)->GetCurrentCapacity(index_); }
int MarketLineCom::Room() const { return std::max(std::min(Capacity(), shelves_->MaxCount()) - shelves_->Count(), 0); }
bool MarketLineCom::Sells(SeafoodType seafood) const { return RoomOf(seafood) == index_; }
bool MarketLineCom::Put(SeafoodType seafood, std::optional<WorldPose> from) { return Room() > 0 && shelves_->Add(seafood, from); }

// ---------------------------------------------------------------- queue
bool MarketLineCom::Join(ResidentCom& guest) { return queue_->Join(guest); }

void MarketLineCom::Say(ResidentCom& guest, SeafoodType seafood, bool isMissing) {
    wish_.target = guest.Object();
    wish_.offset = {0, 2.7f, 0};
    wish_.Scale = 0.6f;  // small enough to fit between the countdowns of this line and the next
    wish_.bubbleType = int(seafood);
    wish_.falseIcon = isMissing;
    EvtDispatcher::Trigger(Events::OnAddResidentTopBubble, {&wish_});
}

void MarketLineCom::OnTurn() {
    if (isServing_) return;
    auto* guest = static_cast<ResidentCom*>(queue_->First());
    std::vector<SeafoodType> there;
    for (int i = 0; i < KindsPerRoom; ++i)
        if (shelves_->Count(Kind(i)) > 0) there.push_back(Kind(i));
    if (there.empty() || IsTillFull()) return Dismiss(false, Kind(Random::Shared().Range(0, KindsPerRoom)));
    Say(*guest, there[size_t(Random::Shared().Range(0, int(there.size())))], false);
    EmojiCom::Show(*clerk_->Object(), EmojiCom::Glad);
    Serve();
}

void MarketLineCom::Dismiss(bool isServed, SeafoodType seafood, const WorldPose& from) {
    auto* guest = static_cast<ResidentCom*>(queue_->Dismiss(isServed));
    if (!guest) return;
    if (!isServed && !IsTillFull()) Say(*guest, seafood, true);
    OnDone({guest, isServed, seafood, from});
}

// ---------------------------------------------------------------- sale
// The porter's walk to the shelves and back takes the time of a sale. The path first leads parallel to the shelves, then towards them.
Routine MarketLineCom::Serve() {
    constexpr float TurnTime = 0.6f, PaceOfClip = 1.9f;
    isServing_ = true;
    float seconds = std::max(model_->GetCurrentEfficiency(index_), 2 * TurnTime + 0.2f), leg = (seconds - 2 * TurnTime) / 2;
    time_.target = clerk_->Object();
    time_.offset = {0.9f, 2.7f, -0.9f};
    time_.Scale = 0.6f;
    time_.time = seconds;
    EvtDispatcher::Trigger(Events::OnMarketAddTimeBubble, {&time_});

    GameObject& porter = *porter_->Object();
    PlayerAnimCom& anim = *porter_->GetAnim();
    int wanted = static_cast<ResidentCom*>(queue_->First())->GetBuyNum();
    CrateClaim goods = shelves_->RemoveCase(wanted, CrateStackCom::Load::AnyKind);
    Vector3 post = porter.Position(), shelf = shelfPoint_->Position(), corner(shelf.x, post.y, post.z);
    std::vector<Vector3> way{post, corner, {shelf.x, post.y, shelf.z}}, back{way.rbegin(), way.rend()};
    Tweens::LookAt(&porter, corner, TurnTime);
    co_await Seconds(TurnTime);
    anim.SetBool("Walk", true);
    anim.SetSpeed((glm::distance(post, corner) + glm::distance(corner, way[2])) / leg / PaceOfClip);
    Tweens::Path(&porter, way, leg, {.orientToPath = true}).SetEase(Ease::Linear);
    co_await Seconds(leg);
    int count = goods.Count();
    Ref<CasesCom> load = goods.Take();
    bool isServed = bool(load);
    SeafoodType seafood = load ? load->GetSeafoodType() : Kind(0);
    if (load) porter_->AddCasesImmediate(load.Get());
    float turn = std::min(TurnTime, leg / 3);  // seconds for the turn; the walk back takes that much less time
    Tweens::LookAt(&porter, corner, WorkerBaseCom::GrabTime + turn);
    co_await Seconds(WorkerBaseCom::GrabTime + turn);
    Tweens::Path(&porter, back, leg - turn, {.orientToPath = true}).SetEase(Ease::Linear);
    co_await Seconds(leg - turn);
    anim.SetBool("Walk", false);
    anim.SetSpeed(1);
    porter_->Turn(0, TurnTime);
    co_await Seconds(TurnTime);
    porter_->CarryOff();
    WorldPose held = WorldPose::Of(load ? *load->Object() : porter);
    if (load) load->ShrinkAway();
    isServing_ = false;
    if (isServed) EarnFor(count);
    Dismiss(isServed, seafood, held);
}

// While there is no space for the money, no sale begins, so the goods stay on their shelves.
bool MarketLineCom::IsTillFull() const { return model_->GetMoneySelected() >= Player().GetMarketCashCapacityByManager(); }

// Adds the coins of a sale and a bundle to the market's heap of money. If the heap has become full during the sale, it gets only the coins.
void MarketLineCom::EarnFor(int crates) {
    model_->SetReawrdMoney(model_->GetRewardMoney() + Player().GetCasesPerIncomeByRoomId(index_) * crates);
    if (!IsTillFull()) model_->SetMoneySelected(model_->GetMoneySelected() + 1);
}
