#pragma once
// One item that is given or paid: its picture and its number. The templates PropItem2 (a line) and RewardCell (large) have the widgets. Any
// template with an "Icon" and an "ItemNum" can have PropItem2Com.
#include "framework/ui/PanelView.h"
#include "framework/ui/widgets/BaseItemAdapter.h"

struct PropInfo;

class PropItem2Com : public PanelView {
    REFLECTED
public:
    Part<Image> IconImg{this, "Icon"};
    Part<Text> ItemNumTxt{this, "ItemNum"};
    bool AutoSetColor = true;  // writes "×" before the number, and colours it for most items
};

class PropItem2 : public BaseItemAdapter {
public:
    PropItem2() = default;
    explicit PropItem2(GameObject* cell) { Init(cell); }
    void Init(GameObject* gameObject) override;
    void UpdateView(int index, const ItemValue& param) override;  // param: a PropInfo
    void Show(const PropInfo& prop);
    PropItem2Com* View() const { return m_panel.Get(); }

private:
    Ref<PropItem2Com> m_panel;
};
