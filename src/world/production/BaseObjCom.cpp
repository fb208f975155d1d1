#include "world/production/BaseObjCom.h"

#include "engine/data/Fields.h"

FIELDS_OF(BaseObjCom, BaseFSMCom)
