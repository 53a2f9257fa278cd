#pragma once
#include "devserver/accounts.h"
#include "devserver/tables.h"
#include "protocol/message_id.h"
#include "protocol/messages/answer_codes.h"
#include "protocol/messages/legion_types.h"

// Legions: players who belong together.
namespace DevServer {
class Connection;
struct World;
using Legion = std::int64_t;

struct LegionLevel {
    int price = 0;   // in diamonds; that of the first level is for founding a legion
    int maxMembers = 0;
    int nextActivity = 0;   // in total, needed for the next level
    int freeMails = 0;      // to all members: per week and sender
    float goldBonus = 0;    // on the reward for battles, as a fraction
    HAS_FIELDS;
};

extern const Table<LegionLevel> legionLevels;
inline const LegionLevel& LegionLevelOf(std::int64_t level) { return legionLevels->at(level - 1); }

struct Membership {
    Legion legion = 0;
    LegionJobType title{};
    bool formed = false;   // false: still being founded
    LegionType Type() const { return formed ? LegionType::Formed : LegionType::Founding; }
    bool Leads() const { return title == LegionJobType::MainLeader || title == LegionJobType::SubLeader; }
};

// The player's membership if they lead the legion, or the reason why not.
struct LeaderCheck {
    std::optional<Membership> membership;
    AnswerCode::Code code = AnswerCode::Done;
};

// ---- legion_services.cpp
std::optional<Membership> MembershipOf(Database& database, Role role);
LeaderCheck CheckLeader(World& world, const Connection& client);
std::vector<Role> MembersOf(Database& database, Legion legion);
void TellLegion(World& world, Legion legion, const GameMsg::LobbyPush& push, Role except = 0);
void TellMember(World& world, Role role);         // the member's own balance and activity
void TellActivity(World& world, Legion legion);   // shown on the legion's page
AnswerCode::Code RenameLegion(World& world, Role leader, const std::string& name);
void AddActivity(World& world, Role role, int activity);
void Log(World& world, Legion legion, const std::string& line, bool isDonation = false);

// ---- legion_members_services.cpp
void UpdateLegions(World& world);   // scheduled events; called once a second

// ---- legion_goods_services.cpp
void ReturnEnvelopes(World& world);   // returns what is left of expired red envelopes
int WaitingEnvelopes(World& world, Legion legion, Role role);   // those with a share left for the player
// After a battle: gives the player this percentage of the usual legion coins and activity, and returns the
// activity.
int CountLegionBattle(World& world, Role role, bool won, int percent);
}   // namespace DevServer
