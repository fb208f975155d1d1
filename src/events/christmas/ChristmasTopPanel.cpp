#include "events/christmas/ChristmasTopPanel.h"

#include "framework/ui/Panel.h"

PANEL(ChristmasTopPanel)
