#include "engine/sound/sound.h"
#include "base/log.h"
#include "engine/files.h"
#include <SDL2/SDL.h>
#include <filesystem>
#include <mutex>
#include <sstream>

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
    using Samples = std::shared_ptr<const std::vector<float>>;
    struct Voice {
        std::string event;
        Samples samples;
        float distance = 1, loudness = 1;   // both as factors
        bool loop = false;
        std::size_t at = 0;
    };
    std::mutex mutex;
    std::vector<Voice> voices;
    std::map<std::string, Samples> files;   // by path, also those that can't be played
    SDL_AudioDeviceID device = 0;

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
        device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
        if (device) SDL_PauseAudioDevice(device, 0);
    }
    ~Output() {
        if (device) SDL_CloseAudioDevice(device);
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }

    void Mix(float* out, std::size_t count) {
        std::fill_n(out, count, 0.f);
        const std::lock_guard lock(mutex);
        for (Voice& voice : voices)
            for (std::size_t i = 0; i < count && voice.at < voice.samples->size(); ++i) {
                out[i] += (*voice.samples)[voice.at++] * voice.distance * voice.loudness;
                if (voice.loop && voice.at == voice.samples->size()) voice.at = 0;
            }
        std::erase_if(voices, [](const Voice& v) { return v.at >= v.samples->size(); });
        for (std::size_t i = 0; i < count; ++i) out[i] = std::clamp(out[i], -1.f, 1.f);
    }

    Samples Load(const std::string& path) {
        if (const auto known = files.find(path); known != files.end()) return known->second;
        auto samples = std::make_shared<std::vector<float>>();
        SDL_AudioSpec spec{};
        Uint8* data = nullptr;
        Uint32 size = 0;
        if (SDL_LoadWAV(path.c_str(), &spec, &data, &size)) {
            SDL_AudioStream* stream =
                SDL_NewAudioStream(spec.format, spec.channels, spec.freq, AUDIO_F32SYS, 2, 48000);
            SDL_AudioStreamPut(stream, data, int(size));
            SDL_AudioStreamFlush(stream);
            samples->resize(std::size_t(SDL_AudioStreamAvailable(stream)) / sizeof(float));
            SDL_AudioStreamGet(stream, samples->data(), int(samples->size() * sizeof(float)));
            SDL_FreeAudioStream(stream);
            SDL_FreeWAV(data);
        } else {
            EngineError("{0} can't be played: {1}", path, SDL_GetError());
        }
        return files[path] = samples;
    }

    void Stop(const std::string& event) {
        const std::lock_guard lock(mutex);
        std::erase_if(voices, [&](const Voice& v) { return v.event == event; });
    }
};

SoundEngine::SoundEngine(bool audible) {
    if (audible) output_ = std::make_unique<Output>();
}
SoundEngine::~SoundEngine() = default;

bool SoundEngine::SetBasePath(const std::string& path) {
    if (!AddBasePath(path)) return false;
    paths_ = {path};
    return true;
}
bool SoundEngine::AddBasePath(const std::string& path) {
    std::error_code error;
    if (!std::filesystem::is_directory(path, error)) return false;
    paths_.push_back(path);
    return true;
}

void SoundEngine::LoadBank(const std::string& bank) {
    if (++banks_[bank] > 1) return;
    for (auto path = paths_.rbegin(); path != paths_.rend(); ++path)
        if (const auto file = ReadFile(*path + "/" + bank + ".bank")) return ReadBank(bank, *path, *file);
}
void SoundEngine::ReadBank(const std::string& bank, const std::string& path, const std::string& file) {
    std::string_view rest = file;
    for (int number = 1; !rest.empty(); ++number) {
        const std::string line(TakeLine(rest));
        std::istringstream words(line);
        std::string name, word;
        if (!(words >> name) || name[0] == '#') continue;
        Event event{.bank = bank};
        bool good = bool(words >> event.file);
        if (event.file == "stop") {
            event.file.clear();
            good = bool(words >> event.stops);
        }
        while (good && words >> word) {
            if (word == "loop")
                event.loop = true;
            else if (word.starts_with("volume="))
                event.volume = word.substr(7);
            else if (word.starts_with("off="))
                event.off = word.substr(4);
            else
                good = false;
        }
        if (!good)
            EngineError("{0}/{1}.bank:{2}: not an event: {3}", path, bank, number, line);
        else if (!event.file.empty())
            event.file = path + "/" + event.file;
        if (good) events_[name] = std::move(event);
    }
}
void SoundEngine::UnloadBank(const std::string& bank) {
    const auto loaded = banks_.find(bank);
    if (loaded == banks_.end() || --loaded->second > 0) return;
    banks_.erase(loaded);
    std::erase_if(events_, [&](const auto& event) {
        if (event.second.bank != bank) return false;
        if (output_) output_->Stop(event.first);
        return true;
    });
}

void SoundEngine::PostEvent(const std::string& name, int object, const Vector3& position) {
    if (recent_.size() == 100) recent_.erase(recent_.begin());
    recent_.push_back({name, object});
    const auto found = events_.find(name);
    if (found == events_.end() || !output_ || !output_->device) return;
    const Event& event = found->second;
    if (!event.stops.empty()) return output_->Stop(event.stops);
    const auto samples = output_->Load(event.file);
    const float distance = object ? (position - listener_).Length() : 0;
    const std::lock_guard lock(output_->mutex);
    if (output_->voices.size() < voicesAtOnce)
        output_->voices.push_back(
            {name, samples, hearing / (hearing + distance), Loudness(event), event.loop});
}

float SoundEngine::Loudness(const Event& event) const {
    if (!event.off.empty() && State(event.off) == "Off") return 0;
    return event.volume.empty() ? 1 : std::clamp(Parameter(event.volume, 1), 0.f, 1.f);
}
void SoundEngine::SetState(const std::string& group, const std::string& state) {
    states_[group] = state;
    Retune();
}
void SoundEngine::SetParameter(const std::string& name, float value) {
    parameters_[name] = value;
    Retune();
}
void SoundEngine::Retune() {
    if (!output_) return;
    const std::lock_guard lock(output_->mutex);
    for (Output::Voice& voice : output_->voices) voice.loudness = Loudness(events_.at(voice.event));
}
void SoundEngine::SetSwitch(const std::string& group, const std::string& value, int object) {
    switches_[{group, object}] = value;
}
std::string SoundEngine::State(const std::string& group) const { return Find(states_, group); }
std::string SoundEngine::Switch(const std::string& group, int object) const {
    return Find(switches_, std::pair(group, object));
}
float SoundEngine::Parameter(const std::string& name, float otherwise) const {
    const auto found = parameters_.find(name);
    return found == parameters_.end() ? otherwise : found->second;
}
void SoundEngine::Suspend(bool suspended) {
    if (output_ && output_->device) SDL_PauseAudioDevice(output_->device, suspended);
}
