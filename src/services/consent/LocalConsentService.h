#pragma once
// Consent on this machine: a form of our own asks players in the regions that need it, and keeps their answer until it is reset.
// PhoneSetup can make it late, broken or curious.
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
