#pragma once
// A "?" button. A tap unfolds a bubble with an explanation; the next tap on the panel closes it.
//
//     Part<FoldingHelp> Help{this, "Root/Detail"};                           // <Help name="Detail" anchor="topLeft" at="56 0"/>
//     m_panel->Help->Say({Localized("ReefPanel_Desc1"), Localized("ReefPanel_Desc2")});
#include "engine/ui/Widget.h"
#include "framework/ui/PanelView.h"

class FoldingHelp : public PanelView {
    REFLECTED
public:
    void Say(const std::vector<std::string>& lines);  // several lines get a dot each
    void ChangeDetailState(bool out);
    bool IsOpen() const { return isOpen_; }
    void Awake() override;
    void OnDisable() override;

private:
    void Place();
    Ref<GameObject> area_;  // invisible button over the whole panel, which closes the bubble
    Part<GameObject> bubble_{this, "Bubble"};
    Part<GameObject> pointer_{this, "Bubble/Pointer"};
    Part<Text> text_{this, "Bubble/Text"};
    bool isOpen_ = false;
};
