#pragma once
#include "devserver/accounts.h"
#include "protocol/message_id.h"
#include "protocol/messages/answer_codes.h"
#include "protocol/messages/rank_types.h"
#include "protocol/messages/team_types.h"

namespace DevServer {
struct World;

// Tells a player's battle team what the player is doing now, as friends are told.
void TellTeam(World& world, Role role);

// Battle teams.
namespace Teams {
using Team = std::int64_t;
using Title = TeamMemberStatus;
using Rule = ERankConfigType;

int Limit(Rule rule);

struct Member {
    Team team;
    Title title;
    bool Manages() const { return title <= Title::ViceCaptain; }
};

std::optional<Member> MemberOf(World& world, Role role);

// The player who makes the request, if they are in the team that it names.
template <class Request> std::optional<Member> Asking(World& world, Role role, const Request& request) {
    const auto member = MemberOf(world, role);
    return member && std::to_string(member->team) == *request.BattleTeamId ? member : std::nullopt;
}

// The player who makes the request, if they lead the team that it names, or the code of the reason why not.
struct LeaderCheck {
    std::optional<Member> member;
    AnswerCode::Code code = AnswerCode::Done;
};

template <class Request>
LeaderCheck CheckLeader(World& world, Role role, const Request& request,
                        Title lowestTitle = Title::ViceCaptain) {
    const auto member = Asking(world, role, request);
    if (!member) return {{}, AnswerCode::NoSuchTeam};
    return member->title <= lowestTitle ? LeaderCheck{member} : LeaderCheck{{}, AnswerCode::OnlyLeaders};
}

std::vector<Role> MembersOf(World& world, Team team);
int HeroCountOf(World& world, Role role);
void Tell(World& world, Team team, const GameMsg::LobbyPush& push);

AnswerCode::Code WhyNotJoin(World& world, Team team, Role role);   // Done: the player may join
void Join(World& world, Team team, Role role, Title title);

// ---- recruiting_services.cpp
// Applies to a team, with the letter of a recommending player, if any. Returns false if the player has
// already applied.
bool Apply(World& world, Team team, Role role, std::string_view recommender = "",
           std::string_view letter = "");
int ApplyCount(World& world, Team team);
void TellApplyCount(World& world, Team team);
void RefuseApplications(World& world, Team team);   // refuses all applications, and tells the applicants
}   // namespace Teams
}   // namespace DevServer
