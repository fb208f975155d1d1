#pragma once
// Connects the game with the services of a phone: ads, consent, analytics, notifications and the device itself. On this machine, local
// providers from services/ implement all of them.
void SetPhoneServices();
