#pragma once
#include "base/notifier.h"

// Options that developers set at the console.
struct PMConfig {
    TSimpleNotifier<bool> NumberEffect;           // shows a number for every healing
    TSimpleNotifier<bool> LobbyMsg;               // logs every message of the lobby
    TSimpleNotifier<bool> MapHack;                // shows all actors, if allowed
    TSimpleNotifier<bool> WwiseRunInBackground;   // sound continues in the background
    TSimpleNotifier<bool> OpenWwiseLog;           // logs every sound event
    TSimpleNotifier<bool> ShowGetRes;             // logs every asset that is loaded
    TSimpleNotifier<bool> OpenRecord;             // records what happens, from the next start on
};
