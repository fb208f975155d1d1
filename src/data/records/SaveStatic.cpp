#include "data/records/SaveStatic.h"

#include "data/records/SaveManager.h"
#include "engine/Context.h"
#include "framework/Mgr.h"

namespace {
struct Settings {
    SettingInfo info;
    bool loaded = false;
};
Settings& Get() { return Context::Of<Settings>(); }
}  // namespace

void SaveStatic::Init() { LoadSettingInfo(); }
void SaveStatic::LoadSettingInfo() {
    if (!Mgr::saveMgr()) return Get().info.InitDefault();
    Get().info = Mgr::saveMgr()->Load<SettingInfo>();
    Get().loaded = true;
}
SettingInfo& SaveStatic::settinginfo() {
    if (!Get().loaded) LoadSettingInfo();
    return Get().info;
}
void SaveStatic::SaveSettingInfo() {
    if (Mgr::saveMgr()) Mgr::saveMgr()->Save(settinginfo());
}
void SaveStatic::SetManagerOnlyShowOwned(bool value) {
    settinginfo().managerNoOnlyShowOwned = value;
    SaveSettingInfo();
}
