/*
 * Passes messages of the draft on to the screens as events, by way of a table that pairs each
 * message type with its handling. Pushes are raised as they are, except a request to swap heroes,
 * which is first turned into arguments of its own.
 */
#include "protocol/messages/ban_pick.h"
#include "base/numbers.h"
#include "lobby/rooms/messages/args.h"
#include "lobby/rooms/messages/room_messages.h"
#include "lobby/select/draft/events.h"

// Rooms where heroes are banned and picked in turns. The results of bans arrive as pushes.
namespace {
using namespace GameMsg;
namespace Event = LobbyBPEventDefine;

// The countdown arrives in milliseconds and is passed on in seconds, so 15000 becomes 15; a value
// too large for int is held at its limit.
void OnSwapAsked(const PushBPReqSwapHero& push) {
    LobbyBPReqSwapArgs swap{*push.ApplicantId, *push.TargetId, Saturate<int>(push.CountDownTime / 1000),
                            push.Data1};
    Raise(Event::PUSH_BPReqSwapHero, swap);
}

constexpr Receiver receivers[] = {
    Receive<BPResponseSwapHero>().Tip(),
    Receive<BPResponseAgreeSwapHero>().Tip(),
    Receive<BPResponseHeroSkins>().RaiseMessage(Event::PUSH_Hero_SkinInfo),
    Receive<PushBPStart>().RaiseMessage(Event::PUSH_BPStartData),
    Receive<PushBPStep>().RaiseMessage(Event::PUSH_BPStepData),
    Receive<PushBPReqSwapHero>().Call<OnSwapAsked>(),
    Receive<PushBPRespSwapHero>().RaiseMessage(Event::PUSH_BPRespSwapHero),
};
}   // namespace

std::span<const Receiver> BanPickReceivers() { return receivers; }
