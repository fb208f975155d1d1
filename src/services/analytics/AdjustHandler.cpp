#include "services/analytics/AdjustHandler.h"

#include "engine/assets/Settings.h"
#include "models/DataStatic.h"
#include "models/PlayerRecordModel.h"
#include "services/analytics/ITrackingServices.h"

void AdjustHandler::InitAnalytics(Callback<void(const std::string&, const std::string&)> attributed) { WaitToPlayerRecord(std::move(attributed)); }

Routine AdjustHandler::WaitToPlayerRecord(Callback<void(const std::string&, const std::string&)> attributed) {
    while (!DataStatic::playerRecord() || DataStatic::values().FUID.empty()) co_await Seconds(1);
    Json parameters = Json::Object();
    parameters.Set("firebase_user_id", DataStatic::values().FUID);
    parameters.Set("dcid", DataStatic::playerRecord()->GetDCID());
    Service<ITrackingServices>().StartAttribution(Settings::Text("service.ADJUST_ID"), parameters, attributed);
    isAdjustInit = true;
}

std::string AdjustHandler::GetEvtName(const std::string& name) {
    const std::string& token = Settings::Text("attribution." + name);
    return token.empty() ? name : token;
}

void AdjustHandler::Event(const std::string& name, const Json& parameters) {
    if (!name.empty()) Service<ITrackingServices>().Log(TrackingService::Attribution, GetEvtName(name), parameters);
}
