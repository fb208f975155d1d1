#pragma once
// The part of the order panel that shows a warehouse's stock: three products a row, and how full it is.
#include "engine/ui/Widget.h"
#include "framework/ui/PanelView.h"

struct IWarehouseContent;

class WarehouseContentCom : public PanelView {
    LISTED
public:
    static constexpr float Usual = 92, Least = 60;  // the height of a row
    void Initialize(IWarehouseContent* content);    // none: hidden
    void SetRow(float height);
    void Awake() override;

private:
    void UpdateConst();
    void UpdateView();
    Ref<IWarehouseContent> content_;
    Ref<Grid> grid_;
    Ref<Bar> processor_;
    Ref<Text> tittle_, processorText_;
};
