#pragma once
#include "devserver/accounts.h"

namespace GameMsg {
struct JsonMessage;
}
// Legions: players who belong together.
namespace DevServer {
struct World;
using Legion = std::int64_t;

struct LegionRank {
    enum { Leader = 1, ViceLeader, Member = 13 };
};
struct Membership {
    Legion legion = 0;
    int title = 0;
    bool formed = false;   // else it is being founded
    bool Leads() const { return title == LegionRank::Leader || title == LegionRank::ViceLeader; }
};
std::optional<Membership> MembershipOf(Database& database, Role role);
std::vector<Role> MembersOf(Database& database, Legion legion);
void TellLegion(World& world, Legion legion, int id, const GameMsg::JsonMessage& push, Role except = 0);
void TellMember(World& world, Role role);                               // what he himself has and has done
int RenameLegion(World& world, Role leader, const std::string& name);   // an answer's code
void UpdateLegions(World& world);     // what happens there by itself, once a second
void ReturnEnvelopes(World& world);   // what nobody has taken of red ones that are too old
int WaitingEnvelopes(World& world, Legion legion, Role role);   // from which he can still take a share
void AddActivity(World& world, Role role, int activity);
int FightForLegion(World& world, Role role, bool won);   // what a battle brings him there; its activity
void Log(World& world, Legion legion, const std::string& line, bool donation = false);
}   // namespace DevServer
