#pragma once
#include "engine/scene/Ref.h"

namespace CFramework::OrrinUtils {
// Whether the object exists and wasn't destroyed.
template <class T>
bool NotNull(const Ref<T>& obj) {
    return bool(obj);
}
inline bool NotNull(const Tracked* obj) { return obj && !obj->IsGone(); }
template <class T>
bool IsNull(const T& obj) {
    return !NotNull(obj);
}
}  // namespace CFramework::OrrinUtils
namespace OrrinUtils = CFramework::OrrinUtils;
