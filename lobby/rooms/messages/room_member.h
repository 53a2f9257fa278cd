#pragma once
#include "engine/text/localization.h"
#include "engine/text/told_text.h"
#include "lobby/players/summoner_info.h"
#include "lobby/profile/heads.h"
#include "lobby/profile/society.h"
#include "lobby/rooms/mates/mate_tables.h"

// What a player's nameplate shows. Messages about rooms and battles send it separately.
inline void SetSociety(const std::string& uid, SexType sex, SocietyType auth) {
    const Ref<SocietyInfo> society = SocietyHelp::CreateSociety(uid);
    society->Nameplate.Sex = sex;
    society->Type = auth;
}

// Takes over what the lobby sends about a room's member. The whole room (EnterRoomResponse) and the update of
// one seat (PushRoomPosInfoUpdate) have different records for it, with the same names.
template <class Roomer> void ReadMember(SummonerInfo& info, const Roomer& roomer) {
    info.Uid = *roomer.Uid;
    info.Name = *roomer.Name;
    info.Level = roomer.Level;
    info.VipLevel = roomer.VipLev;
    info.LookFace = HeadId(roomer);
    info.HeadBox = roomer.HeadFrame;
    info.HeroIDNotifier.SetValue(roomer.HeroId);
    info.CpTitle = roomer.CpTitle;
    info.LadderLevel = roomer.LadderLevel;
    info.LadderStatusFlag = roomer.LadderStatusFlag;
    info.Score = roomer.Score;
    info.ReputationScore = roomer.Reputation;
    info.CatchUid = *roomer.CatchUid;
    info.NpId = roomer.NpId;
    info.ClickGoodNum = roomer.Praise;
    SetSociety(info.Uid, SexType(roomer.Sex), SocietyType(roomer.Auth));
}

// The lobby only sends names for computer players who stand in for somebody. A caught one is described in a
// table.
inline void DescribeComputer(SummonerInfo& info) {
    const auto* const mate = info.NpId ? RefloatAIDataMgr::Instance().GetRefloatAIData(info.NpId) : nullptr;
    if (info.Name.empty()) info.Name = mate ? mate->Name() : LocalText("Room.AI");
    if (!mate || info.LookFace) return;
    info.LookFace = mate->lookFace;
    info.HeadBox = mate->headFrame;
    SetSociety(info.Uid, mate->sex, mate->auth);
}

// A room's member with their choices for the battle, as sent with the whole room.
template <class Seat> Ref<SummonerInfo> ReadSummoner(const Seat& seat) {
    const auto& roomer = seat.RoomerInfo;
    const Ref<SummonerInfo> info = make<SummonerInfo>();
    ReadMember(*info, roomer);
    if (seat.IsAi) DescribeComputer(*info);
    info->HeroSkinIDNotifier.SetValue(roomer.SkinId);
    info->RunePageNotifier.SetValue(roomer.RunePageId);
    info->RunePageName = ToldText(*roomer.RunePageName);
    info->GeniusSkillId = roomer.GeniusSkillId;
    info->PetId = roomer.PetId;
    info->CurWay = GameData::Item::RecommendWayType(roomer.Way);
    info->InvitePermission = roomer.InvitePermission == 1;
    info->RollHeroes() = roomer.RolledHeroes;
    info->RolledCount().SetValue(roomer.RollTimes);
    if (roomer.HasSpHeroPosList) info->CanSwapHeroList = roomer.SpHeroPosList;
    return info;
}
