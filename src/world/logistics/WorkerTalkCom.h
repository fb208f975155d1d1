#pragma once
// When the player returns from a panel, a machine's worker shows a sign if the ship brings too little fish and its load can still be
// upgraded. A tap on the sign opens a hint that leads to the ship.
#include "engine/scene/Object.h"
#include "engine/time/Routine.h"

class ProcessingMachineCom;
struct DialogBubbleInfo;

class WorkerTalkCom : public Component {
    REFLECTED
public:
    WorkerTalkCom();
    ~WorkerTalkCom() override;
    void Init(ProcessingMachineCom& machine);

private:
    bool LacksFish() const;
    void OnBackToMain();
    void Dialog();
    void OnShipLvChange();
    void OpenAdvice();
    Routine Watch();
    Ref<ProcessingMachineCom> machine_;
    std::unique_ptr<DialogBubbleInfo> said_;
    double next_ = 0;
    Routine watch_;
};
