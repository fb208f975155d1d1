#pragma once
// What nearly every panel needs. For a panel's .cpp; headers include only what they name.
#include "core/EventArgs.h"
#include "core/EvtDispatcher.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "engine/ui/Widget.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "framework/ui/PanelSamples.h"
#include "framework/ui/PanelView.h"
