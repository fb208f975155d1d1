#include "core/DebugMode.h"

#include "engine/Context.h"

namespace {
struct Flags {
    bool debug = false;
    bool sceneChange = false;
};
}  // namespace

bool& DataStatic::isDebuggerModel() { return Context::Of<Flags>().debug; }
bool& DataStatic::isSceneChange() { return Context::Of<Flags>().sceneChange; }
