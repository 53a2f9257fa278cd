#include "platform/sdk/standalone_voice.h"
#include "base/files.h"
#include "base/game_logging.h"
#include "base/system_time.h"
#include "base/timer.h"
#include "native/packages/file_manager.h"
#include "native/voice/audio_devices.h"
#include "platform/sdk/any_sdk_mono.h"
#include <SDL2/SDL.h>
#include <filesystem>

namespace {
constexpr int rate = 16'000;   // half a minute of speech is less than a megabyte

SDL_AudioSpec SpeechFormat() {
    SDL_AudioSpec spec{};
    spec.freq = rate;
    spec.format = AUDIO_S16LSB;
    spec.channels = 1;
    spec.samples = 1024;
    return spec;
}

SDL_AudioDeviceID Open(bool isMicrophone, const SDL_AudioSpec& spec) {
    const SDL_AudioDeviceID device = OpenAudioDevice(isMicrophone, spec);
    if (!device) GameLogging::Warn("Can't open an audio device: {0}", std::string(SDL_GetError()));
    return device;
}

std::string ToWav(const std::string& samples) {
    std::string file;
    const auto number = [&](std::uint32_t value, int bytes) {
        for (; bytes--; value >>= 8) file += char(value);
    };
    const auto size = std::uint32_t(samples.size());
    file += "RIFF";
    number(36 + size, 4);
    file += "WAVEfmt ";
    number(16, 4);
    number(1, 2);   // integer samples
    number(1, 2);   // one channel
    number(rate, 4);
    number(rate * 2, 4);
    number(2, 2);
    number(16, 2);
    file += "data";
    number(size, 4);
    return file + samples;
}

// Loads a file's samples; null if it isn't a WAV file.
struct Recording {
    explicit Recording(const std::string& path) {
        SDL_LoadWAV(path.c_str(), &spec, &samples, &size);
        spec.samples = 512;   // the device's buffer: SDL waits for two of them when it closes the device
    }

    ~Recording() { SDL_FreeWAV(samples); }
    Recording(const Recording&) = delete;
    SDL_AudioSpec spec{};
    Uint8* samples = nullptr;
    Uint32 size = 0;
};

void Answer(const char* name, const std::string& json) { AnySDKMono::Instance().Call(name, json); }
}   // namespace

// ---- The microphone

StandaloneMediaRecordSDK::~StandaloneMediaRecordSDK() { CloseAudioDevice(microphone_); }

void StandaloneMediaRecordSDK::StartRecordAudio() {
    if (!microphone_) microphone_ = Open(true, SpeechFormat());
}

void StandaloneMediaRecordSDK::Pause(bool pause) {
    if (microphone_) SDL_PauseAudioDevice(microphone_, pause);
}

void StandaloneMediaRecordSDK::StopRecordAudio() {
    std::string samples, path;
    if (microphone_) {
        SDL_PauseAudioDevice(microphone_, 1);
        samples.resize(SDL_GetQueuedAudioSize(microphone_));
        samples.resize(SDL_DequeueAudio(microphone_, samples.data(), Uint32(samples.size())));
        CloseAudioDevice(microphone_);
        path = FileManager::Instance().GetCachePath(Format("Voice/{0}.wav", SystemTime::Utc()));
    }
    std::error_code failed;   // if this fails, writing the file fails, too
    std::filesystem::create_directories(std::filesystem::path(path).parent_path(), failed);
    const bool done = !path.empty() && WriteFile(path, ToWav(samples));
    Answer("onMediaRecordResult",
           Format(R"({{"code":{0},"path":{1},"length":{2}}})", done ? SDK_Result_Success : SDK_Result_Fail,
                  LooseJson::Write(path), samples.size() * 1000 / (rate * 2)));
}

// ---- The speaker

struct StandaloneMediaPlaySDK::Watch : Object {
    explicit Watch(StandaloneMediaPlaySDK& sdk) : player(sdk) {}

    void Look() {
        if (!SDL_GetQueuedAudioSize(player.speaker_)) player.StopPlayAudio();
    }

    StandaloneMediaPlaySDK& player;
};

StandaloneMediaPlaySDK::~StandaloneMediaPlaySDK() { Close(); }

void StandaloneMediaPlaySDK::Close() {
    if (timer_) TimerManager::Instance().RemoveTimer(std::exchange(timer_, nullptr));
    CloseAudioDevice(speaker_);
}

void StandaloneMediaPlaySDK::PlayAudio(const Text& recordPath) {
    Close();
    const Recording recording(recordPath);
    if (recording.samples) speaker_ = Open(false, recording.spec);
    if (!speaker_) return Answer("onMediaPlayResult", Format(R"({{"code":{0}}})", SDK_Result_Fail));
    SDL_QueueAudio(speaker_, recording.samples, recording.size);
    const Ref<Watch> watch = make<Watch>(*this);
    watch_ = watch;
    timer_ = TimerManager::Instance().AddTimer(100, bind<&Watch::Look>(watch.get()), true);
    Answer("onMediaPlayState", Format(R"({{"state":{0}}})", SDK_Result_Running));
}

void StandaloneMediaPlaySDK::StopPlayAudio() {
    if (!speaker_) return;
    Close();
    Answer("onMediaPlayState", Format(R"({{"state":{0}}})", SDK_Result_Finish));
}

void StandaloneMediaPlaySDK::Pause(bool pause) {
    if (speaker_) SDL_PauseAudioDevice(speaker_, pause);
}

std::int64_t StandaloneMediaPlaySDK::GetAudioLength(const Text& path) {
    const Recording recording(path);
    const SDL_AudioSpec& spec = recording.spec;
    if (!recording.samples || !spec.freq || !spec.channels) return 0;
    return std::int64_t(recording.size) * 1000 /
           (std::int64_t(spec.freq) * spec.channels * SDL_AUDIO_BITSIZE(spec.format) / 8);
}
