#pragma once
// Returns a widget or another part that must exist. Find() and Get() return null for what a template lacks, and using a null pointer
// crashes the game. Need() throws instead, so the log has the missing path, and only the step that needed the part fails.
//
//     Need<Text>(row, "Root/NameTxt")->SetText(name);
#include "engine/data/TypeName.h"
#include "engine/scene/Object.h"

struct MissingPart : std::runtime_error {
    using std::runtime_error::runtime_error;
};

[[noreturn]] void ThrowMissing(const GameObject* root, std::string_view type, std::string_view path);

template <class T>
T* Need(const GameObject* root, std::string_view path = ".") {
    GameObject* object = root ? root->Find(path) : nullptr;
    T* found = nullptr;
    if constexpr (std::is_same_v<T, GameObject>)
        found = object;
    else if (object)
        found = object->Get<T>();
    if (!found) ThrowMissing(root, TypeName<T>(), path);
    return found;
}
