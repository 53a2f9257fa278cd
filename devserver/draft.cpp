/*
 * Runs the draft of a room: four bans, then picks in alternating groups, then time to swap heroes
 * within a camp. BeginDraft sends the heroes and starts the first turn. NextTurn is the only way
 * forward: it completes whatever the current seats left open, then announces the next turn and its
 * deadline. A confirmed ban calls it directly, and EndTurn does once all seats of a pick turn have
 * confirmed. UpdateDraft plays for the computer's seats and settles swap requests that have waited
 * too long.
 */
#include "devserver/draft.h"
#include "base/format.h"
#include "devserver/goods.h"
#include "devserver/service.h"
#include "protocol/messages/room_pushes.h"
#include <ranges>

// Rooms in which both camps ban heroes, and choose theirs in turns. Players who are too late get the hero
// they tapped last, or any.
namespace DevServer {
using namespace AnswerCode;
using namespace GameMsg;

namespace {
constexpr std::int64_t computerDelayMs = 1500;   // until a computer player acts

const std::vector<Turn>& Turns() {
    constexpr auto BP_Swap = BP_PrewarAdjustment;
    // The bans must come first and have one seat each, since NextTurn compares their number with
    // the turn's index. Every seat from 0 to 9 picks exactly once.
    static const std::vector<Turn> turns{{BP_Ban, {0}, 25},     {BP_Ban, {5}, 25},     {BP_Ban, {1}, 25},
                                         {BP_Ban, {6}, 25},     {BP_Pick, {0}, 25},    {BP_Pick, {5, 6}, 25},
                                         {BP_Pick, {1, 2}, 25}, {BP_Pick, {7, 8}, 25}, {BP_Pick, {3, 4}, 25},
                                         {BP_Pick, {9}, 25},    {BP_Swap, {}, 20}};
    return turns;
}

Draft::Ban* OpenBan(Room& room, bool isCampA) {   // the ban that the camp is still considering
    // The pointer leads into the vector of bans, so it is invalid once a ban is added.
    const auto ban = std::ranges::find_if(
        room.draft->bans, [=](const Draft::Ban& each) { return each.isCampA == isCampA && !each.confirmed; });
    return ban == room.draft->bans.end() ? nullptr : &*ban;
}
}   // namespace

bool IsBanned(const Room& room, int hero) {
    // A ban still being considered doesn't count, so the other camp may consider the same hero.
    return std::ranges::any_of(room.draft->bans,
                               [=](const Draft::Ban& ban) { return ban.confirmed && ban.hero == hero; });
}

const Turn& TurnOf(const Room& room) {
    // Before the first turn this gives the first entry, and after the end the last one, so callers
    // always get a valid turn.
    return Turns()[std::clamp(room.draft->turn, 0, int(Turns().size()) - 1)];
}

void Rooms::BeginDraft(Room& room) {
    room.draft.emplace();
    PushBPStart push;
    push.RoomId = room.id;
    DescribeHeroes(room, push);
    Tell(room, push);
    NextTurn(room);
}

bool Rooms::NextTurn(Room& room) {
    Draft& draft = *room.draft;
    const Turn& last = TurnOf(room);
    for (const int seat : draft.turn < 0 ? std::vector<int>() : last.seats) {
        // Equal numbers mean that nobody has tapped a hero in this turn: at turn 2 with two bans,
        // the third is still missing. The new one has hero 0, for which a drawn hero is filled in
        // below.
        if (last.step == BP_Ban && draft.bans.size() == std::size_t(draft.turn))
            draft.bans.push_back({last.Camp() == 1});
        if (Draft::Ban* const ban = last.step == BP_Ban ? OpenBan(room, last.Camp() == 1) : nullptr) {
            if (ban->hero == 0) ban->hero = DrawHero(room, seat).hero;
            ban->confirmed = true;
            TellBan(room, seat, *ban);
        }
        // Seats that confirmed in time keep their pick.
        if (last.step != BP_Pick || room.seats[seat].confirmed) continue;
        // Tries heroes from the end of the list until Choose accepts one. A seat that already has
        // a hero skips all of them and is just confirmed.
        for (const int hero : AllHeroes() | std::views::reverse)
            if (!room.seats[seat].hero) Choose(room, seat, hero);
        room.seats[seat].confirmed = true;
        TellSeat(room, Action::ConfirmHero, seat);
    }
    // False means that the last turn is over and no new deadline has been set.
    if (++draft.turn >= int(Turns().size())) return false;
    draft.since = SystemTime::Steady();
    // Turns are given in seconds and deadlines in milliseconds: 25 becomes 25000.
    room.until = draft.since + TurnOf(room).seconds * 1000;
    PushBPStep push;
    push.RoomId = room.id;
    DescribeTurn(room, push);
    Tell(room, push);
    if (TurnOf(room).step == BP_PrewarAdjustment) TellSwaps(room);
    return true;
}

void Rooms::EndTurn(Room& room) {
    const Turn& turn = TurnOf(room);
    const bool allConfirmed =
        std::ranges::all_of(turn.seats, [&](int seat) { return room.seats[seat].confirmed; });
    // The step must be checked, because the swap turn lists no seats: allConfirmed is then true,
    // and the turn would end at once.
    if (turn.step == BP_Pick && allConfirmed) NextTurn(room);
}

void Rooms::TellBan(const Room& room, int seat, const Draft::Ban& ban) const {
    PushRoomPosInfoUpdate push;
    Describe(room, Action::BanHero, seat, push);
    push.HeroId = ban.hero;
    push.Camp = ban.isCampA;
    push.IsConfirm = ban.confirmed;
    Tell(room, push);
}

bool Rooms::Ban(Room& room, int seat, int hero, bool confirmed) {
    const bool isAllowed = room.draft && room.status == Room::ChoosingHeroes && TurnOf(room).step == BP_Ban &&
                           TurnOf(room).Has(seat) && BattleContent().FindHero(hero) && !IsBanned(room, hero);
    if (!isAllowed) return false;
    const bool isCampA = seat < Room::half;
    if (!OpenBan(room, isCampA)) room.draft->bans.push_back({isCampA});
    // Looked up again because adding a ban may have moved the others. Tapping another hero
    // replaces the earlier one in the same ban.
    OpenBan(room, isCampA)->hero = hero;
    // NextTurn confirms the ban and tells the room, so only unconfirmed ones are announced below.
    if (confirmed) return NextTurn(room);
    TellBan(room, seat, *OpenBan(room, isCampA));
    return true;
}

void Rooms::TellWish(const Room& room, int seat, int hero, LobbyBPDefine::BPWantBanPick operate,
                     int winRate) const {
    PushRoomPosInfoUpdate push;
    Describe(room, Action::WantBPHero, seat, push);
    push.HeroId = hero;
    push.Operate = operate;
    push.Data1 = winRate;
    TellSide(room, seat, push);
    Push(world_, room.seats[seat].player, push);
}

// ---- Swaps within a camp

bool Rooms::MaySwapHeroes(const Room& room, int seat, int other) const {
    const Room::Seat &own = room.seats[seat], &theirs = room.seats[other];
    const auto may = [&](const Room::Seat& member, int hero) {
        return member.isComputer || MayTake(room, member.player, hero);
    };
    // Dividing by the size of a camp gives the same result for seats of the same camp. Each side
    // must be allowed to take the other's hero; computer players may take any.
    return seat != other && seat / Room::half == other / Room::half && may(own, theirs.hero) &&
           may(theirs, own.hero);
}

std::vector<int> Rooms::SwapsFor(const Room& room, int seat) const {
    std::vector<int> others;
    if (!room.draft || room.status != Room::ChoosingHeroes || TurnOf(room).step != BP_PrewarAdjustment)
        return others;
    for (int other = 0; other < Room::players; ++other)
        if (MaySwapHeroes(room, seat, other)) others.push_back(other);
    return others;
}

void Rooms::TellSwaps(const Room& room) const {
    for (int seat = 0; seat < Room::players; ++seat) {
        PushRoomPosInfoUpdate push;
        Describe(room, Action::UpdateCanSwapHeroList, seat, push);
        push.SpHeroPosList = SwapsFor(room, seat);
        Tell(room, push);
    }
}

Code Rooms::AskForHero(Room& room, int seat, int other, int winRate) {
    // The list is empty outside the swap turn, so this refuses late requests as well as seats that
    // can't swap.
    if (std::ranges::count(SwapsFor(room, seat), other) == 0) return TooLate;
    if (!room.Ask(seat, other)) return SwapWaits;
    PushBPReqSwapHero push;
    push.RoomId = room.id;
    push.ApplicantId = room.UidOf(seat);
    push.TargetId = room.UidOf(other);
    // An answer can't be awaited for longer than the turn lasts.
    push.CountDownTime = std::min(int(Room::answerTimeoutMs), room.TimeLeft());
    push.Data1 = winRate;
    Tell(room, push);
    return Done;
}

bool Rooms::AnswerForHero(Room& room, int seat, bool agree) {
    // Clears the request first, so that it can be answered only once.
    const int askingSeat = room.SeatOf(std::exchange(room.seats[seat].asker, 0));
    if (!room.draft || askingSeat < 0) return false;
    PushBPRespSwapHero push;
    push.RoomId = room.id;
    push.ResponderId = room.UidOf(seat);
    push.TargetId = room.UidOf(askingSeat);
    push.Agree = agree;
    Tell(room, push);
    if (!agree) return true;
    const int hero = room.seats[seat].hero;
    SetHeroAndSkin(room.seats[seat], room.seats[askingSeat].hero);
    SetHeroAndSkin(room.seats[askingSeat], hero);
    TellSeat(room, Action::SwapHero, askingSeat);
    TellSeat(room, Action::SwapHero, seat);
    // With other heroes in these two seats, different swaps may be possible for the whole camp.
    TellSwaps(room);
    return true;
}

void Rooms::UpdateDraft(Room& room) {
    const Draft& draft = *room.draft;
    const std::int64_t now = SystemTime::Steady();
    for (int seat = 0; seat < Room::players; ++seat) {
        const Room::Seat& member = room.seats[seat];
        // When time is up, a computer player agrees and a human counts as refusing.
        if (member.asker &&
            now - member.askedAt > (member.isComputer ? computerDelayMs : Room::answerTimeoutMs))
            AnswerForHero(room, seat, member.isComputer);
    }
    if (now - draft.since < computerDelayMs) return;
    const int turn = draft.turn;
    for (const int seat : TurnOf(room).seats) {
        // A confirmed ban moves the draft on within this loop, and the remaining seats then belong
        // to a turn that is over.
        if (draft.turn != turn) return;
        if (!room.seats[seat].isComputer || room.seats[seat].confirmed) continue;
        const Combat::DrawnHero drawn = DrawHero(room, seat);
        if (TurnOf(room).step == BP_Ban) {
            Ban(room, seat, drawn.hero, true);
            continue;
        }
        if (drawn.talent) room.seats[seat].talent = drawn.talent;
        // If the drawn hero is refused, the seat stays unconfirmed and a later call draws again.
        if (Choose(room, seat, drawn.hero) == Done) Confirm(room, seat);
    }
}
}   // namespace DevServer
