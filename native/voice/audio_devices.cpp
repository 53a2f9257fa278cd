#include "native/voice/audio_devices.h"
#include <SDL2/SDL.h>
#include <pulse/pulseaudio.h>
#include <string>
#include <string_view>
#include <utility>

// The name of the microphone that is chosen in the desktop's settings, also if it was chosen after the start,
// which SDL_GetDefaultAudioInfo misses. Empty if there is none: PulseAudio and PipeWire then offer what the
// loudspeaker plays.
static std::string ChosenMicrophone() {
    std::string name;
    const auto read = [](pa_context*, const pa_source_info* source, int, void* name) {
        if (source && source->monitor_of_sink == PA_INVALID_INDEX)
            *static_cast<std::string*>(name) = source->description;
    };
    pa_mainloop* const loop = pa_mainloop_new();
    pa_context* const server = pa_context_new(pa_mainloop_get_api(loop), nullptr);
    pa_operation* question = nullptr;
    pa_context_connect(server, nullptr, PA_CONTEXT_NOAUTOSPAWN, nullptr);
    while (PA_CONTEXT_IS_GOOD(pa_context_get_state(server)) && pa_mainloop_iterate(loop, 1, nullptr) >= 0) {
        if (!question && pa_context_get_state(server) == PA_CONTEXT_READY)
            question = pa_context_get_source_info_by_name(server, "@DEFAULT_SOURCE@", read, &name);
        if (question && pa_operation_get_state(question) != PA_OPERATION_RUNNING) break;
    }
    if (question) pa_operation_unref(question);
    pa_context_disconnect(server);
    pa_context_unref(server);
    pa_mainloop_free(loop);
    return name;
}

// When a microphone is unplugged, the server goes on with what the loudspeaker plays, unless the microphone
// was opened by its name.
static SDL_AudioDeviceID OpenMicrophoneByName(const SDL_AudioSpec& spec) {
    const std::string chosen = ChosenMicrophone();
    const int count = SDL_GetNumAudioDevices(1);
    for (int i = 0; i < count; ++i) {
        const std::string name = SDL_GetAudioDeviceName(i, 1);
        // SDL adds a number to a microphone that was unplugged and is back: "Headset (2)".
        if (chosen.empty() || name == chosen || name.starts_with(chosen + " ("))
            return SDL_OpenAudioDevice(name.c_str(), 1, &spec, nullptr, 0);
    }
    return 0;
}

// SDL connects to a sound server that was restarted only after everybody has called SDL_QuitSubSystem.
SDL_AudioDeviceID OpenAudioDevice(bool isMicrophone, const SDL_AudioSpec& spec) {
    if (SDL_InitSubSystem(SDL_INIT_AUDIO)) return 0;
    const bool isNameNeeded = isMicrophone && SDL_GetCurrentAudioDriver() == std::string_view("pulseaudio");
    const SDL_AudioDeviceID device = isNameNeeded
                                         ? OpenMicrophoneByName(spec)
                                         : SDL_OpenAudioDevice(nullptr, isMicrophone, &spec, nullptr, 0);
    if (device)
        SDL_PauseAudioDevice(device, 0);
    else
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
    return device;
}

void CloseAudioDevice(SDL_AudioDeviceID& device) {
    if (!device) return;
    SDL_CloseAudioDevice(std::exchange(device, 0));
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}
