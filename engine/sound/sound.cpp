#include "engine/sound/sound.h"
#include "engine/files.h"
#include <SDL2/SDL.h>
#include <algorithm>
#include <atomic>
#include <mutex>

namespace {
template <class Map, class Key> typename Map::mapped_type Find(const Map& map, const Key& key) {
    const auto found = map.find(key);
    return found == map.end() ? typename Map::mapped_type{} : found->second;
}
constexpr std::size_t voicesAtOnce = 32;
constexpr float hearing = 40;   // how far away a sound is half as loud
}   // namespace

// Mixes what is played, on the audio device's own thread.
struct SoundEngine::Output {
    struct Voice {
        std::uint32_t id;
        int object;
        std::shared_ptr<const std::vector<float>> samples;
        std::size_t at;
        float loudness;
    };
    std::mutex mutex;
    std::vector<Voice> voices;
    std::map<std::string, std::shared_ptr<const std::vector<float>>>
        files;   // by event; none: it has no file
    std::atomic<float> volume = 1;
    SDL_AudioDeviceID device = 0;
    SDL_AudioSpec format{};

    Output() {
        if (SDL_InitSubSystem(SDL_INIT_AUDIO)) return;
        SDL_AudioSpec wanted{};
        wanted.freq = 48000;
        wanted.format = AUDIO_F32SYS;
        wanted.channels = 2;
        wanted.samples = 1024;
        wanted.userdata = this;
        wanted.callback = [](void* self, Uint8* out, int size) {
            static_cast<Output*>(self)->Mix(reinterpret_cast<float*>(out), std::size_t(size) / sizeof(float));
        };
        device = SDL_OpenAudioDevice(nullptr, 0, &wanted, &format, 0);
        if (device) SDL_PauseAudioDevice(device, 0);
    }
    ~Output() {
        if (device) SDL_CloseAudioDevice(device);
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }

    void Mix(float* out, std::size_t count) {
        std::fill_n(out, count, 0.f);
        const std::lock_guard lock(mutex);
        for (Voice& voice : voices) {
            const std::size_t take = std::min(count, voice.samples->size() - voice.at);
            for (std::size_t i = 0; i < take; ++i)
                out[i] += (*voice.samples)[voice.at + i] * voice.loudness * volume;
            voice.at += take;
        }
        std::erase_if(voices, [](const Voice& v) { return v.at >= v.samples->size(); });
        for (std::size_t i = 0; i < count; ++i) out[i] = std::clamp(out[i], -1.f, 1.f);
    }

    std::shared_ptr<const std::vector<float>> Load(const std::string& event) {
        const auto known = files.find(event);
        if (known != files.end()) return known->second;
        auto& slot = files[event];
        if (event.find('/') != event.npos) return slot;   // an event is a name, not a path
        SDL_AudioSpec spec{};
        Uint8* data = nullptr;
        Uint32 size = 0;
        if (!SDL_LoadWAV((AssetFolder() + "/sounds/" + event + ".wav").c_str(), &spec, &data, &size))
            return slot;
        SDL_AudioStream* stream =
            SDL_NewAudioStream(spec.format, spec.channels, spec.freq, AUDIO_F32SYS, 2, format.freq);
        SDL_AudioStreamPut(stream, data, int(size));
        SDL_AudioStreamFlush(stream);
        auto samples = std::make_shared<std::vector<float>>(std::size_t(SDL_AudioStreamAvailable(stream)) /
                                                            sizeof(float));
        SDL_AudioStreamGet(stream, samples->data(), int(samples->size() * sizeof(float)));
        SDL_FreeAudioStream(stream);
        SDL_FreeWAV(data);
        return slot = samples;
    }
};

SoundEngine::SoundEngine(bool audible) {
    if (audible) output_ = std::make_unique<Output>();
}
SoundEngine::~SoundEngine() = default;

bool SoundEngine::LoadBank(const std::string& bank) { return banks_.insert(bank).second; }
bool SoundEngine::UnloadBank(const std::string& bank) { return banks_.erase(bank) != 0; }

std::uint32_t SoundEngine::PostEvent(const std::string& event, int object, const Vector3& position) {
    if (event.empty()) return 0;
    if (recent_.size() == 100) recent_.erase(recent_.begin());
    recent_.push_back({event, object});
    const std::uint32_t id = ++last_;
    if (!output_ || !output_->device) return id;
    const auto samples = output_->Load(event);
    if (!samples) return id;
    const float distance = object ? (position - listener_).Length() : 0;
    const std::lock_guard lock(output_->mutex);
    if (output_->voices.size() < voicesAtOnce)
        output_->voices.push_back({id, object, samples, 0, hearing / (hearing + distance)});
    return id;
}
void SoundEngine::Stop(std::uint32_t playing) {
    if (!output_) return;
    const std::lock_guard lock(output_->mutex);
    std::erase_if(output_->voices, [&](const Output::Voice& v) { return v.id == playing; });
}
void SoundEngine::StopAll(int object) {
    if (!output_) return;
    const std::lock_guard lock(output_->mutex);
    std::erase_if(output_->voices, [&](const Output::Voice& v) { return v.object == object; });
}
std::string SoundEngine::State(const std::string& group) const { return Find(states_, group); }
std::string SoundEngine::Switch(const std::string& group, int object) const {
    return Find(switches_, std::pair(group, object));
}
float SoundEngine::Parameter(const std::string& name, int object) const {
    return Find(parameters_, std::pair(name, object));
}
void SoundEngine::SetVolume(float volume) {
    if (output_) output_->volume = std::clamp(volume, 0.f, 1.f);
}
void SoundEngine::Suspend(bool suspended) {
    if (output_ && output_->device) SDL_PauseAudioDevice(output_->device, suspended);
}
