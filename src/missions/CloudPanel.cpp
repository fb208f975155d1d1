#include "missions/CloudPanel.h"

#include "core/StringUtils.h"
#include "core/Try.h"
#include "data/tables/Const.h"
#include "engine/text/FillText.h"
#include "engine/tween/Tween.h"
#include "framework/scenes/GameSceneManager.h"
#include "framework/ui/Panel.h"
#include "models/DataStatic.h"
#include "models/OwedRewards.h"
#include "models/PlayerModel.h"
#include "models/PlayerRecordModel.h"
#include "models/Texts.h"
#include "models/interfaces/IAnalytics.h"
#include "models/interfaces/IAquarium.h"
#include "models/interfaces/IPhone.h"
#include "models/interfaces/IWorldCamera.h"
#include "shop/packs/ChapterGiftPanel.h"

class CloudPanelCom : public PanelView {
    REFLECTED
public:
    Part<CanvasGroup> BGImg{this, "BgLight"};
    Part<CanvasGroup> RootGroup{this, "Root"};
    Part<Image> LeftImg{this, "CloudRoot/Left"};
    Part<Image> RightImg{this, "CloudRoot/Right"};
    Part<Image> LoadingTxt{this, "Root/LoadingTxt"};
    Part<Image> ChapterCard{this, "Root/Chapter/ChapterCard"};
    Part<Image> ChapterIcon{this, "Root/Chapter/ChapterCard/Icon"};
    Part<Image> RewardCardIcon{this, "Root/Chapter/RewardCard/Icon"};
    Part<Text> ChapterNameTxt{this, "Root/Chapter/ChapterCard/Plugin/Name"};
    Part<Text> ChapterPluginTxt{this, "Root/Chapter/RewardCard/Plugin/Text"};
    Part<Text> ChangeTxt{this, "Root/ChangeTxt"};
    Part<Text> RewardCardText{this, "Root/Chapter/RewardCard/Text"};
    Part<Button> ClaimBtn{this, "Root/Chapter/ClaimBtn"};
    Part<GameObject> ChapterRoot{this, "Root/Chapter"};
    Part<GameObject> ChapterPlugin{this, "Root/Chapter/ChapterCard/Plugin"};
    Part<GameObject> ChapterStartPos{this, "Root/Chapter/StartPos"};
    Part<GameObject> RewardCard{this, "Root/Chapter/RewardCard"};
    Part<GameObject> ChapterCardIn{this, "Root/Chapter/ChapterCardIn"};
    Part<GameObject> RewardCardIn{this, "Root/Chapter/RewardCardIn"};
    Part<GameObject> ClaimBtnIn{this, "Root/Chapter/ClaimBtnIn"};
    Part<GameObject> LoadingUp{this, "Root/LoadingUp"};
    Part<GameObject> LeftIn{this, "CloudRoot/LeftIn"};  // this and the next three objects only mark positions
    Part<GameObject> LeftOut{this, "CloudRoot/LeftOut"};
    Part<GameObject> RightIn{this, "CloudRoot/RightIn"};
    Part<GameObject> RightOut{this, "CloudRoot/RightOut"};
    Part<GameObject> Ship{this, "CloudRoot/Ship"};
    void Awake() override;
};
FIELDS_OF(CloudPanelCom, PanelView)
PANEL(CloudPanel)

void CloudPanelCom::Awake() {
    PanelView::Awake();
    ChapterRoot->SetActive(false);
}

namespace {
// Runs a step; an error in it doesn't stop the transition.
template <class Work>
void Step(Work&& work) {
    Try("a step between two chapters", work);
}

// The transition waits in real time, so its animations must run in real time, too.
template <class T, class U>
void MoveTo(const Ref<T>& what, const Ref<U>& place, float sec) {
    GameObject* object;
    if constexpr (std::is_same_v<T, GameObject>)
        object = &*what;
    else
        object = what->Object();
    Tweens::LocalMove(object, place->LocalPosition(), sec).SetUnscaled();
}
template <class T>
void Place(T* object, const Ref<GameObject>& place) {
    object->SetLocalPosition(place->LocalPosition());
}
void FadeFrom(CanvasGroup& group, float from, float to, float sec) {
    group.SetAlpha(from);
    Tweens::Fade(&group, to, sec).SetUnscaled();
}
int ChapterIndex() { return DataStatic::player()->GetCurrentChapterUseIndex(); }
bool IsLoading() { return Mgr::sceneMgr() && Mgr::sceneMgr()->IsLoadingScene(); }
}  // namespace

void CloudPanel::Init() {
    m_panel = View<CloudPanelCom>();
    isSystemUI = true;
    canBack = false;
    m_panel->ClaimBtn->OnClick().Add({this, [this] { SceneChangeAnimOver(); }});
}

// ---------------------------------------------------------------- clouds
// Moves LeftOut and RightOut outside the screen, however wide the window is, and makes each cloud wide enough for half of the screen.
void CloudPanel::FitClouds() {
    constexpr float Beside = 880, Min = 1000;
    float half = Canvas::ScreenUnits().x / 2;
    for (auto [place, side] : {std::pair(m_panel->LeftOut, -1.0f), {m_panel->RightOut, 1.0f}})
        place->SetLocalPosition({side * (half + Beside), place->LocalPosition().y, 0});
    for (const Ref<Image>& cloud : {m_panel->LeftImg, m_panel->RightImg}) {
        UiRect* rect = cloud->Object()->Rect();
        rect->SetSizeDelta({std::max(half, Min), rect->SizeDelta().y});
    }
}

void CloudPanel::PlaySceneOut() {
    FitClouds();
    Place(m_panel->LeftImg->Object(), m_panel->LeftOut);
    Place(m_panel->RightImg->Object(), m_panel->RightOut);
    MoveTo(m_panel->LeftImg, m_panel->LeftIn, ANIM_SEC);
    MoveTo(m_panel->RightImg, m_panel->RightIn, ANIM_SEC);
    FadeFrom(*m_panel->BGImg, 0, 1, ANIM_SEC);
    SailAcross();
}

// The ship crosses the screen while the new scene loads. It starts one second after the clouds begin to close.
void CloudPanel::SailAcross() {
    constexpr float Crossing = 9, Below = -240;
    float beyond = Canvas::ScreenUnits().x / 2 + 160;
    GameObject* ship = m_panel->Ship.Get();
    ship->SetActive(true);
    ship->SetLocalPosition({-beyond, Below, 0});
    Tweens::LocalMove(ship, {beyond, Below, 0}, Crossing).SetDelay(ANIM_SEC / 2).SetUnscaled();
}

void CloudPanel::PlaySceneIn() {
    FitClouds();
    Place(m_panel->LeftImg->Object(), m_panel->LeftIn);
    Place(m_panel->RightImg->Object(), m_panel->RightIn);
    MoveTo(m_panel->LeftImg, m_panel->LeftOut, ANIM_SEC);
    MoveTo(m_panel->RightImg, m_panel->RightOut, ANIM_SEC);
    FadeFrom(*m_panel->BGImg, 1, 0, ANIM_SEC);
}

// ---------------------------------------------------------------- transition to the next chapter
Routine CloudPanel::PlaySceneChangeAnim(std::string chapterName, std::string, std::string chapterPlugin) {
    Step([&] { Service<IWorldCamera>().StepBack(true); });
    Step([&] { PlaySceneOut(); });
    co_await Milliseconds(2000);
    Step([&] {
        if (ChapterIndex() == 1) Service<IPhone>().CheckOpenInterstitialAd();
    });
    Step([&] { Mgr::sceneMgr()->ChangeToScene({this, &CloudPanel::OnChapterLoaded}); });
    while (IsLoading()) co_await Milliseconds(500);

    Step([&] { PlaceCards(); });
    Step([&] { Tweens::Scale(m_panel->LoadingTxt->Object(), 1, ANIM_SEC).SetUnscaled(); });
    co_await Milliseconds(2000);
    Step([&] { MoveTo(m_panel->LoadingTxt, m_panel->LoadingUp, 1); });
    co_await Milliseconds(1000);
    Step([&] {
        m_panel->ChapterPluginTxt->SetText(chapterPlugin);
        m_panel->ChapterPluginTxt->Object()->Parent()->SetActive(!chapterPlugin.empty());
        ShowChapterCard(fmt::format("Map/map_{}", ChapterIndex() + 1), chapterName);
    });
    co_await Milliseconds(1400);
    Step([&] { ShowRewardCard(); });
    co_await Milliseconds(1000);
    Step([&] { MoveTo(m_panel->ClaimBtn, m_panel->ClaimBtnIn, 1); });
    co_await Milliseconds(1000);
    EvtDispatcher::Trigger(Events::OnTutorialMapInter);
}

void CloudPanel::OnChapterLoaded() {
    EvtDispatcher::Trigger(Events::DestoryAllBubble);
    Service<IAnalytics>().EventWith(FillText(Const::CH_STAR, ChapterIndex()), std::to_string(DataStatic::playerRecord()->GetGameTimeStage()));
}

void CloudPanel::PlaceCards() {
    for (GameObject* card : {m_panel->ChapterCard->Object(), m_panel->RewardCard.Get(), m_panel->ClaimBtn->Object()}) Place(card, m_panel->ChapterStartPos);
    m_panel->LoadingTxt->Object()->SetLocalScale(Vector3(0));
}

void CloudPanel::ShowChapterCard(const std::string& icon, const std::string& name) {
    m_panel->ChapterRoot->SetActive(true);
    m_panel->ChapterIcon->SetSprite(icon);
    m_panel->ChapterNameTxt->SetText(name);
    MoveTo(m_panel->ChapterCard, m_panel->ChapterCardIn, 1);
    Tweens::Scale(m_panel->ChapterPlugin.Get(), 1.2f, 0.2f).SetDelay(1).SetLoops(2, Loop::Yoyo).SetUnscaled();
}

// Shows the first reward of the new chapter, its coins. The other rewards have no card.
void CloudPanel::ShowRewardCard() {
    std::vector<PropInfo> rewards = Player().GetCurrentNormalChapter()->GetUnlockReward();
    if (rewards.empty()) return;
    PropInfo& first = rewards[0];
    m_panel->RewardCardIcon->SetSprite(first.GetIconUrl());
    m_panel->RewardCardText->SetText(FillText(Localized("CloudPanel_Collected"), StringUtils::GetNumStr(first.GetBigPropNum())));
    MoveTo(m_panel->RewardCard, m_panel->RewardCardIn, 1);
}

// ---------------------------------------------------------------- the end of the transition
// If the chapter's gift pack is open, pay the rewards after it has closed.
static void PayOwed() {
    if (auto* offer = Mgr::uiMgr()->Get<ChapterGiftPanel>()) offer->onDestroy = {NoOwner, [] { OwedRewards::Pay(); }};
    else OwedRewards::Pay();
}

Routine CloudPanel::SceneChangeAnimOver() {
    if (std::exchange(isLeaving_, true)) co_return;
    Step([&] {
        m_panel->RootGroup->SetBlocksTouches(false);
        FadeFrom(*m_panel->RootGroup, 1, 0, 1);
    });
    co_await Milliseconds(1000);
    Step([&] { Service<IWorldCamera>().StepBack(false); });
    Step([&] { PlaySceneIn(); });
    co_await Milliseconds(2000);
    Step([&] { OfferGiftPack(); });
    Mgr::uiMgr()->Close<CloudPanel>(true, true);
    Step(&PayOwed);  // pay only when the clouds no longer hide the new chapter
    EvtDispatcher::Trigger(Events::InspectGuide);
}

void CloudPanel::OfferGiftPack() {
    int index = ChapterIndex();
    if (!AppStatic().CanAutoOpenChapterBag || index <= 1) return;
    AppStatic().CanAutoOpenChapterBag = false;
    OfferPackOf(index);
}
void CloudPanel::OfferPackOf(int chapter) {
    if (GiftPack::Of(GameType::Normal, chapter).IsOnSale()) ChapterGiftPanel::AddPanel(GameType::Normal, chapter);
}

// ---------------------------------------------------------------- transition to another world
Routine CloudPanel::PlaySceneChangeAnim(GameType type, int id) {
    Step([&] { Service<IWorldCamera>().StepBack(true); });
    Step([&] { PlaySceneOut(); });
    co_await Milliseconds(2000);
    Step([&] { GoTo(type, id); });
    while (IsLoading()) co_await Milliseconds(500);
    Step([&] { PlaceCards(); });
    co_await Milliseconds(1000);
    Step([&] { ShowChapterCard(m_panel->ChapterIcon->SpriteName(), m_panel->ChapterNameTxt->GetText()); });
    co_await Milliseconds(2000);
    SceneChangeAnimOver();
}

void CloudPanel::GoTo(GameType type, int id) {
    m_panel->ChangeTxt->Object()->SetActive(true);
    std::string name, icon;
    switch (type) {
        case GameType::Normal:
            Mgr::sceneMgr()->ChangeToScene();
            name = Localized(Player().GetCurrentNormalChapter()->GetDisplayName());
            icon = fmt::format("Map/map_{}", ChapterIndex() + 1);
            break;
        case GameType::Town:
            Mgr::sceneMgr()->ChangeToTownScene();
            name = Localized("ChangeScene_Town");
            icon = fmt::format("Map/map_town_{}", id);
            break;
        case GameType::Aquarium:
            Mgr::sceneMgr()->ChangeToAquarium();
            name = Localized("ChangeScene_Aquarium");
            icon = Service<IAquarium>().IsLastMap() ? "Map/map_aquarium_02" : "Map/map_aquarium_01";
            break;
        default: return;
    }
    m_panel->ChapterNameTxt->SetText(name);
    m_panel->ChapterIcon->SetSprite(icon);
}
