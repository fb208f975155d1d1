#pragma once
// Joins the game to what a phone offers beside it: ads, consent, counting, reminders, the device itself. On this machine
// the providers of services/ stand behind all of them.
void SetPhoneServices();
