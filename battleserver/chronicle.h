#pragma once
#include <mutex>
#include <string>
#include <vector>

namespace Combat {

// A battle for those who watch it later: what everybody was told in each frame, and now and then how all of
// it stood, from where one can begin. The battle writes it on its thread, and any other may read it.
class Chronicle {
public:
    static constexpr int stateEvery = 200, block = 100;   // frames
    // What is newer nobody sees yet, as he could tell the players; who watches is 2 minutes late, and has
    // some ahead.
    static constexpr int heldBack = 2000;

    // Files as the watchers' clients read them. What isn't there yet says so.
    std::string LoadingInfo() const;
    std::string WarInfo() const;   // how far the battle is
    std::string Snapshot(int number) const;
    std::string Frames(int number) const;   // a block of them; the last one is shorter

    // What follows is for the battle. Packages are those that a player's client gets.
    void Begin(std::string players);
    bool WantsState() const;   // before the next frame
    void AddState(std::string packages);
    void AddFrame(std::string packages);
    void End();
    bool HasEnded() const;

private:
    bool IsPublic(std::size_t frame) const { return ended_ || frames_.size() >= frame + heldBack; }

    mutable std::mutex mutex_;   // of all below
    std::string players_;
    std::vector<std::string> states_, frames_{1};   // the first step is frame 1
    bool ended_ = false;
};
}   // namespace Combat
