#pragma once
// A machine's worker whose ship brings too little says so when the player comes back from a panel. A tap on his sign leads to the ship.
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
    void Lead();
    Routine Watch();
    Ref<ProcessingMachineCom> machine_;
    std::unique_ptr<DialogBubbleInfo> said_;
    double next_ = 0;
    Routine watch_;
};
