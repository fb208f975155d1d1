#include "app/boot/S0.h"

#include "app/boot/StartUp.h"
#include "engine/data/Fields.h"

FIELDS_OF(S0, Component)

void S0::Awake() { StartUp::Get().ReadDebugSwitch(); }
void S0::Start() { StartUp::Get().Begin(); }
