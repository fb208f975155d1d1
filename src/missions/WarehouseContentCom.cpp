#include "missions/WarehouseContentCom.h"

#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "engine/text/FillText.h"
#include "framework/ui/widgets/UGUIListAdapter.h"
#include "missions/IWarehouseContent.h"
#include "missions/collection/Recipe.h"
#include "missions/collection/RecipeDetailsPanel.h"
#include "models/Texts.h"

FIELDS_OF(WarehouseContentCom, PanelView)

namespace {
// A product. It is locked until a machine makes it.
class OrderRecipeItem : public BaseItemAdapter {
public:
    void Init(GameObject* cell) override {
        BaseItemAdapter::Init(cell);
        Need<Button>(cell)->OnClick().Add({this, [this] {
            if (const auto* recipe = dynamic_cast<const Recipe*>(data_.get())) RecipeDetailsPanel::AddRecipeDetailPanel(*recipe);
        }});
    }
    void UpdateView(int at, const ItemValue& param) override {
        BaseItemAdapter::UpdateView(at, param);
        Follow(param.Get<std::shared_ptr<IOrderRecipeData>>());
        GameObject* cell = gameObject();
        bool isMade = data_->IsUnlock();
        Need<Image>(cell)->SetSprite(isMade ? "ui/card" : "ui/card_locked");
        Need<Button>(cell)->SetInteractable(isMade);
        Need<Image>(cell, "Icon")->SetSprite(data_->GetNormalBg());
        OnDataChange(data_->Count());
        for (const char* part : {"Icon", "Num"}) Need<GameObject>(cell, part)->SetActive(isMade);
        Need<GameObject>(cell, "Lock")->SetActive(!isMade);
    }

    void Dispose() override {
        Follow(nullptr);
        BaseItemAdapter::Dispose();
    }

private:
    void Follow(std::shared_ptr<IOrderRecipeData> data) {
        if (data_) data_->OnDataChange().Remove({this, &OrderRecipeItem::OnDataChange});
        data_ = std::move(data);
        if (data_) data_->OnDataChange().Add({this, &OrderRecipeItem::OnDataChange});
    }
    void OnDataChange(int count) {
        // The cell may already be destroyed.
        if (gameObject()) Need<Text>(gameObject(), "Num")->SetText(FillText(Localized("MarketPanel_SeafoodStock"), count));
    }
    std::shared_ptr<IOrderRecipeData> data_;
};
}  // namespace

void WarehouseContentCom::Initialize(IWarehouseContent* content) {
    if (content_) content_->OnWarehouseCountChanged().Remove({this, &WarehouseContentCom::UpdateView});
    content_ = content;
    Object()->SetActive(content);
    if (!content) return;
    content->OnWarehouseCountChanged().Add({this, &WarehouseContentCom::UpdateView});
    UpdateConst();
    UpdateView();
    processor_->StopCurrentAnimation();
}

void WarehouseContentCom::SetRow(float height) { grid_->SetCell({grid_->Cell().x, height}); }

void WarehouseContentCom::UpdateConst() {
    tittle_->SetText(AsLabel(Localized("Common_Inventory")));
    auto* goods = Need<UGUIListAdapter>(grid_->Object());
    goods->SetItemType<OrderRecipeItem>();
    goods->SetData(content_->GetAdapterData());
}

void WarehouseContentCom::UpdateView() {
    int cases = content_->GetWarehouseCases(), most = content_->GetWarehouseMaxCases();
    processor_->SetValue(float(cases) / float(std::max(most, 1)));
    processorText_->SetText(fmt::format("{}/{}", cases, most));
}
