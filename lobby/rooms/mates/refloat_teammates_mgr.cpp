/*
 * Keeps the caught mates in one map and works out from the current room who sits opposite the
 * player. Real players are stored under their uid, computer players under their number as text,
 * and TryGetOtherUid returns the same kind of key, so its result can be passed to
 * TryGetCaughtMate. The link between two players is CatchUid, which a caught player carries and
 * which holds the uid of their master. Ball pictures are loaded at the first request and outlast
 * Clear.
 */
#include "lobby/rooms/mates/refloat_teammates_mgr.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/room_mgr.h"
#include <random>

using namespace MobaRoom;

// The pointer leads into the map, so don't hold it across a removal or a Clear.
RefloatTeammatesData* RefloatTeammatesMgr::TryGetCaughtMate(const std::string& uid) {
    const auto found = mates_.find(uid);
    return found == mates_.end() ? nullptr : &found->second;
}

SocietyType RefloatTeammatesMgr::GetAuth(const std::string& uid) {
    const RefloatTeammatesData* const mate = TryGetCaughtMate(uid);
    return mate ? mate->auth : SocietyType();
}

// Duplicates are treated differently: a computer player who is already there keeps the old entry,
// while a real player's entry is replaced by the newer data.
void RefloatTeammatesMgr::AddCaughtMate(RefloatTeammatesData mate) {
    if (mate.IsAI) {
        const std::string id = std::to_string(mate.NpId);
        if (!mates_.try_emplace(id, std::move(mate)).second)
            GameLogging::Warn("Computer player {0} was already caught", id);
        return;
    }
    if (mate.Uid.empty()) return GameLogging::Error("Ignoring a caught player without an id");
    if (TryGetCaughtMate(mate.Uid)) GameLogging::Warn("Player {0} was already caught", mate.Uid);
    const std::string uid = mate.Uid;
    mates_[uid] = std::move(mate);
}

// The mate the master has caught; null if there is none, or no room.
static Ref<Summoner> CaughtBy(const Summoner& master) {
    const Ref<Room> room = RoomMgr::Instance().CurRoom();
    if (!room) GameLogging::Error("Can't find the caught mate: there is no room");
    if (!room) return nullptr;
    // The link is stored on the mate's side only, so the master has to search the room for it.
    for (const Ref<Summoner>& mate : room->RoomInfo->Summoners())
        if (mate->SummonerInfo->CatchUid == master.SummonerInfo->Uid) return mate;
    return nullptr;
}

std::optional<std::string> RefloatTeammatesMgr::TryGetOtherUid() {
    const Ref<Room> room = RoomMgr::Instance().CurRoom();
    const Ref<Summoner> player = SummonerMgr::Instance().Player();
    if (!room) GameLogging::Error("Can't find the other player: there is no room");
    if (!room || !player) return {};
    // Too many players are only logged; the search still goes on.
    if (const int count = room->RoomInfo->SummonerCount(); count > 2)
        GameLogging::Error("A room for two has {0} players", count);
    // A caught player reads the master's uid from their own CatchUid; only a master has to look
    // through the room.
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
    // Only a master can have caught somebody, so for a caught player the answer is false without a
    // search.
    const Ref<Summoner> mate = player && player->IsMaster() ? CaughtBy(*player) : nullptr;
    return mate && mate->SummonerInfo->NpId;
}

void RefloatTeammatesMgr::LoadBallConfig() {
    if (auto table =
            ResourcesMgr::Instance().GetRes<RefloatNpCatchBallObject>(RefloatNpCatchBallObject::path))
        ballPictures_ = std::move(table->staticData);
    else
        GameLogging::Error("The ball picture table is missing");
}

std::vector<RefloatNpCatchBallData> RefloatTeammatesMgr::GetBallData(int count) {
    constexpr int minPictures = 32;
    // If loading failed before, the list is still empty and the next call tries again.
    if (ballPictures_.empty()) LoadBallConfig();
    auto pictures = ballPictures_;
    // Negative counts end here too, so the cast to an unsigned size below can't wrap around.
    if (count < minPictures)
        GameLogging::Error("The ball needs at least {0} pictures, not {1}", minPictures, count);
    else if (std::size_t(count) > ballPictures_.size())
        GameLogging::Error("The ball picture table has fewer than {0} pictures", count);
    else {
        // Shuffling the whole copy before cutting it makes the choice random as well as the order:
        // with 50 pictures and a count of 40, any 10 may drop out. The kept table stays in its own
        // order.
        std::ranges::shuffle(pictures, std::mt19937(std::random_device()()));
        pictures.resize(count);
    }
    return pictures;
}

void RefloatTeammatesMgr::Clear() {
    mates_.clear();
    Type = {};
    // Emptying the queue sends no refusals to the players in it.
    InviterUidQueue = {};
    InviteData = nullptr;
    CurInviterUid.clear();
    CurInviteeUid.clear();
    IsAppraiseAndFocusVa = AppraiseAndFriend = RemindReady = false;
}

void RefloatTeammatesMgr::OnUnload() {
    Clear();
    ballPictures_.clear();
}
