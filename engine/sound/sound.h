#pragma once
#include "base/vector.h"
#include <map>
#include <memory>
#include <vector>

// The sounds of the client: banks that are loaded, events posted on the objects that make them, states,
// switches and parameters. All of it is kept for whoever asks; what the loaded banks have a file for is heard
// too, where there is a loudspeaker.
//
// A bank is a text file of its name in one of the base paths, "Lobby.bank", with a line for each event: the
// sound file beside it and, if it has any, how it is played; or the event that it ends.
//
//     Lobby_Start  lobby.wav  loop  volume=Music_Volume  off=Music
//     Lobby_Exit   stop  Lobby_Start
//
// `volume` names the parameter by which it is multiplied, `off` the state group that silences it with "Off".
class SoundEngine {
public:
    explicit SoundEngine(bool audible = false);
    ~SoundEngine();

    // Where banks are looked for: in the path that was added last first. False: there is no such folder.
    bool SetBasePath(const std::string& path);
    bool AddBasePath(const std::string& path);

    void LoadBank(const std::string& bank);   // it is loaded until it was unloaded as often
    void UnloadBank(const std::string& bank);
    bool BankLoaded(const std::string& bank) const { return banks_.contains(bank); }

    // On an object, by its number, that stands there; 0 is the listener.
    void PostEvent(const std::string& event, int object = 0, const Vector3& position = {});
    void SetListener(const Vector3& position) { listener_ = position; }
    const Vector3& Listener() const { return listener_; }

    void SetState(const std::string& group, const std::string& state);
    void SetSwitch(const std::string& group, const std::string& value, int object);
    void SetParameter(const std::string& name, float value);
    std::string State(const std::string& group) const;
    std::string Switch(const std::string& group, int object) const;
    float Parameter(const std::string& name, float otherwise = 0) const;
    void Suspend(bool suspended);   // while the program is in the background

    struct Posted {
        std::string event;
        int object;
    };
    const std::vector<Posted>& Recent() const { return recent_; }   // the latest hundred

private:
    struct Event {
        std::string bank, file, stops, volume, off;
        bool loop = false;
    };
    struct Output;
    float Loudness(const Event& event) const;
    void Retune();   // what plays now
    void ReadBank(const std::string& bank, const std::string& path, const std::string& file);

    std::vector<std::string> paths_;
    std::map<std::string, int> banks_;   // how often each was loaded
    std::map<std::string, Event> events_;
    std::map<std::string, std::string> states_;
    std::map<std::pair<std::string, int>, std::string> switches_;
    std::map<std::string, float> parameters_;
    std::vector<Posted> recent_;
    Vector3 listener_;
    std::unique_ptr<Output> output_;
};
