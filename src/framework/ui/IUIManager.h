#pragma once
// Opens, stacks and closes panels: Mgr::uiMgr()->Add<MapPanel>(). If the panel is already open, Add() shows it again.
#include "framework/IMgr.h"
#include "framework/ui/UIObject.h"

class WorldCamera;

namespace CFramework {

class IUIManager : public IMgr {
public:
    // Null if the panel has no template or fails to open, which is logged, or if it closes itself immediately.
    template <class T>
    T* Add(bool playSound = true) {
        return static_cast<T*>(Add(PanelClassOf<T>(), playSound));
    }
    // The open panel of exactly this class, or null. Panels that are closing and hidden system panels count as open.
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
    UIObject* Get(std::string_view name) {  // for code in a lower folder, which can't include the panel's class
        const PanelClass* panel = FindPanel(name);
        return panel ? Get(*panel) : nullptr;
    }
    virtual void Close(const PanelClass& panel, bool playSound, bool force) = 0;
    virtual void Close(UIObject* ui, bool force, bool isESC) = 0;
    virtual GameObject* Add(const std::string& name) = 0;  // an instance of a template, without a panel class
    virtual GameObject* Add(const std::string& name, const std::string& layer) = 0;
    virtual void AddMask(UIObject* uiObj) = 0;
    virtual void CloseMask(UIObject* uiObj) = 0;
    // Called with true when the first dialog dims what is below it, and with false when the last such dialog closes.
    Signal<bool> Dims;
    virtual void ChangeMaskSortLayer(int layer) = 0;
    virtual void ClearAll() = 0;
    virtual GameObject* GetUIRoot() = 0;
    virtual UIObject* GetTopLayer() = 0;
    // Whether the player can use the main panel: no other panel covers it, and its touches aren't blocked. Check this before you start
    // something that the player didn't ask for.
    virtual bool TopLayerIsMainPanel() = 0;
    // Whether no other panel covers the main panel. Its touches may still be blocked.
    virtual bool IsMainPanelUncovered() = 0;
    virtual bool ExitIsMainPanel(bool isCloseEvent) = 0;
    virtual void CloseUntilMainPanel() = 0;
    virtual int CurPanelCount() = 0;
};

}  // namespace CFramework
