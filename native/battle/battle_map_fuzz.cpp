/*
 * Feeds arbitrary bytes to a BattleMap as packages, and steers and updates it after each, so that
 * decoding, playing and reporting all meet damaged input.
 */
#include "base/fuzz.h"
#include "base/log.h"
#include "native/battle/battle_map.h"

// What the client's map receives from the battle server.
FUZZ(BattleFrames) {
    struct Nobody : BattleMap::Events {
        void OnFrame(std::uint32_t) override {}
        void OnRelation(const BattleMap::Position&) override {}
        void OnGoal(const BattleMap::Position&) override {}
        void OnPause(std::uint32_t, MoveKind) override {}
        void OnFace(std::uint32_t, float) override {}
        void OnPath(const BattleMap::Position&, PathStep) override {}
        void OnRemove(std::uint32_t) override {}
        void OnGoForward(std::uint32_t, float, bool) override {}
        void OnSyncDone() override {}
    } nobody;
    const LogCapture log;
    BattleMap map(nobody);
    map.Init("########\n#..\"\"..#\n#......#\n########\n");
    map.SetCamp(0);
    // One package after another, as in a datagram.
    while (bytes.size() >= 2) {
        // The first byte is taken as the length, but at least 4 bytes are used up, so the loop
        // ends. The last package may be cut short.
        const std::size_t length = std::max<std::size_t>(std::uint8_t(bytes[0]), 4);
        map.OnSync(std::string(bytes.substr(0, length)));
        bytes.remove_prefix(std::min(length, bytes.size()));
        map.GoForward(1, 1, true);
        // More than the 50 ms of a frame, so once synced, a complete frame is played right away.
        map.Update(60);
    }
    int cause = 0;
    map.IsVisible(1, 2, cause);
}
