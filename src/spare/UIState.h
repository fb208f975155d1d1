#pragma once
// Says which list of a screen shows the log.
#include "framework/ui/widgets/UGUIListAdapter.h"

class UIState : public Component {
    REFLECTED
public:
    Ref<UGUIListAdapter> logScroller;
};
