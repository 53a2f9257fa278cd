/*
 * Describes the current room as a MatchRoomEnterRequset, for a battle on this device.
 * CreateMatchRoomEnterRequest copies the room's own data and then adds a seat for each summoner.
 * Write fills that seat from what is known locally, and SetUserInfo adds what the lobby has
 * reported about the same member.
 */
#include "lobby/rooms/device_room.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/room_mgr.h"

namespace MobaRoom {
namespace {
using namespace GameMsg;
using Seat = MatchRoomEnterRequset::MsgRoomInfo::MsgRoomersInfo;

// Looks the member up by id in two separate lists, so one part may be found without the other.
// Without a match, that part of user keeps its initial values. The loops don't stop at a match, so
// of several entries with one id, the last stays.
void SetUserInfo(Seat::_UserInfo& user, const LocalBSInfoRecv& players, const std::string& uid) {
    for (const auto& player : players.LocalBsInfo) {
        if (player.UserId != uid) continue;
        user.UserId = player.UserId;
        user.SkinId = player.SkinId;
        user.TalentSkillType = player.TalentSkillType;
        user.PassiveSkillType = player.PassiveSkillType;
        user.EyeSkinId = player.EyeSkinId;
        user.Rune = player.Rune;
        user.PetInfo = player.PetInfo;
    }
    for (const auto& player : players.UserInfo) {
        if (player.UserId != uid) continue;
        user.BaseInfo = player;
        user.BaseInfo.UserId = {};   // already set above
    }
}

// Expects a summoner whose SummonerInfo is set, since it is used without a test.
void Write(Seat& seat, const Summoner& summoner, const std::string& masterUid) {
    const SummonerInfo& info = *summoner.SummonerInfo;
    seat.IsAi = summoner.SummonerType == SummonerType::AI;
    auto& roomer = seat.RoomerInfo;
    roomer.Uid = info.Uid;
    roomer.Name = info.Name;
    roomer.Level = info.Level;
    roomer.LookFace = info.LookFace;
    roomer.HeadFrame = info.HeadBox;
    // Derived by comparing ids, so the master is marked even if SummonerMgr doesn't know that
    // summoner.
    roomer.IsMaster = info.Uid == masterUid;
    roomer.VipLev = info.VipLevel;
    roomer.HeroId = info.HeroId();
    roomer.SkinId = info.SkinId();
    roomer.RunePageId = info.RunePageId();
    roomer.RunePageName = info.RunePageName;
    roomer.GeniusSkillId = info.GeniusSkillId;
    roomer.PetId = info.PetId;
    roomer.LadderLevel = info.LadderLevel;
    roomer.InvitePermission = info.InvitePermission;
    roomer.RollTimes = info.RolledCount().Value();
}
}   // namespace

Ref<MatchRoomEnterRequset> CreateMatchRoomEnterRequest(const LocalBSInfoRecv& players) {
    const Ref<Room> current = RoomMgr::Instance().CurRoom();
    if (!current) {
        GameLogging::Error("Can't start a local battle: there is no room");
        return nullptr;
    }
    const RoomInfo& info = *current->RoomInfo;
    const Ref<MatchRoomEnterRequset> record = make<MatchRoomEnterRequset>();
    auto& room = record->RoomInfo;
    // The master is looked up just for the name, and the lookup may fail without stopping the
    // request.
    const Ref<Summoner> master = SummonerMgr::Instance().GetSummoner(info.MasterUid());
    room.MasterName = master ? master->SummonerInfo->Name : "";
    room.CountDownTime = info.LifeTime();
    room.RoomId = info.Id;
    room.Password = info.Password;
    room.InstanceType = info.InstanceType;
    room.Status = int(info.States);
    room.RoomType = int(info.Type);
    room.Conferenceid = "";
    room.LocalBs = info.LocalBs;
    // Seats are appended in the order of Summoners(), which therefore decides their positions in
    // the request.
    for (const Ref<Summoner>& summoner : info.Summoners()) {
        // The reference is used within this pass only, because adding the next seat may move the
        // earlier ones.
        Seat& seat = room.RoomersInfo.emplace_back();
        Write(seat, *summoner, info.MasterUid());
        SetUserInfo(seat.UserInfo, players, summoner->InstanceID());
    }
    record->BattleInfo.Token = record->BattleInfo.GateIp = "";
    return record;
}
}   // namespace MobaRoom
