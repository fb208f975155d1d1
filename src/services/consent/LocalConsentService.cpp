#include "services/consent/LocalConsentService.h"

#include "engine/storage/KeyValueStore.h"
#include "engine/storage/Storage.h"
#include "framework/ui/IUIManager.h"
#include "models/Texts.h"
#include "services/PhoneSetup.h"
#include "ui/pieces/ConfirmPanel.h"

using VelmAds::ConsentStatus, VelmAds::FormAnswer;

static constexpr const char* KeyAnswer = "consent_form_answer";  // 1: agreed, 2: refused

ConsentStatus LocalConsentService::Status() const {
    if (int given = PhoneSetup::Get().consentStatus) return ConsentStatus(given);
    if (!VelmAds::AdsUmp::IsEeaUser()) return ConsentStatus::NotRequired;
    return Storage::Player().GetInt(KeyAnswer) ? ConsentStatus::Obtained : ConsentStatus::Required;
}

void LocalConsentService::Request(bool, Callback<void(ConsentStatus)> completed, Callback<void(int)> failed) { Reply(std::move(completed), std::move(failed)); }

Routine LocalConsentService::Reply(Callback<void(ConsentStatus)> completed, Callback<void(int)> failed) {
    co_await RealSeconds(PhoneSetup::Get().consentSeconds);
    if (int code = PhoneSetup::Get().consentError) failed(code);
    else completed(Status());
}

bool LocalConsentService::IsUmpRequired() { return Status() != ConsentStatus::NotRequired; }

void LocalConsentService::LoadAndShowForm(Callback<void(const FormAnswer&)> completed) {
    if (const std::string& form = PhoneSetup::Get().consentForm; !form.empty()) {
        std::istringstream told(form);
        FormAnswer given;
        int status = 0;
        told >> given.isUmpRequired >> given.canRequestAds >> given.isFirstTime >> given.hasUmpUpdate >> status;
        given.status = ConsentStatus(status);
        return completed(given);
    }
    int before = Storage::Player().GetInt(KeyAnswer);
    bool hasUpdate = before && PhoneSetup::Get().consentHasUpdate;
    FormAnswer answer{IsUmpRequired(), before != 2, before == 0, hasUpdate, Status()};
    if (!IsUmpRequired() || (Status() == ConsentStatus::Obtained && !hasUpdate)) return completed(answer);
    AskPlayer(answer, std::move(completed));
}

void LocalConsentService::ShowUmp(Callback<void(const FormAnswer&)> answered) { AskPlayer({true, true, false, false, Status()}, std::move(answered)); }

void LocalConsentService::AskPlayer(FormAnswer about, Callback<void(const FormAnswer&)> answered) {
    auto keep = [about, answered](bool isYes) mutable {
        Storage::Player().SetInt(KeyAnswer, isYes ? 1 : 2);
        about.canRequestAds = isYes;
        about.status = ConsentStatus::Obtained;
        answered(about);
    };
    ConfirmPanel::Ask({.title = Localized("Consent_Title"),
                       .text = Localized("Consent_Text"),
                       .confirm = Localized("Consent_Yes"),
                       .cancel = Localized("Consent_No"),
                       .answer = {NoOwner, keep},
                       .layer = int(CFramework::eUILayer::LoadingPanel) + 2,  // above the loading panel; the dark background is between them
                       .mustBeAnswered = true});
}

void LocalConsentService::ResetUmp() { Storage::Player().Remove(KeyAnswer); }
