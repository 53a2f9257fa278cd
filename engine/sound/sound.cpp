/*
 * Turns posted events into voices, and mixes these into one stereo stream of floats at 48000 per
 * second. LoadBank() reads text lines into events_; PostEvent() looks the lines up, loads a file
 * for each, and hands the voices to the Mixer, whose Mix() runs on SDL's audio thread or in
 * Render(). Both sides share the voices and the file cache under the mixer's mutex, which isn't
 * recursive: Stop(), Muffle(), Load() and Mix() lock it themselves, while Play() expects it
 * locked. A changed state or parameter reaches playing voices through Retune().
 */
#include "engine/sound/sound.h"
#include "base/files.h"
#include "base/log.h"
#include "base/numbers.h"
#include "engine/sound/opus_sound.h"
#include <SDL2/SDL.h>
#include <cmath>
#include <filesystem>
#include <mutex>
#include <random>
#include <sstream>

namespace {
// Gives an empty value for a missing key, so a state that was never set reads as "".
template <class Map, class Key> typename Map::mapped_type Find(const Map& map, const Key& key) {
    const auto found = map.find(key);
    return found == map.end() ? typename Map::mapped_type{} : found->second;
}

// Voices that are ending still count, and MakeSpace() only marks one as ending, so there can be
// more than this many until Mix() removes it.
constexpr std::size_t maxVoices = 48;
// At this distance the attenuation is 1 / (1 + 1) = 0.5, at twice the distance 1 / (1 + 4) = 0.2.
// It also scales how far a sound moves to one side.
constexpr float halfLoudDistance = 20;
constexpr float rate = 48000;   // samples per second
// In samples. Longer sounds are decoded each time they play.
constexpr std::size_t maxCachedLength = 10 * 48000;

// Removes everything above a frequency.
struct LowPassFilter {
    static constexpr float all = 20000;
    float hertz = all, targetHertz = all;
    std::array<float, 4> last{};   // two filter steps for each side

    // Each call brings the frequency an eighth of the way to its target, so the speed depends on
    // the size of the blocks. With 1024 samples per side, opening from 700 to 20000 hertz takes
    // about 40 calls, or 0.85 seconds.
    void Run(float* out, std::size_t count) {
        hertz += (targetHertz - hertz) / 8;
        // The glide only comes near its target, so the filter already counts as off 100 hertz
        // below `all`.
        if (hertz > all - 100) return;
        // How much of the difference to its input a step covers per sample: at 900 hertz, 1 -
        // exp(-0.1178) = 0.111.
        const float share = 1 - std::exp(-6.2832f * hertz / rate);
        for (std::size_t i = 0; i < count; ++i) {
            float &first = last[i % 2], &second = last[i % 2 + 2];
            first += share * (out[i] - first);
            second += share * (first - second);
            out[i] = second;
        }
    }
};
}   // namespace

// Mixes the sounds that are playing, on the audio device's own thread.
struct SoundEngine::Mixer {
    using Samples = std::shared_ptr<const std::vector<float>>;

    // Load() returns it with at least one of the two set, and Prepare() relies on that: WAV files
    // and unplayable ones have samples, if only an empty vector, and Opus files have packets.
    struct Sound {   // a file: its samples, once it has been played to the end, and its packets
        Samples samples;
        std::shared_ptr<const OpusSound> packets;
    };

    // One playing of one file. Its shared pointers keep the samples alive when the cache drops
    // them. `isEnding` lets it fade out first; `over` makes the mixer remove it.
    struct Voice {
        std::string event, file;
        Line line;
        Samples samples;
        std::unique_ptr<OpusReader> reader;   // if set, it is decoded while playing, `piece` by piece
        std::vector<float> piece;
        std::shared_ptr<std::vector<float>> decodedSoFar;   // all of it so far, to be kept
        std::array<float, 2> channelVolumes{1, 1};          // left, right
        float loudness = 1, targetLoudness = 1, fadeFactor = 0;
        bool isAudible = true;   // in the current state
        bool isEnding = false, over = false;
        std::size_t nextSample = 0;

        // Needs the mutex if the voice is already in `voices`. It only sets targets, which Mix()
        // approaches step by step.
        void Tune(const SoundEngine& sound) {
            targetLoudness = sound.Loudness(line);
            isAudible = line.group.empty() || std::ranges::count(line.states, sound.State(line.group));
        }

        // Uses the loudness it is heading for, so a voice that is just fading in isn't taken for a
        // soft one.
        float Worth() const { return targetLoudness * (channelVolumes[0] + channelVolumes[1]); }
        bool Is(const std::string& name) const { return event == name || line.as == name; }
        const std::vector<float>& CurrentSamples() const { return reader ? piece : *samples; }

        // Whether there are more samples.
        bool HasMoreSamples() {
            // Runs before each pair of samples, so buffers must hold whole pairs.
            if (nextSample < CurrentSamples().size()) return true;
            nextSample = 0;
            // Back at index 0, a loop can go on, but an empty file must end, as there is nothing
            // to read.
            if (!reader) return line.loop && !samples->empty();
            if (reader->Next(piece)) {
                if (decodedSoFar) decodedSoFar->insert(decodedSoFar->end(), piece.begin(), piece.end());
                return true;
            }
            // Only a sound decoded to its end gets here, so no partial one is cached. decodedSoFar
            // is null afterwards, and later rounds of a loop aren't collected again.
            if (decodedSoFar) samples = std::exchange(decodedSoFar, nullptr);
            return line.loop && reader->Next(piece);
        }

        void Mix(float* out, std::size_t count) {
            // The wait is counted in whole blocks: 2048 values are 1024 pairs, or 0.021 seconds. A
            // voice that is ended while it waits hasn't been heard and needs no fade.
            if (line.wait > 0) {
                line.wait -= float(count / 2) / rate;
                over = isEnding;
                return;
            }
            // A full change takes at least 0.02 * 48000 = 960 samples, which avoids clicks. With
            // fade=0 the division below gives infinity, so this step applies; fade=2 gives 1 /
            // 96000.
            constexpr float loudnessStep = 1 / (0.02f * rate);
            const float target = isAudible && !isEnding,
                        fadeStep = std::min(1 / (line.fade * rate), loudnessStep);
            // A voice that isn't audible still moves on through its file, so layers with `when`
            // stay in time with the others.
            for (std::size_t i = 0; i < count; i += 2) {
                if (over = over || !HasMoreSamples(); over) return;
                loudness += std::clamp(targetLoudness - loudness, -loudnessStep, loudnessStep);
                fadeFactor += std::clamp(target - fadeFactor, -fadeStep, fadeStep);
                for (std::size_t side = 0; side < 2; ++side)
                    out[i + side] +=
                        CurrentSamples()[nextSample++] * channelVolumes[side] * loudness * fadeFactor;
            }
            over = isEnding && fadeFactor <= 0;
        }
    };

    // Guards voices, files, cachedSamples and lowPassFilter. Choose() uses `random` and `last`
    // without it, on the thread that posts events.
    std::mutex mutex;
    std::vector<Voice> voices;
    std::map<std::string, Sound> files;   // by path, including files that can't be played
    std::size_t cachedSamples = 0;        // see Keep()
    float limiterGain = 1;                // prevents clipping
    LowPassFilter lowPassFilter;
    std::minstd_rand random;
    std::string last;   // the last file that was chosen
    SDL_AudioDeviceID device = 0;
    // True for rendered output or an open device; otherwise PostEvent() makes no voices.
    bool isWorking = false;

    const bool usesLoudspeaker;
    Uint64 openTriedAt = 0;   // milliseconds
    bool isFirstTry = true;

    explicit Mixer(bool usesLoudspeaker) : usesLoudspeaker(usesLoudspeaker) { Open(); }
    // The device's callback uses the members, so it has to end before they are destroyed.
    ~Mixer() { Close(); }

    // The sound server may be restarted, and the only device may be headphones that are connected later.
    void ReopenIfStopped() {
        constexpr Uint64 pause = 15'000;   // opening may take a moment
        // A paused device isn't a stopped one, so Suspend() doesn't cause a reopening. Failed
        // tries set openTriedAt too, which keeps them 15 seconds apart.
        if (!usesLoudspeaker || (device && SDL_GetAudioDeviceStatus(device) != SDL_AUDIO_STOPPED) ||
            SDL_GetTicks64() < openTriedAt + pause)
            return;
        Close();
        Open();
    }

    void Open() {
        openTriedAt = SDL_GetTicks64();
        isWorking = !usesLoudspeaker;
        // SDL counts these calls, so each success needs one SDL_QuitSubSystem(): below if no
        // device opens, else in Close().
        if (!usesLoudspeaker || SDL_InitSubSystem(SDL_INIT_AUDIO)) return;
        // The last argument of SDL_OpenAudioDevice() allows no changes to this format, so SDL
        // converts for the device and Mix() can rely on stereo floats at this rate.
        SDL_AudioSpec spec{};
        spec.freq = int(rate);
        spec.format = AUDIO_F32SYS;
        spec.channels = 2;
        spec.samples = 1024;
        spec.userdata = this;
        spec.callback = [](void* self, Uint8* out, int size) {
            static_cast<Mixer*>(self)->Mix(reinterpret_cast<float*>(out), std::size_t(size) / sizeof(float));
        };
        // Without a sound card, each try makes ALSA write errors to the terminal. The first one may still
        // find what only the player's own settings name.
        if (std::exchange(isFirstTry, false) || SDL_GetNumAudioDevices(0) != 0)
            device = SDL_OpenAudioDevice(nullptr, 0, &spec, nullptr, 0);
        // The id is 0 if opening failed. A new device is paused at first and has to be resumed.
        isWorking = device;
        if (device)
            SDL_PauseAudioDevice(device, 0);
        else
            SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }

    void Close() {
        if (!device) return;
        SDL_CloseAudioDevice(std::exchange(device, 0));
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }

    void Mix(float* out, std::size_t count) {
        std::fill_n(out, count, 0.f);
        const std::lock_guard lock(mutex);
        for (Voice& voice : voices) voice.Mix(out, count);
        // This has to come before the voices are erased. The file may be gone after UnloadBank(),
        // or have samples from another voice already, which mustn't be counted twice.
        for (const Voice& voice : voices)
            if (const auto file = files.find(voice.file);
                voice.over && voice.samples && file != files.end() && !file->second.samples)
                Keep(file->second, voice.samples);
        std::erase_if(voices, &Voice::over);
        lowPassFilter.Run(out, count);
        for (std::size_t i = 0; i < count; ++i) {
            // The gain drops at once but recovers by 2 / 48000 per value, which is 4 per second
            // with both sides. A sum of 1.5 sets it to 0.98 / 1.5 = 0.653.
            limiterGain = std::min(limiterGain + 2 / rate, 1.f);
            if (std::abs(out[i] * limiterGain) > 0.98f) limiterGain = 0.98f / std::abs(out[i]);
            out[i] *= limiterGain;
        }
    }

    // When there are too many samples, all are dropped, and decoded again when needed.
    void Keep(Sound& sound, const Samples& samples) {
        constexpr std::size_t maxSamples = 8'000'000;   // 32 MB
        if ((cachedSamples += samples->size()) > maxSamples) {
            // WAV samples stay, since there are no packets to decode them from again. Voices that
            // are playing hold their own pointers.
            for (auto& [path, other] : files)
                if (other.packets) other.samples = nullptr;
            cachedSamples = samples->size();
        }
        sound.samples = samples;
    }

    // A file that can't be played counts as empty from then on.
    Sound Load(const std::string& path) {
        {
            // The lock is released while the file is read, so that the audio thread needn't wait
            // for the disk.
            const std::lock_guard lock(mutex);
            if (const auto found = files.find(path); found != files.end()) return found->second;
        }
        Sound sound;
        if (path.ends_with(".opus")) {
            const auto file = ReadFile(path);
            sound.packets = file ? ReadOpus(*file) : nullptr;
            if (!sound.packets) EngineError("Can't play {0}", path);
        }
        if (!sound.packets)
            sound.samples = path.ends_with(".opus") ? std::make_shared<std::vector<float>>() : LoadWav(path);
        const std::lock_guard lock(mutex);
        return files[path] = sound;
    }

    static Samples LoadWav(const std::string& path) {
        auto samples = std::make_shared<std::vector<float>>();
        SDL_AudioSpec spec{};
        Uint8* data = nullptr;
        Uint32 size = 0;
        if (SDL_LoadWAV(path.c_str(), &spec, &data, &size)) {
            SDL_AudioStream* stream =
                SDL_NewAudioStream(spec.format, spec.channels, spec.freq, AUDIO_F32SYS, 2, int(rate));
            SDL_AudioStreamPut(stream, data, int(size));
            // Without this, the stream could hold back its last samples, and the size below would
            // be too small.
            SDL_AudioStreamFlush(stream);
            samples->resize(std::size_t(SDL_AudioStreamAvailable(stream)) / sizeof(float));
            SDL_AudioStreamGet(stream, samples->data(), int(samples->size() * sizeof(float)));
            SDL_FreeAudioStream(stream);
            SDL_FreeWAV(data);
        } else {
            EngineError("Can't play {0}: {1}", path, SDL_GetError());
        }
        return samples;
    }

    // A random one, but never the same one twice in a row.
    const std::string& Choose(const std::vector<std::string>& names) {
        // `names` must not be empty. If the last file comes up again, its neighbour is taken; for
        // a single name that is (0 + 1) % 1 = 0, the same file.
        std::size_t chosen = random() % names.size();
        if (names[chosen] == last) chosen = (chosen + 1) % names.size();
        return last = names[chosen];
    }

    // Reads the voice's file.
    void Prepare(Voice& voice) {
        // Runs without the mutex, which Load() locks, and before the voice is in `voices`. Tune()
        // must have set targetLoudness and isAudible.
        const Sound sound = Load(voice.file);
        voice.samples = sound.samples;
        if (!sound.samples) {
            voice.reader = std::make_unique<OpusReader>(sound.packets);
            if (sound.packets->end - sound.packets->first < maxCachedLength)
                voice.decodedSoFar = std::make_shared<std::vector<float>>();
        }
        voice.loudness = voice.targetLoudness;
        // Without a fade, an audible voice starts at full strength, which keeps the attack of
        // short sounds. One that isn't audible starts at 0 and fades in when its state comes.
        voice.fadeFactor = voice.isAudible && voice.line.fade <= 0;
    }

    // A voice with the same `as` and file carries on in place of the new one. Those with the same
    // `as` from other events are ended, while layers of the same event stay.
    void Play(Voice voice) {   // only while the mutex is locked
        bool isPlaying = false;
        for (Voice& other : voices) {
            const bool same = other.file == voice.file;
            if (other.line.as.empty() || other.line.as != voice.line.as) {
                isPlaying |= same && other.nextSample == 0 &&
                             other.piece.empty();   // requested twice at the same time
                continue;
            }
            // This also revives a voice that was fading out, if its file or event is wanted again.
            other.isEnding = !same && other.event != voice.event;
            if (!same) continue;
            isPlaying = true;   // it continues, whichever event requests it now
            // A wait in the new line must not silence a sound that has begun: with 0 left, min(60,
            // 0) is 0.
            voice.line.wait = std::min(voice.line.wait, other.line.wait);
            // As the voice now belongs to the new event, further layers of that event don't end
            // it.
            other.event = voice.event;
            other.line = voice.line;
            other.targetLoudness = voice.targetLoudness;
            other.isAudible = voice.isAudible;
        }
        if (isPlaying) return;
        const auto alike = [&](const Voice& other) { return other.event == voice.event && !other.isEnding; };
        // The limit counts voices by the posted name, with all layers of that event together.
        if (std::ranges::count_if(voices, alike) >= voice.line.maxVoices && !MakeSpace(voice, alike)) return;
        const auto any = [](const Voice& other) { return !other.isEnding && !other.line.loop; };
        if (voices.size() >= maxVoices && !MakeSpace(voice, any)) return;
        voices.push_back(std::move(voice));
    }

    // Ends the softest of these voices, if it is softer than the new one.
    template <class Which> bool MakeSpace(const Voice& voice, const Which& which) {
        Voice* softest = nullptr;
        for (Voice& other : voices)
            if (which(other) && (!softest || other.Worth() < softest->Worth())) softest = &other;
        // Equals don't make room: with most=4, a fifth voice as loud as the other four isn't
        // played.
        if (!softest || softest->Worth() >= voice.Worth()) return false;
        return softest->isEnding = true;
    }

    void Stop(const std::string& name) {
        const std::lock_guard lock(mutex);
        for (Voice& voice : voices) voice.isEnding |= voice.Is(name);
    }

    void Muffle(float hertz) {
        const std::lock_guard lock(mutex);
        lowPassFilter.targetHertz = hertz;
    }
};

SoundEngine::SoundEngine(Output output) {
    if (output != Output::None) mixer_ = std::make_unique<Mixer>(output == Output::Loudspeaker);
}

// Defined here because a unique_ptr can only delete a Mixer where its type is complete.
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
    // The count goes up even if no path has the bank, so each load needs its unload.
    if (++banks_[bank] > 1) return;
    // The last path with this bank wins; banks of the same name aren't merged.
    for (auto path = paths_.rbegin(); path != paths_.rend(); ++path)
        if (const auto file = ReadFile(*path + "/" + bank + ".bank")) return ReadBank(bank, *path, *file);
}

// Searches the paths from last to first: an update may have a bank without its sounds, or a sound without its
// bank.
static std::string FindFile(const std::vector<std::string>& paths, const std::string& name) {
    std::error_code error;
    for (auto path = paths.rbegin(); path != paths.rend(); ++path)
        if (std::filesystem::exists(*path + "/" + name, error)) return *path + "/" + name;
    return name;
}

// Sets an option of a line; false if there is no such option.
bool SoundEngine::Read(const std::string& option, Line& line) {
    const std::size_t sign = option.find('=');
    const std::string name = option.substr(0, sign),
                      value = sign < option.size() ? option.substr(sign + 1) : "";
    // Text that isn't a number counts as 0. For `level`, -6 becomes 10^(-6 / 20) = 0.501.
    const auto number = [&] { return ParseNumber<float>(value).value_or(0); };
    // A plain "loop" succeeds, while "loop=1" is refused. The other options need a value.
    if (name == "loop") return line.loop = value.empty();
    if (value.empty()) return false;
    if (name == "volume")
        line.volume = value;
    else if (name == "off")
        line.off = value;
    else if (name == "as")
        line.as = value;
    else if (name == "level")
        line.level = std::pow(10.f, number() / 20);
    else if (name == "fade")
        line.fade = number();
    else if (name == "wait")
        line.wait = number();
    else if (name == "most")
        line.maxVoices = int(number());
    else if (const auto group = Split(value, ":,"); name == "when" && group.size() > 1) {
        line.group = group[0];
        line.states.assign(group.begin() + 1, group.end());
    } else
        return false;
    return true;
}

void SoundEngine::ReadBank(const std::string& bank, const std::string& path, const std::string& file) {
    std::string_view rest = file;
    Line all{.bank = bank};
    for (int number = 1; !rest.empty(); ++number) {
        const std::string text(TakeLine(rest));
        std::istringstream words(text.substr(0, text.find('#')));
        std::string name, word;
        if (!(words >> name)) continue;
        // Starts from the options of the latest "*" line, which itself builds on the one before.
        Line line = all;
        bool isValid = true;
        // `stop` takes all words that follow, so options must come before it.
        while (isValid && words >> word)
            if (word == "stop")
                while (words >> word) line.stops.push_back(word);
            else if (word == "muffle")
                isValid = bool(words >> line.muffleHertz);
            else if (word.ends_with(".opus") || word.ends_with(".wav"))
                line.files.push_back(FindFile(paths_, word));
            else
                isValid = Read(word, line);
        const bool hasEffect = !line.files.empty() || !line.stops.empty() || line.muffleHertz > 0;
        if (isValid && name == "*")
            all = line;
        else if (isValid && hasEffect)
            events_.emplace(name, std::move(line));
        else
            EngineError("{0}/{1}.bank:{2}: not an event: {3}", path, bank, number, text);
    }
}

void SoundEngine::UnloadBank(const std::string& bank) {
    const auto loaded = banks_.find(bank);
    if (loaded == banks_.end() || --loaded->second > 0) return;
    banks_.erase(loaded);
    std::erase_if(events_, [&](const auto& event) {
        if (event.second.bank != bank) return false;
        if (!mixer_) return true;
        // Stop() locks the mutex, so it has to come before the lock below. Its voices keep their
        // samples while they fade out.
        mixer_->Stop(event.first);
        const std::lock_guard lock(mixer_->mutex);
        for (const std::string& file : event.second.files) mixer_->files.erase(file);
        return true;
    });
}

void SoundEngine::PostEvent(const std::string& name, int object, const Vector3& position) {
    if (recent_.size() == 100) recent_.erase(recent_.begin());
    recent_.push_back({name, object, position, ++postCount_});
    // Comes before the check, since reopening is what makes a lost device work again.
    if (mixer_) mixer_->ReopenIfStopped();
    if (!mixer_ || !mixer_->isWorking) return;
    const Vector3 offset = object ? position - listener_ : Vector3();
    // A sound 20 to the right gets 0.5 and right = 0.7, so its channels are 0.5 * 0.3 = 0.15 and
    // 0.5 * 1 = 0.5. The limit of 0.7 keeps the far side from falling silent.
    const float attenuation = 1 / (1 + offset.LengthSquared() / (halfLoudDistance * halfLoudDistance)),
                right = std::clamp(Dot(offset, right_) / halfLoudDistance, -0.7f, 0.7f);
    auto [event, end] = events_.equal_range(name);
    // Without a line of its own, "Hint_Shop_Open" tries "Hint_Shop_*", then "Hint_*". The next
    // rfind() gives npos, which ends the search; a '_' at index 0 ends it before prefixEnd - 1
    // could wrap.
    for (std::size_t prefixEnd = name.size();
         event == end && prefixEnd && (prefixEnd = name.rfind('_', prefixEnd - 1)) < name.size();)
        std::tie(event, end) = events_.equal_range(name.substr(0, prefixEnd + 1) + "*");
    std::vector<Mixer::Voice> voices;
    for (; event != end; ++event) {
        const Line& line = event->second;
        // This happens before the event's own voices are added below, so they aren't stopped by
        // it.
        for (const std::string& other : line.stops) mixer_->Stop(other);
        if (line.muffleHertz > 0) mixer_->Muffle(line.muffleHertz);
        if (line.files.empty()) continue;
        Mixer::Voice voice{.event = name, .file = mixer_->Choose(line.files), .line = line};
        voice.channelVolumes = {attenuation * std::min(1 - right, 1.f),
                                attenuation * std::min(1 + right, 1.f)};
        voice.Tune(*this);
        mixer_->Prepare(voice);
        voices.push_back(std::move(voice));
    }
    const std::lock_guard lock(mixer_->mutex);   // so that the layers of a piece begin together
    for (Mixer::Voice& voice : voices) mixer_->Play(std::move(voice));
}

float SoundEngine::Loudness(const Line& line) const {
    if (!line.off.empty() && State(line.off) == "Off") return 0;
    // A parameter that was never set counts as 1. It can't raise the loudness above `level`, which
    // itself may exceed 1.
    return line.level * (line.volume.empty() ? 1 : std::clamp(Parameter(line.volume, 1), 0.f, 1.f));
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
    if (!mixer_) return;
    const std::lock_guard lock(mixer_->mutex);
    for (Mixer::Voice& voice : mixer_->voices) voice.Tune(*this);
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

// Mixes on the calling thread. There must be a mixer, so not with Output::None, and an even number
// of values.
void SoundEngine::Render(std::span<float> out) { mixer_->Mix(out.data(), out.size()); }

void SoundEngine::Suspend(bool suspended) {
    // No callbacks come while it is paused, so the voices keep their places.
    if (mixer_ && mixer_->device) SDL_PauseAudioDevice(mixer_->device, suspended);
}
