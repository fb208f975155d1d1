#pragma once
// The base of view components. They hold the widgets of a panel or of a row, which are found by their paths when the view awakes.
//     Part<Button> CloseBtn{this, "Root/CloseBtn"};
// If you override Awake(), call PanelView::Awake() first.
#include "engine/data/TypeName.h"
#include "engine/scene/Object.h"

class PanelView : public Component {
public:
    void Awake() override {
        for (Named* part = parts_; part; part = part->next) part->find(*part, *this);
    }

protected:
    // Logs an error if the widget is missing; the field then stays null.
    template <class T>
    void Bind(Ref<T>& widget, std::string_view path) {
        if (!BindIf(widget, path)) LogMissing(TypeName<T>(), path);
    }
    template <class T>
    bool BindIf(Ref<T>& widget, std::string_view path) {  // like Bind(), but a missing widget isn't an error
        GameObject* found = Object()->Find(path);
        if constexpr (std::is_same_v<T, GameObject>)
            widget = found;
        else
            widget = found ? found->Get<T>() : nullptr;
        return bool(widget);
    }

private:
    void LogMissing(std::string_view type, std::string_view path) const;

    template <class T>
    friend class Part;
    struct Named {
        const char* path;
        void (*find)(Named& part, PanelView& view);
        Named* next;
    };
    Named* parts_ = nullptr;
};

// A widget of a view, found by its path. If it is missing, an error is logged.
template <class T>
class Part : public Ref<T>, private PanelView::Named {
public:
    Part(PanelView* view, const char* path)
        : PanelView::Named{path, [](PanelView::Named& part, PanelView& its) { its.Bind(static_cast<Ref<T>&>(static_cast<Part&>(part)), part.path); }, view->parts_} {
        view->parts_ = this;
    }
};
