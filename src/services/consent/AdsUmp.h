#pragma once
// Whether the player agrees to ads chosen for him. The consent service says whether he must be asked and shows its
// form; what came of it is kept. Start-up waits for the answer, ten seconds for the service to begin with.
#include <string>

#include "engine/time/Callback.h"
#include "models/interfaces/Service.h"

namespace VelmAds {

enum class ConsentStatus { Unknown, NotRequired, Required, Obtained };

struct FormAnswer {
    bool isUmpRequired = false, canRequestAds = true, isFirstTime = false, hasUmpUpdate = false;
    ConsentStatus status = ConsentStatus::NotRequired;
};

// Nobody behind it: consent isn't required.
struct IConsentService : Tracked {
    virtual void Request(bool /*debugUmp*/, Callback<void(ConsentStatus)> completed, Callback<void(int errorCode)>) { completed(ConsentStatus::NotRequired); }
    virtual void LoadAndShowForm(Callback<void(const FormAnswer&)> completed) { completed({}); }  // at once when none is needed
    virtual bool IsUmpRequired() { return false; }                  // the player may change his mind
    virtual void ShowUmp(Callback<void(const FormAnswer&)>) {}      // the form again
    virtual void ResetUmp() {}
    virtual std::string TCString() { return ""; }  // his answers as advertisers exchange them
};

namespace AdsUmp {
// Answers true when the flow ended as it should, false after an error or the time-out. With useLastConsentStatus an answer of an
// earlier start is enough; the service is then asked behind the player's back.
void Handle(bool debugUmp, bool useLastConsentStatus, Callback<void(bool)> onUmpCompleted);
bool IsUmpRequired();
void ShowUmp();
void ResetUmp();
std::string TCString();
bool IsEeaUser();        // by the region of his device
bool MayRequestAds();    // he was asked and said yes, or needs no asking
ConsentStatus LastConsentStatus();
}  // namespace AdsUmp

}  // namespace VelmAds
