#include "lobby/rooms/mates/refloat_teammates_mgr.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/room_mgr.h"
#include <random>

using namespace MobaRoom;

RefloatTeammatesData* RefloatTeammatesMgr::TryGetCaughtMate(const std::string& uid) {
    const auto known = mates_.find(uid);
    return known == mates_.end() ? nullptr : &known->second;
}
int RefloatTeammatesMgr::GetAuth(const std::string& uid) {
    const RefloatTeammatesData* const mate = TryGetCaughtMate(uid);
    return mate ? mate->Auth : 0;
}
void RefloatTeammatesMgr::AddCaughtMate(RefloatTeammatesData mate) {
    if (mate.IsAI) {
        const std::string id = std::to_string(mate.NpId);
        if (!mates_.try_emplace(id, std::move(mate)).second)
            GameLogging::Warn("The computer's player {0} was caught before", id);
        return;
    }
    if (mate.Uid.empty()) return GameLogging::Error("A player was caught without a number");
    if (TryGetCaughtMate(mate.Uid)) GameLogging::Warn("Player {0} was caught before", mate.Uid);
    const std::string uid = mate.Uid;
    mates_[uid] = std::move(mate);
}

// The mate the master has caught; null if there is none, or no room.
static Ref<Summoner> CaughtBy(const Summoner& master) {
    const Ref<Room> room = RoomMgr::Instance().CurRoom();
    if (!room) GameLogging::Error("There is no room, and nobody caught in it");
    if (!room) return nullptr;
    for (const Ref<Summoner>& mate : room->RoomInfo->Summoners())
        if (mate->SummonerInfo->CatchUid == master.SummonerInfo->Uid) return mate;
    return nullptr;
}
std::optional<std::string> RefloatTeammatesMgr::TryGetOtherUid() {
    const Ref<Room> room = RoomMgr::Instance().CurRoom();
    const Ref<Summoner> player = SummonerMgr::Instance().Player();
    if (!room) GameLogging::Error("There is no room, and nobody else in it");
    if (!room || !player) return {};
    if (const int count = room->RoomInfo->SummonerCount(); count > 2)
        GameLogging::Error("{0} players are in a room for two", count);
    if (!player->IsMaster()) {
        const std::string& master = player->SummonerInfo->CatchUid;
        return master.empty() ? std::nullopt : std::optional(master);
    }
    const Ref<Summoner> mate = CaughtBy(*player);
    if (!mate) return {};
    const SummonerInfo& info = *mate->SummonerInfo;
    return info.NpId ? std::to_string(info.NpId) : info.Uid;
}
bool RefloatTeammatesMgr::IsAI() {
    const Ref<Summoner> player = SummonerMgr::Instance().Player();
    const Ref<Summoner> mate = player && player->IsMaster() ? CaughtBy(*player) : nullptr;
    return mate && mate->SummonerInfo->NpId;
}

void RefloatTeammatesMgr::LoadBallConfig() {
    if (auto table =
            ResourcesMgr::Instance().GetRes<RefloatNpCatchBallObject>(RefloatNpCatchBallObject::path))
        ball_ = std::move(table->staticData);
    else
        GameLogging::Error("There is no table of the ball's pictures");
}
std::vector<RefloatNpCatchBallData> RefloatTeammatesMgr::GetBallData(int num) {
    constexpr int least = 32;
    if (ball_.empty()) LoadBallConfig();
    auto chosen = ball_;
    if (num < least)
        GameLogging::Error("The ball needs {0} pictures, and can't have {1}", least, num);
    else if (std::size_t(num) > ball_.size())
        GameLogging::Error("The table has fewer pictures than the ball: {0}", num);
    else {
        std::ranges::shuffle(chosen, std::mt19937(std::random_device()()));
        chosen.resize(std::size_t(num));
    }
    return chosen;
}

void RefloatTeammatesMgr::Clear() {
    mates_.clear();
    Type = {};
    InviterUidQueue = {};
    InviteData = nullptr;
    CurInviterUid.clear();
    CurInviteeUid.clear();
    IsAppraiseAndFocusVa = AppraiseAndFriend = RemindReady = false;
}
void RefloatTeammatesMgr::OnUnload() {
    Clear();
    ball_.clear();
}
