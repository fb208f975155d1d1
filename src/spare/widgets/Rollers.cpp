#include "spare/widgets/Rollers.h"

#include "core/ExpansionMethod.h"
#include "engine/data/Fields.h"
#include "engine/time/Clock.h"

FIELDS_OF(RollNumCom, Component, line_)
FIELDS_OF(JumpNumCom, Component, rollGap)

static const std::string& AnyOf(const RollOptions& options) { return options.at(size_t(Random::Shared().Range(0, int(options.size())))).first; }

// ---------------------------------------------------------------- reel
// At least 1, or Update() would never end.
void RollNumCom::Awake() { num_height = std::max(line_->MakeRect()->Size().y, 1.0f); }

static void Show(GameObject& line, const std::string& text) {
    if (Text* textNum = line.GetInChildren<Text>(true)) textNum->SetText(text);
}

void RollNumCom::SetRandOptions(RollOptions dic) {
    percents = std::move(dic);
    currentState = eRollNumState::Start;
    lastChangeSpeedId = -1;  // so that the reel starts again after a stop
    for (int i = int(textObjs.size()); i < 2; ++i) {
        GameObject* line = line_->Clone(line_->Parent());
        line->SetActive(true);
        Show(*line, AnyOf(percents));
        line->SetLocalPosition({0, float(i - 1) * num_height, 0});
        textObjs.push_back(line);
    }
}

void RollNumCom::Select(Callback<void(const std::string&)> cb, std::string txt) {
    canFinish = true;
    selectedTxt = txt.empty() ? ExpansionMethod::GetRandomElement(percents) : std::move(txt);
    onSelectCb = std::move(cb);
}

void RollNumCom::Update() {
    for (size_t i = textObjs.size(); i-- > 0;) {
        GameObject& line = *textObjs[i];
        Vector3 place = line.LocalPosition();
        place.y += currentSpeed * Clock::RealDelta();
        while (place.y > 1.5f * num_height) place.y -= 2 * num_height;
        line.SetLocalPosition(place);
        if (place.y > num_height) PassLine(line);
    }
    if (currentId != lastChangeSpeedId) ChangeSpeed();
}

void RollNumCom::PassLine(GameObject& line) {
    ++currentId;
    if (currentState == eRollNumState::ReadyToStop) {
        selectedId = currentId + STOP_ID;
        currentState = eRollNumState::StartToStop;
    }
    line.SetLocalPosition(line.LocalPosition() - Vector3(0, 2 * num_height, 0));
    Show(line, currentState == eRollNumState::StartToStop && selectedId == currentId + 2 ? selectedTxt : AnyOf(percents));
}

void RollNumCom::ChangeSpeed() {
    switch (currentState) {
        case eRollNumState::Start:
            currentSpeed = std::min(currentSpeed + countedDecelerate, MAX_ROLL_SPEED);
            if (currentSpeed == MAX_ROLL_SPEED) currentState = eRollNumState::WaitToStop;
            break;
        case eRollNumState::WaitToStop:
            if (!canFinish) return;
            currentState = eRollNumState::ReadyToStop;
            return;
        case eRollNumState::StartToStop:
            currentSpeed -= countedDecelerate;
            if (currentSpeed > 0) break;
            currentSpeed = 0;
            canFinish = false;
            currentState = eRollNumState::Stop;
            onSelectCb(selectedTxt);
            break;
        default: return;
    }
    lastChangeSpeedId = currentId;
}

// ---------------------------------------------------------------- flicker
void JumpNumCom::Select(Callback<void(const std::string&)> cb, std::string txt) {
    onSelectCb = std::move(cb);
    waitForNext = true;
    selectedTxt = txt.empty() ? ExpansionMethod::GetRandomElement(percents) : std::move(txt);
}

void JumpNumCom::Reset() {
    stoped = waitForNext = false;
    selectedTxt.clear();
}

void JumpNumCom::Update() {
    float now = float(Clock::RealNow());
    if (stoped || now - lastRollTime <= rollGap) return;
    lastRollTime = now;
    Text* numTxt = Object()->Get<Text>();
    if (!numTxt) return;
    if (!waitForNext) {
        if (!percents.empty()) numTxt->SetText(AnyOf(percents));
        return;
    }
    numTxt->SetText(selectedTxt);
    onSelectCb(selectedTxt);
    stoped = true;
}
