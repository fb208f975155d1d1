#include "world/logistics/WareHouseHeapCom.h"

#include "core/components/GridLayoutGroup3DCom.h"
#include "engine/assets/Template.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "world/logistics/WarehouseHeapInfoCom.h"

FIELDS_OF(WareHouseHeapCom, CrateStackCom)

void WareHouseHeapCom::Init(SeafoodType type, ProcessType stage, int casesCount) {
    type_ = type;
    stage_ = stage;
    info_ = Need<WarehouseHeapInfoCom>(Templates::Build("WarehouseHeapInfo", Object()->Parent()));
    Fill(type, casesCount);
}

void WareHouseHeapCom::Refresh() {
    CrateStackCom::Refresh();
    if (info_) InfoComUpdate();
}

void WareHouseHeapCom::InfoComUpdate() {
    bool isShown = Count() > 0 && DataStatic::player()->IsUnlockMachine(type_);
    info_->Object()->SetActive(isShown);
    if (!isShown) return;
    // Put the sign above the first crate, at the height of the top one. The first crate is furthest back, so the sign covers no crate there.
    Vector3 last;
    Grid().TryGetPosition(Count(), last);
    info_->Show(Count(), MaxCount(), {Object()->Position().x, last.y, Object()->Position().z});
}
