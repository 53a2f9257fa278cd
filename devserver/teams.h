#pragma once
#include "devserver/accounts.h"
#include "net/message.h"

namespace DevServer {
struct World;

// Battle teams.
namespace Teams {
using Team = std::int64_t;
enum Title { Captain = 1, ViceCaptain, Common };
// The rules' places in the client's file of them.
enum Rule {
    RankedLevel,
    OneLaneLevel = 2,
    MostPointsAsFive = 6,   // of the ladder; MostPointsAsTwo, too
    WantedHeroes,
    WantedLevel,
    Price,
    MemberLimit,
    MostPointsAsTwo = 12
};
int Limit(Rule rule);

struct Member {
    Team team;
    int title;
    bool Manages() const { return title <= ViceCaptain; }
};
std::optional<Member> MemberOf(World& world, Role role);
// Who asks, if he is in the team that he names.
template <class Request> std::optional<Member> Asking(World& world, Role role, const Request& request) {
    const auto member = MemberOf(world, role);
    return member && std::to_string(member->team) == *request.BattleTeamId ? member : std::nullopt;
}
// Who asks, if he leads that team, or why he has no say there.
struct Leading {
    std::optional<Member> member;
    int code = Done;
};
template <class Request>
Leading Led(World& world, Role role, const Request& request, Title least = ViceCaptain) {
    const auto member = Asking(world, role, request);
    if (!member) return {{}, NoSuchTeam};
    return member->title <= least ? Leading{member} : Leading{{}, OnlyLeaders};
}
std::vector<Role> MembersOf(World& world, Team team);
int HeroesOf(World& world, Role role);   // how many he has
void Tell(World& world, Team team, int id, const GameMsg::JsonMessage& push);

int WhyNotJoin(World& world, Team team, Role role);   // Done: he may
void Join(World& world, Team team, Role role, int title);
// Applies to a team, with the letter of who recommends him. False: he has applied there.
bool Apply(World& world, Team team, Role role, std::string_view recommender = "",
           std::string_view letter = "");
int ApplyCount(World& world, Team team);
void TellApplyCount(World& world, Team team);
void RefuseApplications(World& world, Team team);   // all of them, who hear it
}   // namespace Teams

// Tells a player's battle team what he does now, as his friends are told.
void TellTeam(World& world, Role role);
}   // namespace DevServer
