#pragma once
#include "base/vector.h"
#include <map>
#include <memory>
#include <span>
#include <vector>

// The client's sounds: banks that are loaded, events posted on the objects that cause them, states, switches
// and parameters. It stores all of these, and plays the events that have a sound file in a loaded bank, if
// there is a loudspeaker.
//
// A bank is a text file with its name in one of the base paths, "Lobby.bank". Each line has an event and its
// sound files, .opus or .wav, of which a different one is played each time; or an action on other sounds. An
// event may have several lines.
//
//     *            volume=Music_Volume off=Music   # options for all lines below
//     Lobby_Start  lobby.opus loop fade=2 as=Music
//     Lobby_Start  drums.opus loop fade=1 as=Music when=Mood:Fight,End
//     Lobby_Exit   stop Music                      # stops sounds by event, or by their "as"
//     Step         step1.opus step2.opus level=-6 most=2
//     Hint_*       bell.wav                        # for all such events without a line of their own
//     Dead         muffle 900                      # removes everything above 900 hertz
//
//     volume=PARAMETER  multiplies the volume by it
//     off=GROUP         silent while that group's state is "Off"
//     when=GROUP:A,B    only heard while that group is in one of these states
//     as=NAME           ends what other events play as NAME
//     level=DECIBELS    makes it louder or softer
//     fade=SECONDS      in which it fades in and out
//     wait=SECONDS      before it begins
//     most=COUNT        how many may play at a time; 4 by default
//
// If too many sounds play at once, the softest one makes room for a louder one.
class SoundEngine {
public:
    enum class Output { None, Loudspeaker, Rendered };
    explicit SoundEngine(Output output = Output::None);
    ~SoundEngine();

    // Where to look for banks; the path that was added last comes first. False if there is no such folder.
    bool SetBasePath(const std::string& path);
    bool AddBasePath(const std::string& path);

    void LoadBank(const std::string& bank);   // stays loaded until it has been unloaded as often
    void UnloadBank(const std::string& bank);
    bool IsBankLoaded(const std::string& bank) const { return banks_.contains(bank); }

    // Plays the event on the object with that number, at that position; object 0 is the listener.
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

    // The next samples, if the output is Rendered: left and right alternate, 48000 of each per second.
    void Render(std::span<float> out);

    struct Posted {
        std::string event;
        int object;
        Vector3 position;
        int number;   // counts all posted events
    };

    const std::vector<Posted>& Recent() const { return recent_; }   // the latest hundred

private:
    struct Line {   // of a bank
        std::string bank;
        std::vector<std::string> files, stops;
        std::string volume, off, as, group;
        std::vector<std::string> states;   // of `group`, in which it is heard
        bool loop = false;
        float muffleHertz = 0, level = 1, fade = 0, wait = 0;
        int maxVoices = 4;
    };

    struct Mixer;
    static bool Read(const std::string& option, Line& line);
    void ReadBank(const std::string& bank, const std::string& path, const std::string& file);
    float Loudness(const Line& line) const;
    void Retune();   // updates the sounds that are playing

    std::vector<std::string> paths_;
    std::map<std::string, int> banks_;   // how often each was loaded
    std::multimap<std::string, Line> events_;
    std::map<std::string, std::string> states_;
    std::map<std::pair<std::string, int>, std::string> switches_;
    std::map<std::string, float> parameters_;
    std::vector<Posted> recent_;
    int postCount_ = 0;
    Vector3 listener_, right_{1, 0, 0};
    std::unique_ptr<Mixer> mixer_;
};
