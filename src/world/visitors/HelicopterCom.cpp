/*
 * Flies the helicopter through its visits and pays for the crates it buys. Update starts a visit
 * after the countdown, and m_state goes from NotReady to Ready and, if the offer is taken, to
 * Work; Rest ends both outcomes. Work claims the crates and records a debt for each group in
 * OwedRewards before the flight starts. GetCases then lifts the crates and settles one group after
 * another, while FinishNow settles all the rest at once. Both work on groups_, which must hold
 * exactly the debts still to be paid.
 */
#include "world/visitors/HelicopterCom.h"

#include "core/DebugMode.h"
#include "core/EvtDispatcher.h"
#include "core/NumberUtils.h"
#include "core/StringUtils.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "engine/scene/Scene.h"
#include "engine/time/Clock.h"
#include "framework/Mgr.h"
#include "models/DataStatic.h"
#include "models/OwedRewards.h"
#include "models/PlayerModel.h"
#include "models/interfaces/IHud.h"
#include "world/presentation/CameraMovementController.h"
#include "world/presentation/CameraZoomController.h"
#include "world/presentation/ClickObjCom.h"
#include "world/production/CasesCom.h"
#include "world/production/ResourcesManager.h"

FIELDS_OF(HelicopterCom, VipVisitorCom, m_helicopter, m_beginTrans, m_endTrans, m_wareHouseTrans, m_scan)

static constexpr float HoverRotor = 1, FlyRotor = 0.6f;

void HelicopterCom::Awake() {
    VipVisitorCom::Awake();
    // The helicopter starts out at its pad, so this must be read before it is moved to
    // m_beginTrans below.
    m_waittingPos = m_helicopter->Position();
    Need<GameObject>(m_helicopter.Get(), "FlyTailEffect")->SetActive(false);
    SetScan(false);
    Need<ClickObjCom>(m_helicopter.Get())->SetAction({this, &HelicopterCom::OnClick});
    m_helicopter->SetPosition(m_beginTrans->Position());
    m_helicopter->SetActive(false);
    EvtDispatcher::AddListener(Events::OnSceneChange, {this, &HelicopterCom::FinishNow});
}

void HelicopterCom::Start() { Tweens::LocalRotate(Need<GameObject>(m_helicopter.Get(), "TailRotor"), {360, 0, 0}, 1, Tweens::Turn::Relative).SetEase(Ease::Linear).SetLoops(-1); }

WareHouseCom* HelicopterCom::Warehouse() const { return Scenes::FindFirst<WareHouseCom>(); }
BigInteger HelicopterCom::Amount() const { return Warehouse() ? Warehouse()->GetCurrentHelicopterReward() : 0; }

void HelicopterCom::Update() {
    m_showCD.Step(Clock::Delta());
    // m_CDdone lets the check below run once per countdown. Rest clears it.
    if (!m_showCD.IsFinish() || std::exchange(m_CDdone, true)) return;
    WareHouseCom* store = Warehouse();
    // More than half is required: a store that is exactly half full does not bring the helicopter.
    if (store && store->GetCurrentCasesPercent() > 0.5f) Come();
}

// ---------------------------------------------------------------- flight
void HelicopterCom::SetRotor(float secondsARound) {
    GameObject* rotor = Need<GameObject>(m_helicopter.Get(), "Rotor");
    // The old rotation loops forever, so it must end before another one turns the same rotor.
    rotor_.Kill();
    // The argument is the time for one turn, so smaller is faster: 0.6 makes 100 turns a minute, 1
    // makes 60. Linear easing avoids a visible hitch between turns.
    rotor_ = Tweens::LocalRotate(rotor, {0, 360, 0}, secondsARound, Tweens::Turn::Relative).SetEase(Ease::Linear).SetLoops(-1);
}

void HelicopterCom::SetScan(bool isOn) { m_scan->SetActive(isOn); }

// Flies up to the height of `m_beginTrans`; then, for each leg, turns towards the goal and flies there.
void HelicopterCom::Fly(std::vector<std::pair<Vector3, float>> legs, Callback<void()> onArrival) {
    GameObject* helicopter = m_helicopter.Get();
    // Also drops the arrival callback of the flight that is cut short. An offer taken during the
    // approach therefore never reaches the hover above the pad.
    move_.Kill();
    turn_.Kill();
    SetRotor(FlyRotor);
    Sequence way;
    Vector3 up = helicopter->Position();
    up.y = m_beginTrans->Position().y;
    way.Append(Tweens::Move(helicopter, up, 4).SetEase(Ease::Linear));
    for (auto [to, seconds] : legs) {
        // Looks at the goal's x and z but at flying height, so the helicopter stays level even if
        // the goal is lower. With the climb of 4 seconds, a single leg of 5 seconds takes 4 + 0.6
        // + 0.1 + 5 = 9.7 seconds.
        way.Append(Tweens::LookAt(helicopter, {to.x, up.y, to.z}, 0.6f).SetEase(Ease::InOutSine));
        way.AppendPause(0.1f);
        way.Append(Tweens::Move(helicopter, to, seconds).SetEase(Ease::InOutSine));
    }
    way.OnComplete(std::move(onArrival));
    move_ = way;
}

void HelicopterCom::Come() {
    if (!m_showCD.IsFinish() || m_state != State::NotReady) return;
    GameObject* helicopter = m_helicopter.Get();
    EvtDispatcher::Trigger(Events::OnShowHelicopter);
    // The offer is open from here on, while the helicopter is still approaching.
    m_state = State::Ready;
    move_.Kill();
    SetRotor(FlyRotor);
    helicopter->SetActive(true);
    helicopter->SetPosition(m_beginTrans->Position());
    // The point straight above the pad at flying height: the helicopter first flies level to it,
    // then turns and sinks down.
    Vector3 over{m_waittingPos.x, m_beginTrans->Position().y, m_waittingPos.z};
    helicopter->LookAt(over);
    Sequence way;
    way.Append(Tweens::Move(helicopter, over, 4).SetEase(Ease::OutQuad));
    way.Append(Tweens::Rotate(helicopter, {0, 90, 0}, 0.6f).SetEase(Ease::InOutSine));
    way.AppendPause(0.1f);
    way.Append(Tweens::Move(helicopter, m_waittingPos, 5).SetEase(Ease::Linear));
    way.OnComplete({this, [this] {
        SetRotor(HoverRotor);
        SetScan(true);
    }});
    move_ = way;
}

// An offer that ends while the helicopter is working changes nothing, because only the Ready state
// flies back.
void HelicopterCom::Leave(bool isTaken) {
    if (isTaken) Work();
    else if (m_state == State::Ready) Back();
}

void HelicopterCom::Rest() {
    m_showCD.Reset();
    m_CDdone = false;
    m_state = State::NotReady;
    m_helicopter->SetPosition(m_beginTrans->Position());
    m_helicopter->SetActive(false);
}

void HelicopterCom::Back() {
    SetScan(false);
    // With the state already NotReady, the restarted countdown is what stops Come from beginning a
    // new visit during the flight home. Rest restarts it once more on arrival.
    m_showCD.Reset();
    m_state = State::NotReady;
    Fly({{m_beginTrans->Position(), 5.0f}}, {this, &HelicopterCom::Rest});
}

// ---------------------------------------------------------------- purchase
void HelicopterCom::Work() {
    SetScan(false);
    m_showCD.Reset();
    m_state = State::Work;
    m_helicopter->SetActive(true);
    Need<GameObject>(m_helicopter.Get(), "FlyTailEffect")->SetActive(true);
    // Input and camera stay locked during the flight; HoverOverWarehouse releases both.
    Service<IHud>().SetInputEnabled(false);
    if (auto* camera = CameraMovementController::inst()) {
        // Read before the zoom changes, as this is the value to go back to.
        zoom_ = camera->Zoom().CurrentZoomFactor();
        camera->Zoom().SetZoomAnimated(0.8f, 0.2f);
        camera->LockOnElement(m_helicopter.Get());
    }
    // The crates are bought now. Save the reward as owed, so that it is paid even after a power cut.
    BigInteger promised = promised_;
    if (WareHouseCom* store = Warehouse())
        for (SeafoodType seafood : Player().GetAllUnlockSeafood())
            if (auto crates = store->GetAllCaseByPerCent(GET_CASES_PERCENT, seafood); !crates.empty())
                groups_.insert(groups_.begin(), {seafood, std::move(crates), 0});  // the helicopter begins with the last heap
    if (groups_.empty()) groups_.emplace_back();                                   // no crates to buy: an empty group still pays the whole reward
    int left = 0;
    // Keeps each group's size, because GetCases empties the crate lists later. The total must be
    // complete before the shares are worked out.
    for (Group& group : groups_) left += group.count = int(group.crates.size());
    for (Group& group : groups_) {
        // Each group gets its part of what remains, and the last one takes the remainder, so
        // rounding loses nothing. With 800 for groups of 2, 1 and 1 crates, the first gets 800 *
        // 2/4 = 400, the second 400 * 1/2 = 200 and the third the last 200. A single empty group
        // has 0 > 0, which is false, and gets everything.
        BigInteger share = left > group.count ? NumberUtils::MultiFloat(promised, float(group.count) / float(left)) : promised;
        promised -= share;
        left -= group.count;
        group.owed = OwedRewards::Add(PropInfo::GetNew(int(ePropId::Money), share), true, Player().GetCurrentNormalChapter()->GetId());
    }
    DataStatic::SaveAllData();
    Fly({{m_wareHouseTrans->Position(), 5.0f}}, {this, &HelicopterCom::HoverOverWarehouse});
}

void HelicopterCom::HoverOverWarehouse() {
    Service<IHud>().SetInputEnabled(true);
    if (auto* camera = CameraMovementController::inst()) {
        camera->Unlock();
        camera->Zoom().SetZoomAnimated(zoom_, 0.6f);
    }
    // Counted before GetCases starts, since that removes groups as it pays them.
    float crates = 0;
    for (const Group& group : groups_) crates += float(group.count);
    GetCases();
    Vector3 away = m_endTrans->Position();
    turn_ = Tweens::LookAt(m_helicopter.Get(), {away.x, m_helicopter->Position().y, away.z}, 0.6f).SetEase(Ease::InOutSine);
    // The helicopter waits until the last crate is up: for 10 crates, 10 * 0.2 + 0.7 = 2.7
    // seconds. If FinishNow has already settled everything, only the 0.7 remain.
    move_ = Tweens::Move(m_helicopter.Get(), away, 5).SetEase(Ease::InOutSine).SetDelay(crates * CASES_ANIMATED_TIME + 0.7f).OnComplete({this, [this] {
        Need<GameObject>(m_helicopter.Get(), "FlyTailEffect")->SetActive(false);
        Rest();
    }});
}

Routine HelicopterCom::GetCases() {
    while (!groups_.empty()) {
        while (!groups_.front().crates.empty()) {
            CasesCom* crate = groups_.front().crates.back().Take();
            groups_.front().crates.pop_back();
            // A claim can come back without a crate. It still takes its 0.2 seconds, which keeps
            // the lifting in step with the departure time worked out above.
            if (crate) {
                crate->Object()->SetActive(true);
                Tweens::Move(crate->Object(), m_helicopter->Position(), CASES_ANIMATED_TIME).SetEase(Ease::InSine).OnComplete({crate, [crate] {
                    Mgr::resourcesMgr()->ReleasePrefab(crate);
                }});
            }
            co_await Seconds(CASES_ANIMATED_TIME);
            // This is only the effect for one crate. The real amount appears in PayFirst, once the
            // whole group is up.
            EvtDispatcher::Trigger(Events::AddMultiCoinEffect, {m_helicopter->Position(), "0"});
        }
        PayFirst();
    }
}

// Needs at least one group. The group is removed before its reward is looked up, so the loops that
// call this always come to an end, even if the debt was already settled.
void HelicopterCom::PayFirst() {
    int owed = groups_.front().owed;
    groups_.erase(groups_.begin());
    const PropInfo* reward = OwedRewards::Find(owed);
    if (!reward) return;  // already paid
    // The amount is read while the debt still exists, before Pay settles it.
    std::string amount = StringUtils::GetNumStr(reward->GetBigPropNum());
    EvtDispatcher::Trigger(Events::AddMultiCoinEffect, {m_helicopter->Position() + Vector3(0, 6, 0), amount});
    DebugLog("DuiReward = {}", amount);
    DebugLog("CurrentMinR = {}", StringUtils::GetNumStr(Player().GetAllMachineIncomePerMin()));
    OwedRewards::Pay(owed);
}

void HelicopterCom::FinishNow() {
    if (groups_.empty()) return;
    // GetCases works on the same groups, so it has to stop before they are cleared here.
    StopRoutines();
    // Crates still in their heaps are released without being lifted. Those already on their way up
    // have left the lists and are released by their own tweens.
    for (Group& group : groups_)
        for (CrateClaim& claim : group.crates)
            if (CasesCom* crate = claim.Take()) Mgr::resourcesMgr()->ReleasePrefab(crate);
    while (!groups_.empty()) PayFirst();
}
