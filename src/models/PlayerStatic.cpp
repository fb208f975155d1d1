#include "models/PlayerStatic.h"

#include "core/TimeUtils.h"
#include "data/records/SaveManager.h"
#include "framework/Mgr.h"
#include "models/DataStatic.h"
#include "models/PlayerRecordModel.h"

// Calls `step` with the live record or, before the player is loaded, with a copy of the saved one.
template <class Step>
static auto With(Step step) {
    if (PlayerRecordModel* live = DataStatic::playerRecord()) return step(*live);
    return step(*PlayerRecordModel::GetPlayerRecord(std::make_shared<PlayerRecordInfo>(Mgr::saveMgr()->Load<PlayerRecordInfo>())));
}

int PlayerStatic::GetInstallDays() { return With([](auto& r) { return r.GetInstallDays(); }); }
DateTime PlayerStatic::GetInstallGameDate() { return With([](auto& r) { return r.GetInstallGameDate(); }); }
int PlayerStatic::GetOfflineMins() { return With([](auto& r) { return r.GetOfflineMins(); }); }
int64_t PlayerStatic::GetLastLeaveGameTime() { return With([](auto& r) { return TimeUtils::GetDateTime(r.Info().lastLeaveGameDate).ticks; }); }
void PlayerStatic::RecordLastLeaveGame() { With([](auto& r) { r.RecordLastLeaveGame(); }); }

bool PlayerStatic::CanSignup() { return With([](auto& r) { return r.CanSignup(); }); }
bool PlayerStatic::Signup() {
    return With([](auto& r) {
        if (!r.Signup()) return false;
        r.Save();
        return true;
    });
}
int PlayerStatic::GetSignupDays() { return With([](auto& r) { return r.GetSignupDays(); }); }

bool PlayerStatic::HasRateUs() { return With([](auto& r) { return r.Info().hasRateUs; }); }
void PlayerStatic::SetHasRateUs(bool flag) {
    With([=](auto& r) {
        r.Info().hasRateUs = flag;
        r.Save();
    });
}
DateTime PlayerStatic::GetNextRateUsTime() { return With([](auto& r) { return TimeUtils::GetDateTime(r.Info().nextRateUsDate); }); }
void PlayerStatic::AddRateTimeAfterHour(float h) {
    With([=](auto& r) {
        r.Info().nextRateUsDate = TimeUtils::GetDateTimeStr(TimeUtils::GetDateTime().AddSeconds(double(h) * 3600));
        r.Save();
    });
}
