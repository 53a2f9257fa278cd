#pragma once
#include "base/vector.h"
#include <map>
#include <memory>
#include <span>
#include <vector>

// The sounds of the client: banks that are loaded, events posted on the objects that make them, states,
// switches and parameters. All of it is kept for whoever asks; what the loaded banks have a file for is heard
// too, where there is a loudspeaker.
//
// A bank is a text file of its name in one of the base paths, "Lobby.bank". A line has an event and the sound
// files beside it, .opus or .wav, of which each time another one is played; or what it does to others. An
// event may have several lines.
//
//     *            volume=Music_Volume off=Music   # what all lines below it have
//     Lobby_Start  lobby.opus loop fade=2 as=Music
//     Lobby_Start  drums.opus loop fade=1 as=Music when=Mood:Fight,End
//     Lobby_Exit   stop Music                      # events, or what they are played as
//     Step         step1.opus step2.opus level=-6 most=2
//     Hint_*       bell.wav                        # all that begin so and have no line of their own
//     Dead         muffle 900                      # takes away what is higher than so many hertz
//
//     volume=PARAMETER  by which it is multiplied
//     off=GROUP         silences it with "Off"
//     when=GROUP:A,B    it is heard while that group is in one of these states
//     as=NAME           ends whatever else is played as that
//     level=DECIBELS    makes it louder or softer
//     fade=SECONDS      in which it comes and goes
//     wait=SECONDS      before it begins
//     most=COUNT        of them at a time, 4 if it isn't told
//
// Where too many sound at once, the softest makes room for a louder one.
class SoundEngine {
public:
    enum class Output { None, Loudspeaker, Rendered };
    explicit SoundEngine(Output output = Output::None);
    ~SoundEngine();

    // Where banks are looked for: in the path that was added last first. False: there is no such folder.
    bool SetBasePath(const std::string& path);
    bool AddBasePath(const std::string& path);

    void LoadBank(const std::string& bank);   // it is loaded until it was unloaded as often
    void UnloadBank(const std::string& bank);
    bool BankLoaded(const std::string& bank) const { return banks_.contains(bank); }

    // Plays the event on the object of that number, which stands at that place; 0 is the listener.
    void PostEvent(const std::string& event, int object = 0, const Vector3& position = {});
    void SetListener(const Vector3& position, const Vector3& right = {1, 0, 0}) {
        listener_ = position;
        right_ = right;
    }
    const Vector3& Listener() const { return listener_; }

    void SetState(const std::string& group, const std::string& state);
    void SetSwitch(const std::string& group, const std::string& value, int object);
    void SetParameter(const std::string& name, float value);
    std::string State(const std::string& group) const;
    std::string Switch(const std::string& group, int object) const;
    float Parameter(const std::string& name, float otherwise = 0) const;
    void Suspend(bool suspended);   // while the program is in the background

    // What is heard next, if it is rendered: left and right by turns, 48000 of each a second.
    void Render(std::span<float> out);

    struct Posted {
        std::string event;
        int object;
        Vector3 position;
        int number;   // of all that were posted
    };
    const std::vector<Posted>& Recent() const { return recent_; }   // the latest hundred

private:
    struct Line {   // of a bank
        std::string bank;
        std::vector<std::string> files, stops;
        std::string volume, off, as, group;
        std::vector<std::string> states;   // of that group
        bool loop = false;
        float muffle = 0, level = 1, fade = 0, wait = 0;
        int most = 4;
    };
    struct Mixer;
    static bool Read(const std::string& option, Line& line);
    void ReadBank(const std::string& bank, const std::string& path, const std::string& file);
    float Loudness(const Line& line) const;
    void Retune();   // what plays now

    std::vector<std::string> paths_;
    std::map<std::string, int> banks_;   // how often each was loaded
    std::multimap<std::string, Line> events_;
    std::map<std::string, std::string> states_;
    std::map<std::pair<std::string, int>, std::string> switches_;
    std::map<std::string, float> parameters_;
    std::vector<Posted> recent_;
    int posted_ = 0;
    Vector3 listener_, right_{1, 0, 0};
    std::unique_ptr<Mixer> mixer_;
};
