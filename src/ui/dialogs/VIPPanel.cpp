#include "ui/dialogs/VIPPanel.h"

#include "core/NumberUtils.h"
#include "core/StringUtils.h"
#include "engine/data/EnumNames.h"
#include "framework/AppStatic.h"
#include "framework/ui/Panel.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"
#include "models/interfaces/INetFish.h"
#include "models/interfaces/ITutorials.h"
#include "ui/pieces/ADBtnCom.h"
#include "ui/pieces/NoAdOffer.h"
#include "ui/pieces/Wallet.h"

class VIPPanelCom : public PanelView {
    REFLECTED
public:
    Part<Text> TitleTxt{this, "Root/InRoot/Title"};
    Part<Text> NumTxt{this, "Root/InRoot/Center/MoneyBg/Num"};
    Part<Text> DesTxt{this, "Root/InRoot/Center/Des"};
    Part<Image> Picture{this, "Root/InRoot/Center/Picture"};
    Part<Image> MoneyImg{this, "Root/InRoot/Center/MoneyBg/Image"};
    Part<Button> CancelBtn{this, "Root/InRoot/Center/ButtonSet/CancelBtn"};
    Part<Button> CloseBtn{this, "Root/InRoot/CloseBtn"};
    Part<ADBtnCom> ConfirmBtn{this, "Root/InRoot/Center/ButtonSet/ConfirmBtn"};
    Part<NoAdOffer> NoAdRoot{this, "Root/NoAdRoot"};
};
FIELDS_OF(VIPPanelCom, PanelView)
PANEL(VIPPanel)
PANEL_SAMPLE(VIPPanel)

// ---------------------------------------------------------------- VIPs
namespace {
struct Visitor {
    EVipType type;
    ePropId gives;
    const char *picture, *text;
};
constexpr Visitor Known[] = {
    {EVipType::VipShip, ePropId::Money, "vip_boat", "VipPanel_VipShipDes"},
    {EVipType::Chest, ePropId::Money, "treasure_crate", "VipPanel_VipShipDes"},
    {EVipType::Helicopter, ePropId::Money, "helicopter", "VipPanel_HelicopterDes"},
    {EVipType::TownPuffer, ePropId::ConstructionPoints, "TownAtlas/puffer", "VipPanel_PufferDes"},
    {EVipType::AquariumCoin, ePropId::AquariumMoney, "vip_fish", "VipPanel_AquariumDes"},
    {EVipType::AquariumDice, ePropId::AquariumDice, "vip_fish", "VipPanel_AquariumDes"},
    {EVipType::ChristmasVip, ePropId::ChristmasMoney, "vip_sleigh", "VipPanel_ChristmasDes"},
    {EVipType::LegoLandCoin, ePropId::LegoLandMoney, "theme_park/guest", "VipPanel_LegoLandDes"},
    {EVipType::LegoLandDice, ePropId::LegoLandDice, "theme_park/guest", "VipPanel_LegoLandDes"},
    {EVipType::NetFishPearl, ePropId::NetFishPearl, "NetFish/guest", "VipPanel_NetFishPearlDes"},
};
const Visitor* Find(EVipType type) {
    auto found = std::find_if(std::begin(Known), std::end(Known), [type](const Visitor& v) { return v.type == type; });
    return found == std::end(Known) ? nullptr : found;
}
}  // namespace

BigInteger VIPPanel::RewardOf(EVipType type, const BigInteger& money) {
    using NumberUtils::MultiFloat;
    float factor = float(AppStatic().AdRevenueValue);
    switch (type) {
        case EVipType::VipShip:
            if (!Service<ITutorials>().HasFinishVipAdTutorial()) return 500;
            return MultiFloat(Player().GetAllMachineIncomePerMin(), factor * 2.5f) + 200;
        case EVipType::Chest: return MultiFloat(Player().GetAllMachineIncomePerMin(), 0.35f) + 200;
        case EVipType::Helicopter: return MultiFloat(money, factor);
        case EVipType::TownPuffer: return Player().GetAllRestaurantIncomePerMin(15);
        case EVipType::AquariumCoin: return std::max<BigInteger>(100, Player().GetAllAquariumBuildingIncomePer() * 8);
        case EVipType::LegoLandCoin: return std::max<BigInteger>(100, Player().GetAllLegoBuildingIncomePer() * 8);
        case EVipType::AquariumDice:
        case EVipType::LegoLandDice: return 3;
        case EVipType::ChristmasVip: return std::max<BigInteger>(200, MultiFloat(Player().GetAllChristmasMachineIncomePerMin(), 2.5f));
        case EVipType::NetFishPearl: return Service<INetFish>().PearlsForVideo();
        default: return money;
    }
}

// Pays the reward, even if the panel has closed during the video. HelicopterCom pays its reward itself, for each heap of crates that it takes.
static void Grant(EVipType type, const BigInteger& reward) {
    const Visitor* visitor = Find(type);
    if (visitor && type != EVipType::Helicopter) Player().AddProp(PropInfo::GetNew(int(visitor->gives), reward), true);
    EvtDispatcher::Trigger(Events::OnADFinish, {type, true, reward});
    Mgr::uiMgr()->Close<VIPPanel>();
}

// ---------------------------------------------------------------- the panel
void VIPPanel::OpenVipPannel(EVipType type, const BigInteger& money) {
    if (auto* panel = Mgr::uiMgr()->Add<VIPPanel>()) panel->UpdateUI(type, money);
}

int VIPPanel::GetCurrentSortLayer() { return int(CFramework::eUILayer::VIPPanel); }

void VIPPanel::Init() {
    m_panel = View<VIPPanelCom>();
    Mgr::uiMgr()->AddMask(this);
    for (Button* button : {m_panel->CloseBtn.Get(), m_panel->CancelBtn.Get()}) button->OnClick().Add({this, [this] { Mgr::uiMgr()->Close(this, false, true); }});
    m_panel->ConfirmBtn->OnClickCB = {this, &VIPPanel::OnClickRewardBtn};
}

void VIPPanel::UpdateUI(EVipType type, const BigInteger& money) {
    const Visitor* visitor = Find(type);
    if (!visitor) return Log::Error("{} not be handled", EnumName(type));
    _type = type;
    _reward = RewardOf(type, money);
    isReceiveReward = false;
    m_panel->TitleTxt->SetText(Localized("VipPanel_Puffer"));
    m_panel->Picture->SetSprite(visitor->picture);
    m_panel->MoneyImg->SetSprite(Wallet::Of(visitor->gives).picture);
    m_panel->DesTxt->SetText(Localized(visitor->text));
    m_panel->NumTxt->SetText(StringUtils::GetNumStr(_reward));
    m_panel->CancelBtn->Object()->SetActive(type != EVipType::Chest);
    m_panel->ConfirmBtn->SetTitle(Localized("Common_Get"));
    m_panel->NoAdRoot->SetWanted(_type != EVipType::Chest);
}

void VIPPanel::OnClickRewardBtn() {
    if (isReceiveReward || IsLeaving()) return;
    WatchVideo(fmt::format("vip_{}", EnumName(_type)), {NoOwner, [type = _type, reward = _reward] { Grant(type, reward); }});
}

void VIPPanel::OnClickClaimBtn() {
    if (!std::exchange(isReceiveReward, true)) Grant(_type, _reward);
}
