#pragma once
// A local consent service. In regions that require consent, it asks the player with a ConfirmPanel, and saves the answer; ResetUmp()
// deletes it. PhoneSetup can delay the service's answers, change them, or let them fail.
#include "engine/time/Routine.h"
#include "services/consent/AdsUmp.h"

class LocalConsentService : public VelmAds::IConsentService {
public:
    void Request(bool debugUmp, Callback<void(VelmAds::ConsentStatus)> completed, Callback<void(int)> failed) override;
    void LoadAndShowForm(Callback<void(const VelmAds::FormAnswer&)> completed) override;
    bool IsUmpRequired() override;
    void ShowUmp(Callback<void(const VelmAds::FormAnswer&)> answered) override;
    void ResetUmp() override;

private:
    Routine Reply(Callback<void(VelmAds::ConsentStatus)> completed, Callback<void(int)> failed);
    static void AskPlayer(VelmAds::FormAnswer about, Callback<void(const VelmAds::FormAnswer&)> answered);
    VelmAds::ConsentStatus Status() const;
};
