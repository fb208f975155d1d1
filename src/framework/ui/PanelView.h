#pragma once
// The base of view components: they hold a panel's or a row's widgets, found by path when the view wakes.
//     void MapPanelCom::Awake() { Bind(CloseBtn, "Root/CloseBtn"); }
#include "engine/data/TypeName.h"
#include "engine/scene/Object.h"

class PanelView : public Component {
protected:
    // What is missing is an error, and the field stays empty.
    template <class T>
    void Bind(Ref<T>& widget, std::string_view path) {
        if (!BindIf(widget, path)) Log::Error("{} of the template {}: there is no {} at '{}'", Type().name, Object()->Name(), TypeName<T>(), path);
    }
    template <class T>
    bool BindIf(Ref<T>& widget, std::string_view path) {  // the template may lack it
        GameObject* found = Object()->Find(path);
        if constexpr (std::is_same_v<T, GameObject>)
            widget = found;
        else
            widget = found ? found->Get<T>() : nullptr;
        return bool(widget);
    }
};
