#include "spare/UIState.h"

#include "engine/data/Fields.h"

FIELDS_OF(UIState, Component, logScroller)
