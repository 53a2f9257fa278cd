#pragma once
#include "lobby/rooms/room.h"

namespace MobaRoom {
struct NewRoom {
    std::string password;
    int instanceType = 0;   // the battle's map and mode; 0: for five against five
    int allowWatch = 1, openJudge = 0;
    int maxPlayerNum = 0;   // of a ranked team
    int cpId = 0;           // the tournament, and the pairing that meets in the room
    std::string cpVsId;
};

// Everything that the client asks of the lobby for a room. The same message has an id of its own for each
// type of room; those that a type doesn't have aren't sent.
struct RoomHelper {
    static void CreateNewRoom(RoomType roomType, const NewRoom& room = {});
    static void CreateRoomAndMatch(RoomType roomType, const NewRoom& room = {});   // alone
    static bool EnterRoom(std::int64_t roomId, const std::string& password, const std::string& roomsId,
                          RoomType roomType, int LadderLevel, int MaxPlayerNum, int From, bool waitResponse);
    // Enters a room as soon as the lobby has answered what was asked before.
    static void EnterRoomInTurn(std::int64_t roomId, const std::string& password, const std::string& roomsId,
                                RoomType roomType, int MaxPlayerNum = 0);

    // These concern the current room; without one nothing is sent.
    static void ExitRoom(std::int64_t roomId);
    static void CancelMatchAndExit(std::int64_t roomId, int maxPlayerNum);
    static void LadderCancelTeamMatch(std::int64_t roomId);
    static void LadderConfirmEnter(std::int64_t roomId);
    static void InviteFriend(std::int64_t roomId, const std::string& password,
                             const std::vector<std::string>& friends);
    static void OpenInvitePerMission(std::int64_t roomId, const std::string& summingUId);
    static void KickPlayer(std::int64_t roomId, int pos);
    static void SwitchPosition(std::int64_t roomId, int pos);
    static void SwitchJudgeSeat(std::int64_t roomId, int pos, bool isOpen);
    static void ReqSwapPosition(std::int64_t roomId, const std::string& target);
    static void RespSwapPosition(std::int64_t roomId, int agree);
    static bool SendRoomChat(std::int64_t roomId, const std::string& content, int flag);
    static void StartGame(std::int64_t roomId);
    static void SelectHero(std::int64_t roomId, int heroId);
    static void ConfirmSelectHero(std::int64_t roomId);
    static void ConfirmSelectHeroData(std::int64_t roomId, int heroId, ConfirmDataType type, int value);

    // What follows is for tournaments.
    static void AdjustPosition(RoomType roomType, std::int64_t roomId, int fromId, int toId);
    static void PenalizeWaiver(RoomType roomType, std::int64_t roomId, int cpId,
                               const std::vector<std::string>& teamIds);

    // About the current room; false without one.
    static bool IsOpenRecommendWay();   // its players choose lanes
    static bool IsMatch1V1();
    static bool IsRankSingle();   // alone in the ladder
    static bool IsCustomRoom();

    static bool IsMatch_Rank(const Room& room);
    static Ref<Summoner> GetFirstSummoner(const Room& room);   // who doesn't only watch
    // Whether that seat is on the side of the player, who is on `playerSeat`; -1: on none.
    static bool IsPlayerTeammate(const Room* room, int thisSeat, int& playerSeat);

    static void GetTalentSkillsLs(std::vector<int>& list);   // that can be chosen in the current room
    static void GetTrainingTalentSkillsLs(std::vector<int>& list);
    static bool SendSelected(ConfirmDataType type, int value);   // what the player has chosen; false: nowhere
    static void SendSelectedSkin(int skinId) { SendSelected(ConfirmDataType::skinId, skinId); }

    static int MasterLadderLevel(const Room& room);        // 0, too, when he isn't known
    static std::string GetRoomDescByType(RoomType type);   // "Ranked game"; empty: it has no name

    // The current room as a text that others can enter it by.
    static std::string GetRoomInfoByBase64();
    static void EnterRoomByBase64(const std::string& text);   // nothing, when it isn't such a text
    // Tells the spectators' server of it. Empty: there is no such server.
    static std::string GetCSRoomURL();
};
}   // namespace MobaRoom
