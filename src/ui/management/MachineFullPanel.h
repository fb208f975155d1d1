#pragma once
// The machines of all lines in which at least one is built, or of the salmon line at the beginning. A built machine leads to its upgrades,
// the next one can be built here, and the others say what must be built first.
#include "engine/numbers/BigInteger.h"
#include "framework/ui/UIObject.h"

class MachineFullPanelCom;
class MachineModel;

// Indices of the first machine with the highest income and the first one with the lowest; -1 if all incomes are equal. An income of -1
// means that the machine isn't built.
struct Earners {
    int best = -1, worst = -1;
    static Earners Of(const std::vector<BigInteger>& incomes);
};

class MachineFullPanel : public CFramework::UIObject {
public:
    void Init() override;
    static std::string WhatIsMissing(MachineModel& model);  // empty if nothing else must be built first

private:
    void UpdateUI();
    Ref<MachineFullPanelCom> m_panel;
};
