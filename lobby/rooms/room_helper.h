#pragma once
#include "lobby/rooms/room.h"
#include "protocol/messages/chat_types.h"

namespace MobaRoom {
struct NewRoom {
    std::string password;
    int instanceType = 0;   // the map, if the room is a Custom1V1; all others have only one
    int allowWatch = 1, openJudge = 0;
    int maxPlayerNum = 0;   // size of a ranked team
    int cpId = 0;           // the tournament; cpVsId: the pairing that meets in the room
    std::string cpVsId;
};

// Requests about rooms to the lobby. The same message has a different id for each type of room; a message
// that a type doesn't have isn't sent.
struct RoomHelper {
    static void CreateNewRoom(RoomType roomType, const NewRoom& room = {});
    static void CreateRoomAndMatch(RoomType roomType, const NewRoom& room = {});   // for a player alone
    // With `waitResponse`, as soon as the lobby has answered all earlier requests.
    static void EnterRoom(std::int64_t roomId, const std::string& password, const std::string& roomsId,
                          RoomType roomType, int LadderLevel, int MaxPlayerNum, int From, bool waitResponse);
    static void EnterRoomInTurn(std::int64_t roomId, const std::string& password, const std::string& roomsId,
                                RoomType roomType, int MaxPlayerNum = 0);

    // Requests about the current room; without one nothing is sent.
    static void ExitRoom(std::int64_t roomId);
    static void CancelMatchAndExit(std::int64_t roomId, int maxPlayerNum);
    static void LadderCancelTeamMatch(std::int64_t roomId);
    static void LadderConfirmEnter(std::int64_t roomId);
    static void InviteFriend(std::int64_t roomId, const std::string& password,
                             const std::vector<std::string>& friends);
    static void OpenInvitePerMission(std::int64_t roomId, const std::string& uid);
    static void KickPlayer(std::int64_t roomId, int pos);
    static void SwitchPosition(std::int64_t roomId, int pos);
    static void SwitchJudgeSeat(std::int64_t roomId, int pos, bool isOpen);
    static void ReqSwapPosition(std::int64_t roomId, const std::string& target);
    static void RespSwapPosition(std::int64_t roomId, int agree);
    static bool SendRoomChat(std::int64_t roomId, const std::string& content, ChatType flag);
    static void StartGame(std::int64_t roomId);
    static void SelectHero(std::int64_t roomId, int heroId);
    static void ConfirmSelectHero(std::int64_t roomId);
    static void ConfirmSelectHeroData(std::int64_t roomId, int heroId, ConfirmDataType type, int value);

    // For tournaments.
    static void AdjustPosition(RoomType roomType, std::int64_t roomId, int fromId, int toId);
    static void PenalizeWaiver(RoomType roomType, std::int64_t roomId, int cpId,
                               const std::vector<std::string>& teamIds);

    // About the current room; false without one.
    static bool IsOpenRecommendWay();   // players choose their lanes
    static bool IsMatch1V1();
    static bool IsRankSingle();   // a ranked match for a player alone
    static bool IsSolo();         // any match for a player alone
    static bool IsCustomRoom();   // unlike IsCustom(type), false for duels

    static bool IsMatch_Rank(const Room& room);
    static Ref<Summoner> GetFirstSummoner(const Room& room);   // the first who isn't a referee, or null
    // Whether the seat is on the player's side. Sets `playerSeat` to the player's own seat, or -1.
    static bool IsPlayerTeammate(const Room* room, int thisSeat, int& playerSeat);

    static void GetTalentSkillsLs(std::vector<int>& list);   // available in the current room
    static void GetTrainingTalentSkillsLs(std::vector<int>& list);
    static bool SendSelected(ConfirmDataType type, int value);   // the player's choice; false without a room
    static void SendSelectedSkin(int skinId) { SendSelected(ConfirmDataType::skinId, skinId); }

    static int MasterLadderLevel(const Room& room);        // 0 also if the master isn't known
    static std::string GetRoomDescByType(RoomType type);   // such as "Ranked game"; empty if it has none

    // The current room as a text with which others can enter it.
    static std::string GetRoomInfoByBase64();
    static void EnterRoomByBase64(const std::string& text);   // ignores texts of any other kind
    // The address that reports the current room to the spectators' server. Empty if there is no such server.
    static std::string GetCSRoomURL();
};
}   // namespace MobaRoom
