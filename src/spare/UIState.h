#pragma once
// Refers to the list that shows the log on a screen.
#include "framework/ui/widgets/UGUIListAdapter.h"

class UIState : public Component {
    REFLECTED
public:
    Ref<UGUIListAdapter> logScroller;
};
