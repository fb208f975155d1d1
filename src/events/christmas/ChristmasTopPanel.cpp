#include "events/christmas/ChristmasTopPanel.h"

#include "engine/data/Fields.h"

PANEL(ChristmasTopPanel)
