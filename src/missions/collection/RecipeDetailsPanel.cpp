#include "missions/collection/RecipeDetailsPanel.h"

#include "engine/data/EnumNames.h"
#include "framework/ui/Panel.h"
#include "missions/collection/CollectionModel.h"
#include "models/Texts.h"
#include "models/interfaces/IWorlds.h"

class RecipeDetailsPanelCom : public PanelView {
    REFLECTED
public:
    Part<Button> CloseBtn{this, "Bg/CloseBtn"};
    Part<Button> AquariumBtn{this, "Bg/AquariumBtn"};
    Part<Text> TitleTxt{this, "Bg/Title"};
    Part<Text> DescTxt{this, "Bg/Desc"};
    Part<Text> LockTxt{this, "Bg/Bg2/LockItem/LockTxt"};
    Part<Text> MoneyTxt{this, "Bg/Bg2/PriceItem/Num"};
    Part<GameObject> Bg{this, "Bg"};
    Part<GameObject> Bg2{this, "Bg/Bg2"};
    Part<GameObject> LockItem{this, "Bg/Bg2/LockItem"};
    Part<GameObject> PriceItem{this, "Bg/Bg2/PriceItem"};
    Part<GameObject> Picture{this, "Bg/Picture"};
    Part<Image> RecipeIcon{this, "Bg/Picture/RecipeIcon"};
    Part<Image> Ground{this, "Bg/Picture/Ground"};
};
FIELDS_OF(RecipeDetailsPanelCom, PanelView)
PANEL(RecipeDetailsPanel)
PANEL_SAMPLE(RecipeDetailsPanel)

void RecipeDetailsPanel::AddRecipeDetailPanel(const Entry& entry) {
    if (auto* panel = Mgr::uiMgr()->Add<RecipeDetailsPanel>()) panel->InitView(entry);
}

void RecipeDetailsPanel::AddRecipeDetailPanel(const Recipe& recipe) {
    AddRecipeDetailPanel(Entry{.picture = recipe.Picture(),
                               .name = recipe.GetCurName(),
                               .desc = recipe.GetCurDes(),
                               .price = recipe.GetPriceNum() > 0 ? recipe.GetPrice() : "",
                               .needs = recipe.IsKnown() ? "" : recipe.GetUnlockDesc(),
                               .isCollected = recipe.IsGetReward()});
}

void RecipeDetailsPanel::AddRecipeDetailPanel(AquariumBiologicalTypes animal, bool isUnlock) {
    std::string name(EnumName(animal)), key = "AquariumBiologic_" + name;
    AddRecipeDetailPanel(Entry{.picture = "AquariumBiologicAtlas/Marine_life_" + name + (isUnlock ? "" : "_dis"),
                               .name = Localized(key),
                               .desc = Localized(key + "_Des"),
                               .background = isUnlock ? "ui/animal_ground" : "ui/animal_ground_dis",
                               .isCollected = isUnlock,
                               .isAtDiceBoard = !isUnlock});
}

// The grey sprite of a fish that the player hasn't caught. Some of these sprites have the name of another fish.
static std::string GetFishDisName(const std::string& fish) {
    for (auto [begin, kin] : {std::pair("Dolphin", "Boto"), {"GoldenFish", "CommonFish"}, {"PandaCory", "PeacockGrouper"}, {"Megalodon", "Shark"}})
        if (fish.starts_with(begin)) return fmt::format("{}_dis", kin);
    return fish + "_dis";
}
std::string RecipeDetailsPanel::FishPicture(const std::string& netFishName, bool isKnown) {
    return "NetFishAtlas/" + (isKnown ? netFishName : GetFishDisName(netFishName));
}
void RecipeDetailsPanel::AddRecipeDetailPanel(const std::string& netFishName, bool isUnlock) {
    AddRecipeDetailPanel(Entry{.picture = FishPicture(netFishName, isUnlock),
                               .name = Localized("NetFishName_" + netFishName),
                               .desc = isUnlock ? Localized("NetFishDetail_" + netFishName) : "",
                               .needs = isUnlock ? "" : Localized("NetFishCollectPanel_Locked"),
                               .isCollected = isUnlock});
}

void RecipeDetailsPanel::ShowSample() { AddRecipeDetailPanel(CollectionModel(SeafoodType::BostonLobster, 2)); }

void RecipeDetailsPanel::Init() {
    m_panel = View<RecipeDetailsPanelCom>();
    Mgr::uiMgr()->AddMask(this);
    m_panel->CloseBtn->OnClick().Add({this, [] { Mgr::uiMgr()->Close<RecipeDetailsPanel>(); }});
    m_panel->AquariumBtn->OnClick().Add({this, [] {
                                             Mgr::uiMgr()->CloseUntilMainPanel();
                                             Service<IWorlds>().OpenDiceBoard();
                                         }});
}

// Enlarges the picture, so that there is space for an animal of the aquarium and its background.
void RecipeDetailsPanel::Widen(const std::string& background) {
    constexpr float Added = 88;
    constexpr Vector2 Size(600, 392);
    m_panel->Ground->SetSprite(background);
    m_panel->Ground->Object()->Rect()->SetSizeDelta(Size);
    m_panel->Picture->Rect()->SetSizeDelta(Size);
    m_panel->RecipeIcon->Object()->Rect()->SetSizeDelta(Vector2(330));
    UiRect& desc = *m_panel->DescTxt->Object()->Rect();
    desc.SetAnchoredPosition(desc.AnchoredPosition() - Vector2(0, Added));
    m_panel->Bg->Rect()->SetSizeDelta(m_panel->Bg->Rect()->SizeDelta() + Vector2(0, Added));
}

void RecipeDetailsPanel::InitView(const Entry& entry) {
    m_panel->RecipeIcon->SetSprite(entry.picture);
    m_panel->Ground->SetSprite(entry.isCollected ? "ui/card_offer" : "ui/tile_shop");
    m_panel->TitleTxt->SetText(entry.name);
    m_panel->DescTxt->SetText(entry.desc);
    m_panel->LockItem->SetActive(!entry.needs.empty());
    m_panel->LockTxt->SetText(entry.needs);
    m_panel->PriceItem->SetActive(entry.needs.empty() && !entry.price.empty());
    m_panel->MoneyTxt->SetText(entry.price);
    m_panel->AquariumBtn->Object()->SetActive(entry.isAtDiceBoard);
    bool hasCard = !entry.needs.empty() || !entry.price.empty();
    m_panel->Bg2->SetActive(hasCard);
    float height = hasCard || entry.isAtDiceBoard ? 580 : 480;
    if (entry.desc.empty()) height -= 56;
    m_panel->Bg->Rect()->SetSizeDelta({648, height});
    if (!entry.background.empty()) Widen(entry.background);
}
