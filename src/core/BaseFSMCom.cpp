#include "core/BaseFSMCom.h"

#include "engine/data/Fields.h"

FIELDS_OF(BaseFSMCom, Component)
FIELDS_OF(BaseBehavior, BaseFSMCom)

void BaseFSMCom::Awake() {
    if (!fsm) fsm = std::make_unique<FSM>();
}

void BaseFSMCom::Update() {
    if (fsm) fsm->Update();
}
