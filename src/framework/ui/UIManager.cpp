#include "framework/ui/UIManager.h"

#include "core/DebugMode.h"
#include "core/EvtDispatcher.h"
#include "core/SupportBehavior.h"
#include "core/components/VibationUtils.h"
#include "engine/assets/Template.h"
#include "engine/data/Fields.h"
#include "engine/numbers/Random.h"
#include "engine/platform/Device.h"
#include "engine/scene/Scene.h"
#include "engine/text/LetterCase.h"
#include "engine/time/Clock.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Gestures.h"
#include "framework/AppStatic.h"
#include "framework/GameAudioManager.h"
#include "framework/Mgr.h"
#include "framework/assets/AssetManager.h"
#include "framework/ui/PanelRules.h"
#include "framework/ui/SafeArea.h"
#include "framework/ui/UIGraphicRaycaster.h"
#include "framework/ui/UIPanelTweenCtrl.h"

namespace CFramework {

FIELDS_OF(UIGraphicRaycaster, Component)

namespace {
bool IsOneOf(const UIObject& ui, const std::vector<std::string_view>& types) {
    return std::find(types.begin(), types.end(), ui.ClassName()) != types.end();
}
bool IsMainPanel(const UIObject& ui) { return IsOneOf(ui, PanelRules::Get().mainPanels); }
bool IsTopBar(const UIObject& ui) { return IsOneOf(ui, PanelRules::Get().topBars); }
bool IsOfWorld(const UIObject& ui) { return IsMainPanel(ui) || IsTopBar(ui); }
bool IsMessage(const UIObject& ui) { return IsOneOf(ui, {"PromptPopPanel", "TipPanel"}); }
// CurPanelCount() doesn't count these panels. The main panel therefore fades in again when another panel closes behind one of them, such as
// VideoPanel.
bool IsPopUp(const UIObject& ui) { return IsOneOf(ui, {"MoneyPanel", "PromptPopPanel", "TipPanel", "VideoPanel", "ErrorInfoPanel"}); }

constexpr float MaskAlpha = 0.8f, MaskFade = 0.5f, Unseen = 0.01f;
Image& DarkOf(const GameObject& mask) { return *mask.Child(0)->Get<Image>(); }
}  // namespace

UIManager::UIManager(IAssetManager* _assetMgr) : assetMgr(_assetMgr) {}
UIManager::~UIManager() = default;

// ---------------------------------------------------------------- the root
void UIManager::Init() {
    Button::AnyClick().Add({this, &UIManager::OnAnyClick});
    uiRoot = Scenes::Find("UIRoot", true);
    if (uiRoot) return;
    const Template* ui = assetMgr->LoadFromResource(eAssetType::UI, "UI");
    if (!ui) return;
    root = ui->Build();
    Scenes::KeepAcrossScenes(*root);
    uiRoot = root->FindDeep("UIRoot");
    if (uiRoot) uiRoot->GetOrAdd<SafeArea>();
}

bool UIManager::IsInited() { return assetMgr && assetMgr->IsInited() && uiRoot; }

// Play the plain button sound if the tap is refused, instead of a sound such as coins or dice.
void UIManager::OnAnyClick(Button& button) {
    const SpendGuard* price = button.Object()->Get<SpendGuard>();
    const bool isRefused = !button.Interactable() || (price && price->IsGrey());
    const std::string sound = isRefused && !button.Sound().empty() ? "button" : button.Sound();
    if (GameAudioManager* audio = Mgr::audioMgr(); audio && !sound.empty()) audio->PlaySound(sound, true, 1.0f);
    VibationUtils::VibrateLight();
}

// ---------------------------------------------------------------- opening
UIObject* UIManager::Find(std::string_view type, bool alsoLeaving) const {
    for (const auto& ui : m_currentUI)
        if (ui->ClassName() == type && (alsoLeaving || !ui->leaving_)) return ui.get();
    return nullptr;
}

UIObject* UIManager::Get(const PanelClass& panel) {
    UIObject* staying = Find(panel.name, false);
    return staying ? staying : Find(panel.name, true);
}

UIObject* UIManager::Add(const PanelClass& panel, bool) {
    if (UIObject* open = Find(panel.name, false)) {
        const bool wasHidden = std::exchange(open->hidden_, false);
        if (wasHidden) {
            open->go_->SetActive(true);
            Gestures::RefuseTaps();
        }
        if (wasHidden || IsMessage(*open)) PlaceMessages(*open);
        open->Show();
        return open;
    }
    GameObject* go = Add(std::string(panel.name));
    if (!go) return nullptr;

    std::unique_ptr<UIObject> made(panel.create());
    UIObject& ui = *made;
    ui.class_ = &panel;
    int layer = ui.GetCurrentSortLayer();
    if (layer == -1) ui.SetCurrentSortLayer(layer = NextLayer());
    if (int seen = AboveHighPanel(layer); seen != layer && !IsOfWorld(ui)) ui.SetCurrentSortLayer(layer = seen);
    AddCanvas(go, layer);
    ui.go_ = go;
    try {
        ui.Init();
    } catch (...) {
        LogFailure(fmt::format("opening the panel {}", panel.name).c_str());
        if (ui.go_) ui.go_->Destroy();
    }
    if (!ui.go_) {  // Init() failed, or the panel closed itself
        CloseMask(&ui);
        Keep(std::move(made));
        return nullptr;
    }
    m_currentUI.push_back(std::move(made));
    if (!IsPopUp(ui)) Gestures::RefuseTaps();
    PlaceMessages(ui);

    Ref<UIObject> kept = &ui;
    const UIConfigData* row = UIConfig::GetUIConfig(panel.name);
    if (row) UIPanelTweenCtrl::PushTweenInHandler(go, row->m_inEffects, ANIM_SEC, row->m_needMainNodeAnim, row->isHideScene);
    bool moves = row && row->m_inEffects != std::vector{eUIEffect::TweenEmptyIn};
    // A screen without a row in UIConfig appears immediately if no other panel is open.
    bool isScreen = row || (m_currentUI.size() > 1 && UIPanelTweenCtrl::IsScreen(*go));
    if (kept && !moves) UIPanelTweenCtrl::MoveIn(go, ANIM_SEC, isScreen);
    return kept.Get();
}

// Returns the layers 2, 4, 6 and so on. After layer 9500, continues above the highest open panel that is below the top bars.
int UIManager::NextLayer() {
    constexpr int Purses = int(eUILayer::TopPanel), Last = Purses - 100;
    if (currentUILayer >= Last) {
        currentUILayer = 0;
        for (const auto& ui : m_currentUI)
            if (int taken = ui->GetSortLayer(); taken < Purses) currentUILayer = std::max(currentUILayer, taken);
    }
    return currentUILayer += 2;
}

// The shop, the settings, the languages and the gift codes may be above the layer of a new panel. Then return a layer above them, or the
// panel would open unseen.
int UIManager::AboveHighPanel(int layer) const {
    bool isHidden = false;
    int highest = layer;
    for (const auto& ui : m_currentUI) {
        int taken = ui->GetSortLayer();
        isHidden |= taken >= layer && !ui->leaving_ && IsOneOf(*ui, {"ShopPanel", "SettingsPanel", "LanguagePanel", "GiftCodePanel"});
        if (taken < int(eUILayer::WaitingPanel) && !IsMessage(*ui)) highest = std::max(highest, taken);
    }
    return isHidden ? highest + 2 : layer;
}

// A message is above the panels that are open when it appears, except VideoPanel, and above a panel that the same tap opens. Later panels
// cover it, except main panels and top bars.
void UIManager::PlaceMessages(UIObject& opened) {
    if (IsMessage(opened)) {
        opened.shownFrame_ = Clock::Frame();
        return opened.SetCurrentSortLayer(int(eUILayer::PromptPopPanel));
    }
    if (IsOfWorld(opened)) return;
    for (const auto& ui : m_currentUI)
        if (IsMessage(*ui) && ui->shownFrame_ != Clock::Frame()) ui->SetCurrentSortLayer(std::min(ui->GetSortLayer(), opened.GetSortLayer() - 1));
}

GameObject* UIManager::Add(const std::string& name, const std::string& layer) {
    const Template* prefab = GetCachePrefab(name);
    if (!prefab || !uiRoot) return nullptr;
    GameObject* ui = prefab->Build(uiRoot.Get());
    ui->SetName(name);
    ui->ForSubtree([&](GameObject* o) {
        if (o->Layer() == 0) o->SetLayer(layer);
    });
    return ui;
}

// The engine caches templates, so this needs no cache of its own.
const Template* UIManager::GetCachePrefab(const std::string& name) {
    if (const Template* found = assetMgr->LoadFromResource(eAssetType::UI, name)) return found;
    std::string lower = LowerCase(name);
    const Template* found = assetMgr->LoadFromResource(eAssetType::UI, lower);
    if (!found) Log::Error("Not Have This Panel : {}", lower);
    return found;
}

void UIManager::AddCanvas(GameObject* go, int layer) {
    auto* canvas = go->GetOrAdd<Canvas>();
    canvas->SetOverridesSorting(true);
    canvas->SetSortOrder(layer);
    go->GetOrAdd<UIGraphicRaycaster>();
}

// ---------------------------------------------------------------- closing
void UIManager::Close(const PanelClass& panel, bool, bool force) {
    Close(Get(panel), force, true);
}

// With isESC, a panel that has a row in UIConfig closes with the effects of that row. Otherwise panels close immediately.
void UIManager::Close(UIObject* ui, bool force, bool isESC) {
    if (!ui || ui->IsGone()) return;
    if (ui->leaving_) {
        ui->forced_ |= force;
        return;
    }
    const UIConfigData* row = UIConfig::GetUIConfig(ui->ClassName());
    if (row && isESC && ui->go_) return Leave(*ui, *row, force);
    if (row && row->isHideScene && PanelRules::Get().ChangeHideZoom) PanelRules::Get().ChangeHideZoom(false, 0);
    CloseUI(*ui, force);
}

void UIManager::Leave(UIObject& ui, const UIConfigData& row, bool force) {
    ui.leaving_ = true;
    ui.forced_ = force;
    ui.go_->GetOrAdd<CanvasGroup>()->SetBlocksTouches(false);
    Ref<UIObject> kept = &ui;
    bool animated = UIPanelTweenCtrl::PopTweenOutHandler(ui.m_go(), row.m_outEffects, ANIM_SEC, row.m_needMainNodeAnim, row.isHideScene);
    CloseMask(&ui);
    CloseAfter(animated ? ANIM_SEC : 0.01f, kept);
}

// Waits in real time, because the game may be paused.
Routine UIManager::CloseAfter(float sec, Ref<UIObject> ui) {
    co_await RealSeconds(sec);
    if (ui) CloseUI(*ui, ui->forced_);
}

void UIManager::CloseUI(UIObject& ui, bool force) {
    bool replaced = ui.leaving_ && Find(ui.ClassName(), false);
    if (ui.isSystemUI && !force && !replaced) {
        ui.Hide();
        if (std::exchange(ui.leaving_, false)) {
            // Undo the closing effects, so that the panel looks as before when it is shown again.
            ui.hidden_ = true;
            UIPanelTweenCtrl::Restore(ui.m_go());
            ui.go_->SetActive(false);
        }
    } else {
        ui.leaving_ = true;
        auto at = std::find_if(m_currentUI.begin(), m_currentUI.end(), [&](const auto& open) { return open.get() == &ui; });
        std::unique_ptr<UIObject> closed;
        if (at != m_currentUI.end()) {
            closed = std::move(*at);
            m_currentUI.erase(at);
        }
        try {
            ui.Close();
        } catch (...) {
            LogFailure(fmt::format("closing the panel {}", ui.ClassName()).c_str());
        }
        if (ui.go_ && !isClearing && ui.go_->Get<UIGraphicRaycaster>()->WasSeen()) UIPanelTweenCtrl::MoveOut(*ui.go_, ANIM_SEC);
        if (ui.go_) ui.go_->Destroy();
        CloseMask(&ui);
        if (closed) Keep(std::move(closed));
    }
    if (IsMainPanelUncovered()) OnBackToMain();
}

// Keep the panel until the next frame, because one of its own handlers may have closed it.
void UIManager::Keep(std::unique_ptr<UIObject> closed) {
    closed->StopListening();
    closed->Tracked::Leave();
    closed_.emplace_back(Clock::Frame(), std::move(closed));
    Forget();
}

// Destroys closed panels in the next frame and no later, because their member objects still get events although the widgets are gone.
Routine UIManager::Forget() {
    co_await NextFrame();
    std::erase_if(closed_, [](const auto& c) { return c.first != Clock::Frame(); });
}

void UIManager::OnBackToMain() {
    EvtDispatcher::Trigger(Events::OnBackToMain);
    const PanelRules& rules = PanelRules::Get();
    if (rules.ShowNodeNewBox) rules.ShowNodeNewBox(Random::Shared().Range(1, 6));
    if (!TopLayerIsMainPanel() || !std::exchange(AppStatic().CanFocusMachine, false)) return;
    if (AppStatic().GameType == GameType::Normal && rules.ZoomCameraToMachine) rules.ZoomCameraToMachine();
}

// Closes the newest panels first. Closing one may also close others, so each index is checked.
template <class Test>
void UIManager::CloseAll(Test&& stays) {
    for (size_t i = m_currentUI.size(); i-- > 0;) {
        if (i >= m_currentUI.size()) continue;
        UIObject& ui = *m_currentUI[i];
        if (stays(ui)) continue;
        if (ui.leaving_)
            CloseUI(ui, ui.forced_);
        else
            Close(&ui, false, false);
    }
}

void UIManager::ClearAll() {
    isClearing = true;
    CloseAll([](const UIObject& ui) { return ui.isSystemUI && !ui.leaving_; });
    isClearing = false;
    for (GameObject* picture : uiRoot->Children())
        if (picture->Name() == UIPanelTweenCtrl::Leaving) picture->Destroy();
    currentUILayer = 0;
}

void UIManager::CloseUntilMainPanel() { CloseAll(IsOfWorld); }

// ---------------------------------------------------------------- the stack
UIObject* UIManager::GetTopLayer() {
    UIObject* best = nullptr;
    for (const auto& ui : m_currentUI) {
        if (IsTopBar(*ui) || !ui->go_ || !ui->go_->ActiveSelf()) continue;
        if (!best || ui->GetCurrentSortLayer() > best->GetCurrentSortLayer() || ui->GetSortLayer() > best->GetSortLayer()) best = ui.get();
    }
    return best;
}

bool UIManager::TopLayerIsMainPanel() { return IsMainPanelUncovered() && !GetTopLayer()->isInputBlocked; }
bool UIManager::IsMainPanelUncovered() {
    const UIObject* top = GetTopLayer();
    return top && IsMainPanel(*top);
}

int UIManager::PopUps() const {
    return int(std::count_if(m_currentUI.begin(), m_currentUI.end(), [](const auto& ui) { return IsPopUp(*ui); }));
}

// Whether at most two panels are open: usually the main panel and the top bar. With isCloseEvent, one more panel and any pop-ups may be open.
bool UIManager::ExitIsMainPanel(bool isCloseEvent) { return int(m_currentUI.size()) <= (isCloseEvent ? 3 + PopUps() : 2); }
int UIManager::CurPanelCount() { return int(m_currentUI.size()) - PopUps(); }

// ---------------------------------------------------------------- the dim mask
void UIManager::AddMask(UIObject* uiObj) {
    // A system panel with a mask is a question that the player must answer. It keeps the mask, so that nothing below it can be tapped.
    UIObject* top = maskUIs.empty() ? nullptr : maskUIs.back().Get();
    if (top && top != uiObj && top->isSystemUI && top->GetSortLayer() > uiObj->GetSortLayer()) {
        if (!std::ranges::count(maskUIs, uiObj, &Ref<UIObject>::Get)) maskUIs.insert(maskUIs.end() - 1, uiObj);
        return;
    }
    CreateMask(uiObj->GetSortLayer() - 1);
    if (std::find(maskUIs.begin(), maskUIs.end(), uiObj) != maskUIs.end()) {
        DebugLog("MultiAddMask UI: {}", uiObj->GetPanelName());
        return;
    }
    PutMaskBelow(uiObj->m_go());
    maskUIs.push_back(uiObj);
    if (maskUIs.size() == 1) Dims(true);
}

GameObject* UIManager::CreateMask(int layer) {
    if (mask && (mask->Get<Canvas>()->SortOrder() == layer || DarkOf(*mask).Alpha() < Unseen)) {
        mask->Get<Canvas>()->SetSortOrder(layer);
        return mask.Get();
    }
    ReleaseMask();
    mask = GameObject::Create("Mask", uiRoot.Get());
    mask->SetLayer("UI");
    UiRect* rect = mask->MakeRect();
    rect->SetAnchors({0, 0}, {1, 1});
    rect->SetOffsets({0, 0}, {0, 0});
    AddCanvas(mask.Get(), layer);
    GameObject* back = GameObject::Create("BG", mask.Get());
    back->SetLayer("UI");
    back->MakeRect();
    back->Add<Image>()->SetColor({0, 0, 0, 0});
    uiRoot->Get<SafeArea>()->CheckSafeArea(back);
    ShowMask();
    return mask.Get();
}

// The old mask fades out as the new one fades in, so that what is behind both never gets lighter. This is faster if the old mask was above
// the new one, as when a dialog closes.
void UIManager::ShowMask() {
    const bool isUncovering = leavingMask && leavingMask->Get<Canvas>()->SortOrder() > mask->Get<Canvas>()->SortOrder();
    float before = leavingMask ? DarkOf(*leavingMask).Alpha() : 0;
    if (leavingMask) Tweens::KillAll(DarkOf(*leavingMask).Object());
    auto step = [this, before] {
        if (!leavingMask) return;
        float here = DarkOf(*mask).Alpha(), both = before + (MaskAlpha - before) * here / MaskAlpha;
        DarkOf(*leavingMask).SetAlpha(1 - (1 - both) / (1 - here));
    };
    Tween coming = Tweens::Fade(&DarkOf(*mask), MaskAlpha, isUncovering ? ANIM_SEC * 2 / 3 : MaskFade);
    if (isUncovering) coming.SetEase(Ease::OutCubic);
    coming.SetUnscaled().OnStep({this, step}).OnComplete({this, [this] {
                                                              if (leavingMask) leavingMask->Destroy();
                                                          }});
}

// From now on, the mask only dims and takes no touches. If an older mask is still fading out, it is removed, and this one gets darker instead.
void UIManager::ReleaseMask() {
    if (!mask) return;
    Image& dark = DarkOf(*mask);
    Tweens::KillAll(dark.Object());
    if (leavingMask) {
        dark.SetAlpha(1 - (1 - dark.Alpha()) * (1 - DarkOf(*leavingMask).Alpha()));
        leavingMask->Destroy();
    }
    dark.SetTakesTouches(false);
    mask->SetName(UIPanelTweenCtrl::Leaving);
    leavingMask = std::exchange(mask, {});
}

void UIManager::PutMaskBelow(GameObject* go) {
    mask->SetLastSibling();
    if (go) mask->SetSiblingIndex(go->SiblingIndex());
}

void UIManager::MoveMaskToUI(UIObject* ui) {
    if (!ui || !ui->go_ || !mask) return;
    if (const Canvas* canvas = ui->go_->Get<Canvas>()) CreateMask(canvas->SortOrder() - 1);
    PutMaskBelow(ui->m_go());
}

void UIManager::CloseMask(UIObject* uiObj) {
    if (std::erase(maskUIs, uiObj) == 0) return;
    if (!maskUIs.empty()) return MoveMaskToUI(maskUIs.back().Get());
    ReleaseMask();
    if (leavingMask && DarkOf(*leavingMask).Alpha() < Unseen)
        leavingMask->Destroy();
    else if (leavingMask)
        Tweens::Fade(&DarkOf(*leavingMask), 0, ANIM_SEC).SetEase(Ease::Linear).SetUnscaled().OnComplete({this, [this] { leavingMask->Destroy(); }});
    Dims(false);
}

// ---------------------------------------------------------------- the Back key
void UIManager::OnUpdate() {
    if (!Input::KeyPressed(Key::Back)) return;
    auto newest = std::find_if(m_currentUI.rbegin(), m_currentUI.rend(), [](const auto& ui) { return !ui->isSystemUI; });
    if (newest == m_currentUI.rend()) return;
    float now = float(Clock::RealNow());
    if (now - lastEscTime > 1 || lastEscUI != newest->get()) lastEscCount = 0;
    lastEscTime = now;
    lastEscUI = newest->get();
    (*newest)->OnEsc(++lastEscCount);
}

}  // namespace CFramework
