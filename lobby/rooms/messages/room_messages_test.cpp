/*
 * Sends messages to the room receivers as JSON and compares the reaction, a line of words, with
 * the expected one. A word is a shown tip or text, or the number of a raised event, followed by
 * "=" and its argument when Describe or the stage can write it. Tips with a bare code appear as
 * "!5". The fixture builds the same room for each test, but within a test the messages share its
 * state, so the order of the cases matters. Only events that the fixture or the test listens to
 * can appear.
 */
#include "base/log.h"
#include "core/app/user_info_manager.h"
#include "core/events/game_event_manager.h"
#include "lobby/chat/events.h"
#include "lobby/login/message_stage.h"
#include "lobby/mail/user_message_business.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/ports/battle.h"
#include "lobby/records/battle_end_data.h"
#include "lobby/records/events.h"
#include "lobby/records/personal_records.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/lobby_reconnect_manager.h"
#include "lobby/rooms/mates/events.h"
#include "lobby/rooms/messages/args.h"
#include "lobby/rooms/messages/room_messages.h"
#include "lobby/select/draft/events.h"
#include "lobby/tournaments/events.h"
#include "protocol/messages.h"
#include "protocol/messages/simulated_lobby_msg_proto.h"
#include <gtest/gtest.h>
#include <set>

namespace {
using namespace MobaRoom;
namespace Event = LobbyEvent;

// Appends the given fields to the text if the argument holds an Args, and returns whether it did.
// This lets Describe try one type after another.
template <class Args, class... Fields>
bool Tell(const EventArg& argument, std::string& text, Fields Args::*... fields) {
    const Args* const args = argument.As<Args>();
    // The fold runs from left to right and puts a comma before a field once there is text: protoId
    // 104 and resultCode 3 become "104,3".
    if (args) ((text += (text.empty() ? "" : ",") + Format("{0}", args->*fields)), ...);
    return args;
}

std::string Describe(const EventArg& argument) {
    std::string text;
    // The chain stops at the first type that matches, so the fields of at most one are written.
    // Its result isn't needed. An argument of a type that is neither here nor below gives an empty
    // text.
    Tell(argument, text, &ResultCodeArgs::protoId, &ResultCodeArgs::resultCode) ||
        Tell(argument, text, &RoomLifeTimeArgs::roomId, &RoomLifeTimeArgs::lifeTime) ||
        Tell(argument, text, &RoomSwapArgs::originPos, &RoomSwapArgs::newPos) ||
        Tell(argument, text, &RoomReqSwapArgs::reqRoomerUid, &RoomReqSwapArgs::respRoomerUid,
             &RoomReqSwapArgs::swapInterval) ||
        Tell(argument, text, &RoomRespSwapArgs::reqRoomerUid, &RoomRespSwapArgs::respRoomerUid,
             &RoomRespSwapArgs::agree) ||
        Tell(argument, text, &RoomAdjustPosArgs::fromPos, &RoomAdjustPosArgs::toPos) ||
        Tell(argument, text, &RoomLockSeatArgs::pos, &RoomLockSeatArgs::open) ||
        Tell(argument, text, &RoomExitArgs::roomId, &RoomExitArgs::code, &RoomExitArgs::type) ||
        Tell(argument, text, &RoomMasterArgs::masterUid) || Tell(argument, text, &RoomInfoArgs::type) ||
        Tell(argument, text, &RoomEnterBsArgs::gateIp, &RoomEnterBsArgs::gatePort, &RoomEnterBsArgs::token,
             &RoomEnterBsArgs::hadNotifiedEnter) ||
        Tell(argument, text, &RoomChatArgs::summerId, &RoomChatArgs::chatString) ||
        Tell(argument, text, &VoicedChatArgs::Conferenceid, &VoicedChatArgs::Roomid) ||
        Tell(argument, text, &LobbyBPReqSwapArgs::reqID, &LobbyBPReqSwapArgs::targetID,
             &LobbyBPReqSwapArgs::time, &LobbyBPReqSwapArgs::data1) ||
        Tell(argument, text, &BattleEndRewardArgs::rewardType, &BattleEndRewardArgs::daily,
             &BattleEndRewardArgs::vip) ||
        Tell(argument, text, &BattleEndHonorArgss::mvp, &BattleEndHonorArgss::pentaKill) ||
        Tell(argument, text, &BattleEndMasteryArgs::heroID, &BattleEndMasteryArgs::MasteryTotal,
             &BattleEndMasteryArgs::MasteryCur) ||
        Tell(argument, text, &TraininSelectInfoArgs::heroId, &TraininSelectInfoArgs::skinId,
             &TraininSelectInfoArgs::runeId, &TraininSelectInfoArgs::talentId) ||
        Tell(argument, text, &BattleErrorInfo::errorCode, &BattleErrorInfo::priority);
    // Teammates are reduced to counts: type 1 with two computer mates and no players is "1,2,0".
    if (const auto* const mates = argument.As<RefloatTeammatesArgs>())
        text = Format("{0},{1},{2}", mates->Type, mates->AIMates.size(), mates->RoleMates.size());
    // Seats start with position and action. The rest appears only if a summoner came along:
    // "1:6,Bob,2,hero101,level9,way2" has one of type 2, while "-1:0" has none.
    if (const auto* const seat = argument.As<RoomPosArgs>()) {
        text = Format("{0}:{1}", seat->pos, seat->roomAction);
        if (const auto& info = seat->summonerInfo)
            text += Format(",{0},{1},hero{2},level{3},way{4}", info->Name, seat->summonerType, info->HeroId(),
                           info->Level, info->CurWay);
    }
    // Name and roomsid are joined without a separator, so Bob's invitation with roomsid "x" reads
    // "Bobx".
    if (const auto* const invite = argument.As<InviteGameData>()) text = invite->name + invite->roomsid;
    if (const auto* const end = argument.As<CompetitionEndArgs>())
        text = Format("{0},{1},{2}", end->SelfCamp, end->WinCamp, end->TeamInfos.size());
    return text;
}

// Ann (1) sits in room 7 on seat 0, Bob (2) on seat 1, a referee (3) on seat 10.
class RoomMessagesTest : public testing::Test, protected MessageStage {
protected:
    RoomMessagesTest() : MessageStage(Describe) {
        RegisterRoomMessages();
        UserInfoManager::Instance().Load();
        // Makes Ann the player; handlers find the player's own seat by this uid.
        SummonerMgr::Instance().PlayerUid = "1";
        room = make<Room>();
        room->RoomInfo = make<RoomInfo>(RoomType::Custom5V5);
        room->RoomInfo->Id = 7;
        room->RoomInfo->States = RoomStates::Teaming;
        // The summoners are created along with the seats because handlers look names up by uid.
        // Uid 9, which some cases use, is left out on purpose to stand for an unknown player.
        for (const auto& [seat, uid, name] : {std::tuple(0, "1", "Ann"), {1, "2", "Bob"}, {10, "3", "Eve"}}) {
            SummonerCreator::CreateSummoner(uid)->SummonerInfo->Name = name;
            room->RoomInfo->SeatsInfo[seat].SetSummonerUid(uid);
        }
        RoomMgr::Instance().AddRoom(room);
        // Takes only the id, so the room has to be added first.
        RoomMgr::Instance().SetCurRoom(7);
        // Some of these events are raised on the room, like ROOM_CONFIRM_ENTER, and others for
        // everybody, like ROOM_ADJUST_POSITION_ERROR_REFRESH. Listening in both places catches
        // either kind.
        for (int event = RoomEventDefine::ROOM_FSM_STATE_CHANGE;
             event <= RoomEventDefine::ROOM_REQUEST_EXIT_TEAMING_ROOM; ++event) {
            Listen(*room, event);
            Listen({event});
        }
        // Listens to fifty consecutive ids from the first one. An event added beyond them would go
        // unnoticed by the tests.
        for (int event = RefloatMateEventDefine::ShowWaitInviteeArea;
             event < RefloatMateEventDefine::ShowWaitInviteeArea + 50; ++event)
            Listen({event});
        // Discards what the setup itself may have caused, so that the first reaction of a test
        // contains only its own words.
        TakeWords();
    }

    // The managers are singletons that outlive the fixture; without this, rooms and user data
    // would leak into the next test.
    ~RoomMessagesTest() override {
        RoomMgr::Instance().Clear();
        UserInfoManager::Instance().Unload();
    }

    struct Case {
        const char* message;
        std::string json, reaction;
    };

    // Runs the cases in the given order and goes on after a mismatch. The message and its JSON are
    // printed with a failure, since the line number alone wouldn't tell the case.
    void Expect(std::initializer_list<Case> cases) {
        for (const auto& [message, json, reaction] : cases)
            EXPECT_EQ(ReactionTo(message, json), reaction) << message << json;
    }

    Ref<Room> room;
    LogCapture log;
    UserInfoManager& user = UserInfoManager::Instance();
};

TEST_F(RoomMessagesTest, ErrorsInResponsesAreShown) {
    // Appears in the expected text about reputation, "Ranked matches need 80 points".
    user.ReqRankReputation = 80;
    // Uid 9 has no summoner, so the expected text names only Ann and Bob.
    const std::string punished =
        R"("punishUids":[{"uid":"1","time":1},{"uid":"9","time":1},{"uid":"2","time":1}])";
    // A field left out of the JSON reads as zero, so "{}" is a success. For code 2, state 3 picks
    // the third of the five texts, while 9 and the missing state lie outside them and give the
    // plain code. Code 4033 without a list shows nothing, with punishUids it names the suspended,
    // and with an empty punishUids it names those in forbidUids.
    Expect({
        {"EnterNewRoomResponse", "{}", ""},
        {"EnterNewRoomResponse", R"({"code":4009})", Words(Event::QUICKLY_ENTER_ROOM_FAIL)},
        {"EnterNewRoomResponse", R"({"code":2,"currentState":3})", "Room.PlayerFighting "},
        {"EnterNewRoomResponse", R"({"code":2,"currentState":9})", "!2 "},
        {"EnterNewRoomResponse", R"({"code":2})", "!2 "},
        {"EnterNewRoomResponse", R"({"code":8881})", "LimitedOpen.RankTip "},

        {"ExitRoomResponse", "{}", ""},
        {"RoomKickResponse", R"({"code":5})", "!5 "},
        {"ReqSwapPostionResponse", R"({"code":4035})", "4035 "},
        {"RespSwapPostionResponse", R"({"code":4036})", "4036 "},
        {"RoomAdjustPositionResponse", R"({"code":7})",
         Words(RoomEventDefine::ROOM_ADJUST_POSITION_ERROR_REFRESH, "!7")},
        {"OpenBattleVoiceResponse", R"({"code":1})", ""},

        {"StartGameResponse", R"({"code":0})", ""},
        {"StartGameResponse", R"({"code":4033})", ""},
        {"StartGameResponse", R"({"code":4033,)" + punished + "}",
         "!These players are suspended and can't play now: Ann, Bob "},
        {"StartGameResponse", R"({"code":4033,"punishUids":[],"forbidUids":[{"uid":"3","time":1}]})",
         "!These players are barred from the game: Eve "},
        {"StartGameResponse",
         R"({"code":4041,"repLackUids":[{"uid":"1","reputation":1},{"uid":"2","reputation":1}]})",
         "Ann, Bob: reputation too low. Ranked matches need 80 points. "},
        {"StartGameResponse", R"({"code":4032})", "!4032 "},
        {"ConfirmSelectHeroResponse", R"({"code":0})", "100000=104,0 "},
        {"ConfirmSelectHeroResponse", R"({"code":3})", "!3 100000=104,3 "},
        {"RankLadderDeselectHeroResponse", R"({"code":0})", "100000=1515,0 "},
        {"RoomRollResponse", R"({"code":8150})", "!8150 "},
        {"TeachRoomCreateResponse", "{}", "100000=2101,0 "},
        {"TeachRoomCreateResponse", R"({"code":112})", Words(Event::BATTLE_SERVER_DIE)},
        {"TeachRoomCreateResponse", R"({"code":4009})",
         Words(Event::QUICKLY_ENTER_ROOM_FAIL, "100000=2101,4009")},
    });
    // The reaction is of no interest here, only the count. It must be exactly 1, as the roll
    // refused with 8150 above mustn't have been counted.
    ReactionTo("RoomRollResponse", R"({"code":0})");
    EXPECT_EQ(SummonerMgr::Instance().Player()->SummonerInfo->RolledCount().Value(), 1);
}

TEST_F(RoomMessagesTest, SeatsChange) {
    const auto seat = [](int action, const char* more) {
        // Doubled braces are literal ones for Format. The result is an update of seat 1 in room 7,
        // where {0} is the action and {1} any further fields, which bring their own leading comma.
        return Format(R"({{"roomId":7,"roomType":100,"pos":1,"action":{0}{1}}})", action, more);
    };
    // The two hero ids differ to show which one is used: actions 0 and 6 take 101 from the roomer,
    // action 8 takes 105 from the message itself.
    const char* const bob =
        R"(,"heroId":105,"way":2,"roomer":{"uid":"2","heroId":101,"name":"Bob","level":9,"readystate":1})";
    const char* const message = "PushRoomPosInfoUpdate";
    Listen({LobbyBPEventDefine::PUSH_RoomPosInfoUpdate});
    // Expected before the other words of each update, and alone for room 8, which isn't the
    // player's.
    const std::string first = Words(LobbyBPEventDefine::PUSH_RoomPosInfoUpdate);
    // Seat 99 doesn't exist in the setup, yet its update is still raised, with an empty summoner.
    // The swap requests depend on their order: after 2 has asked 1, a request from 3 to 1 raises
    // nothing, while the same sender's request to 2 goes through. Messages for room 8 or about uid
    // 9 change nothing on the screen, apart from the first event of a seat's update.
    Expect({
        {message, seat(2, R"(,"currentSeat":7)"), first + "600304=1,7 "},
        {message, seat(0, bob), first + "600302=1:0,Bob,0,hero101,level9,way2 "},
        {message, seat(6, bob), first + "600302=1:6,Bob,2,hero101,level9,way2 "},
        {message, seat(8, bob), first + "600302=1:8,Bob,0,hero105,level9,way2 "},
        {message, seat(11, R"(,"way":3)"), first + "600302=1:11,,0,hero0,level0,way3 "},
        {message, seat(13, R"(,"level":10,"name":"Rob","sex":1)"),
         first + "600302=1:13,Rob,0,hero0,level10,way0 "},
        {message, R"({"roomId":8,"roomType":100,"pos":1,"action":0})", first},
        {message, R"({"roomId":7,"roomType":100,"pos":99,"action":13,"sex":1})",
         first + "600302=99:13,,0,hero0,level0,way0 "},

        {"PushRoomReqSwapPostion",
         R"({"roomId":7,"roomerId":"2","targetRoomerId":"1","spCountDownTime":9000})", "600600=2,1,9000 "},
        {"PushRoomReqSwapPostion",
         R"({"roomId":7,"roomerId":"3","targetRoomerId":"1","spCountDownTime":9000})", ""},
        {"PushRoomReqSwapPostion",
         R"({"roomId":7,"roomerId":"3","targetRoomerId":"2","spCountDownTime":9000})", "600600=3,2,9000 "},
        {"PushRoomRespSwapPostion", R"({"roomId":7,"roomerId":"2","targetRoomerId":"1","agree":2})",
         "600601=2,1,2 "},
        {"PushRoomSwapPos", R"({"roomId":7,"roomType":1,"fromPos":2,"toPos":6})", "600021=2,6 "},
        {"PushRoomSwitchJudgeSeat", R"({"roomId":7,"pos":10,"isOpenSeat":5})", "600801=10,True "},
        {"PushRoomSwitchJudgeSeat", R"({"roomId":8,"pos":10,"isOpenSeat":5})", ""},
        {"PushRoomUpdateReadyState", R"({"roomerId":"2","readystate":0})", "1600029=on "},
        {"PushRoomUpdateReadyState", R"({"roomerId":"9","readystate":1})", ""},
    });
    // Bob's seat updates above carry readystate 1 and the later PushRoomUpdateReadyState carries
    // 0, so the later one must have reached the seat.
    EXPECT_FALSE(room->RoomInfo->SeatsInfo[1].Readystate);
}

// Walks one room through its states, mostly by setting them directly, and sends the same messages
// again in each to show that the state decides the reaction.
TEST_F(RoomMessagesTest, FromTheTeamToTheBattle) {
    const auto chat = [&](const char* json) { return ReactionTo("PushRoomChat", json); };
    const char* const hi = R"({"roomId":7,"uid":"2","content":"hi","flag":0})";
    // The room is still teaming, so IsGathering holds: chat raises LOBBY_ROOMCHAT_ADDCHATDATA, and
    // a refusal is shown as a tip.
    EXPECT_EQ(chat(hi), Words(Event::LOBBY_ROOMCHAT_ADDCHATDATA));
    EXPECT_EQ(ReactionTo("RoomChatResponse", R"({"code":0})"), Words(Event::LOBBY_ROOMCHAT_ADDCHATDATA));
    EXPECT_EQ(ReactionTo("RoomChatResponse", R"({"code":4})"), "!4 ");
    // Confirming means nothing while the room is teaming, so the answer is dropped.
    EXPECT_EQ(ReactionTo("LadderConfireEnterResponse", R"({"code":0})"), "");
    // The same answer now raises the room's event with the player's seat, 0, and then the one for
    // everybody.
    room->RoomInfo->States = RoomStates::ConfirmMatch;
    EXPECT_EQ(ReactionTo("LadderConfireEnterResponse", R"({"code":0})"),
              Words("600307=0:0", Event::Room_SURE_MATCH));
    // IsGathering no longer holds: the chat push now carries sender and text, and the refusal with
    // code 4 arrives as a result event instead of a tip.
    room->RoomInfo->States = RoomStates::SelectHeroSelect;
    EXPECT_EQ(chat(hi), "100432=2,hi ");
    EXPECT_EQ(ReactionTo("RoomChatResponse", R"({"code":4})"), "100000=711,4 ");

    // These lie outside the ranges that the fixture listens to.
    Listen({LobbyBPEventDefine::PUSH_BSCountDown, LobbyBPEventDefine::PUSH_BPReqSwapHero,
            QJChatEventDefine::QJCHAT_ENTER_VOIP_CONFERENCE});
    // The swap's 15999 milliseconds are passed on as 15, whole seconds with the rest cut off. The
    // voice room's id is a text that has to be a number: "12x" gives 0, "12345" is kept. For room
    // 8, RoomEnterBsResponse does nothing, and RoomEnterSelectHeroResponse raises only its first
    // event.
    Expect({
        {"PushRoomTeamMatch", R"({"roomId":7})", Words(RoomEventDefine::ROOM_START_MATCH)},
        {"PushRoomCancelMatch", R"({"roomId":7,"countDownTime":30000})", "600902=7,30000 "},
        {"PushMatchFail", R"({"reason":1})", Words(RoomEventDefine::ROOM_MATCH_FAIL)},
        {"PushRoomGoesBackToWaitState", R"({"roomId":7,"countDownTime":5000})",
         "600301=7,5000 600305=7,5000 "},
        {"RoomEnterSelectHeroResponse", R"({"roomId":7,"countDownTime":15000})",
         "100626=on 600301=0,15000 600100 "},
        {"RoomEnterSelectHeroResponse", R"({"roomId":8,"countDownTime":15000})", "100626=on "},
        {"RoomEnterBsCountDownResponse", R"({"roomId":7})", "1901011=0 600301=0,0 600200 "},
        {"RoomEnterBsResponse", R"({"roomId":7,"gate_ip":"a","gate_port":5,"token":"t"})", "600007=a,5,t,1 "},
        {"RoomEnterBsResponse", R"({"roomId":8,"gate_ip":"a","gate_port":5,"token":"t"})", ""},
        {"PushBPReqSwapHero",
         R"({"roomId":7,"applicantId":"1","targetId":"2","countDownTime":15999,"data1":50})",
         "1901007=1,2,15,50 "},
        {"PushRoomJoinVoice", R"({"conferenceid":"c","roomid":"12x"})", "800001=c,0 "},
        {"PushRoomJoinVoice", R"({"conferenceid":"c","roomid":"12345"})", "800001=c,12345 "},
    });
}

TEST_F(RoomMessagesTest, InvitationsAndExits) {
    // Bob invites the player to room 8, which isn't the current one; kind goes into beCaught.
    const auto invited = [&](int kind) {
        return ReactionTo(
            "PushRoomInviteGame",
            Format(R"({{"roomId":8,"invitation":"2","invitationName":"Bob","password":"","type":100,)"
                   R"("roomsid":"x","beCaught":{0}}})",
                   kind));
    };
    // Sent before GuideStep is set, so the invitation is ignored.
    EXPECT_EQ(invited(0), "");
    user.GuideStep = 5;   // the first lessons are over
    const auto room = RoomMgr::Instance().CurRoom();
    ASSERT_TRUE(room);
    // Kept because the loop overwrites the state, and the exits further down have to start from
    // the real one.
    const RoomStates before = room->RoomInfo->States;
    // Each row has the room's state and the reactions to kinds 0 and 1. The same invitation leads
    // to a different event depending on whether the room is idle or teaming, and kind 2 gives none
    // in either.
    for (const auto& [state, invitation, catching] :
         {std::tuple{RoomStates::Idle, "100085=Bobx ", "100339=Bobx "},
          {RoomStates::Teaming, "100339=Bobx ", "1600043=Bobx "}}) {   // 100339: the question waits
        room->RoomInfo->States = state;
        EXPECT_EQ(invited(0), invitation);
        EXPECT_EQ(invited(1), catching);
        EXPECT_EQ(invited(2), "");
    }
    room->RoomInfo->States = before;

    Listen({BattleEvent::BATTLE_EXIT_ROOM, BattleEvent::BATTLE_END_BACK_LOBBY,
            BattleEvent::BATTLE_REFEREE_EXIT_ROOM});
    // The player isn't in a battle yet, so PushRoomExit with code 112 is passed on with room, code
    // and type. During the battle below, the same message has another reaction.
    Expect({
        {"PushRoomExit", R"({"roomId":7,"code":112})", "600306=7,112,100 "},
        {"PushRoomBeKicked", R"({"roomId":7})", "600711=-1:0 "},
        {"PushRoomReqExit", "{}", "600710=100 "},
        {"PushRoomSubstitutionMaster", R"({"roomId":7,"masterId":"2"})", "600300=2 "},
        {"PushBackToLobby", "{}", Words(Event::BATTLE_SERVER_DIE)},   // this isn't the lobby's scene
    });
    // The player is now the referee on seat 10, and the same push raises one event more than it
    // did for Ann.
    SummonerMgr::Instance().PlayerUid = "3";
    EXPECT_EQ(ReactionTo("PushRoomReqExit", "{}"),
              Words("600710=100", BattleEvent::BATTLE_REFEREE_EXIT_ROOM));

    user.UserState.SetValue(UIEnum::UserState::Battle);
    // During a battle on their own device, players see a friend's invitation immediately, and are asked
    // afterwards.
    const auto waiting = [] {
        // Counts the invitations that are kept for a later question.
        return UserMessageDataMgr::Instance().GetDataForType(IUserMessageData::InviteGame).size();
    };
    const RoomType type = room->RoomInfo->Type;
    // The invitations sent above may still be stored; the counts below need to start from none.
    UserMessageDataMgr::Instance().ClearData();
    EXPECT_EQ(invited(0), "100339=Bobx ");
    EXPECT_EQ(waiting(), 1u);
    room->RoomInfo->Type = RoomType::Training;
    // In a training room the invitation's text is shown at once as well. The count stays at 1
    // after this second invitation.
    EXPECT_EQ(invited(0), "100339=Bobx Bob invites you to a custom game. ");
    EXPECT_EQ(waiting(), 1u);
    // Puts the type back, because the exits below are expected for the original room and not for a
    // training one.
    room->RoomInfo->Type = type;
    UserMessageDataMgr::Instance().ClearData();
    // All three exits end with 200020. Code 112 raises BATTLE_SERVER_DIE before it, code 115 an
    // error text with its priority, and code 102 nothing else.
    Expect({
        {"PushRoomExit", R"({"roomId":7,"code":112})", Words(Event::BATTLE_SERVER_DIE, 200020)},
        {"PushRoomExit", R"({"roomId":7,"code":115})", "200022=LocalBs.Error,1 200020 "},
        {"PushRoomExit", R"({"roomId":7,"code":102})", "200020 "},
    });
    // The exits have ended the room; it is read through the variable taken before them.
    EXPECT_EQ(room->RoomInfo->States, RoomStates::Invalid);
}

TEST_F(RoomMessagesTest, TeammatesAreCaught) {
    const std::string mate =
        R"({"roleId":"5","name":"","lookFace":1,"headFrame":1,"customLookFace":"","sex":1,)"
        R"("npFrame":1,"signature":"","auth":1,"voice":""})";
    // The first number tells which list was used: 1 for computer mates, 2 for players, 0 for
    // neither. In the first case both lists are filled, and the one player is left out of the
    // result. A failed CaughtRoleRefuseInviteResponse shows nothing, unlike a failed
    // InviteCaughtAIResponse.
    Expect({
        {"CatchTeammatesResponse", R"({"code":0,"aimates":[3,7],"rolemates":[)" + mate + "]}",
         "1600001=1,2,0 "},
        {"CatchTeammatesResponse", R"({"code":0,"aimates":[],"rolemates":[)" + mate + "]}", "1600001=2,0,1 "},
        {"CatchTeammatesResponse", R"({"code":0})", "1600001=0,0,0 "},
        {"InviteCaughtRoleResponse", R"({"code":8121})", "1600006=8121 "},
        {"InviteCaughtAIResponse", R"({"code":8121})", "!8121 "},
        {"InviteCaughtAIResponse", R"({"code":0})", "1600005=0 "},
        {"CaughtRoleRefuseInviteResponse", R"({"code":5})", ""},
        {"PushRefuseCaughtInvite", R"({"roleId":"5"})", "1600009=5 "},
    });
}

TEST_F(RoomMessagesTest, BattleResultsAreProcessed) {
    // A reference, so that the check after the message sees the value as it is then.
    const bool& settled = BattleResultData::Instance().battleEndData.bLobbyEnd;
    for (int event = UILogicEventDefine::UILogicEvent_LobbyEndHonor;
         event <= UILogicEventDefine::UILogicEvent_BattleEndRecord; ++event)
        Listen({event});
    // These two are heard on the game's event manager, not on the one that the other Listen calls
    // use.
    Listen(GameEventManager::Instance(), UILogicEventDefine::UILogicEvent_CompetitionEnd);
    Listen(GameEventManager::Instance(), LevelEventDefine::LOBBYMSG_BATTLE_END_WHEN_LOADING);
    // The end of the battle arrives while the player is still loading it.
    user.UserState.SetValue(UIEnum::UserState::BattleLoading);

    // Left open at both ends, so that the parts can be appended before the outer braces are added.
    const char* const record =
        R"("battleRecordId":"b","battleRecord":{"rType":7,"startTime":1,"expendTime":2,"winCamp":1,"records":[{"uid":"1",
        "battleLevel":1,"camp":1,"pos":0,"heroId":101,"eval":87,"money":1,"kill":1,"dead":1,"assists":1,"items":[4,5],
        "honor":1,"serialKill":1,"onceKill":1,"damage":1,"beHurt":1,"damageHero":1,"destroyBuild":1,"killMonster":1,
        "name":"Ann","vipLev":1,"uidType":5,"catchUid":"2","npId":1,"auth":1,"skinId":1,"headgear":1}]})";
    const std::string parts =
        R"(,"ladderScore":{"daily":3},"exp":{"daily":1,"vip":2},"mastery":{"heroId":101,"addNum":1,"totalNum":9},)"
        R"("honorShow":{"mvp":1},"cpRoomInfo":{"cpType":1,"cpId":1,"cpStep":1,"riseCamp":1,"nextTime":1,"cpTeamsInfo":[)"
        R"({"camp":1,"teamId":"","name":"","nameAbbr":"","medal":1,"score":1}]})";
    // The order of the events isn't that of the JSON: exp (type 0, daily 1, vip 2) comes before
    // ladderScore (type 2, daily 3, no vip). Mastery gives the total 9 before the added 1, and the
    // missing pentaKill reads as 0.
    EXPECT_EQ(ReactionTo("BattleEndRewardResponse", "{" + (record + parts) + "}"),
              "500200=0,1,2 500200=2,3,0 500201=101,9,1 500190=1,0 500255 500262=1,1,1 1501 ");
    EXPECT_TRUE(settled);
    const Ref<BattleRecordsData> records = LobbyPersonalRecordsMgr::Instance().OtherTmpData;
    ASSERT_TRUE(records);
    EXPECT_EQ(records->records[0].eval, 87);
    // The record's uidType 5 has to arrive as a computer player.
    EXPECT_EQ(records->records[0].summonerType, BattleRecordsData::SummonerType::AI);
    EXPECT_EQ(records->records[0].items, (std::vector{4, 5}));
    // With an error code, none of the rewards are raised, only the last event.
    EXPECT_EQ(ReactionTo("BattleEndRewardResponse", R"({"code":1})"), "1501 ");
}

TEST_F(RoomMessagesTest, TheRoomListCreatesRooms) {
    // The room id is larger than 2,147,483,647, the most a signed 32-bit integer holds, so the
    // test fails if the id is narrowed on its way. The total of 37 with one row shows that the
    // count isn't taken from the rows.
    const char* const rooms =
        R"({"code":0,"roomNumber":37,"roomsInfo":[{"lookFace":1,"masterName":"Bob","roomId":3000000000,"number":2,
        "locked":1,"roomType":100,"maxNumber":10,"headFrame":1}]})";
    EXPECT_EQ(ReactionTo("GetRoomListResponse", rooms), Words(Event::GET_ROOM_LIST));
    EXPECT_EQ(RoomMgr::Instance().roomListCount, 37);
    const auto listed = RoomMgr::Instance().GetRoom(3'000'000'000);
    ASSERT_TRUE(listed);
    EXPECT_TRUE(listed->RoomInfo->IsLocked);
    user.UserState.SetValue(UIEnum::UserState::Lobby_MatchRoom);
    // With the player in a match room the new total of 5 must be ignored, so the count below is
    // still 37.
    EXPECT_EQ(ReactionTo("GetRoomListResponse", R"({"code":0,"roomNumber":5})"), "");
    EXPECT_EQ(RoomMgr::Instance().roomListCount, 37);
}

TEST_F(RoomMessagesTest, AllHaveAnId) {
    // Collects the names of the messages that the client can receive, from the lobby and from the
    // simulated one. Rows without a received name are skipped.
    std::set<std::string_view> receivedNames;
    for (const auto channel : {GameMsg::LobbyMessages(), GameMsg::SimulatedLobbyClientMessages()})
        for (const GameMsg::MessageRow& row : channel)
            if (row.received) receivedNames.insert(row.received);
    // A receiver whose message is in neither channel has no id to arrive under. The name is
    // printed on failure, as the loops don't show which row it was.
    for (ReceiverTable* const table : roomReceiverTables)
        for (const GameMsg::Receiver& row : table())
            EXPECT_TRUE(receivedNames.count(row.fields->name)) << row.fields->name;
}
}   // namespace
