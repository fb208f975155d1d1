#include "framework/AppStatic.h"

#include "engine/Context.h"

AppFlags& AppStatic() { return Context::Of<AppFlags>(); }
