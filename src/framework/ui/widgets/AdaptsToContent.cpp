#include "framework/ui/widgets/AdaptsToContent.h"

#include "core/SupportBehavior.h"
#include "engine/data/Fields.h"

FIELDS_OF(AdaptsToContent, Component)

void AdaptsToContent::Awake() { SupportBehavior::AddLateUpdateAction({this, &AdaptsToContent::LateUpdate}); }
void AdaptsToContent::Start() { SupportBehavior::RemoveLateUpdateAction({this, &AdaptsToContent::LateUpdate}); }
