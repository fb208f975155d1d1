#pragma once
// Holds a reference to a list for the log. No code uses it today.
#include "framework/ui/widgets/UGUIListAdapter.h"

class UIState : public Component {
    REFLECTED
public:
    Ref<UGUIListAdapter> logScroller;
};
