#pragma once
// The warehouse's heap of one product. In the harbour, a sign shows the number of its crates.
#include "world/logistics/CrateStackCom.h"

class WarehouseHeapInfoCom;

class WareHouseHeapCom : public CrateStackCom {
    REFLECTED
public:
    void Init(SeafoodType type, ProcessType stage, int casesCount);          // ProcessType::Raw means the highest step that the seafood's line reaches
    void AddCases(std::optional<WorldPose> from = {}) { Add(type_, from); }  // adds a crate, if there is space
    void InfoComUpdate();                                                    // shows the sign if there are crates and the harbour makes them

protected:
    void Refresh() override;
    ProcessType StageOf(SeafoodType type) const override { return stage_ == ProcessType::Raw ? CrateStackCom::StageOf(type) : stage_; }

private:
    SeafoodType type_ = SeafoodType::Salmon;
    ProcessType stage_ = ProcessType::Raw;
    Ref<WarehouseHeapInfoCom> info_;
};
