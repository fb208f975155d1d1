#include "services/analytics/FirebaseHandler.h"

#include "core/DebugMode.h"
#include "data/tables/Const.h"
#include "framework/MainLoop.h"
#include "framework/Mgr.h"
#include "models/DataStatic.h"
#include "models/PlayerRecordModel.h"
#include "models/interfaces/IAnalytics.h"
#include "services/analytics/FirebaseInstance.h"
#include "services/analytics/ITrackingServices.h"

std::string TextOf(const Json& parameter) {
    switch (parameter.Type()) {
        case Json::Kind::Text: return parameter.AsText();
        case Json::Kind::Bool: return parameter.AsBool() ? "True" : "False";
        case Json::Kind::Null: return "";
        default: return parameter.ToText();
    }
}

void FirebaseHandler::InitAnalytics() { FirebaseInstance::InitIfOK({this, &FirebaseHandler::OnChecked}); }

void FirebaseHandler::OnChecked(bool isAvailable) {
    available = isAvailable;
    WaitToPlayerRecord();
}

Routine FirebaseHandler::WaitToPlayerRecord() {
    co_await Until([] { return DataStatic::playerRecord() != nullptr; });
    PlayerRecordModel& record = *DataStatic::playerRecord();
    if (!record.GetFirstOpenTime()) {
        record.SetFirstOpenTime(true);
        Service<IAnalytics>().EventOfDay(Const::FIRST_OPENTIME);
    }
    Json user = Json::Object();
    user.Set("id", record.GetDCID());
    Service<ITrackingServices>().Log(TrackingService::Analytics, "user", user);
    hasAskedForId_ = true;
    Ref<FirebaseHandler> self = this;
    Service<ITrackingServices>().FindPlayerId([self](std::string id) {
        MainLoop::Post([self, id] {
            if (self) self->OnPlayerId(id);
        });
    });
}

bool FirebaseHandler::IsIdPending() const { return hasAskedForId_ && DataStatic::values().FUID.empty(); }

void FirebaseHandler::OnPlayerId(const std::string& id) {
    DataStatic::values().FUID = id;
    DataStatic::playerRecord()->SetFUID(id);
    Mgr::inst().AfterFirebaseId();
    DebugLog("Firebase UseId : {}", id);
}

void FirebaseHandler::Event(const std::string& name, const Json& parameters) {
    if (!available) return;
    Json texts = Json::Object();
    for (const Json::Member& parameter : parameters.Members()) texts.Set(parameter.Key, TextOf(parameter.Value));
    Service<ITrackingServices>().Log(TrackingService::Analytics, name, texts);
}

void FirebaseHandler::AchievedLevel(int l) { Event(fmt::format("zzLevel{:03}", l), Json::Object()); }
void FirebaseHandler::TutorialBegin() { Event("tutorial_begin", Json::Object()); }
