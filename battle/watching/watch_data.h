#pragma once
#include "base/singleton.h"
#include "engine/routine.h"
#include "lobby/ports/battle.h"
#include "net/server_info.h"
#include <cstring>
#include <map>
#include <optional>

// What the server of watched battles has of each: who plays, how far it is, all that is there in every 200th
// frame, and what was told in each frame, in blocks of 100.
enum class EWitnessUrl { Url_Loading, Url_WarInfo, Url_Snap, Url_Block };
struct WatchDataDefine {
    static constexpr int SNAPSHOTRANGE = 200, BLOCKRANGE = 100;   // frames
    static constexpr int WATCHDELAYTIME = 120'000;                // milliseconds that watchers are late
    static constexpr int WATCHREADYTIME = 15'000;                 // of the battle, before it can be watched
    static inline float BlockPause = 5;   // seconds from one block to the next; tests can't wait so long
    enum WatchErrorCode { SUCCESS, ERROR, NOT_READY };
    struct WarInfo {   // also of the event UILogicEvent_WatchBattleInsStart
        std::uint32_t battleCurFrame = 0, endCode = 0;
        bool HasEnded() const { return endCode == 1; }
    };
};

// The battle that the player watches.
class PlayBattleData final : public Object {
public:
    explicit PlayBattleData(const Ports::PlayBattleData& wish)
        : roomId(wish.roomId), lookPlayerUid(wish.lookPlayerUid) {}
    const std::int64_t roomId;
    const std::string lookPlayerUid;
    Ref<ServerInfo> server;

    void OnServerInfo(const std::string& url);   // where the lobby says that such battles are
    std::string GetUrl(EWitnessUrl kind, int number = 0) const;
    void Clear() { url_.clear(); }
    bool operator==(const PlayBattleData& other) const {
        return roomId == other.roomId && lookPlayerUid == other.lookPlayerUid && url_ == other.url_;
    }

private:
    std::string url_;
};

// Plain records as they lie in files, in this machine's order of bytes, which is that of the files.
struct DecoderHelper {
    template <class T> static std::optional<T> BytesToStructs(std::string_view bytes) {   // none: too short
        T record;
        if (bytes.size() < sizeof record) return {};
        std::memcpy(&record, bytes.data(), sizeof record);
        return record;
    }
    template <class T> static std::string StructsToBytesArray(const T& record) {
        return {reinterpret_cast<const char*>(&record), sizeof record};
    }
};

// A file of a battle that is watched.
class WatchFile {
public:
    explicit WatchFile(EWitnessUrl kind) : kind_(kind) {}
    Routine DownLoad(Ref<PlayBattleData> battle, int number = 0);
    void Read(std::string_view bytes);   // what makes no sense is an ERROR

    WatchDataDefine::WatchErrorCode Status() const { return status_; }
    const char* StatusName() const;
    const WatchDataDefine::WarInfo& WarInfo() const { return warInfo_; }
    std::uint32_t StartFrame() const { return warInfo_.battleCurFrame; }   // of a block
    // Of a block all, else the one that counts, as the battle's server sent them.
    const std::vector<std::string>& Packages() const { return packages_; }

private:
    const EWitnessUrl kind_;
    WatchDataDefine::WatchErrorCode status_ = WatchDataDefine::NOT_READY;
    WatchDataDefine::WarInfo warInfo_;
    std::vector<std::string> packages_;
};

// What was downloaded, by frame.
class WatchDataMgr : public TDataSingleton<WatchDataMgr> {
public:
    using Packages = std::map<int, std::string>;
    Packages watchSnapDict, watchBlockDict, watchLoadingDict;   // of the blocks, what wasn't shown yet

protected:
    void OnUnload() override {
        for (Packages* const packages : {&watchSnapDict, &watchBlockDict, &watchLoadingDict})
            packages->clear();
    }
};

struct WatchHelper {
    // Takes a package as if the battle's server had sent it now. False: the connection that takes it isn't
    // there yet.
    static bool WatchPlay(std::string_view package);
};
