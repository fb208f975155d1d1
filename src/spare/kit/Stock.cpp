#include "spare/kit/Stock.h"

#include "engine/data/Fields.h"
#include "engine/time/Clock.h"

namespace VelmGames {
FIELDS_OF(ReceiverCom, Component, currentCaseNum, cases, receivePos, canReceive)
FIELDS_OF(ProviderCom, ReceiverCom, providePos)
FIELDS_OF(BasePileCom, ProviderCom)
FIELDS_OF(BaseMachineCom, ReceiverCom, outPile, caseNumPerAnim, workAnim)

void ReceiverCom::Receive(int num) {
    if (num >= 1) currentCaseNum = std::min(currentCaseNum + num, int(cases.size()) - 1);
    Refresh();
}
void ReceiverCom::Refresh() {
    for (int i = 0; i < int(cases.size()); ++i)
        if (cases[size_t(i)]) cases[size_t(i)]->SetActive(i < currentCaseNum);
}

void ProviderCom::TakeAway(int num) {
    for (; num > 0 && currentCaseNum > 0; --num) {
        --currentCaseNum;
        currentOccupyNum = std::max(0, currentOccupyNum - 1);
    }
    Refresh();
}

void BaseMachineCom::Start() {
    anim = Object()->GetInChildren<ClipPlayer>(true);
    animCom = Object()->GetInChildren<AnimCom>(true);
    if (animCom) animCom->onAnimEvtCb = {this, &BaseMachineCom::OnAnimEvt};
    Refresh();
}

void BaseMachineCom::Receive(int) {
    if (isWorking)
        ++readyToMakePotatoNum;
    else
        Begin();
}

void BaseMachineCom::Begin() {
    constexpr float Speed = 1.5f;
    duration = anim ? anim->Length(workAnim) / Speed : 0;
    if (anim) anim->Play(workAnim, Speed);
    startTime = float(Clock::Now());
    isWorking = true;
}

bool BaseMachineCom::IsFinished() const { return float(Clock::Now()) - startTime >= duration; }

void BaseMachineCom::Update() {
    if (!isWorking && readyToMakePotatoNum > 0) {
        --readyToMakePotatoNum;
        Begin();
    }
    if (!isWorking || !IsFinished()) return;
    isWorking = false;
    for (int i = 0; i < caseNumPerAnim && outPile; ++i) outPile->Receive(1);
}

void BaseMachineCom::OnAnimEvt(const std::string& evt) {
    if (evt.find("case") != std::string::npos && outPile) outPile->Receive(1);
}
}  // namespace VelmGames
