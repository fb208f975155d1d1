#pragma once
// The part of the order panel that shows a warehouse's stock: three products in each row, and how full the warehouse is.
#include "framework/ui/PanelView.h"
#include "framework/ui/widgets/AnimateSlider.h"

struct IWarehouseContent;

class WarehouseContentCom : public PanelView {
    REFLECTED
public:
    static constexpr float UsualRowHeight = 92, MinRowHeight = 60;  // heights for SetRow()
    void Initialize(IWarehouseContent* content);                    // null hides the stock
    void SetRow(float height);

private:
    void UpdateConst();
    void UpdateView();
    Ref<IWarehouseContent> content_;
    Part<Grid> grid_{this, "Goods"};
    Part<AnimateSlider> processor_{this, "Total"};
    Part<Text> tittle_{this, "Title"};
    Part<Text> processorText_{this, "Total/Num"};
};
