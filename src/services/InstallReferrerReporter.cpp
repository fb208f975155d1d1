#include "services/InstallReferrerReporter.h"

#include "core/DebugMode.h"
#include "data/tables/Const.h"
#include "framework/MainLoop.h"
#include "models/DataStatic.h"
#include "models/PlayerRecordModel.h"
#include "models/interfaces/IAnalytics.h"
#include "services/analytics/ITrackingServices.h"
#include "services/analytics/TrackerEvents.h"

// Splits a long text into several parameters of at most 90 bytes each.
static Json InPieces(const char* name, const std::string& text) {
    constexpr size_t Longest = 90;
    Json pieces = Json::Object();
    if (text.size() <= Longest) pieces.Set(name, text);
    else
        for (size_t at = 0, end = 0; at < text.size(); at = end) {
            end = std::min(at + Longest, text.size());
            while (end < text.size() && end > at + 1 && (uint8_t(text[end]) & 0xC0) == 0x80) --end;  // don't split a UTF-8 character
            pieces.Set(fmt::format("{}_{}", name, pieces.Size()), text.substr(at, end - at));
        }
    return pieces;
}

static void OnAnswer(const std::string& referrer) {
    PlayerRecordModel& record = *DataStatic::playerRecord();
    if (referrer.empty()) {
        record.SetUserInstallReferrer(Const::DefaultInstallReferrer);
        return Service<IAnalytics>().EventOfDay("User_InstallReferrer_Unknown");
    }
    DebugLog("Send InstallReferrerReporter, value = {}", referrer);
    try {
        Service<ITrackingServices>().Log(TrackingService::Analytics, TrackerEvents::WqInstallReferrer, InPieces("data", referrer));
        record.SetUserInstallReferrer(referrer);
        Service<IAnalytics>().EventOfDay(Const::User_InstallReferrerSuccess);
    } catch (...) {
        LogFailure("reporting the install referrer");
        Service<IAnalytics>().EventOfDay(Const::User_InstallReferrerError);
    }
}

void InstallReferrerReporter::SetInstallReferrer() {
    if (!DataStatic::playerRecord()->GetUserInstallReferrer().empty()) return;
    Service<IAnalytics>().EventOfDay(Const::User_InstallReferrerSend);
    Service<IInstallReferrer>().RequestInstallReferrer([](std::string referrer) { MainLoop::Post([referrer] { OnAnswer(referrer); }); });
}
