#pragma once
// The warehouse's heap of one product, with a sign that counts it.
#include "world/logistics/CrateStackCom.h"

class WarehouseHeapInfoCom;

class WareHouseHeapCom : public CrateStackCom {
    REFLECTED
public:
    void Init(SeafoodType type, ProcessType stage, int casesCount);  // raw: the highest stage that its line reaches
    void AddCases(std::optional<WorldPose> from = {}) { Add(type_, from); }  // one more, if there is room
    void InfoComUpdate();  // the sign shows while something lies here and a machine makes this seafood

protected:
    void Refresh() override;
    ProcessType StageOf(SeafoodType type) const override { return stage_ == ProcessType::Raw ? CrateStackCom::StageOf(type) : stage_; }

private:
    SeafoodType type_ = SeafoodType::Salmon;
    ProcessType stage_ = ProcessType::Raw;
    Ref<WarehouseHeapInfoCom> info_;
};
