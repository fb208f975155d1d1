#pragma once
// Single instances. MonoSingleton is a component: inst() finds it in the loaded scenes, or creates it on an object that survives changes of
// scene. Singleton is a plain class, created on first use.
#include "engine/Context.h"
#include "engine/data/TypeName.h"
#include "engine/scene/Scene.h"

template <class T>
class MonoSingleton : public Component {
public:
    static T* inst() {
        Ref<T>& held = Context::Of<Held>().instance;
        if (held) return held.Get();
        T* found = Scenes::FindFirst<T>(true);
        if (!found) {
            GameObject* object = GameObject::Create(std::string(TypeName<T>()));
            Scenes::KeepAcrossScenes(*object);
            found = object->Add<T>();
        }
        held = found;
        found->OnInit();
        return found;
    }
    virtual void OnInit() {}

private:
    struct Held {
        Ref<T> instance;
    };
};

namespace CFramework {
template <class T>
class Singleton {
public:
    static T& inst() {
        Held& held = Context::Of<Held>();
        if (!held.instance) {
            held.instance = std::make_unique<T>();
            held.instance->OnInit();
        }
        return *held.instance;
    }
    virtual ~Singleton() = default;
    virtual void OnInit() {}

private:
    struct Held {
        std::unique_ptr<T> instance;
    };
};
}  // namespace CFramework
