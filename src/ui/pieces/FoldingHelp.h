#pragma once
// The "?" beside a title. A tap folds out a bubble that explains what stands there, the next one anywhere folds it in again.
// The template Help has it:
//
//     Part<FoldingHelp> Help{this, "Root/Detail"};                           // <Help name="Detail" anchor="topLeft" at="56 0"/>
//     m_panel->Help->Say({Localized("ReefPanel_Desc1"), Localized("ReefPanel_Desc2")});
#include "engine/ui/Widget.h"
#include "framework/ui/PanelView.h"

class FoldingHelp : public PanelView {
    REFLECTED
public:
    void Say(const std::vector<std::string>& lines);  // several ones get a dot each
    void ChangeDetailState(bool out);
    bool IsOut() const { return isOut_; }
    void Awake() override;
    void OnDisable() override;

private:
    void Place();
    Ref<GameObject> area_;  // the area takes all taps beside the bubble
    Part<GameObject> bubble_{this, "Bubble"};
    Part<GameObject> pointer_{this, "Bubble/Pointer"};
    Part<Text> text_{this, "Bubble/Text"};
    bool isOut_ = false;
};
