/*
 * Copies the fields of a lobby message into the shared records of a player, for message types that
 * have the needed field names. TakeFriend builds on TakePlayer, which builds on TakeSociety, so a
 * friend's message needs the fields of all three, and a missing one stops the build. Candidate
 * fills just the society record and returns a list entry, so a player who was merely found isn't
 * recorded as a Summoner here.
 */
#pragma once
#include "lobby/friends/cross_server_data.h"
#include "lobby/friends/friend_mgr.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/profile/heads.h"
#include "lobby/profile/society.h"

// Reads players' data from messages, which all use the same field names.
struct FriendRecords {
    template <class M> static Ref<SocietyInfo> TakeSociety(const M& player) {
        const Ref<SocietyInfo> society = SocietyHelp::CreateSociety(*player.Uid);
        society->Nameplate.Sex = SexType(player.Sex);
        society->Type = SocietyType(player.Auth);
        return society;
    }

    // Data of friends and voice actors alike.
    template <class M> static Ref<Summoner> TakePlayer(const M& player) {
        const Ref<Summoner> summoner = SummonerCreator::CreateSummoner(*player.Uid);
        // These fields are overwritten without a look at Has flags, so the message must be
        // complete. Partial updates are handled by OnUpdated in friend_messages.cpp.
        summoner->SummonerState = SummonerState(player.State);
        SummonerInfo& info = *summoner->SummonerInfo;
        info.Name = *player.Name;
        info.LookFace = HeadId(player);
        info.HeadBox = player.HeadFrame;
        info.Level = player.Level;
        info.VipLevel = player.VipLev;
        info.Headgear = player.Headgear;
        info.Time = player.Time;
        info.LadderLevel = player.LadderLevel;
        info.LadderStatusFlag = player.LadderStatusFlag;
        info.MaxLadderLevel = player.MaxLadderLevel;
        TakeSociety(player);
        return summoner;
    }

    // Records a player as a friend.
    template <class M> static Ref<Summoner> TakeFriend(const M& player) {
        const Ref<Summoner> summoner = TakePlayer(player);
        SummonerInfo& info = *summoner->SummonerInfo;
        info.PunishTime = player.PunishTime;
        info.ForbidTime = player.ForbidTime;
        info.platFormType = PlatFormType(player.Platform);
        info.Realm = *player.Realm;
        info.RealmVer = *player.RealmVer;
        summoner->IsFriend = true;
        CrossServerDataMgr::ServerData server{*player.Uid, *player.Realm, *player.RealmVer, ""};
        // Some message types may lack a realm group. The test happens at compile time, so they
        // still build, and the group stays empty.
        if constexpr (requires { player.RealmGroup; }) server.group = *player.RealmGroup;
        CrossServerDataMgr::Instance().SetServerData(server);
        return summoner;
    }

    // The list entry of a possible friend.
    template <class M> static FriendItemData Candidate(const M& player) {
        TakeSociety(player);
        FriendItemData candidate{PlayerLook::Of(player)};
        candidate.id = *player.Uid;
        candidate.level = player.Level;
        candidate.dan = player.LadderLevel;
        candidate.ladderStatusFlag = player.LadderStatusFlag;
        candidate.state = SummonerState(player.State);
        return candidate;
    }
};

// Defined here because it needs FriendRecords, and this header already includes friend_mgr.h.
// Later results of the same search land behind the earlier ones.
template <class Users> void FriendMgr::AddSearchFriendItemData(const Users& users) {
    for (const auto& user : users) searchFriendItemData.push_back(FriendRecords::Candidate(user));
}
