#pragma once
#include "devserver/heroes.h"
#include "devserver/rooms.h"
#include "protocol/messages/ban_pick.h"
#include "protocol/messages/ban_pick_steps.h"

namespace DevServer {
using enum LobbyBPDefine::BPStep;

// A step of a draft, and the seats whose turn it is.
struct Turn {
    LobbyBPDefine::BPStep step;
    std::vector<int> seats;   // empty: all
    int seconds;

    bool Has(int seat) const { return std::ranges::find(seats, seat) != seats.end(); }
    int Camp() const { return seats.empty() ? -1 : Room::CampOf(Room::SideOf(seats[0])); }
};

const Turn& TurnOf(const Room& room);
bool IsBanned(const Room& room, int hero);

// Write the state of a draft into a message or record.
template <class M> void DescribeHeroes(const Room& room, M& message) {
    for (const Draft::Ban& ban : room.draft->bans) {
        auto& row = message.BanHeroes.emplace_back();
        row.Camp = ban.isCampA;
        row.HeroId = ban.hero;
        row.IsConfirm = ban.confirmed;
    }
    for (const int camp : {0, 1})
        for (const int hero : AllHeroes()) {
            auto& row = message.CampHeroes.emplace_back();
            row.Camp = camp;
            row.HeroId = hero;
        }
}

template <class M> void DescribeTurn(const Room& room, M& message) {
    const Turn& turn = TurnOf(room);
    // No turn is left in the last seconds before the battle.
    message.Step = room.status == Room::LastSeconds ? BP_CountDown : turn.step;
    message.StepCamp = turn.Camp();
    message.StepPos = turn.seats;
    message.StepDownTime = room.TimeLeft();
}

template <class M> void DescribeDraft(const Room& room, M& message) {
    DescribeHeroes(room, message);
    DescribeTurn(room, message);
}
}   // namespace DevServer
