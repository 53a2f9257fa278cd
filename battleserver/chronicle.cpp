/*
 * Keeps a battle in memory as packed strings and hands it out as small binary files for playback.
 * While the battle runs, WantsState is asked before a frame, AddState follows if it agrees, and
 * AddFrame comes last. The reading methods hold back recent entries until End. Each public method
 * locks mutex_, so a reader never meets a half-written entry.
 */
#include "battleserver/chronicle.h"
#include <cstdint>

namespace Combat {
namespace {
enum Status { Here = 0, NotYet = 2 };

std::string PackNumbers(std::initializer_list<std::size_t> numbers) {
    std::string bytes;
    // Each number takes 4 bytes, lowest first: 300 becomes 2C 01 00 00.
    for (const std::size_t number : numbers)
        for (int shift = 0; shift < 32; shift += 8) bytes += char(number >> shift);
    return bytes;
}

// The length counts its own 4 bytes: 3 bytes of content get 7.
std::string Package(const std::string& content) { return PackNumbers({content.size() + 4}) + content; }

std::string File(const std::string& content) {
    return content.empty() ? PackNumbers({NotYet, 0, 0}) : PackNumbers({Here, 0, 0}) + Package(content);
}
}   // namespace

std::string Chronicle::LoadingInfo() const {
    const std::lock_guard lock(mutex_);
    return File(players_);
}

std::string Chronicle::WarInfo() const {
    const std::lock_guard lock(mutex_);
    return PackNumbers({Here, frames_.size() - 1, ended_});
}

std::string Chronicle::Snapshot(int number) const {
    const std::lock_guard lock(mutex_);
    // A negative number turns into a huge index, which fails the size check.
    const std::size_t index = number;
    return File(index < states_.size() && (index == 0 || IsPublic(index * stateIntervalFrames))
                    ? states_[index]
                    : "");
}

std::string Chronicle::Frames(int number) const {
    const std::lock_guard lock(mutex_);
    const std::size_t first = std::size_t(number) * block, blockEnd = first + block;
    // A running battle shows block 0 once there are 100 + 2000 entries.
    if (number < 0 || first >= frames_.size() || !IsPublic(blockEnd)) return File("");
    const std::size_t end = std::min(blockEnd, frames_.size());
    std::string file = PackNumbers({Here, first, end - 1});
    for (std::size_t i = first; i < end; ++i) file += Package(frames_[i]);
    return file;
}

void Chronicle::Begin(std::string players) {
    const std::lock_guard lock(mutex_);
    players_ = std::move(players);
}

bool Chronicle::WantsState() const {
    const std::lock_guard lock(mutex_);
    return states_.empty() || frames_.size() % stateIntervalFrames == 0;
}

void Chronicle::AddState(std::string packages) {
    const std::lock_guard lock(mutex_);
    states_.push_back(std::move(packages));
}

void Chronicle::AddFrame(std::string packages) {
    const std::lock_guard lock(mutex_);
    frames_.push_back(std::move(packages));
}

void Chronicle::End() {
    const std::lock_guard lock(mutex_);
    ended_ = true;
}
}   // namespace Combat
