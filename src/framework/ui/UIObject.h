#pragma once
// The base class of all panels. A panel's widgets are in the template that is named after its class. Usually a view component on the
// template's root finds them, such as MapPanelCom for MapPanel.
#include <string>
#include <vector>

#include "engine/data/TypeName.h"
#include "engine/scene/Object.h"
#include "engine/time/Callback.h"

class EventArgs;
enum class Events;

namespace CFramework {

struct PanelClass;

// Sort layers of panels that stay above the usual ones, which get the layers 2, 4, 6 and so on.
enum class eUILayer {
    TopPanel = 9600,  // the top bars of all worlds
    GetPropsPanel = 9606, GetNewGemPanel = 9610, VIPPanel = 9700, VipNoAdPanel = 9702, MarketCashPanel = 9704, AquariumTaskPanel = MarketCashPanel,
    ChristmasBingoPanel = MarketCashPanel, ChestOpenPanel = 9710, ChestRewardPanel = 9712, TaskRewardPanel = 9730, MoneyPanel = 9790,
    SettingsPanel = 9800, GiftCodePanel = 9804, LanguagePanel = 9810, PlayInterAdPanel = 9890, RecommendedGamePanel = 9896,
    LeaveWorld = RecommendedGamePanel,  // LeavePanel, if it asks whether to return to the harbour
    OfflinePanel = 9900, RateUsPanel = 9906,
    FixBugRewardsPanel = 9908,  // MoneyPanel, if it compensates the player for an error
    DebugPanel = 9910, SavingPanel = 9912, LogViewPanel = 9914, WaitingPanel = 9920, StoreSheet = 9925, CloudPanel = 9980,
    SceneQuickChangePanel = CloudPanel, TutorialPanel = 9990, LoadingPanel = 9996, CloudDataPanel = 9999, LeavePanel = CloudDataPanel,
    FailurePanel = 10000, NetworkConnectPanel = 10001, PromptPopPanel = 10004, TipPanel = PromptPopPanel, VideoPanel = 10010,
};

class UIObject : public Tracked {
public:
    GameObject* m_go() const { return go_.Get(); }
    bool isSystemUI = false;  // isn't destroyed when the world changes, nor by closing without `force`
    bool neediOSScreenFix = false;
    bool canBack = true;  // the Back key may close the panel
    // For main panels: whether touches are blocked, for example while the world shows something.
    bool isInputBlocked = false;
    int forceDepth = -1;
    Callback<void()> onDestroy;

    virtual int GetCurrentSortLayer() { return currentSortLayer_; }  // -1: UIManager chooses the layer
    virtual void OnEsc(int count);
    virtual std::string GetPanelName();
    virtual void CloseSelf(bool playSound = false);
    virtual void Init() {}
    virtual void Hide() {}
    virtual void Show() {}
    virtual void Close();

    int GetSortLayer();
    void SetCurrentSortLayer(int l);
    // Whether the panel has begun to close. It then ignores taps, and Add() creates another panel.
    bool IsLeaving() const { return leaving_; }
    std::string_view ClassName() const;

protected:
    // The view component of the template's root. If it is missing, Init() fails and the panel doesn't open.
    template <class T>
    T* View() const {
        if (T* view = go_->Get<T>()) return view;
        ThrowNoView(TypeName<T>());
    }

    // Listens to an event until the panel closes. A change of world doesn't end this.
    void Listen(Events evt, Callback<void(const EventArgs&)> handler);

private:
    friend class UIManager;
    [[noreturn]] void ThrowNoView(std::string_view type) const;
    void ListenAgain();
    void StopListening();
    std::vector<std::pair<Events, Callback<void(const EventArgs&)>>> listened_;
    Ref<GameObject> go_;
    const PanelClass* class_ = nullptr;
    int currentSortLayer_ = -1;
    // For PromptPopPanel and TipPanel: frame in which the panel last appeared.
    int shownFrame_ = 0;
    bool isManualSetSortLayer_ = false, leaving_ = false, forced_ = false, hidden_ = false;
};

// What UIManager knows about a panel class.
struct PanelClass {
    std::string_view name;
    UIObject* (*create)();
};
template <class T>
const PanelClass& PanelClassOf() {
    static const PanelClass panel{TypeName<T>(), [] () -> UIObject* { return new T; }};
    return panel;
}
// Write PANEL(MapPanel) into the panel's .cpp, so that other code can find the class by its name.
void RegisterPanel(const PanelClass& panel);
const PanelClass* FindPanel(std::string_view name);
#define PANEL(Class) static const bool FIELDS_JOIN(panel, Class) = (::CFramework::RegisterPanel(::CFramework::PanelClassOf<Class>()), true);

}  // namespace CFramework
