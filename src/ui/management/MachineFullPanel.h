#pragma once
// All machines of the chapter, a group for each line. A built one leads to its upgrades, the next can be built here, and the others say
// what they wait for.
#include "engine/numbers/BigInteger.h"
#include "framework/ui/UIObject.h"

class MachineFullPanelCom;
class MachineModel;

// The first of those that earn most, and the first of those that earn least; -1 when all earn the same. What isn't built earns -1.
struct Earners {
    int best = -1, worst = -1;
    static Earners Of(const std::vector<BigInteger>& incomes);
};

class MachineFullPanel : public CFramework::UIObject {
public:
    void Init() override;
    static std::string WhatIsMissing(MachineModel& model);  // empty when it can be built

private:
    void UpdateUI();
    Ref<MachineFullPanelCom> m_panel;
};
