#include "world/presentation/ClickObjCom.h"

#include "engine/data/Fields.h"

FIELDS_OF(ClickObjCom, Component)

void ClickObjCom::SetAction(int index, Callback<void(int)> act) {
    clickIntIndex_ = index;
    clickIntAction_ = std::move(act);
}

void ClickObjCom::OnClick() {
    clickAction_();
    clickIntAction_(clickIntIndex_);
}
