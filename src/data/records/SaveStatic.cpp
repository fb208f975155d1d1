#include "data/records/SaveStatic.h"

#include "data/records/SaveManager.h"
#include "engine/Context.h"
#include "framework/Mgr.h"

namespace {
struct Settings {
    SettingInfo info;
    bool loaded = false;
};
Settings& TheSettings() { return Context::Of<Settings>(); }
}  // namespace

void SaveStatic::Init() { LoadSettingInfo(); }
void SaveStatic::LoadSettingInfo() {
    if (!Mgr::saveMgr()) return TheSettings().info.InitDefault();
    TheSettings().info = Mgr::saveMgr()->Load<SettingInfo>();
    TheSettings().loaded = true;
}
SettingInfo& SaveStatic::settinginfo() {
    if (!TheSettings().loaded) LoadSettingInfo();
    return TheSettings().info;
}
void SaveStatic::SaveSettingInfo() {
    if (Mgr::saveMgr()) Mgr::saveMgr()->Save(settinginfo());
}
void SaveStatic::SetManagerOnlyShowOwned(bool value) {
    settinginfo().managerNoOnlyShowOwned = value;
    SaveSettingInfo();
}
