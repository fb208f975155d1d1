#pragma once
// One row of a list. It shows one element of the list's data in its copy of the template.
#include <any>

#include "engine/ui/Widget.h"

// An element of any type. Pointers to Tracked objects are kept as a Ref: Get<MachineModel*>() is null once the model is gone.
class ItemValue {
public:
    template <class T>
        requires(!std::is_same_v<std::remove_cvref_t<T>, ItemValue>)
    ItemValue(T&& value) : thing_(ThingOf(value)), value_(Keep(std::forward<T>(value))) {}
    const void* Thing() const { return thing_; }  // address of the Tracked object that the element points to, otherwise null

    template <class T>
    T Get() const {  // throws std::bad_any_cast if the type is wrong
        if constexpr (IsObject<T>())
            return std::any_cast<const Ref<std::remove_pointer_t<T>>&>(value_).Get();
        else
            return std::any_cast<const T&>(value_);
    }
    template <class T>
    bool Is() const {
        if constexpr (IsObject<T>())
            return value_.type() == typeid(Ref<std::remove_pointer_t<T>>);
        else
            return value_.type() == typeid(T);
    }

private:
    template <class T>
    static constexpr bool IsObject() {
        return std::is_pointer_v<T> && std::is_base_of_v<Tracked, std::remove_pointer_t<T>>;
    }
    template <class T>
    static const void* ThingOf(const T& value) {
        if constexpr (IsObject<T>()) return value;
        else return nullptr;
    }
    template <class T>
    static std::any Keep(T&& value) {
        using V = std::remove_cvref_t<T>;
        if constexpr (IsObject<V>())
            return Ref<std::remove_pointer_t<V>>(value);
        else
            return V(std::forward<T>(value));
    }
    const void* thing_;
    std::any value_;
};

class BaseItemAdapter : public Tracked {
public:
    GameObject* gameObject() const { return object_.Get(); }
    bool canTouch = true;
    Button* SelfBtn() const { return selfBtn_.Get(); }
    // The list's sort layer when it created the row.
    int currentSortLayer = -1;
    bool lastItem = false;
    int index = -1;

    virtual void SetSelect(bool /*isSelect*/) {}
    virtual void SetSelect(int /*index*/) {}  // index of the selected row, or -1
    virtual void Init(GameObject* gameObject) { object_ = gameObject; }
    virtual void UpdateView(int at, const ItemValue& /*param*/) { index = at; }
    virtual void OnClickItem() {}
    virtual void Dispose() {
        if (selfBtn_) selfBtn_->OnClick().Clear();
    }

private:
    friend class UGUIListAdapter;
    Ref<GameObject> object_;
    Ref<Button> selfBtn_;
};
