#include "ui/dialogs/GetNewGemPanel.h"

#include "core/StringUtils.h"
#include "data/records/LegoLandInfo.h"
#include "data/records/PlayerInfo.h"
#include "data/tables/Const.h"
#include "engine/data/EnumNames.h"
#include "engine/text/FillText.h"
#include "engine/ui/Fingers.h"
#include "framework/ui/Panel.h"
#include "framework/ui/widgets/Movers.h"
#include "models/DataStatic.h"
#include "models/OwedRewards.h"
#include "models/PlayerModel.h"
#include "models/Sounds.h"
#include "models/Texts.h"
#include "models/interfaces/IAnalytics.h"
#include "models/interfaces/ICollectionBook.h"
#include "models/interfaces/ITutorials.h"
#include "ui/pieces/ManagerNode.h"
#include "ui/pieces/Wallet.h"

class GetNewGemPanelCom : public PanelView {
    REFLECTED
public:
    Part<Text> TitleTxt{this, "Center/Title"};
    Part<Text> NameTxt{this, "Center/Name"};
    Part<Text> addDesc{this, "Center/AddInfo/AddDesc"};
    Part<Image> GemImg{this, "Center/Gem"};
    Part<Image> littleIcon{this, "Center/AddInfo/Icon"};
    Part<GameObject> addInfo{this, "Center/AddInfo"};
    Part<GameObject> managerNode{this, "Center/Manager/ManagerNode"};
    Part<Button> Btn{this, "Center/Btn"};
    Part<Button> ExtendBtn{this, "Center/ExtendBtn"};
};
FIELDS_OF(GetNewGemPanelCom, PanelView)
PANEL(GetNewGemPanel)
PANEL_SAMPLE(GetNewGemPanel)

using Data = GetNewGemPanel::NewGemPanelData;

Data Data::GetNewItemUnlockPanelData(std::string tittle, std::string name, std::string mainIcon) {
    return {.Tittle = std::move(tittle), .Name = std::move(name), .MainSprite = std::move(mainIcon)};
}
Data Data::GetNewItemUnlockPanelData(std::string tittle, ManagerModel* manager) {
    return {.Tittle = std::move(tittle), .Name = manager->GetName(), .Manager = manager};
}
Data Data::GetAddOldItemPanelData(std::string tittle, std::string iconDesc, std::string mainIcon, std::string littleIcon) {
    return {.PanelType = GemPanelType::AddOldItem, .Tittle = std::move(tittle), .MainSprite = std::move(mainIcon),
            .LittleIcon = std::move(littleIcon), .IconDesc = std::move(iconDesc)};
}

// ---------------------------------------------------------------- opening
GetNewGemPanel* GetNewGemPanel::OpenPanel(const NewGemPanelData& data) {
    auto* panel = Mgr::uiMgr()->Add<GetNewGemPanel>();
    if (panel) panel->UpdateUI(data);
    return panel;
}

void GetNewGemPanel::OpenPanel(GemType type) {
    EvtDispatcher::Trigger(Events::GetNewGem);
    Service<IAnalytics>().EventOfDay(FillText(Const::GEM_LEVEL, int(type)));
    OpenPanel(Data::GetNewItemUnlockPanelData(Localized("MergeGemGetNewPanel_Tittle"), Localized(fmt::format("MergeGem_{}", EnumName(type))),
                                              fmt::format("MergeGemsAtlas/{}", int(type))));
}

static Data ProductData(std::string seafood, const std::string& atlas, int type, int lv, int levels) {
    constexpr const char* Suffixes[] = {"FirstProduct", "SecondProduct", "ThirdProduct", "FourProduct"};
    if (lv >= 1 && lv <= levels) seafood += Suffixes[lv - 1];
    return Data::GetNewItemUnlockPanelData(Localized("ProductUnlockPanel_Title"), Localized(seafood), fmt::format("{}/seafood_box_{}_{}", atlas, type, lv));
}
void GetNewGemPanel::OpenPanel(SeafoodType type, int lv) {
    GetNewGemPanel* panel = OpenPanel(ProductData(std::string(EnumName(type)), "SeafoodIcon", int(type), lv, 4));
    if (panel) panel->OfferBook(type);
}
void GetNewGemPanel::OpenPanel(SpecialSeafoodType type, int lv) {
    OpenPanel(ProductData(std::string(EnumName(type)), "ChristmasSeafoodIcon", int(type), lv, 3));
}

GetNewGemPanel* GetNewGemPanel::OpenPanel(ePropId type, const BigInteger& count, bool closeGet) {
    struct {
        ePropId type;
        const char* large;
    } const pictures[] = {
        {ePropId::Star, "Shop/star_01"},
        {ePropId::Gem, "Shop/dem_01"},
        {ePropId::LegoLandMoney, "Shop/lego_cash_01"},
        {ePropId::LegoLandBlocks, "Shop/lego_blocks_01"},
        {type, ""},
    };
    auto picture = std::find_if(std::begin(pictures), std::end(pictures), [type](const auto& p) { return p.type == type; });
    if (closeGet) {
        bool isCounted = count <= std::numeric_limits<int>::max();  // gems and cards fit into an int; coins may not
        PropInfo prop = isCounted ? PropInfo::GetNew(int(type), count.ToInt()) : PropInfo::GetNew(int(type), count);
        return OpenOwed(OwedRewards::Add(prop, true, DataStatic::player()->GetCurrentNormalChapter()->GetId()));
    }
    std::string text = "+" + StringUtils::GetNumStr(count);
    // Factor that the theme park's board has already applied to `count`.
    int times = DataStatic::player()->Info().legoLandInfo->nextRewardsMagnification;
    if (times > 1 && (type == ePropId::LegoLandMoney || type == ePropId::LegoLandBlocks)) text += " " + InColor("gain", fmt::format("(×{})", times));
    return OpenPanel(Data::GetAddOldItemPanelData(Localized("Common_GetRewards"), text, picture->large, *picture->large ? Wallet::Of(type).picture : ""));
}

GetNewGemPanel* GetNewGemPanel::OpenOwed(int number) {
    const PropInfo* prop = OwedRewards::Find(number);
    if (!prop) return nullptr;
    GetNewGemPanel* panel = OpenPanel(ePropId(prop->PropId), prop->GetBigPropNum(), false);
    if (panel) panel->OnPanelClose.push_back({NoOwner, [number] { OwedRewards::Pay(number); }});
    else OwedRewards::Pay(number);  // the reward can't be shown, so pay it now
    return panel;
}

// ---------------------------------------------------------------- the panel
GetNewGemPanel::GetNewGemPanel() = default;
GetNewGemPanel::~GetNewGemPanel() = default;

int GetNewGemPanel::GetCurrentSortLayer() {
    using Layer = CFramework::eUILayer;
    return Mgr::uiMgr()->Get("ChristmasBingoPanel") ? int(Layer::ChristmasBingoPanel) + 1 : int(Layer::GetNewGemPanel);
}

void GetNewGemPanel::Init() {
    m_panel = View<GetNewGemPanelCom>();
    _managerNode = std::make_unique<ManagerNode>(m_panel->managerNode.Get());
    m_panel->Btn->OnClick().Add({this, [] { Mgr::uiMgr()->Close<GetNewGemPanel>(); }});
    m_panel->ExtendBtn->OnClick().Add({this, &GetNewGemPanel::OnClickExtendBtn});
}

// Offers a button that opens the recipe book at this product, except during tutorials and before the book's own tutorial is finished.
void GetNewGemPanel::OfferBook(SeafoodType seafood) {
    _product = seafood;
    m_panel->ExtendBtn->Object()->SetActive(Service<ITutorials>().HasFinishCollectTutorial() && !Service<ITutorials>().IsPanelOpen());
}
void GetNewGemPanel::OnClickExtendBtn() {
    Service<ICollectionBook>().OpenAt(_product);
    Mgr::uiMgr()->Close<GetNewGemPanel>();
}

void GetNewGemPanel::UpdateUI(const NewGemPanelData& data) {
    bool isMore = data.PanelType == GemPanelType::AddOldItem;
    m_panel->ExtendBtn->Object()->SetActive(false);
    m_panel->addInfo->SetActive(isMore);
    m_panel->NameTxt->Object()->SetActive(!isMore && !data.Manager);
    m_panel->GemImg->Object()->SetActive(!data.MainSprite.empty());
    m_panel->managerNode->SetActive(bool(data.Manager));
    m_panel->TitleTxt->SetText(data.Tittle);
    m_panel->NameTxt->SetText(data.Name);
    m_panel->GemImg->SetSprite(data.MainSprite);
    m_panel->littleIcon->Object()->SetActive(!data.LittleIcon.empty());
    m_panel->littleIcon->SetSprite(data.LittleIcon);
    m_panel->addDesc->SetText(data.IconDesc);
    if (data.Manager) _managerNode->ShowView(data.Manager.Get());
    for (GameObject* won : {m_panel->GemImg->Object(), m_panel->managerNode.Get()}) Need<PopsIn>(won)->Replay(0.1f);
    if (isMore) PlayCoinSound();
}

void GetNewGemPanel::Close() {
    Pointers::TapOrigin shown(m_panel->GemImg->Object()->Position());  // rewards that are paid now fly from the picture
    for (const auto& action : std::exchange(OnPanelClose, {})) action();
    UIObject::Close();
}
