#pragma once
// One thing that is given or paid: its picture and how many. The templates PropItem2 (a line) and RewardCell (large) have the
// widgets; any template with an "Icon" and an "ItemNum" can take its view.
#include "framework/ui/PanelView.h"
#include "framework/ui/widgets/BaseItemAdapter.h"

struct PropInfo;

class PropItem2Com : public PanelView {
    REFLECTED
public:
    Part<Image> IconImg{this, "Icon"};
    Part<Text> ItemNumTxt{this, "ItemNum"};
    bool AutoSetColor = true;  // "×" before the amount, which is blue, and orange where it was multiplied
};

class PropItem2 : public BaseItemAdapter {
public:
    PropItem2() = default;
    explicit PropItem2(GameObject* cell) { Init(cell); }
    void Init(GameObject* gameObject) override;
    void UpdateView(int index, const ItemValue& param) override;  // a PropInfo
    void Show(const PropInfo& prop);
    PropItem2Com* View() const { return m_panel.Get(); }

private:
    Ref<PropItem2Com> m_panel;
};
