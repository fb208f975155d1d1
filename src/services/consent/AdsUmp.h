#pragma once
// Whether the player agrees to personalised ads. The consent service decides whether to ask, and shows its form; the result is saved. The
// start of the game waits for the player's answer, but at most ten seconds for the service's first answer.
#include <string>

#include "engine/time/Callback.h"
#include "models/interfaces/Service.h"

namespace VelmAds {

enum class ConsentStatus { Unknown, NotRequired, Required, Obtained };

struct FormAnswer {
    bool isUmpRequired = false, canRequestAds = true, isFirstTime = false, hasUmpUpdate = false;
    ConsentStatus status = ConsentStatus::NotRequired;
};

// In this default implementation consent isn't required.
struct IConsentService : Tracked {
    virtual void Request(bool /*debugUmp*/, Callback<void(ConsentStatus)> completed, Callback<void(int errorCode)>) { completed(ConsentStatus::NotRequired); }
    virtual void LoadAndShowForm(Callback<void(const FormAnswer&)> completed) { completed({}); }  // calls back immediately if no form is needed
    virtual bool IsUmpRequired() { return false; }                                                // whether the player may change their answer
    virtual void ShowUmp(Callback<void(const FormAnswer&)>) {}                                    // shows the form again
    virtual void ResetUmp() {}
    virtual std::string TCString() { return ""; }  // the player's answers, encoded for advertisers
};

namespace AdsUmp {
// Runs the consent flow. `onUmpCompleted` gets true when the flow has ended normally, even if the player refused, and false after an error
// or a time-out. If `useLastConsentStatus` is true and the saved status is NotRequired or Obtained, `onUmpCompleted` gets true immediately,
// and the current status is requested in the background.
void Handle(bool debugUmp, bool useLastConsentStatus, Callback<void(bool)> onUmpCompleted);
bool IsUmpRequired();
void ShowUmp();
void ResetUmp();
std::string TCString();
bool IsEeaUser();      // by the device's region; false in debug mode
// Whether the player agreed or needn't be asked. If the consent status is unknown, returns true until Handle() requests it in this session.
bool MayRequestAds();
ConsentStatus LastConsentStatus();
}  // namespace AdsUmp

}  // namespace VelmAds
