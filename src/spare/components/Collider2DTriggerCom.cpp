#include "spare/components/Collider2DTriggerCom.h"

#include "engine/data/Fields.h"

FIELDS_OF(Collider2DTriggerCom, CollisionListener)
