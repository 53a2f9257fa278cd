#pragma once
#include <mutex>
#include <string>
#include <vector>

namespace Combat {

// Records a battle for spectators, who watch it later: what everybody was told in each frame, and now and
// then a complete state from which playback can start. The battle writes it on its own thread; any other
// thread may read it.
class Chronicle {
public:
    static constexpr int stateIntervalFrames = 200, block = 100;
    // The latest frames are hidden, as spectators could help the players. They watch with a delay of 2
    // minutes, and load some frames ahead.
    static constexpr int hiddenFrames = 2000;

    // Files for the spectators' clients. Files that don't exist yet say so.
    std::string LoadingInfo() const;
    std::string WarInfo() const;   // the battle's progress
    std::string Snapshot(int number) const;
    std::string Frames(int number) const;   // a block of frames; the last one is shorter

    // The following is for the battle. Packages are the same as for players' clients.
    void Begin(std::string players);
    bool WantsState() const;   // called before the next frame
    void AddState(std::string packages);
    void AddFrame(std::string packages);
    void End();

private:
    bool IsPublic(std::size_t frame) const { return ended_ || frames_.size() >= frame + hiddenFrames; }

    mutable std::mutex mutex_;   // guards everything below
    std::string players_;
    std::vector<std::string> states_, frames_{1};   // the first step is frame 1
    bool ended_ = false;
};
}   // namespace Combat
