#include "world/logistics/WarehouseHeapInfoCom.h"

#include "engine/data/Fields.h"
#include "engine/render/WorldPictures.h"

FIELDS_OF(WarehouseHeapInfoCom, Component, text_, offsetY_)

void WarehouseHeapInfoCom::Show(int currentCount, int maxCount, Vector3 top) {
    text_->SetText(fmt::format("{:02}/{}", currentCount, maxCount));
    Object()->SetPosition(top + Vector3(0, offsetY_, 0));
}
