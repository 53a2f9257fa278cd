#pragma once
#include "base/vector.h"
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

// The sounds of the client: banks that are loaded, events posted on the objects that make them, states,
// switches and parameters. An event is heard when assets/sounds has a file of its name (name.wav) and the
// machine has a loudspeaker; everything else is kept for whoever asks.
class SoundEngine {
public:
    explicit SoundEngine(bool audible = false);
    ~SoundEngine();

    bool LoadBank(const std::string& bank);     // false: it is loaded already
    bool UnloadBank(const std::string& bank);   // false: it wasn't
    bool BankLoaded(const std::string& bank) const { return banks_.count(bank) != 0; }

    // A number by which it can be stopped; 0: it can't be played.
    std::uint32_t PostEvent(const std::string& event, int object, const Vector3& position = {});
    void Stop(std::uint32_t playing);
    void StopAll(int object);
    void SetState(const std::string& group, const std::string& state) { states_[group] = state; }
    void SetSwitch(const std::string& group, const std::string& value, int object) {
        switches_[{group, object}] = value;
    }
    void SetParameter(const std::string& name, float value, int object = 0) {
        parameters_[{name, object}] = value;
    }
    std::string State(const std::string& group) const;
    std::string Switch(const std::string& group, int object) const;
    float Parameter(const std::string& name, int object = 0) const;
    void SetListener(const Vector3& position) { listener_ = position; }
    void SetVolume(float volume);   // 0 to 1
    void Suspend(bool suspended);

    struct Posted {
        std::string event;
        int object;
    };
    const std::vector<Posted>& Recent() const { return recent_; }   // the latest hundred

private:
    struct Output;
    std::set<std::string> banks_;
    std::map<std::string, std::string> states_;
    std::map<std::pair<std::string, int>, std::string> switches_;
    std::map<std::pair<std::string, int>, float> parameters_;
    std::vector<Posted> recent_;
    Vector3 listener_;
    std::uint32_t last_ = 0;
    std::unique_ptr<Output> output_;
};
