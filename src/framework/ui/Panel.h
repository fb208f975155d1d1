#pragma once
// The headers that almost every panel needs. Include this file in a panel's .cpp; in headers, include only what they use.
#include "core/EventArgs.h"
#include "core/EvtDispatcher.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "engine/ui/Widget.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "framework/ui/PanelSamples.h"
#include "framework/ui/PanelView.h"
