#pragma once
// What this machine answers in the place of a phone's services. A tester writes what he wants into phone.json in the player's
// folder: {"consentStatus": 2, "consentSeconds": 12}. What is missing there is as below.
#include <string>

#include "engine/data/Fields.h"

struct PhoneSetup {
    // ---- whether the player must be asked about ads
    int consentStatus = 0;          // 1 not required, 2 required, 3 answered; 0: by his region and what he has answered
    float consentSeconds = 0.05f;   // until the service answers
    int consentError = 0;           // not 0: it fails with this code
    bool consentHasUpdate = false;  // the form has changed since his answer
    std::string consentForm;        // told without showing the form: whether it is required, he agreed, it was the first, it has changed, status: "1 0 1 0 3"
    // ---- counting and advertising services
    bool analyticsStarts = true;
    float socialSeconds = 0.2f;     // until it is ready
    float attributionSeconds = 0.5f;  // until it knows the two below
    std::string installNetwork, installCampaign;  // through whom the player came; empty: by himself
    std::string installReferrer;    // what the store says of that; "-": it fails
    // ---- reminders and messages
    bool notificationsAllowed = true;
    int openedBy = -1;              // the reminder whose tap started the game, by its id
    std::string pushToken;          // another than the one made up; "-": there is none at first, that one follows half a minute later
    // ---- the store
    bool reviewWorks = true;
    // ---- the device
    std::string model = "tidemill";
    int apiLevel = 33;
    float screenDensity = 1;
    int notchHeight = 0;            // pixels
    std::string advertisingId = "-";  // "-": there is no service that knows it
    FIELDS(consentStatus, consentSeconds, consentError, consentHasUpdate, consentForm, analyticsStarts, socialSeconds, attributionSeconds,
           installNetwork, installCampaign, installReferrer, notificationsAllowed, openedBy, pushToken, reviewWorks, model, apiLevel, screenDensity,
           notchHeight, advertisingId)

    static PhoneSetup& Get();  // read once
};
