// A recipe book that shows one seafood at a time. The player chooses one of six and sees its first three products. Nothing in the game
// opens this panel.
#include "framework/ui/Panel.h"
#include "framework/ui/widgets/UGUIListAdapter.h"
#include "missions/collection/CollectionModel.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"
#include "models/interfaces/IBadges.h"

class CollectionPanelCom : public PanelView {
    REFLECTED
public:
    Part<Button> CloseBtn{this, "Root/CloseBtn"};
    Part<GameObject> CustomerList{this, "Root/CustomerList"};
    Part<GameObject> CustomerNode{this, "Root/CustomerList/CustomerNode"};
    Part<GameObject> FishRoot{this, "Root/FishRoot"};
    Part<UGUIListAdapter> Content{this, "Root/List/Content"};
};
FIELDS_OF(CollectionPanelCom, PanelView)

class CollectionPanel : public CFramework::UIObject {
public:
    void Init() override;
    void Close() override;

private:
    static constexpr int Kinds = 6;
    void AddSelectors();
    void RefreshView(SeafoodType type);
    Ref<CollectionPanelCom> m_panel;
    std::vector<Ref<GameObject>> selectors_;  // index: SeafoodType
};
PANEL(CollectionPanel)

namespace {
// A product with its price and its gems. An unknown product shows what is needed to unlock it.
class CollectionItem : public BaseItemAdapter {
    void Init(GameObject* gameObject) override {
        BaseItemAdapter::Init(gameObject);
        Need<Button>(gameObject, "Btn")->OnClick().Add({this, [this] {
                                                            if (model_ && model_->Collect()) Show();
                                                        }});
    }
    void UpdateView(int index, const ItemValue& param) override {
        BaseItemAdapter::UpdateView(index, param);
        model_ = param.Get<CollectionModel>();
        Show();
    }
    void Show() {
        GameObject* row = gameObject();
        Need<Image>(row, "Tile/Icon")->SetSprite(model_->Picture());
        Need<Text>(row, "Title")->SetText(model_->GetCurName());
        Need<Text>(row, "Desc")->SetText(model_->IsKnown() ? Localized("RecipeDetailsPanel_Price") + " " + model_->GetPrice() : model_->GetUnlockDesc());
        Need<Text>(row, "Btn/Title")->SetText(fmt::format("+{}", model_->GetGem()));
        Need<Button>(row, "Btn")->SetInteractable(model_->IsUnlock());
        Need<GameObject>(row, "Btn")->SetActive(!model_->IsGetReward());
        Need<GameObject>(row, "Complete")->SetActive(model_->IsGetReward());
    }
    std::optional<CollectionModel> model_;
};
std::string Icon(SeafoodType type) { return fmt::format("SeafoodIcon/seafood_0{}", int(type) + 1); }
}  // namespace

void CollectionPanel::Init() {
    m_panel = View<CollectionPanelCom>();
    m_panel->Content->SetItemType<CollectionItem>();
    m_panel->CloseBtn->OnClick().Add({this, [] { Mgr::uiMgr()->Close<CollectionPanel>(); }});
    AddSelectors();
    RefreshView(SeafoodType::Salmon);
}

void CollectionPanel::Close() {
    Service<IBadges>().InspectCollection();
    UIObject::Close();
}

void CollectionPanel::AddSelectors() {
    for (int kind = 0; kind < Kinds; ++kind) {
        auto type = SeafoodType(kind);
        bool isUnlocked = DataStatic::player()->IsUnlockMachine(type);
        GameObject* node = m_panel->CustomerNode->Clone(m_panel->CustomerList.Get());
        node->SetActive(true);
        Need<Image>(node, "CustomerIcon")->SetSprite(Icon(type));
        Need<GameObject>(node, "CustomerIcon")->SetActive(isUnlocked);
        Need<GameObject>(node, "Lock")->SetActive(!isUnlocked);
        Need<Button>(node)->SetInteractable(isUnlocked);
        Need<Button>(node)->OnClick().Add({this, [this, type] { RefreshView(type); }});
        selectors_.emplace_back(node);
    }
}

void CollectionPanel::RefreshView(SeafoodType type) {
    for (size_t kind = 0; kind < selectors_.size(); ++kind) Need<GameObject>(selectors_[kind].Get(), "Choose")->SetActive(int(kind) == int(type));
    GameObject* fish = m_panel->FishRoot.Get();
    Need<Image>(fish, "Tile/Icon")->SetSprite(Icon(type));
    CollectionModel seafood(type, 0);
    Need<Text>(fish, "Title")->SetText(seafood.GetCurName());
    Need<Text>(fish, "Desc")->SetText(Localized("RecipeDetailsPanel_Price") + " " + seafood.GetPrice());
    m_panel->Content->SetData(std::vector{CollectionModel(type, 3), CollectionModel(type, 2), CollectionModel(type, 1)});
}
