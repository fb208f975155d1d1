#pragma once
// A figure of three pictures inside a panel, which fades with it.
#include "framework/ui/PanelRules.h"
#include "framework/ui/PanelView.h"

class WorldSprite;

class OffLineMan : public PanelView, public CFramework::IFadesWithPanel {
    REFLECTED
public:
    void SetOrderLayer(int layerOrder);  // body and right side stand in front of the left one
    void AnimAlpha(float from, float to, float sec) override;

private:
    Part<WorldSprite> Left{this, "Left"};
    Part<WorldSprite> Body{this, "Body"};
    Part<WorldSprite> Right{this, "Right"};
};
