/*
 * These tests check the tables behind the room requests, then drive RoomHelper against the test
 * peer that Net provides and compare the requests it receives. The table tests walk through the
 * types of room and look up a mode, a map and a message for each. The others use a fixture that
 * registers one player and enters rooms built in memory. A test has to connect to the lobby before
 * it expects requests, and must enter a room before it asks anything about the current one.
 */
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/modes.h"
#include "lobby/rooms/room_creators.h"
#include "lobby/rooms/room_helper.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/rooms/room_request_ids.h"
#include "native/base64.h"
#include "net/net_test.h"
#include "net/recovery/server_info_manager.h"

namespace {
using namespace MobaRoom;
using enum RoomType;
using testing::ElementsAre;

TEST(Modes, CoverEveryTypeOfRoom) {
    // Goes through the enum's own list of names, so a newly added type is checked without any
    // change here.
    for (const EnumText& type : shapeOf<RoomType>.texts()) {
        const Mode& mode = ModeOf(RoomType(type.value));
        EXPECT_EQ(int(mode.type), type.value) << type.name;
        // NONE must have an empty name and every other type a name that isn't empty.
        EXPECT_EQ(mode.type == NONE, !*mode.name) << type.name;
        const bool isOnServers = mode.kind != RoomKind::None && mode.kind != RoomKind::OnDevice;
        EXPECT_EQ(MapOf(mode.type) != 0, isOnServers) << type.name << " needs a row in mode_rules.cpp";
    }
}

// Every id must belong to the message that RoomHelper sends with it.
TEST(RoomRequestIds, MatchTheirMessages) {
    // Indexed by the value of RoomRequest, so the order must follow that enum. Two requests may
    // send the same message, as the first two entries do.
    static constexpr const char* messages[] = {
        "CreateRoomRequest",
        "CreateRoomRequest",
        "EnterRoomRequset",
        "ExitRoomRequset",
        "LadderCancelTeamMatchRequest",
        "LadderCancelTeamMatchRequest",
        "LadderConfireEnterRequest",
        "RoomHandlerInviteRequest",
        "RoomHandlerOpenInvitePenrmissionRequest",
        "RoomKickRequset",
        "SwitchPostionRequest",
        "SwitchJudgeSeatRequest",
        "ReqSwapPostionRequest",
        "RespSwapPostionRequest",
        "RoomChatRequest",
        "StartGameRequset",
        "SelectHeroRequset",
        "ConfirmSelectHeroRequset",
        "RoomConfireHeroSelectDataRequest",
        "RoomAdjustPositionRequest",
        "PenalizeWaiverRequest",
    };
    // Catches a missing or surplus entry when compiling; a wrong order only shows when the test
    // runs.
    static_assert(std::size(messages) == std::size_t(RoomRequest::Count));
    const auto channel = GameMsg::Channel::Of(RemoteType::LOBBY);
    for (int request = 0; request < int(RoomRequest::Count); ++request)
        for (int type = 0; type <= int(CpCustomBp); type += 100) {
            const int id = RoomRequestId(RoomRequest(request), RoomType(type));
            // Id 0 means that this type of room doesn't have the request.
            if (!id) continue;
            // Stops the test here, because the next line dereferences the result.
            ASSERT_TRUE(channel->Find(id)) << id;
            EXPECT_STREQ(channel->Find(id)->sent, messages[request]) << id;
        }
}

class RoomHelperThreads : public Net {
protected:
    RoomHelperThreads() {
        // The room finds the player's seat by this uid, and the summoner must exist before Enter()
        // seats it. Level 3 comes back as "ladderLevel" in the expected requests.
        SummonerMgr::Instance().PlayerUid = "1";
        const Ref<Summoner> ann = SummonerCreator::CreateSummoner("1");
        ann->SummonerInfo->LadderLevel = 3;
    }

    // Makes a room with id 7 the current one, with the player as its master in seat 3.
    Ref<RoomInfo> Enter(RoomType type, int size = 0) {
        const Ref<RoomInfo> info = make<RoomInfo>(type);
        info->Id = 7;
        info->RoomsId = "x";
        info->Password = "p";
        info->MaxPlayerNum = size;
        info->SetMasterUid("1");
        info->SeatsInfo[3].SetSummonerUid("1");
        RoomCreatorFactory::CreateRoom(info);
        RoomMgr::Instance().SetCurRoom(7);
        return info;
    }

    // The requests sent so far, at least `count`.
    std::vector<std::string> Sent(std::size_t count) {
        // Waits for `count` requests but returns all that have arrived, so an unexpected extra one
        // makes ElementsAre fail.
        EXPECT_TRUE(Until([&] { return peer.Requests().size() >= count; }));
        return peer.Requests();
    }
};

// Of six calls only the last three may send anything. A request sent wrongly by an earlier call
// would come first in the list.
TEST_F(RoomHelperThreads, RequestsDependOnTheTypeOfRoom) {
    ASSERT_TRUE(ConnectLobby());
    RoomHelper::SelectHero(7, 101);   // there is no room
    RoomHelper::CreateRoomAndMatch(MatchRank, {.maxPlayerNum = 2});
    Enter(Training);
    RoomHelper::StartGame(7);   // trainings have no such request
    Enter(T5V5_RANK_BP, 5);
    RoomHelper::SelectHero(7, 101);
    RoomHelper::ConfirmSelectHeroData(7, 101, ConfirmDataType::petId, 4);
    RoomHelper::InviteFriend(7, "p", {"2"});
    EXPECT_THAT(
        Sent(3),
        ElementsAre(
            R"(3362 {"roomId":7,"type":1,"section":0,"heroId":101})",
            R"(3353 {"roomId":7,"heroInfo":{"heroId":101,"skinId":0,"runePageId":0,"geniusSkillId":0,"petId":4,"way":0}})",
            R"(3358 {"roomId":7,"friends":["2"],"password":"p","ladderLevel":3,"maxPlayerNum":5})"));
}

TEST_F(RoomHelperThreads, ARoomCanBeEnteredFromItsText) {
    ASSERT_TRUE(ConnectLobby());
    Enter(MatchRank, 2);
    const std::string text = RoomHelper::GetRoomInfoByBase64();
    // The text begins with the id, password and RoomsId from Enter() and ends with the team's
    // size.
    EXPECT_EQ(*FromBase64(text), "7,p,x,900,1,1359,2");
    // The first two texts must be ignored, so exactly one request is expected.
    for (const std::string& other : {std::string("?"), ToBase64("1,2,3"), text})
        RoomHelper::EnterRoomByBase64(other);
    EXPECT_THAT(
        Sent(1),
        ElementsAre(
            R"(1506 {"roomId":7,"password":"p","roomsid":"x","extention":{"from":1,"ladderLevel":3},"maxPlayerNum":2})"));
}

TEST_F(RoomHelperThreads, Teammates) {
    Enter(Custom1V1);
    EXPECT_FALSE(RoomHelper::IsCustomRoom());
    const Ref<Room> room = RoomMgr::Instance().CurRoom();
    int seat = 0;
    // The player has seat 3. Seat 4 is in the same camp, seat 5 is the first of the other camp,
    // and seat 10 belongs to a referee.
    for (const auto& [other, mate] : {std::pair(4, true), {5, false}, {10, false}})
        EXPECT_EQ(RoomHelper::IsPlayerTeammate(room.get(), other, seat), mate) << other;
    EXPECT_EQ(seat, 3);
    // Even without a room the seat is overwritten, so the 3 from before must not remain.
    EXPECT_FALSE(RoomHelper::IsPlayerTeammate(nullptr, 4, seat));
    EXPECT_EQ(seat, -1);
}
}   // namespace
