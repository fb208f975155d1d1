#include "framework/ui/widgets/FromFirstSight.h"

#include "core/SupportBehavior.h"
#include "engine/data/Fields.h"

FIELDS_OF(FromFirstSight, Component)

void FromFirstSight::Awake() { SupportBehavior::AddLateUpdateAction({this, &FromFirstSight::LateUpdate}); }
void FromFirstSight::Start() { SupportBehavior::RemoveLateUpdateAction({this, &FromFirstSight::LateUpdate}); }
