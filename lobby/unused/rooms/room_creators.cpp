/*
 * Builds a room for a type and translates the server's numbers into this program's enums.
 * CreateRoomInfo turns an entry answer into a RoomInfo, with GetRoomType and GetRoomState choosing
 * the enum values. CreateRoom then looks the type up in a table of features and states, fits a new
 * Room with matching controllers and hands it to RoomMgr. An unknown room number becomes
 * RoomType::None, which CreateRoom refuses.
 */
#include "lobby/unused/rooms/room_creators.h"
#include "lobby/unused/rooms/room_controllers.h"
#include "lobby/unused/rooms/room_mgr.h"
#include "protocol/messages/rooms.h"

// Not used yet: players gather in the rooms of lobby/rooms/.

namespace GameRoom {
namespace {
using enum RoomStates;
using enum Feature;
constexpr RoomStates all[] = {Idle,    Teaming, Matching, ConfirmMatch, SelectHeroSelect, SelectHeroReady,
                              EnterBS, Invalid},
                     withoutMatch[] = {Idle, Teaming, SelectHeroSelect, SelectHeroReady, EnterBS, Invalid},
                     onlyBattle[] = {Idle, EnterBS};
// The order within a list is the order in which AddDataControllers adds the controllers. The lists
// differ in small ways: the single variants add RollHero, match5V5 adds Catch, and alone has no
// InvitePermi.
constexpr Feature custom[] = {Master, LifeTime, SumInOut, SumInfo, InvitePermi, SelectHero, Swapseat},
                  customSingle[] = {Master,      LifeTime,   SumInOut, SumInfo,
                                    InvitePermi, SelectHero, Swapseat, RollHero},
                  match[] = {Master, LifeTime, SumInOut, SumInfo, InvitePermi, Match, SelectHero},
                  match5V5[] = {Master, LifeTime, SumInOut, SumInfo, InvitePermi, Match, SelectHero, Catch},
                  matchSingle[] = {Master,      LifeTime, SumInOut,   SumInfo,
                                   InvitePermi, Match,    SelectHero, RollHero},
                  alone[] = {Master, LifeTime, SumInOut, SumInfo, Match, SelectHero},
                  training[] = {LifeTime, SumInOut, SelectHero};

// BPRankCustom is 11, so its row is the eleventh, at index 10. A new RoomType needs a row at the
// matching position.
constexpr struct {   // by RoomType, starting at 1
    std::span<const Feature> features;
    std::span<const RoomStates> states;
} creators[] = {
    {custom, withoutMatch}, {customSingle, withoutMatch},
    {match5V5, all},        {match, all},
    {matchSingle, all},     {training, onlyBattle},
    {alone, all},           {match, all},
    {match, all},           {match, all},
    {custom, withoutMatch},
};
}   // namespace

Ref<Room> RoomCreatorFactory::CreateRoom(const Ref<RoomInfo>& roomInfo) {
    // None is 0 and would give index -1 in the table below, so it has to be turned away first.
    if (roomInfo->Type == RoomType::None) {
        GameLogging::Error("Can't create a room of type {0}", int(roomInfo->Type));
        return nullptr;
    }
    const auto& [features, states] = creators[int(roomInfo->Type) - 1];
    const Ref<Room> room = make<Room>();
    // The data handlers use room.RoomInfo without checking it, so it is set before any controller
    // is added.
    room->RoomInfo = roomInfo;
    AddDataControllers(*room, features);
    AddStateController(*room, states);
    AddStateViewController(*room);
    AddViewControllers(*room, features);
    AddRequestController(*room);
    // RoomMgr gets the room last, when its controllers are in place.
    RoomMgr::Instance().AddRoom(room);
    return room;
}

// The server's numbers don't follow RoomStates: 1 is Matching here but Teaming in the enum. Both 0
// and 5 mean Teaming, 6 gives ConfirmMatch, and -1 or 7 falls back to Idle.
RoomStates RoomHelp::GetRoomState(int stateId) {
    constexpr RoomStates states[] = {Teaming, Matching, SelectHeroSelect, SelectHeroReady,
                                     EnterBS, Teaming,  ConfirmMatch};
    return stateId >= 0 && stateId < int(std::size(states)) ? states[stateId] : Idle;
}

RoomType RoomHelp::GetRoomType(int roomType, int maxNum) {
    using enum RoomType;
    switch (roomType) {
    case 100: return Custom5V5;
    case 200: return Match5V5;
    case 300: return MatchAI5V5;
    case 500: return Training;
    case 700: return CustomSingle;
    case 800: return MatchSingle;
    // Ranked rooms share one number and are told apart by size: 2 gives RankDouble, while 3 gives
    // None.
    case 900: return maxNum == 1 ? RankSingle : maxNum == 2 ? RankDouble : maxNum == 5 ? Rank5V5 : None;
    case 1000: return BPRank;
    case 1100: return BPRankCustom;
    default: return None;
    }
}

Ref<RoomInfo> RoomHelp::CreateRoomInfo(const GameMsg::EnterRoomResponse& answer) {
    const auto& from = answer.RoomInfo;
    const Ref<RoomInfo> info = make<RoomInfo>();
    info->Id = from.RoomId;
    // Besides storing the time, rounded to seconds, this starts the countdown now: 14600 ms
    // becomes 15 s.
    info->SetStateLifeTimeMs(from.CountDownTime);
    info->Password = from.Password.value_or("");
    info->InstanceType = from.InstanceType;
    info->Type = GetRoomType(int(from.RoomType), from.MaxPlayerNum);
    info->State = GetRoomState(int(from.Status));
    info->LocalBs = from.LocalBs;
    info->IsCatch = from.RoomTarget == 1;
    return info;
}
}   // namespace GameRoom
