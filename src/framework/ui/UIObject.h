#pragma once
// The base of every panel's rules. Its widgets stand in the template named after the class, and are found by a view
// component on the template's root (MapPanel and MapPanelCom).
#include <string>
#include <vector>

#include "engine/data/TypeName.h"
#include "engine/scene/Object.h"
#include "engine/time/Callback.h"

class EventArgs;
enum class Events;

namespace CFramework {

struct PanelClass;

class UIObject : public Tracked {
public:
    GameObject* m_go() const { return go_.Get(); }
    bool isSystemUI = false;         // closing only hides it, and it survives a change of world
    bool neediOSScreenFix = false;
    bool canBack = true;             // the Back key may close it
    bool keepsFingersAway = false;   // a main panel while its world shows something
    int forceDepth = -1;
    Callback<void()> onDestroy;

    virtual int GetCurrentSortLayer() { return currentSortLayer_; }  // -1: the manager gives one
    virtual void OnEsc(int count);
    virtual std::string GetPanelName();
    virtual void CloseSelf(bool playSound = false);
    virtual void Init() {}
    virtual void Hide() {}
    virtual void Show() {}
    virtual void Close();

    int GetSortLayer();
    void SetCurrentSortLayer(int l);
    // From the moment its way out begins: it ignores taps, and Add builds a new one.
    bool IsLeaving() const { return leaving_; }
    std::string_view ClassName() const;

protected:
    // The view component of the template's root. A template without it fails Init, and the panel doesn't open.
    template <class T>
    T* View() const {
        if (T* view = go_->Get<T>()) return view;
        ThrowNoView(TypeName<T>());
    }

    // Hears of an event until the panel closes, through changes of world too.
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
    int shownFrame_ = 0;  // in which a message appeared last
    bool isManualSetSortLayer_ = false, leaving_ = false, forced_ = false, hidden_ = false;
};

// What the manager knows of a panel class.
struct PanelClass {
    std::string_view name;
    UIObject* (*create)();
};
template <class T>
const PanelClass& PanelClassOf() {
    static const PanelClass panel{TypeName<T>(), [] () -> UIObject* { return new T; }};
    return panel;
}
// In the panel's .cpp: lets tools open it by name.
void RegisterPanel(const PanelClass& panel);
const PanelClass* FindPanel(std::string_view name);
#define PANEL(Class) static const bool FIELDS_JOIN(panel, Class) = (::CFramework::RegisterPanel(::CFramework::PanelClassOf<Class>()), true);

}  // namespace CFramework
