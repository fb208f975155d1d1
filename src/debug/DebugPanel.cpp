#include "debug/DebugPanel.h"

#include "core/DebugMode.h"
#include "debug/DebugPanelItemCom.h"
#include "debug/DebugRow.h"
#include "engine/assets/Settings.h"
#include "framework/ui/Panel.h"
#include "models/DataStatic.h"
#include "models/PlayerRecordModel.h"

FIELDS_OF(DebugPanelItemCom, PanelView, titleTxt, btnTxt, btn, inputField)
PANEL(DebugPanel)

class DebugPanelCom : public PanelView {
    REFLECTED
public:
    Part<Button> CloseBtn{this, "Root/CloseBtn"};
    Part<GameObject> BgRoot{this, "Bg"};
    Part<GameObject> TitleGo{this, "Root/TitleTxt"};
    Part<DebugPanelItemCom> Item{this, "Root/ScrollView/Viewport/Content/Item"};
    void Awake() override {
        PanelView::Awake();
        Item->Object()->SetActive(false);
    }
};
FIELDS_OF(DebugPanelCom, PanelView)

// ---------------------------------------------------------------- a row
void DebugPanelItemCom::Init(const std::string& title, const std::string& btnStr, const std::string& hideStr, Callback<void(const std::string&)> cb) {
    inputField->SetText(hideStr);
    inputField->Object()->SetActive(true);
    Init(title, btnStr, {this, [this, cb] { cb(inputField->GetText()); }});
}
void DebugPanelItemCom::Init(const std::string& title, const std::string& btnStr, Callback<void()> cb) {
    SetTxt(title);
    SetBtnTxt(btnStr);
    btn->OnClick().Add(std::move(cb));
}
void DebugPanelItemCom::Init(const std::string& title) {
    SetTxt(title);
    btn->Object()->SetActive(false);
}

// ---------------------------------------------------------------- panel
bool DebugPanel::IsPartOfBuild() { return !Settings::Text("debug.panelCode").empty(); }

void DebugPanel::Init() {
    m_panel = View<DebugPanelCom>();
    m_panel->CloseBtn->OnClick().Add({this, &DebugPanel::OnClickClose});
    RefreshDebugs();
    Mgr::uiMgr()->AddMask(this);
}

void DebugPanel::OnClickClose() { Mgr::uiMgr()->Close<DebugPanel>(); }
void DebugPanel::Close() {
    UIObject::Close();
    Mgr::uiMgr()->CloseMask(this);
}

void DebugPanel::RefreshDebugs() {
    _open = DataStatic::isDebuggerModel();
    for (auto& item : std::exchange(items, {}))
        if (item) item->Object()->Destroy();
    OnClickHideDebugPanelTitle();
    if (!_open) {
        AddFunction("*", "", "", {this, &DebugPanel::OnUnlock});
        return;
    }
    for (const DebugRow* row : DebugRow::Of(AppStatic().GameType)) {
        if (!row->act) {
            AddFunction(row->title.Text());
            continue;
        }
        // Rebuild the rows if a text has changed, because switches show their state.
        AddFunction(row->title.Text(), row->button.Text(), {this, [this, row] {
            std::string before = RowTexts();
            row->act();
            if (!IsLeaving() && (RowTexts() != before || _open != DataStatic::isDebuggerModel())) RefreshDebugs();
        }});
    }
}

std::string DebugPanel::RowTexts() const {
    std::string all = AppStatic().IsHideDebugPanelTitle ? "-" : "+";
    for (const DebugRow* row : DebugRow::Of(AppStatic().GameType)) all += row->title.Text() + "\n" + row->button.Text() + "\n";
    return all;
}

void DebugPanel::OnUnlock(const std::string& code) {
    if (!IsPartOfBuild() || code != Settings::Text("debug.panelCode")) return;
    _open = DataStatic::isDebuggerModel() = true;
    if (!DataStatic::playerRecord()->GetIsDebuggerUser()) DataStatic::playerRecord()->SetIsDebuggerUser(true);
    RefreshDebugs();
}

void DebugPanel::OnClickHideDebugPanelTitle() {
    m_panel->BgRoot->SetActive(!AppStatic().IsHideDebugPanelTitle);
    m_panel->TitleGo->SetActive(!AppStatic().IsHideDebugPanelTitle);
}

DebugPanelItemCom* DebugPanel::GetItemCom() {
    GameObject* row = m_panel->Item->Object()->Clone(m_panel->Item->Object()->Parent());
    row->SetActive(true);
    auto* item = row->Get<DebugPanelItemCom>();
    items.push_back(item);
    return item;
}

DebugPanelItemCom* DebugPanel::AddFunction(const std::string& title, const std::string& btnTxt, const std::string& hideStr, Callback<void(const std::string&)> cb) {
    DebugPanelItemCom* item = GetItemCom();
    item->Init(title, btnTxt, hideStr, std::move(cb));
    return item;
}
DebugPanelItemCom* DebugPanel::AddFunction(const std::string& title, const std::string& btnTxt, Callback<void()> cb) {
    DebugPanelItemCom* item = GetItemCom();
    item->Init(title, btnTxt, std::move(cb));
    return item;
}
DebugPanelItemCom* DebugPanel::AddFunction(const std::string& title) {
    DebugPanelItemCom* item = GetItemCom();
    item->Init(title);
    return item;
}
