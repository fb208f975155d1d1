#include "ui/dialogs/LanguagePanel.h"

#include "core/Events.h"
#include "data/tables/ConstStr.h"
#include "framework/text/LocalizationManager.h"
#include "framework/ui/Panel.h"
#include "framework/ui/widgets/UGUIListAdapter.h"

class LanguagePanelCom : public PanelView {
    REFLECTED
public:
    Part<GameObject> Root{this, "Root"};
    Part<Button> CloseBtn{this, "Root/CloseBtn"};
    Part<UGUIListAdapter> Content{this, "Root/List/Content"};
};
FIELDS_OF(LanguagePanelCom, PanelView)
PANEL(LanguagePanel)

namespace {
class LanguageNode : public BaseItemAdapter {
public:
    void UpdateView(int at, const ItemValue& param) override {
        BaseItemAdapter::UpdateView(at, param);
        language_ = param.Get<SystemLanguage>();
        Need<Text>(gameObject(), "Text")->SetText(ConstStr::LanguageStr[size_t(language_)]);
    }
    void SetSelect(bool isSelect) override {
        Need<Button>(gameObject())->SetInteractable(!isSelect);
        Need<GameObject>(gameObject(), "Chosen")->SetActive(isSelect);
    }
    using BaseItemAdapter::SetSelect;
    void OnClickItem() override { Mgr::localizationMgr()->ChangeLanguage(language_); }

private:
    SystemLanguage language_ = SystemLanguage::English;
};
}  // namespace

int LanguagePanel::GetCurrentSortLayer() { return int(CFramework::eUILayer::LanguagePanel); }

void LanguagePanel::Init() {
    m_panel = View<LanguagePanelCom>();
    Mgr::uiMgr()->AddMask(this);
    m_panel->CloseBtn->OnClick().Add({this, [] { Mgr::uiMgr()->Close<LanguagePanel>(); }});
    m_panel->Content->SetItemType<LanguageNode>();
    constexpr float Row = 108, Frame = 120, Highest = 900;
    float height = Frame + Row * float(Mgr::localizationMgr()->GetExistLanguage().size());
    m_panel->Root->Rect()->SetHeight(std::min(height, Highest));
    Listen(Events::ChangeLanguage, {this, &LanguagePanel::UpdateView});
    UpdateView();
}

void LanguagePanel::UpdateView() {
    const auto& languages = Mgr::localizationMgr()->GetExistLanguage();
    auto current = std::find(languages.begin(), languages.end(), Mgr::localizationMgr()->GetCurLanguage());
    m_panel->Content->SetData(languages);
    m_panel->Content->SetSelectIndex(int(current - languages.begin()));
}
