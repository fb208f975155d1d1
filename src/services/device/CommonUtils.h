#pragma once
// Which build this is.
#include "framework/AppStatic.h"

namespace VelmUtils::CommonUtils {
constexpr bool IsDebugBuild() {  // with the compiler's own checks
#ifdef __SANITIZE_ADDRESS__
    return true;
#else
    return false;
#endif
}
constexpr const char* AppVersionName() { return AppVersion; }
inline int AppVersionCode() { return AppStatic().AppVersionCode; }
}  // namespace VelmUtils::CommonUtils
