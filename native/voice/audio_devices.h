#pragma once
#include <SDL2/SDL_audio.h>

// Opens the loudspeaker or microphone that is chosen in the desktop's settings, and starts it; 0 if there is
// none.
SDL_AudioDeviceID OpenAudioDevice(bool isMicrophone, const SDL_AudioSpec& spec);
void CloseAudioDevice(SDL_AudioDeviceID& device);   // may be 0
