#include "devserver/rooms.h"
#include "base/format.h"
#include "base/system_time.h"
#include "devserver/connection.h"
#include "devserver/digests.h"
#include "devserver/draft.h"
#include "devserver/goods.h"
#include "devserver/player.h"
#include "devserver/records.h"
#include "devserver/service.h"
#include "net/messages/lobby_msg_proto.h"
#include "net/messages/room_pushes.h"
#include "net/messages/rooms.h"
#include "net/messages/teammate_catching.h"

namespace DevServer {
namespace {
using namespace GameMsg;
using Id = ELobbyMsgProto;

constexpr std::int64_t second = 1000, toGather = 1800 * second, toMatch = 4 * second, toConfirm = 15 * second,
                       toChoose = 60 * second, toBattle = 10 * second;
constexpr int cupRoom = 5000;
constexpr int skinsPerHero = 100, firstTalent = 700100;

int TimeLeft(const Room& room) {
    return int(room.until ? std::max<std::int64_t>(room.until - SystemTime::Utc(), 0) : toGather);
}
// As the client counts them: while two teams gather, each has more seats than players.
int PlaceOf(const Room& room, int seat) {
    constexpr int half = Room::players / 2, bench = 4;
    return room.Gathers() ? seat + seat / half * bench : seat;
}
bool IsSingleWay(const Room& room) { return room.type == 700 || room.type == 800; }
void Begin(Room& room, Room::Status status, std::int64_t time) {
    room.status = status;
    room.until = time ? SystemTime::Utc() + time : 0;
}

// What the room and the news of a seat both tell of who sits there.
template <class Roomer> void DescribeSeat(World& world, const Room& room, int seat, Roomer& roomer) {
    const Room::Seat& member = room.seats[seat];
    if (const auto player = FindPlayer(world.database, member.player)) Describe(*player, roomer);
    if (member.computer) {
        roomer.Uid = room.UidOf(seat);
        roomer.Level = Player::firstLevel;
    }
    roomer.IsMaster = member.player == room.master;
    if (member.catcher) roomer.CatchUid = std::to_string(member.catcher);
    roomer.NpId = member.mate;
    roomer.Readystate = member.ready || roomer.IsMaster;
    roomer.HeroId = member.hero;
    roomer.Way = member.way;
}
}   // namespace

int Room::SeatOf(Role player) const {
    const auto seat = std::ranges::find(seats, player, &Seat::player);
    return player && seat != seats.end() ? int(seat - seats.begin()) : -1;
}
std::string Room::UidOf(int seat) const {
    return seats[seat].computer ? Format("computer{0}", seat) : std::to_string(seats[seat].player);
}
int Room::SeatOf(std::string_view uid) const {
    for (int seat = 0; seat < players; ++seat)
        if (!seats[seat].Free() && UidOf(seat) == uid) return seat;
    return -1;
}
int Room::FreeSeat() const {
    const auto end = seats.begin() + players,
               seat = std::find_if(seats.begin(), end, std::mem_fn(&Seat::Free));
    return seat == end ? -1 : int(seat - seats.begin());
}
int Room::Count() const {
    return int(std::ranges::count_if(seats, [](const Seat& seat) { return seat.player || seat.computer; }));
}

Room* Rooms::Find(std::int64_t id) {
    const auto room = rooms_.find(id);
    return room == rooms_.end() ? nullptr : &room->second;
}
Room* Rooms::Of(Role player) {
    const auto room =
        std::ranges::find_if(rooms_, [&](auto& each) { return each.second.SeatOf(player) >= 0; });
    return room == rooms_.end() ? nullptr : &room->second;
}

void Rooms::Tell(const Room& room, int id, const JsonMessage& message, Role but) const {
    for (const Room::Seat& seat : room.seats)
        if (Connection* const client = seat.player && seat.player != but ? world_.Find(seat.player) : nullptr)
            client->Push(id, message);
}
void Rooms::Describe(const Room& room, Action action, int seat, PushRoomPosInfoUpdate& news) const {
    const Room::Seat& member = room.seats[seat];
    news.Clear();
    news.Action = action;
    news.Pos = PlaceOf(room, seat);
    news.RoomId = room.id;
    news.RoomType = room.type;
    news.HeroId = member.hero;
    news.SkinId = member.skin;
    news.RunePageId = member.runePage;
    news.GeniusSkillId = member.talent;
    news.PetId = member.pet;
    news.Way = member.way;
    DescribeSeat(world_, room, seat, news.Roomer);
}
void Rooms::TellSeat(const Room& room, Action action, int seat, Role but) const {
    PushRoomPosInfoUpdate news;
    Describe(room, action, seat, news);
    Tell(room, Id::PushRoomPosInfoUpdate, news, but);
}
std::vector<const Room*> Rooms::AllOf(Role player) const {
    std::vector<const Room*> his;
    for (const auto& [id, room] : rooms_)
        if (room.SeatOf(player) >= 0) his.push_back(&room);
    return his;
}
void Rooms::SendTo(Role player, const Room& room, bool again) const {
    Connection* const client = world_.Find(player);
    const auto master = FindPlayer(world_.database, room.master);
    if (!client || !master) return;
    EnterRoomResponse whole;
    whole.Clear();
    auto& info = whole.RoomInfo;
    info.MasterName = master->name;
    info.RoomId = room.id;
    info.Roomsid = std::to_string(room.id);
    info.InstanceType = room.instance;
    info.CountDownTime = TimeLeft(room);
    info.Password = room.password;
    info.RoomType = room.type;
    info.Status = room.status;
    info.Conferenceid = room.voices;
    world_.voices.SetMember(std::to_string(player), room.voices, true);
    info.MaxPlayerNum = room.maxPlayerNum;
    if (room.draft) {
        info.HasBpMatchInfo = true;
        DescribeDraft(room, info.BpMatchInfo);
    }
    if (const Cups::Match* const match = world_.cups.MatchIn(room)) {
        info.HasCpRoomInfo = true;
        world_.cups.DescribeRound(*match, info.CpRoomInfo);
        info.CpRoomInfo.CpUseRune = 1;
        info.CpRoomInfo.CpRoomTime = TimeLeft(room);
    }
    for (int i = 0; i < int(room.seats.size()); ++i) {
        const Room::Seat& member = room.seats[i];
        while (int(info.RoomersInfo.size()) < PlaceOf(room, i)) AddTo(info.RoomersInfo).IsOpenSeat = true;
        auto& seat = AddTo(info.RoomersInfo);
        seat.HasIsJudgeSeat = seat.HasIsOpenSeat = i >= Room::players;
        seat.IsOpenSeat = !member.locked;
        seat.IsAi = member.computer;
        if (!member.player && !member.computer) continue;
        DescribeSeat(world_, room, i, seat.RoomerInfo);
        seat.RoomerInfo.SkinId = member.skin;
        seat.RoomerInfo.RunePageId = member.runePage;
        seat.RoomerInfo.GeniusSkillId = member.talent;
        seat.RoomerInfo.PetId = member.pet;
        seat.RoomerInfo.Confirmed = seat.RoomerInfo.ConfirmEnter = member.confirmed;
    }
    whole.IsReconnect = again;
    if (room.fights) {
        whole.HasBattleInfo = true;
        whole.BattleInfo.HadNotifiedEnter = 1;
        world_.battles.Describe(room, player, whole.BattleInfo);
    }
    client->Push(Id::PushRoomReqEnter, whole);
}

std::int64_t Rooms::Open(Room opened) {
    opened.id = ++last_;
    opened.voices = RandomText(16);
    for (int i = Room::players; i < int(opened.seats.size()); ++i) opened.seats[i].locked = true;
    Room& room = rooms_[last_] = std::move(opened);
    if (room.master) Enter(room, 0, room.master);
    return last_;
}
void Rooms::Enter(Room& room, int seat, Role player, Role catcher) {
    room.seats[seat] = {.player = player, .catcher = catcher};
    if (!room.master) room.master = player;
    SendTo(player, room);
    TellSeat(room, Entered, seat, player);
}
void Rooms::PairUp(const Room& room) {
    PushRoomToCatchTeam news;
    news.RoomId = room.id;
    news.CountDownTime = TimeLeft(room);
    Tell(room, Id::PushRoomToCatchTeam, news);
    Tell(room, Id::PushRoomGreeter, PushRoomGreeter());
}
void Rooms::Leave(Room& room, Role player, Action how) {
    if (room.team && !room.fights) return CloseMatch(room, matchFailed);
    const int seat = room.SeatOf(player);
    const bool judge = seat >= Room::players;                  // without whom the others go on
    if (room.type == cupRoom && !room.Gathers() && !judge) {   // its match takes place without him
        if (!room.fights) SeatComputer(room, seat);
        return;
    }
    if (room.status == Room::InMatch && !judge) {
        const auto match =
            std::ranges::find_if(rooms_, [&](const auto& each) { return each.second.team == room.id; });
        if (room.fights || match->second.fights) return;   // the battle waits for him
        CloseMatch(match->second, matchFailed);
    }
    TellSeat(room, how, seat, player);
    EndVoices(room, player);
    room.seats[seat] = {};
    const auto next = std::ranges::find_if(room.seats, [](const Room::Seat& other) { return other.player; });
    if (next == room.seats.end() && room.Gathers()) return void(room.master = 0);
    if (next == room.seats.end()) return void(rooms_.erase(room.id));
    if (room.status != Room::Teaming && !judge) BackToTeam(room);
    if (room.master != player) return;
    room.master = next->player;
    PushRoomSubstitutionMaster news;
    news.RoomId = room.id;
    news.MasterId = std::to_string(room.master);
    Tell(room, Id::PushRoomSubstitutionMaster, news);
}

void Rooms::Match(Room& room) {
    Begin(room, Room::Matching, toMatch);
    PushRoomTeamMatch news;
    news.RoomId = room.id;
    Tell(room, Id::PushRoomTeamMatch, news);
}
void Rooms::CancelMatch(Room& room) {
    Begin(room, Room::Teaming, 0);
    PushRoomCancelMatch news;
    news.RoomId = room.id;
    news.CountDownTime = TimeLeft(room);
    Tell(room, Id::PushRoomCancelMatch, news);
}
void Rooms::ChooseHeroes(Room& room) {
    Begin(room, Room::ChoosingHeroes, toChoose);
    for (int i = 0; i < Room::players && room.HasDraft(); ++i)   // which needs them all
        if (room.seats[i].Free()) SeatComputer(room, i);
    for (Room::Seat& seat : room.seats) {
        seat.confirmed = false;
        seat.hero = seat.skin = seat.way = 0;
        seat.offers.clear();
        if (seat.talent == 0) seat.talent = firstTalent;
        if (seat.runePage == 0) seat.runePage = 1;
        if (seat.pet != 0 || !seat.player) continue;
        Rows pet =
            world_.database.Query("SELECT pet FROM pets WHERE role = ? ORDER BY expires, pet", seat.player);
        if (pet.Next()) seat.pet = int(pet.Number(0));
    }
    RoomEnterSelectHeroResponse news;
    news.RoomId = room.id;
    news.CountDownTime = TimeLeft(room);
    Tell(room, Id::PushRoomStartGame, news);
    if (room.HasDraft()) return BeginDraft(room);
    for (int i = 0; i < Room::players; ++i) {
        Room::Seat& seat = room.seats[i];
        if (seat.player && IsSingleWay(room)) Offer(seat, 2);
        if (!seat.computer) continue;
        ChooseForComputer(room, i);
    }
}
// Players begin with the first heroes, so it takes one of the last.
void Rooms::ChooseForComputer(Room& room, int seat) {
    constexpr int perSide = Room::players / 2;
    const auto side = room.seats.begin() + seat / perSide * perSide;
    const bool withPlayers =
        std::any_of(side, side + perSide, [](const Room::Seat& each) { return each.player; });
    room.seats[seat].confirmed = Choose(room, seat, lastHero - (withPlayers ? seat % perSide : seat));
    TellSeat(room, HeroConfirmed, seat);
}
void Rooms::SeatComputer(Room& room, int seat) {
    room.seats[seat] = {.computer = true};
    TellSeat(room, ComputerCame, seat);
    if (room.status == Room::ChoosingHeroes && !room.HasDraft()) ChooseForComputer(room, seat);
}
bool Rooms::Choose(Room& room, int seat, int hero) {
    Room::Seat& member = room.seats[seat];
    constexpr int perSide = Room::players / 2;
    const auto first = room.seats.begin() + (room.draft || seat < perSide ? 0 : perSide);
    const bool taken =
        std::any_of(first, first + (room.draft ? Room::players : perSide),
                    [&](const Room::Seat& other) { return &other != &member && other.hero == hero; }) ||
        (room.draft && !MayPick(room, seat, hero));
    const bool open = IsSingleWay(room) && member.player
                          ? std::ranges::find(member.offers, hero) != member.offers.end()
                          : member.computer || MayPlay(world_, member.player, hero);
    if (taken || !open || hero < firstHero || hero > lastHero) return false;
    member.hero = hero;
    Rows worn =
        world_.database.Query("SELECT skin FROM heroSkins WHERE role = ? AND hero = ?", member.player, hero);
    member.skin = worn.Next() ? int(worn.Number(0)) : hero * skinsPerHero;
    TellSeat(room, HeroChosen, seat);
    return true;
}
void Rooms::Offer(Room::Seat& seat, int count) {
    PushRoomRollHero news;
    for (int hero = 0; count > 0; --count) {
        do hero = firstHero + int(random_() % (lastHero - firstHero + 1));
        while (std::ranges::find(seat.offers, hero) != seat.offers.end());
        seat.offers.push_back(hero);
        news.HeroIds.push_back(hero);
    }
    if (Connection* const client = world_.Find(seat.player)) client->Push(Id::Push_RollHero, news);
}
bool Rooms::Roll(Room& room, int seat) {
    constexpr int free = 2, prices[] = {100, 200, 400, 800};
    Room::Seat& member = room.seats[seat];
    const int rolls = int(member.offers.size()) - free;
    if (!IsSingleWay(room) || rolls < 0 || rolls >= int(std::size(prices)) ||
        !Take(world_, member.player, {GoodsKind::Diamonds, 0, prices[rolls]}))
        return false;
    Offer(member, 1);
    return true;
}
// Whose time has run out plays the hero whom he tapped last, or any.
void Rooms::ChooseForTheLate(Room& room) {
    for (int i = 0; i < Room::players; ++i) {
        Room::Seat& seat = room.seats[i];
        if (!seat.player || seat.confirmed) continue;
        for (int hero = firstHero; seat.hero == 0 && hero <= lastHero; ++hero) Choose(room, i, hero);
        seat.confirmed = true;
        TellSeat(room, HeroConfirmed, i);
    }
}
void Rooms::BackToTeam(Room& room, bool fought) {
    if (std::exchange(room.draft, {}) && !room.team)
        for (int i = 0; i < Room::players; ++i)
            if (room.seats[i].computer) {
                TellSeat(room, Left, i);
                room.seats[i] = {};
            }
    Begin(room, Room::Teaming, 0);
    for (Room::Seat& seat : room.seats) seat.confirmed = false, seat.hero = 0;
    if (fought) {   // they come to it when they have seen the results
        PushRoomToCatchTeam news;
        news.RoomId = room.id;
        news.CountDownTime = TimeLeft(room);
        return Tell(room, Id::PushRoomToCatchTeam, news);
    }
    PushRoomGoesBackToWaitState news;
    news.RoomId = room.id;
    news.CountDownTime = TimeLeft(room);
    Tell(room, Id::PushRoomGoesBackToWaitState, news);
}

// There is nobody else who looks for one: the others are players of the computer.
void Rooms::OpenMatch(Room& team) {
    Begin(team, Room::InMatch, 0);
    Room& match = rooms_[++last_] = team;
    match.id = last_;
    match.team = team.id;
    Begin(match, Room::ConfirmingMatch, toConfirm);
    for (int seat; (seat = match.FreeSeat()) >= 0;) match.seats[seat] = {.computer = true};
    for (const Room::Seat& seat : match.seats) SendTo(seat.player, match);
}
void Rooms::EndVoices(const Room& room, Role player) const {
    PushRoomLeaveVoice news;
    news.Conferenceid = room.voices;
    world_.voices.SetMember(std::to_string(player), room.voices, false);
    news.Roomid = std::to_string(room.id);
    Push(world_, player, Id::PushRoomLeaveVoice, news);
}
void Rooms::Close(const Room& room, int why) {
    PushRoomExit news;
    news.RoomId = room.id;
    news.Code = why;
    Tell(room, Id::PushRoomExit, news);
    if (!room.team)
        for (const Room::Seat& seat : room.seats) EndVoices(room, seat.player);
    rooms_.erase(news.RoomId);
}
// Who has fought alone has no team to come back to.
void Rooms::CloseMatch(const Room& match, int why) {
    Room& team = rooms_.at(match.team);
    Close(match, why);
    const auto members =
        std::ranges::count_if(team.seats, [](const Room::Seat& seat) { return seat.player != 0; });
    why == battleEnded&& members < 2 ? Close(team, why) : BackToTeam(team, why == battleEnded);
}
// They still watch the battle, and come back to the lobby from there.
void Rooms::LetJudgesGo(std::int64_t id) {
    PushRoomExit news;
    news.RoomId = id;
    news.Code = battleEnded;
    for (std::size_t seat = Room::players; Room* const room = Find(id); ++seat) {
        if (seat == room->seats.size()) return;
        const Role judge = room->seats[seat].player;
        if (!judge) continue;
        Push(world_, judge, Id::PushRoomExit, news);
        Leave(*room, judge);
    }
}
void Rooms::Confirm(Room& room, int seat) {
    room.seats[seat].confirmed = true;
    TellSeat(room, room.status == Room::ConfirmingMatch ? MatchConfirmed : HeroConfirmed, seat);
    if (room.draft && room.status == Room::ChoosingHeroes) return EndTurn(room);
    const bool all = std::all_of(room.seats.begin(), room.seats.begin() + Room::players,
                                 [](const Room::Seat& each) { return !each.player || each.confirmed; });
    if (all) Next(room);
}

void Rooms::Next(Room& room) {
    switch (room.status) {
    case Room::Teaming: world_.cups.Start(room); break;
    case Room::Matching: OpenMatch(room); break;
    case Room::ConfirmingMatch: ChooseHeroes(room); break;
    case Room::ChoosingHeroes: {
        if (room.draft && NextTurn(room)) return;
        ChooseForTheLate(room);
        Begin(room, Room::LastSeconds, toBattle);
        RoomEnterBsCountDownResponse news;
        news.RoomId = room.id;
        news.CountDownTime = TimeLeft(room);
        Tell(room, Id::PushRoomEnterBsCountDown, news);
        break;
    }
    default:
        if (room.fights = world_.battles.Begin(room); room.fights) return Begin(room, Room::InMatch, 0);
        room.team ? CloseMatch(room, matchFailed) : BackToTeam(room);
    }
}

void Rooms::Update() {
    for (const Battles::Ended& battle : world_.battles.TakeEnded()) {
        Room* room = Find(battle.room);
        if (!room) continue;
        world_.cups.End(*room, battle.result.get());
        if (battle.result) Settle(world_, *room, *battle.result);
        room->fights = false;
        LetJudgesGo(room->id);
        room = Find(battle.room);
        if (!room) continue;
        if (room->type == cupRoom)
            Close(*room, battleEnded);
        else
            room->team ? CloseMatch(*room, battleEnded) : BackToTeam(*room, true);
    }
    std::vector<std::int64_t> ids;
    for (const auto& [id, room] : rooms_) ids.push_back(id);
    for (const std::int64_t id : ids) {
        for (int seat = 0; seat < int(Room().seats.size()); ++seat) {
            Room* const room = Find(id);
            const Role player = room ? room->seats[seat].player : 0;
            if (player && !room->fights && !world_.Find(player)) Leave(*room, player);
        }
        Room* const room = Find(id);
        if (room && room->draft && room->status == Room::ChoosingHeroes) UpdateDraft(*room);
        if (!room || !room->until || SystemTime::Utc() < room->until) continue;
        // Who has confirmed nothing by then has missed the match.
        room->status == Room::ConfirmingMatch ? CloseMatch(*room, matchFailed) : Next(*room);
    }
}
}   // namespace DevServer
