#include "missions/MapPanel.h"

#include "core/StringUtils.h"
#include "framework/badges/BadgeRule.h"
#include "framework/ui/Panel.h"
#include "missions/NextChapter.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"
#include "models/interfaces/ITutorials.h"
#include "ui/pieces/PromptPopPanel.h"
#include "ui/pieces/Wallet.h"

class MapPanelCom : public PanelView {
    REFLECTED
public:
    Part<Image> Picture{this, "Root/Paper/Picture"};
    Part<Image> IconTemplate{this, "Strip/Icons/Icon"};
    Part<Text> NameTxt{this, "Root/Title"};
    Part<Text> DescTxt{this, "Root/DescTxt"};
    Part<Text> PlusTxt{this, "Root/Plus/PlusTxt"};
    Part<Text> MoneyTxt{this, "BuildBtn/Price/MoneyTxt"};
    Part<Text> StarTxt{this, "BuildBtn/Price/StarTxt"};
    Part<Text> PosTxt{this, "Pages/PosTxt"};
    Part<GameObject> Here{this, "Here"};
    Part<GameObject> Icons{this, "Strip/Icons"};
    Part<GameObject> Dots{this, "Pages/Dots"};
    Part<GameObject> Tip{this, "BuildBtn/Tip"};
    Part<GameObject> Stays{this, "BuildBtn/Stays"};
    Part<Button> BuildBtn{this, "BuildBtn"};
    Part<Button> LeftBtn{this, "LeftBtn"};
    Part<Button> RightBtn{this, "RightBtn"};
    Part<Button> CloseBtn{this, "Root/CloseBtn"};
};
FIELDS_OF(MapPanelCom, PanelView)
PANEL(MapPanel)

static ChapterModel& Current() { return *Player().GetCurrentNormalChapter(); }

static const BadgeRule canSail("Map/Build", &NextChapter::CanEnter);

void MapPanel::OpenMap(int index) {
    if (Mgr::uiMgr()->Get<MapPanel>()) return;
    if (auto* panel = Mgr::uiMgr()->Add<MapPanel>()) panel->OnChangeMapPos(index);
}

int MapPanel::MaxPos() const { return int(Player().GetAllChapter().size()) + Unknown - 1; }

void MapPanel::Init() {
    m_panel = View<MapPanelCom>();
    BuildStrip();
    m_panel->CloseBtn->OnClick().Add({this, [] { Mgr::uiMgr()->Close<MapPanel>(); }});
    m_panel->LeftBtn->OnClick().Add({this, [this] { Step(-1); }});
    m_panel->RightBtn->OnClick().Add({this, [this] { Step(1); }});
    m_panel->BuildBtn->OnClick().Add({this, &MapPanel::OnBuild});
    for (Events change : {Events::OnCurrencyChange, Events::OnUpdateUI, Events::OnMainMoneyChange}) Listen(change, {this, [this](const EventArgs&) { ShowPrice(); }});
    ChapterModel* next = Player().GetNextNormalChapter();
    OnChangeMapPos((next ? next : &Current())->GetOrder() + 1);
}

void MapPanel::Close() {
    EvtDispatcher::Trigger(Events::OnUpdateUI);
    UIObject::Close();
}

// ---------------------------------------------------------------- positions
void MapPanel::BuildStrip() {
    int real = int(Player().GetAllChapter().size());
    GameObject* dot = m_panel->Dots->Child(0);
    for (int pos = 0; pos <= MaxPos(); ++pos) {
        GameObject* icon = m_panel->IconTemplate->Object()->Clone(m_panel->Icons.Get());
        icon->SetActive(true);
        Need<Image>(icon, "Picture")->SetSprite(pos < real ? fmt::format("Map/map_{}", pos + 1) : fmt::format("Map/mapadd_{}", pos - real + 1));
        Need<Button>(icon)->OnClick().Add({this, [this, pos] { OnChangeMapPos(pos); }});
        dot->Clone(m_panel->Dots.Get())->SetActive(true);
    }
}

// During a tutorial the right arrow always leads to the second chapter, because the tutorial talks about it.
void MapPanel::Step(int by) { OnChangeMapPos(by > 0 && Service<ITutorials>().IsPanelOpen() ? 1 : PosIndex + by); }

void MapPanel::OnChangeMapPos(int index) {
    PosIndex = std::clamp(index, 0, MaxPos());
    Show();
}

// False for chapters after the next one, so that their prices stay hidden.
bool MapPanel::IsReachable() const { return _chapterModel && _chapterModel->GetOrder() <= Current().GetOrder() + 1; }

void MapPanel::Show() {
    constexpr float IconWidth = 300;
    auto chapters = Player().GetAllChapter();
    auto found = std::find_if(chapters.begin(), chapters.end(), [this](ChapterModel* chapter) { return chapter->GetOrder() + 1 == PosIndex; });
    _chapterModel = found == chapters.end() ? nullptr : *found;
    MapPanelCom& view = *m_panel;
    view.LeftBtn->Object()->SetActive(PosIndex > 0);
    view.RightBtn->Object()->SetActive(PosIndex < MaxPos());
    view.Icons->Rect()->SetAnchoredPosition({-IconWidth * float(PosIndex) - 120, 0});
    if (_chapterModel) {
        view.Picture->SetSprite(fmt::format("Map/pic_map_{}", PosIndex + 1));
        view.NameTxt->SetText(Localized(_chapterModel->GetDisplayName()));
        view.DescTxt->SetText(Localized(_chapterModel->GetSceneInfo()));
        view.PlusTxt->SetText(NextChapter::IncomeFactorText(*_chapterModel));
    } else {
        view.Picture->SetSprite("Map/pic_map_add");
        view.NameTxt->SetText(Localized("MapPanel_DefaultChapterName"));
        view.DescTxt->SetText(Localized(Player().GetNextNormalChapter() ? "MapPanel_DefaultChapterDesc" : "MapPanel_LastChapterDesc"));
        view.PlusTxt->SetText("×???%");
    }
    view.PlusTxt->Object()->Parent()->SetActive(!view.PlusTxt->GetText().empty());
    view.Here->SetActive(_chapterModel.Get() == &Current());
    view.BuildBtn->Object()->SetActive(!IsReachable() || _chapterModel->GetOrder() > Current().GetOrder());
    view.Stays->SetActive(IsReachable());
    view.BuildBtn->OnDisabledTap().Clear();  // if IsReachable() is false, a tap on the disabled button does nothing
    if (IsReachable()) view.BuildBtn->OnDisabledTap().Add({this, &MapPanel::ExplainDisabled});
    view.PosTxt->SetText(fmt::format("{}/{}", PosIndex + 1, MaxPos() + 1));
    for (int i = 0; i <= MaxPos(); ++i) ShowMark(i);
    ShowPrice();
}

// The first child of Dots and of Icons is the template, so position `pos` is child `pos + 1`.
void MapPanel::ShowMark(int pos) {
    constexpr float Dot = 18, Wide = 34;
    bool isHere = pos == PosIndex;
    GameObject* dot = m_panel->Dots->Child(pos + 1);
    dot->Child(0)->SetActive(isHere);
    dot->Rect()->SetSizeDelta({isHere ? Wide : Dot, Dot});
    Need<CanvasGroup>(m_panel->Icons->Child(pos + 1))->SetAlpha(isHere ? 1 : 0.75f);
}

// ---------------------------------------------------------------- price and purchase
static void ShowAmount(Text& text, const CostRes& cost, eRes kind, const BigInteger& owned) {
    constexpr Color Missing{1, 0.78f, 0.74f, 1}, Enough{1, 1, 1, 1};
    BigInteger amount = cost.GetRes(kind);
    text.SetText(amount == BigInteger(-1) ? "????" : StringUtils::GetNumStr(amount));
    text.SetColor(amount == BigInteger(-1) || owned >= amount ? Enough : Missing);
}

void MapPanel::ShowPrice() {
    if (isClickBuild) return;  // the player has paid, so the closing map must not change
    MapPanelCom& view = *m_panel;
    bool isOpen = IsReachable() && Current().IsStarMax();
    if (isOpen) {
        CostRes cost = _chapterModel->GetUnlockCost();
        ShowAmount(*view.MoneyTxt, cost, eRes::Money, Player().GetMoney());
        ShowAmount(*view.StarTxt, cost, eRes::Star, Player().GetStar());
    } else {
        for (Text* text : {view.MoneyTxt.Get(), view.StarTxt.Get()}) text->SetText("???"), text->SetColor({1, 1, 1, 1});
    }
    view.BuildBtn->SetInteractable(isOpen && NextChapter::CanEnter());
    view.Tip->SetActive(isOpen && NextChapter::CanEnter());
}

// Saves the payment and the new chapter together.
void MapPanel::OnBuild() {
    if (!IsReachable() || _chapterModel.Get() != Player().GetNextNormalChapter() || std::exchange(isClickBuild, true)) return;
    Player().ReduceRes(_chapterModel->GetUnlockCost());
    NextChapter::Enter();
    EvtDispatcher::Trigger(Events::OnClickUnlockBtn);
    Mgr::uiMgr()->Close<MapPanel>();
}

void MapPanel::ExplainDisabled() {
    if (!Current().IsStarMax()) return PromptPopPanel::ShowStr(Localized("TaskPanel_RequireComplete"));
    bool lacksStars = _chapterModel->GetUnlockCost().GetRes(eRes::Star) > BigInteger(Player().GetStar());
    Wallet::Of(lacksStars ? ePropId::Star : ePropId::Money).GetMore("MapPanelStar");
}
