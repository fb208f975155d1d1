#pragma once
// Connects the game with the services of a phone: ads, consent, analytics, notifications and the device itself. Local providers from
// services/ implement all of them.
void SetPhoneServices();
