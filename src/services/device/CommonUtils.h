#pragma once
// Information about this build.
#include "framework/AppStatic.h"

namespace VelmUtils::CommonUtils {
constexpr bool IsDebugBuild() {  // whether the build uses AddressSanitizer
#ifdef __SANITIZE_ADDRESS__
    return true;
#else
    return false;
#endif
}
constexpr const char* AppVersionName() { return AppVersion; }
inline int AppVersionCode() { return AppStatic().AppVersionCode; }
}  // namespace VelmUtils::CommonUtils
