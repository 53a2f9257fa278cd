#pragma once
#include "base/singleton.h"
#include "engine/routine.h"
#include "lobby/ports/battle.h"
#include "net/server_info.h"
#include <cstring>
#include <map>
#include <optional>

// Files that the server offers for each watched battle: the players, the current frame, a snapshot for every
// 200th frame, and the messages of each frame in blocks of 100.
enum class EWitnessUrl { Url_Loading, Url_WarInfo, Url_Snap, Url_Block };

struct WatchDataDefine {
    static constexpr int SNAPSHOTRANGE = 200, BLOCKRANGE = 100;   // frames
    static constexpr int WATCHDELAYTIME = 120'000;                // milliseconds that spectators are behind
    // Milliseconds; minimum duration of a battle before it can be watched.
    static constexpr int WATCHREADYTIME = 15'000;
    static inline float BlockPause = 5;   // seconds from one request to the next; shorter in tests
    enum WatchErrorCode { SUCCESS, ERROR, NOT_READY };

    struct WarInfo {   // how far the battle is
        std::uint32_t battleCurFrame = 0, endCode = 0;
        bool HasEnded() const { return endCode == 1; }
    };
};

// The battle that the player watches.
class PlayBattleData final : public Object {
public:
    explicit PlayBattleData(const Ports::PlayBattleData& request)
        : roomId(request.roomId), lookPlayerUid(request.lookPlayerUid) {}

    const std::int64_t roomId;
    const std::string lookPlayerUid;
    Ref<ServerInfo> server;

    void OnServerInfo(const std::string& url);   // address of the watched battles, sent by the lobby
    std::string GetUrl(EWitnessUrl kind, int number = 0) const;
    void Clear() { url_.clear(); }

    bool operator==(const PlayBattleData& other) const {
        return roomId == other.roomId && lookPlayerUid == other.lookPlayerUid && url_ == other.url_;
    }

private:
    std::string url_;
};

// Converts structs to and from the bytes in files, which use this machine's byte order.
struct DecoderHelper {
    // Empty if too short.
    template <class T> static std::optional<T> BytesToStructs(std::string_view bytes) {
        T record;
        if (bytes.size() < sizeof record) return {};
        std::memcpy(&record, bytes.data(), sizeof record);
        return record;
    }

    template <class T> static std::string StructsToBytesArray(const T& record) {
        return {reinterpret_cast<const char*>(&record), sizeof record};
    }
};

// A file of a watched battle.
class WatchFile {
public:
    explicit WatchFile(EWitnessUrl kind) : kind_(kind) {}
    Routine DownLoad(Ref<PlayBattleData> battle, int number = 0);
    void Read(std::string_view bytes);   // sets the status ERROR if the bytes are invalid

    WatchDataDefine::WatchErrorCode Status() const { return status_; }
    const char* StatusName() const;
    const WatchDataDefine::WarInfo& WarInfo() const { return warInfo_; }
    std::uint32_t StartFrame() const { return warInfo_.battleCurFrame; }   // first frame of a block
    // The packets as the battle server sent them: all packets of a block, otherwise only the relevant one.
    const std::vector<std::string>& Packages() const { return packages_; }

private:
    const EWitnessUrl kind_;
    WatchDataDefine::WatchErrorCode status_ = WatchDataDefine::NOT_READY;
    WatchDataDefine::WarInfo warInfo_;
    std::vector<std::string> packages_;
};

// Downloaded packets. Blocks are stored by frame, the others under 0.
class WatchDataMgr : public TDataSingleton<WatchDataMgr> {
public:
    using Packages = std::map<int, std::string>;
    Packages watchSnapDict, watchBlockDict, watchLoadingDict;   // watchBlockDict: only those not shown yet

protected:
    void OnUnload() override {
        for (Packages* const packages : {&watchSnapDict, &watchBlockDict, &watchLoadingDict})
            packages->clear();
    }
};

struct WatchHelper {
    // Handles a packet as if the battle server had just sent it. Returns false if the connection for it
    // doesn't exist yet.
    static bool WatchPlay(std::string_view package);
};
