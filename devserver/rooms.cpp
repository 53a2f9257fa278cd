/*
 * Moves rooms through their stages, from gathering to battle and back, and tells the members what
 * changes. Update is the clock: it looks for matches, drops lost players and, when a stage's time
 * is up, passes the room to Next, which Confirm also calls once nobody is left to wait for.
 * EndBattles closes the circle by storing results and sending players back. Rooms live in a map by
 * id, and leaving or closing can erase one, so code that continues after such a call looks the
 * room up again. Seat changes go together with UpdateVoices, which keeps the voice relay in step.
 */
#include "devserver/rooms.h"
#include "base/format.h"
#include "base/system_time.h"
#include "devserver/connection.h"
#include "devserver/digests.h"
#include "devserver/draft.h"
#include "devserver/goods.h"
#include "devserver/ladder.h"
#include "devserver/player.h"
#include "devserver/records.h"
#include "devserver/runes.h"
#include "devserver/service.h"
#include "devserver/teams.h"
#include "protocol/messages/room_pushes.h"
#include "protocol/messages/rooms.h"
#include "protocol/messages/teammate_catching.h"
#include <numeric>
#include <ranges>

namespace DevServer {
namespace {
using namespace AnswerCode;
using namespace GameMsg;
namespace Id = ELobbyMsgProto;

// The first is how long the last stage before a battle lasts; the second is how long DropLost
// waits for a disconnected player in a team that isn't busy.
constexpr int battleCountdownMs = 10'000, returnTimeoutMs = 30'000;

// The fields for a member that a room and the news of a seat have in common.
template <class Roomer> void DescribeSeat(World& world, const Room& room, int seat, Roomer& roomer) {
    const Room::Seat& member = room.seats[seat];
    if (const auto player = FindPlayer(world.database, member.player)) {
        Describe(*player, roomer);
        roomer.Score = LadderOf(world.database, player->id).score;
        roomer.Praise = PraisesOf(world.database, player->id);
        if (const auto team = Teams::MemberOf(world, player->id)) roomer.CpTitle = team->title;
    }
    if (member.isComputer) {
        roomer.Uid = room.UidOf(seat);
        roomer.Name = member.name;
        const auto master = FindPlayer(world.database, room.master);
        // A computer player has no profile, so it borrows the master's level, or 1 if the master
        // isn't found.
        roomer.Level = master ? master->level : 1;
    }
    roomer.IsMaster = member.player == room.master;
    if (member.catcher) roomer.CatchUid = std::to_string(member.catcher);
    roomer.NpId = member.mate;
    // The master counts as ready without having to say so.
    roomer.Readystate = member.ready || roomer.IsMaster;
    roomer.HeroId = member.hero;
    roomer.Way = member.way;
}

// Says whether a swap of seats or, in a draft, of heroes is waiting for an answer.
template <class Roomer> void DescribeSwap(const Room& room, int seat, Roomer& roomer) {
    using enum MobaRoom::SwapStates;
    // Later it is refused.
    if (room.status != (room.draft ? Room::ChoosingHeroes : Room::Teaming)) return;
    constexpr int minTimeMs = 1000;   // clients count whole seconds, and 0 would mean that there is no limit
    for (int asked = 0; asked < int(room.seats.size()); ++asked) {
        const Room::Seat& member = room.seats[asked];
        // The request ends with its own time limit or with the stage, whichever comes first. If it
        // was made at 5000 and it is now 12500, 5000 + 10000 - 12500 leaves 2500 ms. At 14200 only
        // 800 would be left, and the request is no longer shown.
        const int asking = member.asker ? room.SeatOf(member.asker) : -1,
                  left = std::min(int(member.askedAt + Room::answerTimeoutMs - SystemTime::Steady()),
                                  room.TimeLeft());
        if (asking < 0 || left < minTimeMs || (seat != asked && seat != asking)) continue;
        // Both ends of the request see it: the one who was asked gets the state for answering, and
        // the one who asks gets the state for waiting.
        const int state = int(seat == asked ? Response : Request);
        const std::string other = room.UidOf(seat == asked ? asking : asked);
        if (room.draft) {
            roomer.SpHeroState = state;
            roomer.SpHeroRoomerId = other;
            roomer.SpHeroCountDownTime = left;
        } else {
            roomer.SwapPosState = state;
            roomer.SpRoomerId = other;
            roomer.SpCountDownTime = left;
        }
    }
}

// Removes what a member takes to the battle.
template <class Choices> void Hide(Choices& choices) {
    choices.HeroId = choices.SkinId = choices.RunePageId = choices.GeniusSkillId = choices.PetId = 0;
    choices.RunePageName = "";
    choices.Way = 0;
}
}   // namespace

// The pointer stays valid while other rooms come and go, but not after this room is erased.
Room* Rooms::Find(std::int64_t id) {
    const auto room = rooms_.find(id);
    return room == rooms_.end() ? nullptr : &room->second;
}

// Ids grow and the map is sorted by them, so the first hit is the player's oldest room. That is
// the team, as a match is opened after its teams.
Room* Rooms::TeamRoomOf(Role player) {
    const auto room =
        std::ranges::find_if(rooms_, [&](auto& each) { return each.second.SeatOf(player) >= 0; });
    return room == rooms_.end() ? nullptr : &room->second;
}

void Rooms::Tell(const Room& room, const LobbyPush& push, Role except) const {
    // Seats of computer players and players without a connection are passed over; nothing is kept
    // for them to receive later.
    for (const Room::Seat& seat : room.seats)
        if (Connection* const client =
                seat.player && seat.player != except ? world_.Find(seat.player) : nullptr)
            client->Push(push);
}

void Rooms::TellSide(const Room& room, int seat, const LobbyPush& push) const {
    const int side = Room::SideOf(seat), judgesSide = 2;
    // A referee's words go to everybody. The reverse doesn't hold: once there are sides, referees
    // don't get what a side says, because their own side is 2.
    const bool toAll = !room.HasSides() || side == judgesSide;
    for (int other = 0; other < int(room.seats.size()); ++other)
        if (const Role listener = room.seats[other].player;
            listener && other != seat && (toAll || Room::SideOf(other) == side))
            Push(world_, listener, push);
}

// Nothing is hidden here. Whoever sends the result to others must first remove what they may not
// know, as TellSeat does.
void Rooms::Describe(const Room& room, Action action, int seat, PushRoomPosInfoUpdate& push) const {
    const Room::Seat& member = room.seats[seat];
    push.Action = action;
    push.Pos = room.ToClientSeat(seat);
    push.RoomId = room.id;
    push.RoomType = int(room.type);
    push.HeroId = member.hero;
    push.SkinId = member.skin;
    push.RunePageId = member.runePage;
    if (member.runePage) push.RunePageName = RunePageName(world_, member.player, member.runePage);
    push.GeniusSkillId = member.talent;
    push.PetId = member.pet;
    push.Way = member.way;
    DescribeSeat(world_, room, seat, push.Roomer);
}

void Rooms::TellSeat(const Room& room, Action action, int seat, Role except) const {
    PushRoomPosInfoUpdate push;
    Describe(room, action, seat, push);
    if (action == Action::SummonerInfo)
        if (const auto profile = FindPlayer(world_.database, room.seats[seat].player))
            DevServer::Describe(*profile, push);
    // The same message serves both passes: it is complete in the first, and Hide empties it before
    // the second. With the order reversed, those who may know everything would get the emptied
    // one.
    for (const bool isSecret : {false, true}) {   // first those who may know everything
        for (int viewer = 0; viewer < int(room.seats.size()); ++viewer)
            if (const Role player = room.seats[viewer].player;
                player && player != except && room.IsSecret(seat, viewer) == isSecret)
                Push(world_, player, push);
        Hide(push);
        // The hero and the way are also in the nested description of the member, which Hide
        // doesn't reach.
        push.Roomer.HeroId = push.Roomer.Way = 0;
    }
}

void Rooms::TellLooks(Role player) const {
    for (const Room* const room : RoomsOf(player))
        TellSeat(*room, Action::SummonerInfo, room->SeatOf(player));
}

// The pointers are in order of id, and hold until one of these rooms is erased.
std::vector<const Room*> Rooms::RoomsOf(Role player) const {
    std::vector<const Room*> rooms;
    for (const auto& [id, room] : rooms_)
        if (room.SeatOf(player) >= 0) rooms.push_back(&room);
    return rooms;
}

template <class Message>
void Rooms::DescribeFor(Role player, const Room& room, int seat, Message& message) const {
    const Room::Seat& member = room.seats[seat];
    // Seats from `players` up to, but not including, `firstSubstitute` belong to the referees.
    // Only for these does the client get the two flags.
    message.HasIsJudgeSeat = message.HasIsOpenSeat = seat >= Room::players && seat < Room::firstSubstitute;
    message.IsOpenSeat = !member.locked;
    message.IsAi = member.isComputer;
    // An empty seat is described by its flags alone.
    if (!member.player && !member.isComputer) return;
    auto& roomer = message.RoomerInfo;
    DescribeSeat(world_, room, seat, roomer);
    roomer.SkinId = member.skin;
    roomer.RunePageId = member.runePage;
    if (member.runePage) roomer.RunePageName = RunePageName(world_, member.player, member.runePage);
    if (member.hero) roomer.GeniusSkillId = member.talent;   // as sent to the other members
    roomer.SpHeroPosList = SwapsFor(room, seat);
    DescribeSwap(room, seat, roomer);
    roomer.PetId = member.pet;
    roomer.Confirmed = roomer.ConfirmEnter = member.confirmed;
    roomer.InvitePermission = member.invites;
    // This has to come after the choices are filled in, or they would be written over the emptied
    // fields.
    if (room.IsSecret(seat, room.SeatOf(player))) Hide(roomer);
    // What follows is for the player's own eyes: the random heroes on offer and the rolls made so
    // far.
    if (member.player != player) return;
    roomer.RolledHeroes = ShownHeroes(member);
    // The first two offers are not rolls. With four offered heroes this gives 2; with none, 0 - 2
    // is raised to 0.
    roomer.RollTimes = std::max(0, int(member.offeredHeroes.size()) - initialOfferCount);
}

void Rooms::SendTo(Role player, const Room& room, bool again) const {
    Connection* const client = world_.Find(player);
    const auto master = FindPlayer(world_.database, room.master);
    // A room whose master has no profile can't be sent, so a room needs its master before members
    // get it. Enter sees to that.
    if (!client || !master) return;
    EnterRoomResponse push;
    auto& info = push.RoomInfo;
    info.MasterName = master->name;
    info.RoomId = room.id;
    info.Roomsid = std::to_string(room.id);
    info.InstanceType = room.instance;
    info.CountDownTime = room.TimeLeft();
    info.Password = room.password;
    info.RoomType = int(room.type);
    info.Status = room.status;
    // The channel depends on the seat, so the player must be seated before the room is sent.
    info.Conferenceid = room.VoiceChannelOf(room.SeatOf(player));
    info.MaxPlayerNum = room.maxPlayerNum;
    info.RoomTarget = room.isForTwo;
    if (room.draft) {
        info.HasBpMatchInfo = true;
        DescribeDraft(room, info.BpMatchInfo);
    }
    if (const Cups::Match* const match = world_.cups.MatchIn(room)) {
        info.HasCpRoomInfo = true;
        world_.cups.DescribeRound(*match, info.CpRoomInfo);
        info.CpRoomInfo.CpUseRune = 1;
        info.CpRoomInfo.CpRoomTime = room.TimeLeft();
    }
    // Substitutes are listed only while a tournament's teams gather. Our seat numbers put them at
    // the end, while the client has them after their side, hence the sorting by the client's
    // numbers.
    std::vector<int> seats(room.IsGathering() ? room.seats.size() : std::size_t(Room::firstSubstitute));
    std::iota(seats.begin(), seats.end(), 0);
    std::ranges::sort(seats, {}, [&](int seat) { return room.ToClientSeat(seat); });
    for (const int seat : seats) DescribeFor(player, room, seat, info.RoomersInfo.emplace_back());
    push.IsReconnect = again;
    if (room.isInBattle) {
        push.HasBattleInfo = true;
        push.BattleInfo.HadNotifiedEnter = 1;
        world_.battles.Describe(room, player, push.BattleInfo);
    }
    client->Push({Id::PushRoomReqEnter, push});
}

Code Rooms::WhyNotAllowed(const Room& room, Role player) const {
    using namespace Teams;
    const bool isRanked = IsRanked(room.type);
    // Other modes have no conditions.
    if (!isRanked && room.type != RoomType::MatchSingle) return Done;
    const auto profile = FindPlayer(world_.database, player);
    // Without a profile the player is treated as one whose level is too low.
    if (!profile || profile->level < Limit(isRanked ? Rule::RankLevel : Rule::SingleLevel))
        return isRanked ? LevelTooLowForRanked : LevelTooLowForOneLane;
    const int maxPoints =
        Limit(room.maxPlayerNum == 2 ? Rule::RankDoubleLadderScoreLimit : Rule::RankFiveTeamLadderScoreLimit);
    // Reaching the limit is already too much: with a limit of 2000, a player with 1999 points may
    // join and one with 2000 may not. The limit for two players applies if the room holds exactly
    // two, the other one to the remaining sizes.
    return isRanked && LadderOf(world_.database, player).score >= maxPoints ? TooManyPoints : Done;
}

std::int64_t Rooms::Open(Room opened) {
    // Counting begins at 1, so 0 can't be the id of a room.
    opened.id = ++lastId_;
    opened.voiceChannel = RandomText(16);
    for (int i = Room::players; i < Room::firstSubstitute; ++i)
        opened.seats[i].locked = !opened.judgeSeatsOpen;
    // The room must be in the map before its master enters, as Enter keeps a reference to it and
    // sends it with its id.
    Room& room = rooms_[lastId_] = std::move(opened);
    // In a tournament the seat depends on the master's team; if none is found there, the first
    // seat is used. A room without a master stays empty, and the first player to enter becomes its
    // master.
    const int seat = room.match >= 0 && room.master ? world_.cups.SeatFor(room, room.master) : 0;
    if (room.master) Enter(room, std::max(seat, 0), room.master);
    return lastId_;
}

void Rooms::Enter(Room& room, int seat, Role player, Role catcher) {
    // This replaces the whole seat, so nothing remains of whoever had it before. Callers must pass
    // a seat that may be overwritten.
    room.seats[seat] = {.player = player, .catcher = catcher};
    if (catcher) room.isForTwo = true;
    if (!room.master) room.master = player;
    // Voices come before the room is sent, so that the relay already knows the newcomer when the
    // client learns its channel. The others are told last, without the newcomer, who has just got
    // the complete room.
    UpdateVoices(room);
    SendTo(player, room);
    TellSeat(room, Action::Enter, seat, player);
}

void Rooms::SwapSeats(Room& room, int one, int other) {
    // Everything moves with the player, including hero, readiness and open requests. Players may
    // land on another side, which can change their channel. Apart from that, nobody is told here.
    std::swap(room.seats[one], room.seats[other]);
    UpdateVoices(room);
}

void Rooms::PairUp(const Room& room) {
    PushRoomToCatchTeam push;
    push.RoomId = room.id;
    push.CountDownTime = room.TimeLeft();
    Tell(room, push);
    Tell(room, PushRoomGreeter());
}

// ---- Leaving

void Rooms::Leave(Room& room, Role player, Action action) {
    // The id is kept because leaving the match below may change or erase this room.
    const std::int64_t id = room.id;
    const int seat = room.SeatOf(player);
    if (seat < 0) return;
    // This covers substitutes as well as referees, even during a battle.
    if (seat >= Room::players) return Remove(room, seat, action);   // the others continue without a referee
    if (room.isInBattle) return;                                    // the others depend on this player
    if (room.IsMatch()) return CloseMatch(room, Reason::MATCH_FAILED, player);
    if (IsCup(room.type) && !room.IsGathering()) return SeatComputer(room, seat);   // its match takes place
    // A team that is in a match leaves there first, which normally closes the match. If the match
    // still exists afterwards, for instance because its battle is running, the player stays in the
    // team too. If the team is gone or no longer has the player, there is nothing left to do.
    if (Room* const match = MatchOf(id)) {
        Leave(*match, player, action);
        Room* const team = Find(id);
        if (!team || team->SeatOf(player) < 0 || MatchOf(id)) return;
    }
    Remove(room, seat, action);
}

void Rooms::Remove(Room& room, int seat, Action action) {
    // The others are told while the seat still describes the player, and the player's number is
    // copied because the seat is emptied next.
    const Role player = room.seats[seat].player;
    TellSeat(room, action, seat, player);
    room.seats[seat] = {};
    // This also has to happen before an empty room is erased, or the relay would keep the last
    // member in the channel.
    UpdateVoices(room);
    for (Room::Seat& other : room.seats)   // mates caught by this player no longer have to get ready
        if (player && other.catcher == player) other.catcher = 0;
    const bool isEmpty =
        std::ranges::none_of(room.seats, [](const auto& other) { return other.player != 0; });
    // A gathering tournament room waits for its teams even when empty. Without a master, the next
    // one to enter takes over.
    if (isEmpty && room.IsGathering()) return void(room.master = 0);
    // From here on the reference is dead, so nothing may follow.
    if (isEmpty) return void(rooms_.erase(room.id));
    // A missing player spoils a search or a choice of heroes, so the rest go back to waiting.
    // Leaving referees or substitutes don't disturb the stage.
    if (room.status != Room::Teaming && room.status != Room::InMatch && seat < Room::players) {
        if (room.status == Room::Matching)
            CancelMatch(room);
        else
            ReturnToTeam(room);
    }
    ReplaceMaster(room);
}

void Rooms::ReplaceMaster(Room& room) {
    if (room.SeatOf(room.master) >= 0) return;
    // The human player on the lowest seat takes over; computer players have no number and are
    // skipped.
    const auto next = std::ranges::find_if(room.seats, [](const auto& other) { return other.player != 0; });
    if (next == room.seats.end()) return;
    room.master = next->player;
    PushRoomSubstitutionMaster push;
    push.RoomId = room.id;
    push.MasterId = std::to_string(room.master);
    Tell(room, push);
}

// ---- Voices

void Rooms::UpdateVoices(Room& room) {
    // The old and new pairs of player and channel are compared, and only the differences are
    // reported. If player 7 moves from channel a to b, the pair (7, a) is left and (7, b) joined,
    // and the client hears of both. A player who wasn't in the old set is only added at the relay.
    const auto before = std::exchange(room.voices, {});
    for (int seat = 0; seat < int(room.seats.size()); ++seat)
        if (const Role player = room.seats[seat].player)
            room.voices.emplace(player, room.VoiceChannelOf(seat));
    for (const auto& [player, channel] : before) {
        if (room.voices.contains({player, channel})) continue;
        world_.voices.SetMember(std::to_string(player), channel, false);
        TellVoiceChannel(room, Id::PushRoomLeaveVoice, player, channel);
    }
    for (const auto& [player, channel] : room.voices) {
        if (before.contains({player, channel})) continue;
        world_.voices.SetMember(std::to_string(player), channel, true);
        const bool isNew = !std::ranges::count(before | std::views::keys, player);   // told with the room
        if (!isNew) TellVoiceChannel(room, Id::PushRoomJoinVoice, player, channel);
    }
}

void Rooms::TellVoiceChannel(const Room& room, int id, Role player, const std::string& channel) const {
    PushRoomJoinVoice push;   // PushRoomLeaveVoice has the same fields
    push.Conferenceid = channel;
    push.Roomid = std::to_string(room.id);
    Push(world_, player, {id, push});
}

// ---- Stages

void Rooms::ReturnToTeam(Room& room, bool afterBattle) {
    room.draft.reset();
    for (int i = 0; i < Room::players; ++i)
        if (room.seats[i].isStandIn) {
            // As in Remove, the seat is described before it is emptied.
            TellSeat(room, Action::Exit, i);
            room.seats[i] = {};
        }
    // Both depend on the status, so they are read before it changes.
    const bool hadSides = room.HasSides(), fromMatch = room.status == Room::InMatch;
    room.Begin(Room::Teaming);
    UpdateVoices(room);
    // If there were sides, the channels have just changed and UpdateVoices has told the clients.
    // Without sides the channel is the same as before, UpdateVoices sees no difference, and the
    // clients must be told here.
    if (fromMatch && !hadSides)   // clients have left this channel for that of the match
        for (const auto& [player, channel] : room.voices)
            TellVoiceChannel(room, Id::PushRoomJoinVoice, player, channel);
    for (Room::Seat& seat : room.seats) {
        // Rune page, talent and pet are kept for the next battle.
        seat.ForgetHero();
        if (!afterBattle) continue;
        // Otherwise someone who lost the connection five minutes before the end would be 300000 ms
        // late, far beyond the limit of 30000, and be removed at once.
        if (seat.disconnectedAt)
            seat.disconnectedAt = SystemTime::Steady();   // the time to return starts now
        seat.ready = seat.isComputer;   // mates look at the results first, and say again when they are ready
    }
    if (afterBattle) {   // players return to the room after looking at the results
        PushRoomToCatchTeam push;
        push.RoomId = room.id;
        push.CountDownTime = room.TimeLeft();
        return Tell(room, push);
    }
    PushRoomGoesBackToWaitState push;
    push.RoomId = room.id;
    push.CountDownTime = room.TimeLeft();
    Tell(room, push);
}

void Rooms::Close(const Room& room, Reason reason) {
    PushRoomExit push;
    push.RoomId = room.id;
    push.Code = reason;
    // The members are told while they still have their seats.
    Tell(room, push);
    auto closed = rooms_.extract(room.id);
    // The room is taken out of the map but lives until the end of this function. With its seats
    // empty, UpdateVoices finds that everybody has left and clears the relay. The caller's
    // reference is dead afterwards.
    closed.mapped().seats = {};
    UpdateVoices(closed.mapped());
}

// Referees are still watching the battle, and return to the lobby from there.
void Rooms::ReleaseJudges(std::int64_t id) {
    PushRoomExit push;
    push.RoomId = id;
    push.Code = Reason::BATTLE_END;
    // The room is looked up on each round because the last one to leave erases it, which also ends
    // the loop.
    for (std::size_t seat = Room::players; Room* const room = Find(id); ++seat) {
        if (seat == room->seats.size()) return;
        const Role judge = room->seats[seat].player;
        if (!judge) continue;
        Push(world_, judge, push);
        Leave(*room, judge);
    }
}

void Rooms::Confirm(Room& room, int seat) {
    room.seats[seat].confirmed = true;
    TellSeat(room, room.status == Room::ConfirmingMatch ? Action::ConfirmMatch : Action::ConfirmHero, seat);
    // In a draft only those whose turn it is matter, so EndTurn decides whether to go on.
    if (room.draft && room.status == Room::ChoosingHeroes) return EndTurn(room);
    // The division gives the side: 0 for seats below `half`, 1 for the following ones. Computer
    // players on that side choose now that someone there has confirmed.
    if (room.status == Room::ChoosingHeroes) ChooseForComputers(room, seat / Room::half);
    const bool allConfirmed =
        std::all_of(room.seats.begin(), room.seats.begin() + Room::players,
                    [](const Room::Seat& each) { return !each.player || each.confirmed; });
    // This can close the room, so callers shouldn't use it after confirming.
    if (allConfirmed) Next(room);
}

void Rooms::Next(Room& room) {
    switch (room.status) {
    case Room::Teaming: world_.cups.Start(room); break;
    case Room::ConfirmingMatch: ChooseHeroes(room); break;
    case Room::ChoosingHeroes: {
        // Each turn of a draft ends here as well. As long as another one follows, the stage goes
        // on.
        if (room.draft && NextTurn(room)) return;
        // When the time ran out rather than everybody confirming, some have no final hero yet.
        ChooseForLatePlayers(room);
        room.Begin(Room::LastSeconds, battleCountdownMs);
        RoomEnterBsCountDownResponse push;
        push.RoomId = room.id;
        push.CountDownTime = room.TimeLeft();
        Tell(room, push);
        break;
    }
    default:
        if (!HasDraft(room.type))   // opponents may know the heroes now, and the loading screen shows them
            for (int seat = 0; seat < Room::players; ++seat)
                if (room.seats[seat].hero) TellSeat(room, Action::SelectHero, seat);
        room.battleBeganAt = int(SystemTime::UtcSeconds());
        // The flag is set from the result, so it stays false if the battle can't begin. Then a
        // match is dissolved, while a team can try again.
        if (room.isInBattle = world_.battles.Begin(room); room.isInBattle) return room.Begin(Room::InMatch);
        if (room.IsMatch())
            CloseMatch(room, Reason::LOAD_BS_FAILED);
        else
            ReturnToTeam(room);
    }
}

// Everybody on one side has left a battle against the computer: that counts as a defeat. If both sides had
// human players, the network has failed.
static void CountDesertion(World& world, const Room& room) {
    // With two people on one side and none on the other, both get a defeat. With people on both
    // sides, or in an unranked mode, nothing is counted.
    if (!IsRanked(room.type) || (room.People(0) && room.People(1))) return;
    for (int seat = 0; seat < Room::players; ++seat)
        if (const Role player = room.seats[seat].player) CountRanked(world, player, false);
}

void Rooms::EndBattles() {
    for (const Battles::Ended& battle : world_.battles.EndedBattles()) {
        const Room* const room = Find(battle.room);
        // A copy of the latest tournament, as End changes it in memory. If storing fails, Undo
        // puts the copy back, so that the next try doesn't count the battle twice.
        const Cups::Cup cup = world_.cups.All().back();
        // If the room no longer exists there is nothing to store, and the battle is simply
        // forgotten below.
        const bool isStored = !room || world_.Do("Battle result", [&] {
            world_.cups.End(*room, battle.result.get());
            if (battle.result)
                Settle(world_, *room, *battle.result);
            else
                CountDesertion(world_, *room);
            return true;
        });
        // The disk may be full, or another program may be writing to the file. If that doesn't end, the room
        // continues without the result.
        constexpr int maxTries = 60;
        // The battle isn't forgotten yet, so it comes up again at the next call.
        if (!isStored && battle.tries < maxTries) {
            world_.cups.Undo(cup);
            continue;
        }
        // The return is separate from the storing, so players go back only once the result is
        // stored or given up.
        world_.battles.Forget(battle.room);
        world_.Do("Return from a battle", [&] {
            ReturnFromBattle(battle.room);
            return true;
        });
    }
}

void Rooms::ReturnFromBattle(std::int64_t id) {
    // While this flag is set, Leave refuses to let players go, so it is cleared before anyone is
    // moved.
    if (Room* const room = Find(id)) room->isInBattle = false;
    ReleaseJudges(id);
    // The room may have closed if only referees were left.
    Room* const room = Find(id);
    if (!room) return;
    // Tournaments come first, as their rooms close after the battle instead of returning to a
    // team.
    if (IsCup(room->type))
        Close(*room, Reason::BATTLE_END);
    else if (room->IsMatch())
        CloseMatch(*room, Reason::BATTLE_END);
    else
        ReturnToTeam(*room, true);
}

void Rooms::Update() {
    FindMatches();
    std::vector<std::int64_t> ids;
    // The ids are copied because the loop can erase and open rooms, which would upset an iteration
    // over the map. Rooms opened meanwhile have their turn at the next call.
    for (const auto& [id, room] : rooms_) ids.push_back(id);
    for (const std::int64_t id : ids) {
        DropLost(id);
        // Looked up only now, as dropping lost players may have closed the room.
        Room* const room = Find(id);
        if (room && room->draft && room->status == Room::ChoosingHeroes) UpdateDraft(*room);
        if (!room || room->status == Room::Matching || room->TimeLeft()) continue;
        // No time limit was set for this stage. A team that has waited too long is closed, while a
        // room in a battle is left alone until EndBattles handles it.
        if (!room->until) {
            if (room->status == Room::Teaming) Close(*room, Reason::TEAM_TIMEOUT);
            continue;
        }
        // Players who haven't confirmed by then miss the match.
        if (room->status == Room::ConfirmingMatch)
            CloseMatch(*room, Reason::NO_CONFIRM_ENTER);
        else
            Next(*room);
    }
}

// While a team waits or looks for a match, players who are disconnected have half a minute to return. Later,
// heroes are chosen without them, and the computer fights in their place.
void Rooms::DropLost(std::int64_t id) {
    // Leaving can erase the room, so it is looked up for each seat.
    for (std::size_t seat = 0; Room* const room = Find(id); ++seat) {
        if (seat == room->seats.size()) return;
        Room::Seat& member = room->seats[seat];
        if (!member.player || world_.Find(member.player)) {
            member.disconnectedAt = 0;
            continue;
        }
        // The first call that misses the connection starts the clock; the check above resets it as
        // soon as the player is back.
        if (!member.disconnectedAt) member.disconnectedAt = SystemTime::Steady();
        const bool isWaiting = room->status == Room::Teaming || room->status == Room::Matching;
        // After exactly 30000 ms the player still stays; 30001 is too late. In other stages the
        // time runs on without removing anyone.
        if (isWaiting && SystemTime::Steady() - member.disconnectedAt > returnTimeoutMs)
            Leave(*room, member.player);
    }
}
}   // namespace DevServer
