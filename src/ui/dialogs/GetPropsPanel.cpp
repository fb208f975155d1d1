#include "ui/dialogs/GetPropsPanel.h"

#include "data/tables/ImgNameConst.h"
#include "framework/ui/Panel.h"
#include "framework/ui/widgets/Movers.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"
#include "ui/pieces/FlightTarget.h"
#include "ui/pieces/ManagerNode.h"
#include "ui/pieces/WorldGoods.h"

class GetPropsPanelCom : public PanelView {
    REFLECTED
public:
    Part<Text> TitleTxt{this, "Center/Title"};
    Part<Text> numTxt{this, "Center/RewardCash/num"};
    Part<Button> Btn{this, "Center/Btn"};
    Part<Image> PropIconImg{this, "Center/RewardNode/PropIcon"};
    Part<Image> RewardIconImg{this, "Center/RewardCash/RewardIcon"};
    Part<PopsIn> RewardNode{this, "Center/RewardNode"};
    Part<GameObject> ManagerNode{this, "Center/RewardNode/Manager/ManagerNode"};
};
FIELDS_OF(GetPropsPanelCom, PanelView)
PANEL(GetPropsPanel)
PANEL_SAMPLE(GetPropsPanel)

GetPropsPanel::GetPropsPanel() = default;
GetPropsPanel::~GetPropsPanel() = default;

void GetPropsPanel::OpenUI(const std::vector<PropInfo>& infos, bool isShow, const std::string& showTitle, Callback<void()> cb) {
    if (!isShow)
        for (const PropInfo& info : infos) DataStatic::player()->AddProp(info, false);
    auto* panel = infos.empty() ? nullptr : Mgr::uiMgr()->Add<GetPropsPanel>();
    if (!panel) return cb();
    panel->_propInfos.clear();
    panel->winnings_.clear();
    for (const PropInfo& info : infos) {
        panel->_propInfos.push_back(PropInfo::GetNew(info.PropId, info.RealNum(), info.GetExtNum()));
        panel->winnings_.push_back(Winnings::TakeFromTopBar(ePropId(info.PropId), info.GetBigPropNum()));
    }
    panel->m_panel->TitleTxt->SetText(showTitle);
    panel->over = std::move(cb);
    panel->_index = 0;
    panel->_canClick = false;
    panel->ShowProp(panel->_propInfos[0]);
}

void GetPropsPanel::ShowSample() {
    OpenUI({PropInfo::GetNew(int(ePropId::Gem), 120), PropInfo::GetNew(int(ePropId::Coupon), 5)}, true, Localized("Common_REWARDS"), {});
}

// If the shop or the panel for gift codes is open, opens above it.
void GetPropsPanel::Init() {
    m_panel = View<GetPropsPanelCom>();
    manager_ = std::make_unique<ManagerNode>(m_panel->ManagerNode.Get());
    m_panel->Btn->OnClick().Add({this, &GetPropsPanel::NextProp});
    m_panel->RewardNode->OnArrived().Add({this, [this] { _canClick = true; }});
    for (const char* name : {"ShopPanel", "GiftCodePanel"})
        if (CFramework::UIObject* below = Mgr::uiMgr()->Get(name)) return SetCurrentSortLayer(below->GetSortLayer() + 3);
}

void GetPropsPanel::ShowProp(const PropInfo& prop) {
    ManagerModel* manager = prop.PropId == int(ePropId::ManagerSoul) ? DataStatic::player()->GetManagerById(prop.GetExtNum()) : nullptr;
    m_panel->ManagerNode->SetActive(manager);
    m_panel->PropIconImg->Object()->SetActive(!manager);
    std::string picture = WorldGoodsPicture(prop);
    if (picture.empty()) picture = prop.GetIconUrl();
    std::string large = picture;
    if (manager) {
        manager_->ShowView(manager);
        picture = ImgNameConst::CardQuality[size_t(std::clamp(manager->GetStar(), 0, 2))];
    } else if (prop.PropId == int(ePropId::Gem)) {
        large = ImgNameConst::LoginActivityGem[prop.PropNum < 100 ? 0 : prop.PropNum < 300 ? 1 : 2];
    } else if (prop.PropId == int(ePropId::Coupon)) {
        large = "Common/ic_big_coupon";
    }
    m_panel->PropIconImg->SetSprite(large);
    m_panel->RewardIconImg->SetSprite(picture);
    m_panel->numTxt->SetText(fmt::format("+ {}", prop.PropNum));
    m_panel->RewardNode->Replay(_index == 0 ? 0.1f : 0);  // the rays appear first
}

// The reward has already been paid. If there is a counter for it, the reward flies there as soon as no full-screen panel covers the counter.
void GetPropsPanel::Take() { FlightTarget::FlyToCounter(std::exchange(winnings_[_index++], {}), m_panel->PropIconImg->Object()->Position()); }

void GetPropsPanel::NextProp() {
    if (!_canClick) return;
    Take();
    if (_index < _propInfos.size()) return ShowProp(_propInfos[_index]);
    _canClick = false;
    std::exchange(over, {})();
    Mgr::uiMgr()->Close<GetPropsPanel>();
}

// If the panel closes early, takes the remaining rewards, too.
void GetPropsPanel::Close() {
    while (_index < winnings_.size()) Take();
    UIObject::Close();
    std::exchange(over, {})();
}
