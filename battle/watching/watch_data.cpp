/*
 * Finds, downloads and decodes the files of a watched battle. OnServerInfo has to store the
 * address first; until then GetUrl returns an empty string. DownLoad passes the answer to Read,
 * which leaves a status, the battle's progress and the packets for the caller to check. WatchPlay
 * then gives a packet to the handler of the WATCH connection.
 */
#include "battle/watching/watch_data.h"
#include "base/format.h"
#include "net/http_helper.h"
#include "net/net_manager.h"

using Define = WatchDataDefine;

void PlayBattleData::OnServerInfo(const std::string& url) {
    if (url.empty()) return GameLogging::Error("The lobby didn't say where the battle can be watched");
    url_ = url;
    server = make<ServerInfo>(ServerIPortOf(url, false, true), true);
}

std::string PlayBattleData::GetUrl(EWitnessUrl kind, int number) const {
    // Indexed by EWitnessUrl, so the order must match. The first two kinds have no place for the
    // number and ignore it.
    static constexpr const char* urls[] = {"{0}/loadingInfo?sid={1}", "{0}/warInfo?sid={1}",
                                           "{0}/snapshot?sid={1}&name={2}.s", "{0}/frame?sid={1}&name={2}.f"};
    return url_.empty() ? "" : Format(urls[int(kind)], url_, roomId, number);
}

// ---- Files

// Format: a status, two numbers, and packets with their lengths. Anything after that is for the server only.
void WatchFile::Read(std::string_view bytes) {
    // The limits are in the order of EWitnessUrl: one packet for the loading file and the
    // snapshot, none for the battle's progress, no limit for blocks.
    constexpr std::size_t wordSize = 4, head = 3 * wordSize,
                          maxPackages[] = {1, 0, 1, std::string_view::npos};
    // Callers must check that four bytes are left, because remove_prefix may not go past the end.
    const auto take = [&](std::string_view& from) {
        const auto value = DecoderHelper::BytesToStructs<std::uint32_t>(from).value_or(0);
        from.remove_prefix(wordSize);
        return value;
    };
    // The early returns for short or broken input rely on this value; SUCCESS is set only at the
    // very end.
    status_ = Define::ERROR;
    packages_.clear();
    if (bytes.size() < wordSize) return;
    const std::size_t size = bytes.size();
    const std::uint32_t status = take(bytes);
    if (status != Define::SUCCESS) {
        // Unknown codes become ERROR, which also keeps StatusName within its table.
        status_ = status == Define::NOT_READY ? Define::NOT_READY : Define::ERROR;
        return;
    }
    if (size < head) return;
    warInfo_.battleCurFrame = take(bytes);
    warInfo_.endCode = take(bytes);
    while (!bytes.empty() && packages_.size() < maxPackages[int(kind_)]) {
        const std::size_t length = bytes.size() < wordSize ? 0 : take(bytes);   // includes these bytes
        // A length of 10 means 6 bytes of packet. One below 4, or beyond the end of the file,
        // discards the packets already read, too.
        if (length < wordSize || length - wordSize > bytes.size()) return packages_.clear();
        packages_.emplace_back(bytes.substr(0, length - wordSize));
        bytes.remove_prefix(length - wordSize);
    }
    status_ = Define::SUCCESS;
}

const char* WatchFile::StatusName() const {
    static constexpr const char* names[] = {"SUCCESS", "ERROR", "NOT_READY"};
    return names[status_];
}

// An empty answer counts as none.
Routine WatchFile::DownLoad(Ref<PlayBattleData> battle, int number) {
    // Stays in place if no bytes arrive, so that callers try again.
    status_ = Define::NOT_READY;
    co_await HttpHelper::DownLoad(battle->GetUrl(kind_, number),
                                  [this](std::string_view bytes) { Read(bytes); });
}

bool WatchHelper::WatchPlay(std::string_view package) {
    const Ref<Remote> remote = NetManager::Instance().GetRemote(RemoteType::WATCH);
    if (!remote || !remote->EventHandler()) return false;
    remote->EventHandler()->OnRead(package);
    return true;
}
