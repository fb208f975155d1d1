#include "spare/kit/CustomizeExportScript.h"

#include "engine/data/Fields.h"

FIELDS_OF(CustomizeExportScript, Component, EType)
