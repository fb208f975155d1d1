#pragma once
// Opens, stacks and closes panels: Mgr::uiMgr()->Add<MapPanel>(). Opening one that is open shows it again.
#include "framework/IMgr.h"
#include "framework/ui/UIObject.h"

class WorldCamera;

namespace CFramework {

// Sort layers of panels that keep their place above all that open one after another (2, 4, 6 ...).
enum class eUILayer {
    TopPanel = 9600, GetPropsPanel = 9606, GetNewGemPanel = 9610, VIPPanel = 9700, VipNoAdPanel = 9702, MarketCashPanel = 9704, ChestOpenPanel = 9710,
    ChestRewardPanel = 9712, TaskRewardPanel = 9730, MoneyPanel = 9790, SettingsPanel = 9800, GiftCodePanel = 9804,
    LanguagePanel = 9810, PlayInterAdPanel = 9890, RecommendedGamePanel = 9896, OfflinePanel = 9900, RateUsPanel = 9906, FixBugRewardsPanel = 9908,
    DebugPanel = 9910, WaitingPanel = 9920, CloudPanel = 9980, TutorialPanel = 9990, LoadingPanel = 9996, CloudDataPanel = 9999,
    PromptPopPanel = 10004,  // and all other messages
};

class IUIManager : public IMgr {
public:
    // None when the panel has no template; the log says so.
    template <class T>
    T* Add(bool playSound = true) {
        return static_cast<T*>(Add(PanelClassOf<T>(), playSound));
    }
    // The open panel of exactly this class, or none. Hidden system panels count as open.
    template <class T>
    T* Get() {
        return static_cast<T*>(Get(PanelClassOf<T>()));
    }
    template <class T>
    void Close(bool playSound = true, bool force = false) {
        Close(PanelClassOf<T>(), playSound, force);
    }
    virtual UIObject* Add(const PanelClass& panel, bool playSound) = 0;
    virtual UIObject* Get(const PanelClass& panel) = 0;
    UIObject* Get(std::string_view name) {  // for whoever lies below the panel, and can't name its class
        const PanelClass* panel = FindPanel(name);
        return panel ? Get(*panel) : nullptr;
    }
    virtual void Close(const PanelClass& panel, bool playSound, bool force) = 0;
    virtual void Close(UIObject* ui, bool force, bool isESC) = 0;
    virtual GameObject* Add(const std::string& name) = 0;                  // a bare instance of a template
    virtual GameObject* Add(const std::string& name, const std::string& layer) = 0;
    virtual void AddMask(UIObject* uiObj) = 0;
    virtual void CloseMask(UIObject* uiObj) = 0;
    Signal<bool> Dims;  // a dialog begins to dim what lies below, or the last one has left
    virtual void ChangeMaskSortLayer(int layer) = 0;
    virtual void ClearAll() = 0;
    virtual GameObject* GetUIRoot() = 0;
    virtual UIObject* GetTopLayer() = 0;
    virtual bool TopLayerIsMainPanel() = 0;   // and its world shows nothing: whoever begins something by himself asks this
    virtual bool IsMainPanelUncovered() = 0;  // no other panel lies over it, whatever its world shows
    virtual bool ExitIsMainPanel(bool isCloseEvent) = 0;
    virtual void CloseUntilMainPanel() = 0;
    virtual int CurPanelCount() = 0;
};

}  // namespace CFramework
