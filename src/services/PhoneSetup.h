#pragma once
// Settings of the local replacements for a phone's services. To change them, testers write phone.json in the player's folder, for example
// {"consentStatus": 2, "consentSeconds": 12}. Values that are missing there have the defaults below.
#include <string>

#include "engine/data/Fields.h"

struct PhoneSetup {
    // ---- consent to ads
    int consentStatus = 1;          // 1 not required, 2 required, 3 answered; 0: depends on the region and the player's answer
    float consentSeconds = 0.05f;   // until the service answers
    int consentError = 0;           // if not 0, the service fails with this code
    bool consentHasUpdate = false;  // whether the form has changed since the player's answer
    // Result of the consent form, which then isn't shown. If this is empty, the form appears as usual. For example, "1 0 1 0 3" means:
    // consent required, not agreed, first time, form not changed, status 3 (answered).
    std::string consentForm;
    // ---- analytics and advertising services
    bool analyticsStarts = true;
    bool writesEvents = false;                    // writes analytics.jsonl: see EventFile
    float socialSeconds = 0.2f;                   // until the social network is ready
    float attributionSeconds = 0.5f;              // until the attribution service returns installNetwork and installCampaign
    std::string installNetwork, installCampaign;  // ad network and campaign that led to the installation; may be empty
    std::string installReferrer;                  // the store's answer about the installation; empty or "-": the request fails
    // ---- reminders and push messages
    bool notificationsAllowed = true;
    int openedBy = -1;      // id of the reminder whose tap started the game; -1 for none
    // Token that the push service returns. If this is empty, the service generates one. "-": the service first returns an empty token, and
    // after 30 seconds the generated one.
    std::string pushToken;
    // ---- the store
    bool reviewWorks = true;
    // ---- the device
    std::string model = "tidemill";
    int apiLevel = 33;
    float screenDensity = 1;
    int notchHeight = 0;            // pixels
    std::string advertisingId = "-";  // "-": there is no advertising service
    FIELDS(consentStatus, consentSeconds, consentError, consentHasUpdate, consentForm, analyticsStarts, writesEvents, socialSeconds, attributionSeconds,
           installNetwork, installCampaign, installReferrer, notificationsAllowed, openedBy, pushToken, reviewWorks, model, apiLevel, screenDensity,
           notchHeight, advertisingId)

    static PhoneSetup& Get();  // reads phone.json at the first call
};
