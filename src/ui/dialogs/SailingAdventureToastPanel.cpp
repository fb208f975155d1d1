#include "ui/dialogs/SailingAdventureToastPanel.h"

#include "framework/ui/Panel.h"
#include "framework/ui/widgets/SurpButton.h"
#include "framework/ui/widgets/UGUIListAdapter.h"
#include "models/Texts.h"

namespace {
class ToastPanelItemCom : public PanelView {
    REFLECTED
public:
    Part<Image> symbol{this, "Bullet/Symbol"};
    Part<Text> ContentTxt{this, "ContentTxt"};
    void SetSymbolAndContentColor(const std::string& symbolSprite, Color textColor) {
        Awake();  // not called automatically, because the template of the rows stays hidden
        symbol->SetSprite(symbolSprite);
        ContentTxt->SetColor(textColor);
    }
};
FIELDS_OF(ToastPanelItemCom, PanelView)

class ToastPanelItem : public BaseItemAdapter {
public:
    void UpdateView(int at, const ItemValue& param) override {
        BaseItemAdapter::UpdateView(at, param);
        if (param.Is<std::string>()) Need<ToastPanelItemCom>(gameObject())->ContentTxt->SetText(param.Get<std::string>());
    }
};
}  // namespace

class SailingAdventureToastPanelCom : public PanelView {
    REFLECTED
public:
    Part<Button> MaskBtn{this, "Mask"};
    Part<Button> CloseBtn{this, "Bg/CloseBtn"};
    Part<SurpButton> ConfirmBtn{this, "Bg/ConfirmBtn"};
    Part<Text> TitleTxt{this, "Bg/Title"};
    Part<UGUIListAdapter> contentList{this, "Bg/Bg2"};
    Part<Column> layoutGroup{this, "Bg/Bg2"};
    Part<Image> backGround{this, "Bg"};
    Part<Image> subBackGround{this, "Bg/Bg2"};
    Part<GameObject> snow{this, "Bg/Snow"};
    Part<GameObject> scales{this, "Bg/Paper"};
};
FIELDS_OF(SailingAdventureToastPanelCom, PanelView)
PANEL(SailingAdventureToastPanel)
PANEL_SAMPLE(SailingAdventureToastPanel)

void SailingAdventureToastPanel::OpenPanel(const std::string& tittle, const std::vector<std::string>& data, Theme theme) {
    auto* panel = Mgr::uiMgr()->Add<SailingAdventureToastPanel>();
    if (!panel) return;
    panel->SetTheme(theme);  // first, because it changes the template of the rows
    panel->UpdateView(tittle, data);
}
void SailingAdventureToastPanel::UpdateView(const std::string& tittle, const std::vector<std::string>& data) {
    m_panel->TitleTxt->SetText(tittle);
    m_panel->contentList->SetData(data);
}

void SailingAdventureToastPanel::ShowSample() {
    OpenPanel(Localized("Common_SubscriptionDailyTitle"), {Localized("Common_SubscriptionDailyDesc2"), Localized("Common_SubscriptionDailyDesc3"), Localized("Common_SubscriptionDailyDesc5")});
}

void SailingAdventureToastPanel::Init() {
    m_panel = View<SailingAdventureToastPanelCom>();
    ModifyPanelLayer();
    Mgr::uiMgr()->AddMask(this);
    m_panel->contentList->SetItemType<ToastPanelItem>();
    m_panel->ConfirmBtn->SetCanContinuousClick(false);
    for (Button* button : {m_panel->MaskBtn.Get(), m_panel->CloseBtn.Get(), static_cast<Button*>(m_panel->ConfirmBtn.Get())})
        button->OnClick().Add({this, &SailingAdventureToastPanel::OnClickCloseBtn});
}
void SailingAdventureToastPanel::OnClickCloseBtn() { Mgr::uiMgr()->Close<SailingAdventureToastPanel>(); }

// If the bingo board is open, opens above it. The board's layer is higher than that of usual panels.
void SailingAdventureToastPanel::ModifyPanelLayer() {
    if (CFramework::UIObject* board = Mgr::uiMgr()->Get("ChristmasBingoPanel")) SetCurrentSortLayer(board->GetCurrentSortLayer() + 2);
}

void SailingAdventureToastPanel::SetTheme(Theme theme) {
    if (theme == std::exchange(_theme, theme)) return;
    if (theme == Theme::Monopoly) m_panel->layoutGroup->SetGap(60);
    if (theme != Theme::Christmas) return;
    m_panel->backGround->SetSprite("ChristmasAtlas/tc_01");
    m_panel->subBackGround->SetSprite("ChristmasAtlas/infor_bg");
    m_panel->CloseBtn->Object()->Get<Image>()->SetSprite("ChristmasAtlas/ic_close_dark_red");
    m_panel->scales->SetActive(false);
    m_panel->snow->SetActive(true);
    m_panel->snow->SetSiblingIndex(0);  // drawn behind the ribbon
    Need<ToastPanelItemCom>(m_panel->contentList->itemObj.Get())->SetSymbolAndContentColor("ChristmasAtlas/ic_symbol", {0.2f, 0.149f, 0.149f, 1});
}
