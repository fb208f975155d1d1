#include "framework/ui/UIObject.h"

#include "core/EvtDispatcher.h"
#include "engine/ui/Widget.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"

namespace CFramework {

std::string_view UIObject::ClassName() const { return class_ ? class_->name : std::string_view(); }

void UIObject::OnEsc(int) { CloseSelf(false); }
std::string UIObject::GetPanelName() { return go_ ? go_->Name() : std::string(); }
void UIObject::CloseSelf(bool playSound) { Mgr::uiMgr()->Close(this, playSound, isSystemUI); }

void UIObject::Close() {
    onDestroy();
    isManualSetSortLayer_ = false;
}

int UIObject::GetSortLayer() { return isManualSetSortLayer_ ? currentSortLayer_ : GetCurrentSortLayer(); }

void UIObject::SetCurrentSortLayer(int l) {
    isManualSetSortLayer_ = true;
    currentSortLayer_ = l;
    if (!go_) return;
    if (Canvas* canvas = go_->Get<Canvas>()) canvas->SetSortOrder(l);
}

void UIObject::ThrowNoView(std::string_view type) const {
    throw std::runtime_error(fmt::format("the template {} has no {}", go_->Name(), type));
}

void UIObject::Listen(Events evt, Callback<void(const EventArgs&)> handler) {
    EvtDispatcher::AddListener(evt, handler);
    listened_.emplace_back(evt, std::move(handler));
    EvtDispatcher::AfterSweep({this, &UIObject::ListenAgain});
}

// RemoveAllListener() keeps the listeners of some events. Remove the panel's listeners first, or they would be added twice.
void UIObject::ListenAgain() {
    auto all = std::move(listened_);
    for (const auto& [evt, handler] : all) EvtDispatcher::RemoveListener(evt, handler);
    listened_.clear();
    for (auto& [evt, handler] : all) Listen(evt, std::move(handler));
}

void UIObject::StopListening() {
    for (const auto& [evt, handler] : listened_) EvtDispatcher::RemoveListener(evt, handler);
    listened_.clear();
}

namespace {
// Created on first use, because panels register before main() runs.
std::map<std::string_view, const PanelClass*>& Classes() {
    static std::map<std::string_view, const PanelClass*> classes;
    return classes;
}
}  // namespace

void RegisterPanel(const PanelClass& panel) { Classes()[panel.name] = &panel; }

const PanelClass* FindPanel(std::string_view name) {
    auto found = Classes().find(name);
    return found == Classes().end() ? nullptr : found->second;
}

}  // namespace CFramework
