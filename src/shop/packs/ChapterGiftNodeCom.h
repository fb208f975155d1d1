#pragma once
// One item of a gift pack: a picture, a manager's card or a building, and the amount.
#include "engine/Math.h"
#include "framework/ui/PanelView.h"

struct PropInfo;

class ChapterGiftNodeCom : public PanelView {
    REFLECTED
public:
    void Init(const PropInfo& prop, Color bottom, const std::string& tile);
};
