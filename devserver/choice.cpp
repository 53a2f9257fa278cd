/*
 * Gives the seats of a room their heroes, from the message that opens the choice until late
 * players and computers have theirs too. Choose() stores a hero after three checks in a fixed
 * order: the seat may still choose, the hero is free, and the player may have it. The seats hold
 * the shared state: `hero` blocks other seats, `confirmed` ends a seat's choice, and
 * `offeredHeroes` grows with each offer on the map with one lane, where it also determines the
 * price of a roll. Computers wait for the humans on their side, so several methods end by calling
 * ChooseForComputers().
 */
#include "devserver/activities.h"
#include "devserver/battles.h"
#include "devserver/connection.h"
#include "devserver/draft.h"
#include "devserver/goods.h"
#include "devserver/player.h"
#include "devserver/service.h"
#include "devserver/tables.h"
#include "native/battle/skin_ids.h"
#include "protocol/messages/battle_kinds.h"
#include "protocol/messages/room_pushes.h"

// The choice of heroes. draft.cpp has what drafts add to it.
namespace DevServer {
namespace {
using namespace AnswerCode;
using namespace GameMsg;

constexpr int heroChoiceMs = 60'000;

const Table<int> freeRolls("configs/Item/ItemId/ItemIDData.json", "vipFreeIdData.itemsId"),
    rollPrices("configs/Common/ArenaRollMoney.json", "staticData.ids");

// The price of rolling for another hero on the map with one lane. VIP players get the first ones free.
int PriceOfRoll(const Player& player, int rolls) {
    // `rolls` counts the earlier rolls, without the one to be paid. With 2 free ones, 0 and 1
    // earlier rolls give -2 and -1, which cost nothing, and 2 give 0, the index of the first
    // price.
    const int paidRolls = rolls - ValueAtOrLast(*freeRolls, player.vipLevel);
    return paidRolls < 0 ? 0 : ValueAtOrLast(*rollPrices, paidRolls);
}
}   // namespace

void Rooms::ChooseHeroes(Room& room) {
    // Drafts need all players, and players without human opponents play against the computer.
    const auto sits = [](const Room::Seat& seat) { return seat.player || seat.isComputer; };
    const auto half = room.seats.begin() + Room::half;
    // Determined once, before the loop. Otherwise the first computer on an empty side would turn
    // it false and end the loop while seats are still free.
    const bool hasNoOpponents =
        std::none_of(room.seats.begin(), half, sits) || std::none_of(half, half + Room::half, sits);
    for (int seat; (HasDraft(room.type) || hasNoOpponents) && (seat = room.FreeSeat()) >= 0;)
        SeatComputer(room, seat);
    room.Begin(Room::ChoosingHeroes, heroChoiceMs);
    // Remembered because the heroes may stop being free while players choose. MayChoose() accepts
    // either moment, so nobody loses a hero that was available at the start.
    room.wereAllHeroesFree = AreAllHeroesFree();
    UpdateVoices(room);
    for (Room::Seat& seat : room.seats) {
        seat.ForgetHero();
        if (seat.talent == 0) seat.talent = SkillDefine::SKILL_Talent_Treatment;
        if (seat.runePage == 0) seat.runePage = 1;
        if (seat.pet != 0 || !seat.player) continue;
        // Only for humans who haven't set a pet: they get the one with the lowest `expires`.
        // Without any, the pet stays 0.
        Rows pet =
            world_.database.Query("SELECT pet FROM pets WHERE role = ? ORDER BY expires, pet", seat.player);
        if (pet.Next()) seat.pet = int(pet.Number(0));
    }
    RoomEnterSelectHeroResponse push;
    push.RoomId = room.id;
    push.CountDownTime = room.TimeLeft();
    Tell(room, push);
    if (HasDraft(room.type)) return BeginDraft(room);
    for (int i = 0; i < Room::players; ++i)
        if (room.seats[i].player && HasOneLane(room.type)) Offer(room, i, initialOfferCount);
    // At this point, only sides without humans get their heroes, as nobody has confirmed yet on
    // the others.
    for (const int camp : {0, 1}) ChooseForComputers(room, camp);
}

// ---- Which heroes are available

bool Rooms::IsFree(const Room& room, int seat, int hero) const {
    if (!BattleContent().FindHero(hero) || (room.draft && IsBanned(room, hero))) return false;
    // A seat's own hero doesn't block it, so that it can choose the same one again. Drafts allow
    // each hero once in the room, other battles once per side: if a side has 5 seats, seats 3 and
    // 7 may share a hero, because 3 / 5 is 0 and 7 / 5 is 1.
    for (int other = 0; other < Room::players; ++other)
        if (other != seat && room.seats[other].hero == hero &&
            (room.draft || other / Room::half == seat / Room::half))
            return false;
    return true;
}

bool Rooms::MayTake(const Room& room, Role player, int hero) const {
    return HasDraft(room.type) ? Owned(world_, player, {GoodsKind::Hero, hero}) > 0
                               : MayPlay(world_, player, hero);
}

// A player with nothing left to choose from may have any hero.
bool Rooms::MayChoose(const Room& room, int seat, int hero) const {
    const Room::Seat& member = room.seats[seat];
    if (member.isComputer) return true;
    if (HasOneLane(room.type)) return std::ranges::count(ShownHeroes(member), hero) > 0;
    if (room.type == RoomType::Match5V5 && (room.wereAllHeroesFree || AreAllHeroesFree())) return true;
    if (MayTake(room, member.player, hero)) return true;
    // One free hero that the player may take is enough to refuse others. A player who may take
    // only heroes 1 and 2 gets any hero once both are blocked, but not while 2 is still free.
    for (const int other : AllHeroes())
        if (IsFree(room, seat, other) && MayTake(room, member.player, other)) return false;
    return true;
}

Code Rooms::Choose(Room& room, int seat, int hero) {
    Room::Seat& member = room.seats[seat];
    // Choosing doesn't confirm, so outside of drafts a player can change the hero until
    // `confirmed` is set. In a draft, it has to be a picking turn that includes this seat.
    if (member.confirmed || (room.draft && !(TurnOf(room).step == BP_Pick && TurnOf(room).Has(seat))))
        return TooLate;
    if (!IsFree(room, seat, hero)) return HeroTaken;
    if (!MayChoose(room, seat, hero)) return HeroNotOwned;
    SetHeroAndSkin(member, hero);
    TellSeat(room, Action::SelectHero, seat);
    return Done;
}

// Hero and skin change together, so that a skin never remains from the hero chosen before.
void Rooms::SetHeroAndSkin(Room::Seat& member, int hero) const {
    Rows skin =
        world_.database.Query("SELECT skin FROM heroSkins WHERE role = ? AND hero = ?", member.player, hero);
    member.hero = hero;
    member.skin = skin.Next() ? int(skin.Number(0)) : DefaultSkin(hero);
}

// If possible, a hero that the human players on its side couldn't take.
Combat::DrawnHero Rooms::DrawHero(const Room& room, int seat) {
    // Dividing and multiplying rounds down to the first seat of the side: with 5 seats on each,
    // seat 7 leads to 5.
    const auto first = room.seats.begin() + seat / Room::half * Room::half;
    std::vector<int> side, taken, wanted;
    for (auto member = first; member != first + Room::half; ++member) side.push_back(member->hero);
    for (const int hero : AllHeroes()) {
        const auto wants = [&](const Room::Seat& member) {
            return member.player && !member.confirmed &&
                   (HasOneLane(room.type) ? std::ranges::count(ShownHeroes(member), hero) > 0
                                          : MayTake(room, member.player, hero));
        };
        if (!IsFree(room, seat, hero)) taken.push_back(hero);
        // `wanted` contains all of `taken` and also the free heroes that a human on this side who
        // hasn't confirmed could still choose. The first draw avoids all of these. If it finds no
        // hero, the second one avoids only those that are really blocked.
        if (!IsFree(room, seat, hero) || std::any_of(first, first + Room::half, wants))
            wanted.push_back(hero);
    }
    const Combat::DrawnHero spare = Combat::DrawHero(BattleContent(), wanted, side, random_);
    return spare.hero ? spare : Combat::DrawHero(BattleContent(), taken, side, random_);
}

// Does nothing until the human players on that side have chosen.
void Rooms::ChooseForComputers(Room& room, int camp) {
    const auto first = room.seats.begin() + camp * Room::half;
    const auto waits = [](const Room::Seat& member) { return member.player && !member.confirmed; };
    if (std::any_of(first, first + Room::half, waits)) return;
    // One after the other: Choose() stores each hero in its seat, where IsFree() finds it when the
    // next computer draws.
    for (int seat = camp * Room::half; seat < (camp + 1) * Room::half; ++seat) {
        if (!room.seats[seat].isComputer || room.seats[seat].confirmed) continue;
        const Combat::DrawnHero drawn = DrawHero(room, seat);
        // Has to come before Choose(), which already tells the room about this seat.
        if (drawn.talent) room.seats[seat].talent = drawn.talent;   // clients read it together with the hero
        room.seats[seat].confirmed = Choose(room, seat, drawn.hero) == Done;
        TellSeat(room, Action::ConfirmHero, seat);
    }
}

std::string Rooms::DrawName(const Room& room) {
    std::vector<std::string> takenNames;
    for (const Room::Seat& seat : room.seats) takenNames.push_back(seat.name);
    const auto master = FindPlayer(world_.database, room.master);
    return Combat::DrawName(BattleContent(), takenNames, master ? master->name : "", random_);
}

void Rooms::SeatComputer(Room& room, int seat) {
    // Replaces the whole seat, so no hero, offers or confirmation remain from whoever had it
    // before.
    room.seats[seat] = {.isComputer = true, .isStandIn = true, .name = DrawName(room)};
    UpdateVoices(room);
    TellSeat(room, Action::SelectAI, seat);
    // If a computer replaces the last human that its side was waiting for, nothing else would
    // start the choice for that side's computers.
    if (room.status == Room::ChoosingHeroes && !HasDraft(room.type))
        ChooseForComputers(room, seat / Room::half);
}

// Players who run out of time play the last hero they tapped, or any.
void Rooms::ChooseForLatePlayers(Room& room) {
    for (int i = 0; i < Room::players; ++i) {
        Room::Seat& seat = room.seats[i];
        if (!seat.player || seat.confirmed) continue;
        // Choose() sets `hero` when it succeeds, which turns the remaining passes into no-ops.
        // This must precede the confirmation, since Choose() refuses confirmed seats.
        for (const int hero : AllHeroes())
            if (!seat.hero) Choose(room, i, hero);
        seat.confirmed = true;
        TellSeat(room, Action::ConfirmHero, i);
    }
    for (const int camp : {0, 1}) ChooseForComputers(room, camp);
}

// ---- On the map with one lane, everybody chooses from a few heroes

std::vector<int> Rooms::ShownHeroes(const Room::Seat& member) {
    // The initial offers stay and each roll replaces the hero of the previous one. With an
    // initialOfferCount of 2, the offers A, B, C, D become A, B, D.
    std::vector<int> heroes = member.offeredHeroes;
    if (heroes.size() > initialOfferCount) heroes.erase(heroes.begin() + initialOfferCount, heroes.end() - 1);
    return heroes;
}

// Heroes that nobody on that side has been offered. If none are left, those that were replaced come again.
std::vector<int> Rooms::HeroesToOffer(const Room& room, int seat) const {
    const auto first = room.seats.begin() + seat / Room::half * Room::half;
    std::vector<int> newHeroes, replacedHeroes;
    for (const int hero : AllHeroes()) {
        if (!IsFree(room, seat, hero)) continue;
        const auto isShown = [=](const Room::Seat& member) {
            return std::ranges::count(ShownHeroes(member), hero) > 0;
        };
        const auto wasOffered = [=](const Room::Seat& member) {
            return std::ranges::count(member.offeredHeroes, hero) > 0;
        };
        // This needs the full history in `offeredHeroes`, not just what is shown. In the example
        // of ShownHeroes(), C counts as replaced and returns only when no new hero is left, and
        // only if nobody on the side is shown it.
        if (std::none_of(first, first + Room::half, wasOffered))
            newHeroes.push_back(hero);
        else if (std::none_of(first, first + Room::half, isShown))
            replacedHeroes.push_back(hero);
    }
    return newHeroes.empty() ? replacedHeroes : newHeroes;
}

void Rooms::Offer(Room& room, int seat, int count) {
    PushRoomRollHero push;
    while (count-- > 0) {
        // Computed anew for each hero, because the one just added must not be drawn again. If the
        // heroes run out, the player gets fewer.
        const std::vector<int> heroes = HeroesToOffer(room, seat);
        if (heroes.empty()) break;
        push.HeroIds.push_back(heroes[random_.Below(int(heroes.size()))]);
        room.seats[seat].offeredHeroes.push_back(push.HeroIds.back());
    }
    Push(world_, room.seats[seat].player, push);
}

Code Rooms::Roll(Room& room, int seat) {
    Room::Seat& member = room.seats[seat];
    const auto player = FindPlayer(world_.database, member.player);
    if (!player || !HasOneLane(room.type) || member.confirmed ||
        int(member.offeredHeroes.size()) < initialOfferCount)
        return TooLate;
    // Checked before the payment, so that nobody pays for a roll that can't bring a hero.
    if (HeroesToOffer(room, seat).empty()) return HeroTaken;
    // Offers beyond the initial ones are the earlier rolls: with 2 initial ones, 3 offers mean one
    // roll. The check of the size above keeps this from becoming negative.
    const int price = PriceOfRoll(*player, int(member.offeredHeroes.size()) - initialOfferCount);
    if (price && !Take(world_, member.player, {GoodsKind::Diamonds, 0, price})) return TooPoor;
    Offer(room, seat, 1);
    return Done;
}
}   // namespace DevServer
