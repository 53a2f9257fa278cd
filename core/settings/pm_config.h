#pragma once
#include "base/notifier.h"

// What developers switch on and off at the console.
struct PMConfig {
    TSimpleNotifier<bool> NumberEffect;           // damage numbers
    TSimpleNotifier<bool> LobbyMsg;               // logs every message of the lobby
    TSimpleNotifier<bool> MapHack;                // all actors are seen, where that is granted
    TSimpleNotifier<bool> WwiseRunInBackground;   // sound goes on there
    TSimpleNotifier<bool> OpenWwiseLog;           // logs every sound event
    TSimpleNotifier<bool> ShowGetRes;             // logs every asset that is loaded
    TSimpleNotifier<bool> OpenRecord;             // what happens is recorded; from the next start on
};
