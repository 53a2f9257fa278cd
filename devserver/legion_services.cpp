#include "base/date_time.h"
#include "base/format.h"
#include "base/numbers.h"
#include "base/system_time.h"
#include "base/text.h"
#include "battleserver/line_up.h"
#include "devserver/activities.h"
#include "devserver/friends.h"
#include "devserver/goods.h"
#include "devserver/heroes.h"
#include "devserver/ladder.h"
#include "devserver/legions.h"
#include "devserver/mail.h"
#include "devserver/player.h"
#include "devserver/service.h"
#include "net/messages/chat.h"
#include "net/messages/legion_members.h"
#include "net/messages/legion_welfare.h"
#include "net/messages/legions.h"
#include "net/messages/lobby_msg_proto.h"

// Founding legions, joining them, and running them.
namespace DevServer {
using namespace AnswerCode;
using namespace GameMsg;
using Id = ELobbyMsgProto;

namespace {
constexpr int firstLevel = 8;         // player level; below it, the client shows no legions
constexpr int supporters = 5;         // members needed to found a legion
constexpr int alone = 20, days = 2;   // seconds until computer players help; days to found a legion
constexpr int foundingPrice = 200, lastLevel = 5;
constexpr int places[] = {50, 70, 100, 150, 200}, prices[] = {200, 500, 1200, 3000, 8000},
              activities[] = {2000, 6000, 15000, 40000, 100000};
enum { TakesNobody = 1, TakesAnybody = 2 };   // switches: accepts nobody; accepts everybody at once
int Now() { return int(SystemTime::Utc() / 1000); }

// The player's membership if they lead the legion, or the reason why not.
struct Leading {
    std::optional<Membership> mine;
    int code = Done;
};
Leading Led(World& world, const Connection& client) {
    const auto mine = MembershipOf(world.database, *client.role);
    if (!mine) return {{}, NotInLegion};
    return mine->Leads() ? Leading{mine} : Leading{{}, OnlyLeaders};
}
// Another member of the same legion.
std::optional<Player> Mate(World& world, const Membership& mine, const MaybeText& uid) {
    const auto player = FindPlayer(world.database, *uid);
    const auto his = player ? MembershipOf(world.database, player->id) : std::nullopt;
    return his && his->legion == mine.legion ? player : std::nullopt;
}

// ---- Data of a legion

const std::string columns =
    "SELECT id, name, level, medal, ladder, manifesto, until, announcement, qq, wx, funds, switches, signs, "
    "signDay, formed, "
    "(SELECT count(*) FROM legionMembers WHERE legion = legions.id), "
    "(SELECT total(lastWeek) FROM legionMembers WHERE legion = legions.id), "
    "(SELECT total(week) FROM legionMembers WHERE legion = legions.id), active, "
    "(SELECT role FROM legionMembers WHERE legion = legions.id AND title = 1) FROM legions ";
enum Column {
    LId,
    Name,
    Level,
    Medal,
    LadderLevel,
    Manifesto,
    Until,
    Announcement,
    Qq,
    Wx,
    Funds,
    Switches,
    Signs,
    SignDay,
    Formed,
    Members,
    LastWeek,
    ThisWeek,
    Active,
    Leader
};

template <class M> void DescribeLeader(const Player& leader, M& told) {
    const std::string uid = std::to_string(leader.id);
    if constexpr (requires { told.CommanderRoleId; }) told.CommanderRoleId = uid;
    if constexpr (requires { told.Commander; }) told.Commander = uid;
    if constexpr (requires { told.CommanderLookFace; }) {
        told.CommanderLookFace = leader.lookFace;
        told.CommanderCustomLookFace = leader.customLookFace;
        told.CommanderHeadFrame = leader.headFrame;
        told.CommanderLevel = leader.level;
    }
    told.CommanderName = leader.name;
    told.CommanderVipLev = leader.vipLevel;
    told.CommanderSex = leader.sex;
    told.CommanderAuth = leader.auth;
    told.CommanderHeadgear = leader.headgear;
}
template <class M> void DescribeLegion(World& world, const Rows& row, M& told) {
    if constexpr (requires { told.Id; }) told.Id = row.Text(LId);
    told.Name = row.Text(Name);
    told.Level = int(row.Number(Level));
    told.Medal = int(row.Number(Medal));
    told.Manifesto = row.Text(Manifesto);
    if constexpr (requires { told.CurrNum; }) told.CurrNum = int(row.Number(Members));
    if constexpr (requires { told.LastWeekActiveness; }) told.LastWeekActiveness = row.Number(LastWeek);
    if constexpr (requires { told.ThisWeekActiveness; })
        told.ThisWeekActiveness = decltype(told.ThisWeekActiveness)(row.Number(ThisWeek));
    if constexpr (requires { told.ReqLadderLevel; }) told.ReqLadderLevel = int(row.Number(LadderLevel));
    if constexpr (requires { told.EndPrepareTime; }) told.EndPrepareTime = int(row.Number(Until));
    const auto leader = FindPlayer(world.database, row.Number(Leader));
    if (!leader) return;
    DescribeLeader(*leader, told);
}
// The number of envelopes that the player has sent today, by their content.
template <class M> void DescribeSentEnvelopes(World& world, Role role, M& told) {
    constexpr int diamonds = 1;
    Rows sent = world.database.Query("SELECT total(kind = ?1), total(kind != ?1) FROM envelopes WHERE "
                                     "sender = ?2 AND time >= ?3",
                                     diamonds, role, StartOfToday());
    sent.Next();
    sent.Into(told.RedEMoneyNum, told.RedCMoneyNum);
    told.HasRedEMoneyNum = told.HasRedCMoneyNum = true;
}
int PlaceOf(World& world, Legion legion) {   // by this week's activity
    int place = 0;
    for (Rows row = world.database.Query(
             "SELECT legion FROM legionMembers GROUP BY legion ORDER BY total(week) DESC, 1");
         row.Next();) {
        ++place;
        if (row.Number(0) == legion) return place;
    }
    return 0;
}

template <class M> void DescribeMember(World& world, const Player& player, M& told) {
    Describe(player, told);
    DescribeState(world, player.id, told);
    Rows row = world.database.Query("SELECT title, week, active, joined FROM legionMembers WHERE role = ?",
                                    player.id);
    if (!row.Next()) return;
    told.Title = int(row.Number(0));
    told.ThisWeekActiveness = row.Number(1);
    told.TotalActiveness = row.Number(2);
    if constexpr (requires { told.JoinTime; }) told.JoinTime = int(row.Number(3));
}

// ---- Joining and leaving

void TellType(World& world, Role role, int type) {
    PushLegionUpdate push;
    push.Type = type;
    push.HasType = true;
    Push(world, role, Id::PushLegionUpdate, push);
    type == 1 ? Push(world, role, Id::PushLegionChatJoin, PushLegionChatJoin())
              : Push(world, role, Id::PushLegionChatLeave, PushLegionChatLeave());
}
void TellApplications(World& world, Legion legion) {
    Rows row = world.database.Query("SELECT count(*) FROM legionApplications WHERE legion = ?", legion);
    row.Next();
    PushLegionUpdate push;
    push.ApplyNew = int(row.Number(0));
    push.HasApplyNew = true;
    TellLegion(world, legion, Id::PushLegionUpdate, push);
}
void FormIfComplete(World& world, Legion legion) {
    const std::vector<Role> members = MembersOf(world.database, legion);
    if (int(members.size()) < supporters ||
        !world.database.Do("UPDATE legions SET formed = 1 WHERE id = ? AND formed = 0", legion))
        return;
    Log(world, legion, "Told.Legion.Founded");
    for (const Role member : members) TellType(world, member, 1);
}
// Returns false if the legion is full.
bool Join(World& world, Legion legion, const Player& player, int title) {
    Rows row = world.database.Query(columns + "WHERE id = ?", legion);
    if (!row.Next() || row.Number(Members) >= places[row.Number(Level) - 1]) return false;
    const bool formed = row.Number(Formed);
    row = {};
    world.database.Do(
        "INSERT INTO legionMembers (role, legion, title, joined, weekNumber) VALUES (?, ?, ?, ?, ?)",
        player.id, legion, title, Now(), WeekCount());
    world.database.Do(   // restores what they had when they left their last legion
        "UPDATE legionMembers SET (gold, signDay, refreshed, refreshDay) = (SELECT gold, signDay, refreshed, "
        "refreshDay FROM legionPurses AS purse WHERE purse.role = legionMembers.role) WHERE role IN "
        "(SELECT role FROM legionPurses WHERE role = ?)",
        player.id);
    std::vector<Legion> waited{legion};
    for (Rows other = world.database.Query("DELETE FROM legionApplications WHERE role = ? AND legion != ? "
                                           "RETURNING legion",
                                           player.id, legion);
         other.Next();)
        waited.push_back(other.Number(0));
    for (const char* const list :
         {"DELETE FROM legionApplications WHERE role = ?", "DELETE FROM legionInvitations WHERE role = ?",
          "DELETE FROM legionPurses WHERE role = ?"})
        world.database.Do(list, player.id);
    PushLegionMemberAdd push;
    push.Clear();
    DescribeMember(world, player, push);
    TellLegion(world, legion, Id::PushLegionMemberAdd, push, player.id);
    Log(world, legion, "Told.Legion.Came\t" + player.name);
    if (formed) TellType(world, player.id, 1);
    for (const Legion each : waited) TellApplications(world, each);
    FormIfComplete(world, legion);
    return true;
}
void TellActivity(World& world, Legion legion) {   // shown on the legion's page
    PushLegionUpdate push;
    Rows sums = world.database.Query("SELECT active, (SELECT total(week) FROM legionMembers WHERE legion = "
                                     "id) FROM legions WHERE id = ?",
                                     legion);
    sums.Next();
    sums.Into(push.TotalActiveness, push.ThisWeekActiveness);
    push.HasThisWeekActiveness = true;   // set even if 0
    sums = {};
    TellLegion(world, legion, Id::PushLegionUpdate, push);
}
void Leave(World& world, Legion legion, const Player& player) {
    world.database.Do("INSERT INTO legionPurses (role, gold, signDay, refreshed, refreshDay) SELECT role, "
                      "gold, signDay, refreshed, refreshDay FROM legionMembers WHERE role = ?",
                      player.id);
    world.database.Do("DELETE FROM legionMembers WHERE role = ?", player.id);
    TellType(world, player.id, -1);
    PushLegionMemberDel push;
    push.RoleId = std::to_string(player.id);
    TellLegion(world, legion, Id::PushLegionMemberDel, push);
    Log(world, legion, "Told.Legion.Left\t" + player.name);
    if (!MembersOf(world.database, legion).empty()) return TellActivity(world, legion);
    world.database.Do("DELETE FROM legionApplications WHERE legion = ?", legion);
    world.database.Do("DELETE FROM legionInvitations WHERE legion = ?", legion);
    world.database.Do("DELETE FROM legionLog WHERE legion = ?", legion);
    world.database.Do("DELETE FROM legions WHERE id = ?", legion);
}
// Draws a name like those of computer players in matches; if all are taken, adds a number.
std::string UnusedName(World& world, std::string_view like) {
    constexpr int draws = 20;
    Random random{std::uint64_t(Dice(1'000'000))};
    for (int i = 0;; ++i) {
        std::string name = Combat::DrawName(BattleWorld(), {}, like, random);
        if (i >= draws) name += std::to_string(i);
        if (!world.database.Query("SELECT 1 FROM roles WHERE name = ?", name).Next()) return name;
    }
}
// Players who are alone on this server can found a legion, too.
void AddSupporters(World& world, Legion legion) {
    const std::vector<Role> members = MembersOf(world.database, legion);
    const auto founder = members.empty() ? std::nullopt : FindPlayer(world.database, members.front());
    for (int i = 1; founder && i <= supporters; ++i) {
        const std::string account = Format("legion {0} {1}", legion, i);
        if (int(MembersOf(world.database, legion).size()) >= supporters) return;
        world.database.Do("INSERT OR IGNORE INTO accounts (name, salt, digest) VALUES (?, '', '')", account);
        if (!world.accounts.PasswordOf(account)->text.empty()) continue;   // somebody has registered it
        const Role role = world.accounts.RoleOf(account);
        world.database.Do("UPDATE roles SET name = ? WHERE id = ? AND name IS NULL",
                          UnusedName(world, founder->name), role);
        const auto player = FindPlayer(world.database, role);
        if (player && !MembershipOf(world.database, role)) Join(world, legion, *player, LegionRank::Member);
    }
}

// ---- Requests about the player's own legion

int QueryMine(World& world, Connection& client, const LegionQueryMyLegionInfoRequest&,
              LegionQueryMyLegionInfoResponse& answer) {
    auto mine = MembershipOf(world.database, *client.role);
    if (!mine) return NotInLegion;
    AddActivity(world, *client.role, 0);
    Rows row = world.database.Query(columns + "WHERE id = ?", mine->legion);
    row.Next();
    auto& legion = answer.LegionInfo;
    DescribeLegion(world, row, legion);
    legion.Announcement = row.Text(Announcement);
    legion.Qq = row.Text(Qq);
    legion.Wx = row.Text(Wx);
    legion.MaxMember = places[legion.Level - 1];
    legion.TotalActiveness = row.Number(Active);
    legion.HasEndPrepareTime = true;
    legion.Lemoney = int(row.Number(Funds));
    legion.Type = int(row.Number(Formed));
    legion.TotalSignInNum = row.Number(SignDay) == Today() ? int(row.Number(Signs)) : 0;
    legion.SwitchFlag = int(row.Number(Switches));
    legion.Rank = PlaceOf(world, mine->legion);
    for (const Role member : MembersOf(world.database, mine->legion))
        legion.MemberList.push_back(std::to_string(member));
    Rows waiting =
        world.database.Query("SELECT count(*) FROM legionApplications WHERE legion = ?", mine->legion);
    waiting.Next();
    legion.Applynew = int(waiting.Number(0));

    Rows me = world.database.Query("SELECT title, gold, week, active, signDay, mails, today, yesterday FROM "
                                   "legionMembers WHERE role = ?",
                                   *client.role);
    me.Next();
    auto& member = answer.MemberInfo;
    me.Into(member.Title, member.Lmoney, member.ThisWeekActiveness, member.TotalActiveness, member.SignInTime,
            member.EmailCount, member.CurrDayActiveness, member.LastDayActiveness);
    // Set even if the values are 0.
    member.HasThisWeekActiveness = member.HasCurrDayActiveness = member.HasLastDayActiveness = true;
    DescribeSentEnvelopes(world, *client.role, member);
    member.RedEnvelopeRedNum = WaitingEnvelopes(world, mine->legion, *client.role);
    member.HasRedEnvelopeRedNum = true;
    return Done;
}
int QueryPlayers(World& world, Connection&, const LegionQueryUserLegionInfoRequest& request,
                 LegionQueryUserLegionInfoResponse& answer) {
    const Role role = parseNumber<Role>(*request.RoleId).value_or(0);
    const auto his = MembershipOf(world.database, role);
    if (!his) return NotInLegion;
    Rows row = world.database.Query("SELECT name, legions.signDay, signs, legionMembers.signDay FROM legions "
                                    "JOIN legionMembers ON legion = id WHERE role = ?",
                                    role);
    row.Next();
    answer.Res.Id = std::to_string(his->legion);
    answer.Res.Name = row.Text(0);
    answer.Res.Title = his->title;
    answer.Res.Type = his->formed;
    answer.Res.TotalSignInNum = row.Number(1) == Today() ? int(row.Number(2)) : 0;
    answer.Res.SignInTime = int(row.Number(3));
    return Done;
}
int Login(World& world, Connection& client, const LegionLoginLegionServerRequest&,
          LegionLoginLegionServerResponse&) {
    const auto mine = MembershipOf(world.database, *client.role);
    if (!mine) return NotInLegion;
    Rows founding = world.database.Query("SELECT 1 FROM legions WHERE id = ? AND formed = 0 AND until < ?",
                                         mine->legion, Now());
    if (founding.Next()) {   // too few supporters in time
        founding = {};
        for (const Role member : MembersOf(world.database, mine->legion))
            Leave(world, mine->legion, *FindPlayer(world.database, member));
        return Done;
    }
    if (mine->formed) client.Push(Id::PushLegionChatJoin, PushLegionChatJoin());
    return Done;
}
int Quit(World& world, Connection& client, const LegionQuitLegionRequest&, LegionQuitLegionResponse&) {
    const auto mine = MembershipOf(world.database, *client.role);
    if (!mine) return NotInLegion;
    if (mine->title == LegionRank::Leader && MembersOf(world.database, mine->legion).size() > 1)
        return LeaderStays;
    Leave(world, mine->legion, *FindPlayer(world.database, *client.role));
    return Done;
}
int QuitFounding(World& world, Connection& client, const LegionQuitLegionPrepareRequest&,
                 LegionQuitLegionPrepareResponse&) {
    const auto mine = MembershipOf(world.database, *client.role);
    if (!mine) return NotInLegion;
    if (mine->formed) return LegionIsFounded;
    const std::vector<Role> members = mine->title == LegionRank::Leader
                                          ? MembersOf(world.database, mine->legion)
                                          : std::vector{*client.role};
    for (const Role member : members) Leave(world, mine->legion, *FindPlayer(world.database, member));
    return Done;
}

// ---- Joining a legion

// Without a name, lists only legions that can be joined.
template <class List>
void DescribePage(World& world, bool formed, const std::string& name, int offset, int count, List& list) {
    static const std::string closed = [] {
        std::string full;
        for (std::size_t i = 0; i < std::size(places); ++i)
            full += Format(" WHEN {0} THEN {1}", i + 1, places[i]);
        return Format("(switches & {0} OR (switches & {1} AND (SELECT count(*) FROM legionMembers WHERE "
                      "legion = legions.id) >= CASE level{2} END))",
                      int(TakesNobody), int(TakesAnybody), full);
    }();
    for (Rows row = world.database.Query(
             columns + "WHERE formed = ?1 AND instr(lower(name), lower(?2)) AND (?2 != '' OR NOT " + closed +
                 ") ORDER BY id LIMIT ?3 OFFSET ?4",
             int(formed), name, std::clamp(count, 0, 100), offset);
         row.Next();)
        DescribeLegion(world, row, AddTo(list));
}
template <bool formed, class Request, class M>
int QueryPage(World& world, Connection&, const Request& request, M& answer) {
    DescribePage(world, formed, "", request.Offset, request.Count, answer.List);
    return Done;
}
int Search(World& world, Connection&, const LegionSearchLegionsByNameRequest& request,
           LegionSearchLegionsByNameResponse& answer) {
    if (request.Type == 1)
        DescribePage(world, true, *request.Name, request.Offset, request.Count, answer.ListNormal);
    else
        DescribePage(world, false, *request.Name, request.Offset, request.Count, answer.ListPrep);
    const int found = int(answer.ListNormal.size() + answer.ListPrep.size());
    answer.Offset = request.Offset + found;
    return Done;
}
int QueryApplications(World& world, Connection& client, const LegionQueryApplyLegionListInfoRequest&,
                      LegionQueryApplyLegionListInfoResponse& answer) {
    for (Rows row = world.database.Query(
             columns + "WHERE id IN (SELECT legion FROM legionApplications WHERE role = ?)", *client.role);
         row.Next();)
        DescribeLegion(world, row, AddTo(answer.List));
    return Done;
}
int QueryCard(World& world, Connection&, const LegionQueryLegionInfoRequest& request,
              LegionQueryLegionInfoResponse& answer) {
    Rows row =
        world.database.Query(columns + "WHERE id = ?", parseNumber<Legion>(*request.LegionId).value_or(0));
    if (!row.Next()) return LegionGone;
    DescribeLegion(world, row, answer.LegionInfo);
    return Done;
}
int Create(World& world, Connection& client, const LegionCreateLegionRequest& request,
           LegionCreateLegionResponse& answer) {
    const auto player = FindPlayer(world.database, *client.role);
    if (!player || request.Medal < 1 || Utf16Length(*request.Manifesto) > 100) return Refused;
    if (MembershipOf(world.database, *client.role)) return InLegion;
    if (!IsName(*request.Name, 12)) return NameTaken;
    if (world.database.Query("SELECT 1 FROM legions WHERE name = ?", *request.Name).Next()) return NameTaken;
    if (const int code = Pay(world, player->id, {GoodsKind::Diamonds, 0, foundingPrice})) return code;
    world.database.Do("INSERT INTO legions (name, medal, manifesto, until) VALUES (?, ?, ?, ?)",
                      *request.Name, request.Medal, *request.Manifesto, Now() + days * 24 * 3600);
    const Legion legion = world.database.LastId();
    Join(world, legion, *player, LegionRank::Leader);
    answer.LegionId = std::to_string(legion);
    answer.HasLegionId = true;
    return Done;
}
int Support(World& world, Connection& client, const LegionResponseLegionPrepareRequest& request,
            LegionResponseLegionPrepareResponse& answer) {
    const Legion legion = parseNumber<Legion>(*request.LegionId).value_or(0);
    const auto player = FindPlayer(world.database, *client.role);
    if (!player) return Refused;
    if (player->level < firstLevel) return LevelTooLowForLegions;
    if (MembershipOf(world.database, *client.role)) return InLegion;
    // Players who were asked to help may join even if others were faster.
    if (!world.database
             .Query("SELECT 1 FROM legions WHERE id = ?1 AND (formed = 0 OR id IN (SELECT legion FROM "
                    "legionInvitations WHERE role = ?2 AND founding))",
                    legion, player->id)
             .Next())
        return NotBeingFounded;
    answer.LegionId = request.LegionId;
    return Join(world, legion, *player, LegionRank::Member) ? int(Done) : int(LegionIsFull);
}
// Players invited by a leader join at once. Others apply, recommended by the member who invited them, if any.
int Come(World& world, Role role, const MaybeText& id, const MaybeText& invitedBy, bool& isIn) {
    const auto player = FindPlayer(world.database, role);
    if (!player) return Refused;
    if (player->level < firstLevel) return LevelTooLowForLegions;
    if (MembershipOf(world.database, role)) return InLegion;
    Rows row = world.database.Query("SELECT id, ladder, switches, formed FROM legions WHERE id = ?",
                                    parseNumber<Legion>(*id).value_or(0));
    if (!row.Next()) return LegionGone;
    if (!row.Number(3)) return LegionTakesNobody;   // though players can help to found it
    const Legion legion = row.Number(0);
    const bool fits = Ladder::LevelOf(LadderOf(world.database, role).score) >= row.Number(1);
    const int switches = int(row.Number(2));
    row = {};
    const Role inviter = parseNumber<Role>(*invitedBy).value_or(0);
    const auto his = MembershipOf(world.database, inviter);
    const bool invited =
        his && his->legion == legion &&
        world.database.Do("DELETE FROM legionInvitations WHERE role = ? AND legion = ? AND inviter = ?", role,
                          legion, inviter) > 0;
    if (invited) world.invitations.Answer(Id::PushLegionInviteAdd, inviter, role, true);
    isIn = invited && his->Leads();
    if (!isIn && switches & TakesNobody) return LegionTakesNobody;
    if (!isIn && !fits) return RankTooLowForLegion;
    if (isIn || switches & TakesAnybody) {
        isIn = Join(world, legion, *player, LegionRank::Member);
        return isIn ? int(Done) : int(LegionIsFull);
    }
    if (!world.database.Do(
            "INSERT OR IGNORE INTO legionApplications (role, legion, invitor, time) VALUES (?, ?, ?, ?)",
            role, legion, invited ? inviter : 0, Now()))
        return HasApplied;
    TellApplications(world, legion);
    return Done;
}
int Apply(World& world, Connection& client, const LegionApplyLegionRequest& request,
          LegionApplyLegionResponse& answer) {
    bool isIn = false;
    const int code = Come(world, *client.role, request.LegionId, request.Invitor, isIn);
    answer.Enter = isIn;
    return code;
}
int Withdraw(World& world, Connection& client, const LegionClearMyApplyRequest& request,
             LegionClearMyApplyResponse&) {
    const Legion legion = parseNumber<Legion>(*request.LegionId).value_or(0);
    if (world.database.Do("DELETE FROM legionApplications WHERE role = ? AND legion = ?", *client.role,
                          legion))   // otherwise it has been answered meanwhile
        TellApplications(world, legion);
    return Done;
}
int Invite(World& world, Connection& client, const LegionInviteFriendRequest& request,
           LegionInviteFriendResponse&) {
    const auto mine = MembershipOf(world.database, *client.role);
    const auto player = FindPlayer(world.database, *client.role),
               target = FindPlayer(world.database, *request.FriendId);
    if (!player || !target) return Refused;
    if (!mine) return NotInLegion;
    if (MembershipOf(world.database, target->id)) return HasLegion;
    if (!world.invitations.Ask(Id::PushLegionInviteAdd, player->id, target->id)) return AskedLately;
    world.database.Do(
        "INSERT OR IGNORE INTO legionInvitations (role, legion, inviter, founding) VALUES (?, ?, ?, ?)",
        target->id, mine->legion, player->id, int(!mine->formed));
    Rows row = world.database.Query("SELECT name FROM legions WHERE id = ?", mine->legion);
    row.Next();
    PushLegionInviteAdd push;
    push.Type = mine->formed;
    push.LegionId = std::to_string(mine->legion);
    push.LegionName = row.Text(0);
    push.Invitor = std::to_string(player->id);
    push.Name = player->name;
    if (CanBeAsked(world, target->id) || !mine->formed)   // there are no letters for founding a legion
        Push(world, target->id, Id::PushLegionInviteAdd, push);
    else
        SendMail(world, target->id,
                 {.title = row.Text(0),
                  .content = "Told.Mail.LegionWants\t" + player->name,
                  .command = {"1", *push.LegionId, *push.Invitor},
                  .box = Mail::Legion});
    return Done;
}
int RefuseInvitation(World& world, Connection& client, const LegionRefuseInviteRequest& request,
                     LegionRefuseInviteResponse&) {
    const Role inviter = parseNumber<Role>(*request.RoleId).value_or(0);
    world.invitations.Answer(Id::PushLegionInviteAdd, inviter, *client.role, false);
    if (!world.database.Do("DELETE FROM legionInvitations WHERE role = ? AND inviter = ?", *client.role,
                           inviter))
        return Done;   // the inviting player isn't told
    PushLegionInviteRefuse push;
    push.Type = request.Type;
    push.Name = FindPlayer(world.database, *client.role)->name;
    if (world.Find(inviter))
        Push(world, inviter, Id::PushLegionInviteRefuse, push);
    else
        SendMail(world, inviter,
                 {.title = "Told.Mail.Legion",
                  .content = "Told.Mail.Refused\t" + *push.Name,
                  .box = Mail::Legion});
    return Done;
}
int AcceptInvitation(World& world, Connection& client, const LegionAgreeInviteLegionRequest& request,
                     LegionAgreeInviteLegionResponse& answer) {
    const int code = Come(world, *client.role, request.LegionId, request.Invitor, answer.HasLegionId);
    if (answer.HasLegionId) answer.LegionId = request.LegionId;
    return code;
}

// ---- Members

int QueryMembers(World& world, Connection& client, const LegionQueryLegionMembersRequest&,
                 LegionQueryLegionMembersResponse& answer) {
    const auto mine = MembershipOf(world.database, *client.role);
    if (!mine) return NotInLegion;
    for (const Role member : MembersOf(world.database, mine->legion))
        if (const auto player = FindPlayer(world.database, member))
            DescribeMember(world, *player, AddTo(answer.Res));
    return Done;
}
int QueryActivity(World& world, Connection& client, const LegionQueryMemberPartInfoRequest& request,
                  LegionQueryMemberPartInfoResponse& answer) {
    const auto mine = MembershipOf(world.database, *client.role);
    if (!mine) return NotInLegion;
    answer.Type = request.Type;
    for (Rows row = world.database.Query(
             "SELECT role, title, active, week, lastWeek FROM legionMembers WHERE legion = ?", mine->legion);
         row.Next();) {
        auto& told = AddTo(answer.Res);
        row.Into(told.RoleId, told.Title, told.TotalActiveness, told.ThisWeekActiveness,
                 told.LastWeekActiveness);
    }
    return Done;
}
void SetTitle(World& world, Legion legion, Role role, int title) {
    world.database.Do("UPDATE legionMembers SET title = ? WHERE role = ?", title, role);
    PushLegionMemberUpdate push;
    push.RoleId = std::to_string(role);
    push.Title = title;
    TellLegion(world, legion, Id::PushLegionMemberUpdate, push);
    TellApplications(world, legion);   // clients reset the number of applicants when their rank changes
}
// The member to whom the leader gives a title, or the reason why not.
struct Ruled {
    std::optional<Player> mate;
    int code = Done;
    Legion legion = 0;
};
Ruled Rule(World& world, const Connection& client, const MaybeText& uid) {
    const auto [mine, code] = Led(world, client);
    if (!mine || mine->title != LegionRank::Leader) return {{}, mine ? int(OnlyLeaders) : code};
    const auto mate = Mate(world, *mine, uid);
    if (!mate) return {{}, NotMember};
    return mate->id == *client.role ? Ruled{{}, Refused} : Ruled{mate, Done, mine->legion};
}
int Transfer(World& world, Connection& client, const LegionTransferPositionRequest& request,
             LegionTransferPositionResponse&) {
    const auto [mate, code, legion] = Rule(world, client, request.ToMember);
    if (!mate) return code;
    SetTitle(world, legion, *client.role, LegionRank::Member);
    SetTitle(world, legion, mate->id, LegionRank::Leader);
    Log(world, legion, "Told.Legion.Leads\t" + mate->name);
    return Done;
}
int Appoint(World& world, Connection& client, const LegionAssignViceCommanderRequest& request,
            LegionAssignViceCommanderResponse&) {
    const auto [mate, code, legion] = Rule(world, client, request.ToMember);
    if (!mate) return code;
    SetTitle(world, legion, mate->id, LegionRank::ViceLeader);
    return Done;
}
int Dismiss(World& world, Connection& client, const LegionRelinguishViceCommanderRequest& request,
            LegionRelinguishViceCommanderResponse& answer) {
    const auto [mate, code, legion] = Rule(world, client, request.ToMember);
    if (!mate) return code;
    SetTitle(world, legion, mate->id, answer.Title = LegionRank::Member);
    answer.RoleId = request.ToMember;
    return Done;
}
int Evict(World& world, Connection& client, const LegionEvictMemberRequest& request,
          LegionEvictMemberResponse&) {
    const auto [mine, code] = Led(world, client);
    if (!mine) return code;
    const auto mate = Mate(world, *mine, request.ToMember);
    if (!mate) return Done;   // the member has already left
    if (MembershipOf(world.database, mate->id)->title <= mine->title) return OnlyLeaders;
    Leave(world, mine->legion, *mate);
    SendMail(world, mate->id,
             {.title = "Told.Mail.Legion",
              .content = "Told.Mail.Legion.Text\t" + *request.Reason,
              .box = Mail::Legion});
    return Done;
}

// ---- Running a legion

int TellAll(World& world, Legion legion) {   // after its data have changed
    for (const Role member : MembersOf(world.database, legion))
        if (Connection* const client = world.Find(member)) client->TellAnswer(Id::LegionQueryMyLegionInfo);
    return Done;
}
template <auto Field, std::size_t longest, class Request, class M>
int SetText(World& world, Connection& client, const Request& request, M&, const char* sql) {
    const auto [mine, code] = Led(world, client);
    if (!mine || Utf16Length(*(request.*Field)) > longest) return mine ? int(Refused) : code;
    return world.database.Do(sql, *(request.*Field), mine->legion) ? TellAll(world, mine->legion) : Refused;
}
int SetManifesto(World& world, Connection& client, const LegionChangeLegionManifestoRequest& request,
                 LegionChangeLegionManifestoResponse& answer) {
    return SetText<&LegionChangeLegionManifestoRequest::NewManifesto, 120>(
        world, client, request, answer, "UPDATE legions SET manifesto = ? WHERE id = ?");
}
int SetAnnouncement(World& world, Connection& client, const LegionChangeLegionAnnouncementRequest& request,
                    LegionChangeLegionAnnouncementResponse&) {
    const auto [mine, code] = Led(world, client);
    if (!mine || Utf16Length(*request.NewAnnouncement) > 260) return mine ? int(Refused) : code;
    world.database.Do("UPDATE legions SET announcement = ?, qq = ?, wx = ? WHERE id = ?",
                      *request.NewAnnouncement, *request.NewQQ, *request.NewWx, mine->legion);
    return TellAll(world, mine->legion);
}
int Rename(World& world, Connection& client, const LegionChangeLegionNameRequest& request,
           LegionChangeLegionNameResponse&) {
    if (const int code = RenameLegion(world, *client.role, *request.NewName)) return code;
    return Take(world, *client.role, {GoodsKind::Item, LegionRenameCard, 1}) ? int(Done) : int(NotOwned);
}
int SetMedal(World& world, Connection& client, const LegionChangeLegionMedalRequest& request,
             LegionChangeLegionMedalResponse&) {
    const auto [mine, code] = Led(world, client);
    if (!mine || request.NewMedal < 1) return mine ? int(Refused) : code;
    world.database.Do("UPDATE legions SET medal = ? WHERE id = ?", request.NewMedal, mine->legion);
    return TellAll(world, mine->legion);
}
int SetLadder(World& world, Connection& client, const LegionChangeReqLadderLevelRequest& request,
              LegionChangeReqLadderLevelResponse&) {
    const auto [mine, code] = Led(world, client);
    if (!mine || request.NewLadderLevel < 0) return mine ? int(Refused) : code;
    world.database.Do("UPDATE legions SET ladder = ? WHERE id = ?", request.NewLadderLevel, mine->legion);
    return TellAll(world, mine->legion);
}
int SetSwitch(World& world, Connection& client, const LegionSetSwitchFlagRequest& request,
              LegionSetSwitchFlagResponse& answer) {
    const auto [mine, code] = Led(world, client);
    if (!mine) return code;
    if (request.Type < 1 || request.Type > 2 || request.Action < 1 || request.Action > 2) return Refused;
    Rows row = world.database.Query(
        "UPDATE legions SET switches = (switches & ~?1) | ?2 WHERE id = ?3 RETURNING switches", request.Type,
        request.Action == 1 ? request.Type : 0, mine->legion);
    if (row.Next()) answer.SwitchFlag = int(row.Number(0));
    row = {};
    return TellAll(world, mine->legion);
}
int Upgrade(World& world, Connection& client, const LegionUpgradeLegionRequest&,
            LegionUpgradeLegionResponse&) {
    const auto [mine, code] = Led(world, client);
    if (!mine) return code;
    Rows row = world.database.Query(columns + "WHERE id = ?", mine->legion);
    row.Next();
    const auto level = std::size_t(row.Number(Level));
    if (level >= lastLevel) return TooLate;
    if (row.Number(Funds) < prices[level] || row.Number(Active) < activities[level - 1])
        return TooLittleForLevel;
    PushLegionUpdate push;
    push.Level = int(level) + 1;
    push.Lemoney = int(row.Number(Funds)) - prices[level];
    push.HasLemoney = true;
    row = {};
    world.database.Do("UPDATE legions SET level = ?, funds = ? WHERE id = ?", push.Level, push.Lemoney,
                      mine->legion);
    TellLegion(world, mine->legion, Id::PushLegionUpdate, push);
    return Done;
}
int Donate(World& world, Connection& client, const LegionLegionDonateRequest& request,
           LegionLegionDonateResponse& answer) {
    const auto mine = MembershipOf(world.database, *client.role);
    if (!mine) return NotInLegion;
    if (request.Emoney < 10) return Refused;
    if (const int code = Pay(world, *client.role, {GoodsKind::Diamonds, 0, request.Emoney})) return code;
    Rows row = world.database.Query("UPDATE legions SET funds = funds + ? WHERE id = ? RETURNING funds",
                                    request.Emoney, mine->legion);
    PushLegionUpdate push;
    if (row.Next()) push.Lemoney = int(row.Number(0));
    row = {};
    TellLegion(world, mine->legion, Id::PushLegionUpdate, push);
    AddActivity(world, *client.role, request.Emoney);
    Log(world, mine->legion,
        Format("Told.Legion.Gave\t{0}\t{1}", FindPlayer(world.database, *client.role)->name, request.Emoney),
        true);
    answer.Rank = PlaceOf(world, mine->legion);
    return Done;
}

int QueryApplicants(World& world, Connection& client, const LegionQueryApplicantListRequest&,
                    LegionQueryApplicantListResponse& answer) {
    const auto mine = MembershipOf(world.database, *client.role);
    if (!mine) return NotInLegion;
    for (Rows row = world.database.Query(
             "SELECT role, invitor, time FROM legionApplications WHERE legion = ? ORDER BY time",
             mine->legion);
         row.Next();) {
        const auto player = FindPlayer(world.database, row.Number(0));
        if (!player) continue;
        auto& told = AddTo(answer.Res);
        Describe(*player, told);
        told.ApplyTime = int(row.Number(2));
        if (const auto invitor = FindPlayer(world.database, row.Number(1))) {
            told.RecId = std::to_string(invitor->id);
            told.RecName = invitor->name;
            told.RecVipLev = invitor->vipLevel;
            told.RecSex = invitor->sex;
            told.RecAuth = invitor->auth;
            told.RecHeadgear = invitor->headgear;
        }
    }
    return Done;
}
bool HasAsked(World& world, Legion legion, Role role) {
    return world.database
        .Query("SELECT 1 FROM legionApplications WHERE role = ? AND legion = ?", role, legion)
        .Next();
}
std::string NameOf(World& world, Legion legion) {
    Rows row = world.database.Query("SELECT name FROM legions WHERE id = ?", legion);
    return row.Next() ? row.Text(0) : "";
}
int Accept(World& world, Connection& client, const LegionAcceptApplyRequest& request,
           LegionAcceptApplyResponse&) {
    const auto [mine, code] = Led(world, client);
    if (!mine) return code;
    int result = NoSuchApplicant;
    for (const auto& uid : request.RoleIds) {
        const auto player = FindPlayer(world.database, std::string_view(*uid));
        if (!player || !HasAsked(world, mine->legion, player->id)) continue;
        if (Join(world, mine->legion, *player, LegionRank::Member)) {
            result = Done;   // applicants for whom there is no room stay in the list
            TellApplicant(world, player->id, Mail::Legion, NameOf(world, mine->legion), true);
        } else if (result != Done) {
            result = LegionIsFull;
        }
    }
    return result;
}
int Refuse(World& world, Connection& client, const LegionRefuseApplyRequest& request,
           LegionRefuseApplyResponse&) {
    const auto [mine, code] = Led(world, client);
    const auto player = FindPlayer(world.database, *request.ToMember);
    if (!mine) return code;
    if (!player || !world.database.Do("DELETE FROM legionApplications WHERE role = ? AND legion = ?",
                                      player->id, mine->legion))
        return NoSuchApplicant;
    TellApplicant(world, player->id, Mail::Legion, NameOf(world, mine->legion), false);
    TellApplications(world, mine->legion);
    return Done;
}
int RefuseAll(World& world, Connection& client, const LegionClearAllApplyRequest&,
              LegionClearAllApplyResponse&) {
    const auto [mine, code] = Led(world, client);
    if (!mine) return code;
    std::vector<Role> applicants;
    for (Rows row = world.database.Query("DELETE FROM legionApplications WHERE legion = ? RETURNING role",
                                         mine->legion);
         row.Next();)
        applicants.push_back(row.Number(0));
    for (const Role applicant : applicants)
        TellApplicant(world, applicant, Mail::Legion, NameOf(world, mine->legion), false);
    TellApplications(world, mine->legion);
    return Done;
}
int MailAll(World& world, Connection& client, const LegionGroupSendingMailRequest& request,
            LegionGroupSendingMailResponse&) {
    constexpr int paid[] = {10, 20, 40, 80, 150};
    const auto [mine, why] = Led(world, client);
    const auto player = FindPlayer(world.database, *client.role);
    if (!mine) return why;
    if (!player || Utf16Length(*request.Title) > 40 || Utf16Length(*request.Content) > 200) return Refused;
    Rows row = world.database.Query(
        "SELECT mails, level FROM legionMembers JOIN legions ON id = legion WHERE role = ?", player->id);
    row.Next();
    const int step = int(row.Number(0) - row.Number(1));   // as many are free as the level's number
    row = {};
    if (step >= 0 && !request.UseEmoney) return Refused;
    if (const int code =
            step < 0 ? 0 : Pay(world, player->id, {GoodsKind::Diamonds, 0, paid[std::min(step, 4)]}))
        return code;
    world.database.Do("UPDATE legionMembers SET mails = mails + 1 WHERE role = ?", player->id);
    for (const Role member : MembersOf(world.database, mine->legion))
        SendMail(world, member,
                 {.title = *request.Title,
                  .content = *request.Content,
                  .box = Mail::Legion,
                  .sender = std::to_string(player->id),
                  .senderName = player->name});
    return Done;
}
int QueryLog(World& world, Connection& client, const LegionQueryLegionLogRequest& request,
             LegionQueryLegionLogResponse& answer) {
    const auto mine = MembershipOf(world.database, *client.role);
    if (!mine) return NotInLegion;
    for (Rows row =
             world.database.Query("SELECT line FROM legionLog WHERE legion = ? AND (?2 != 1 OR donation) "
                                  "ORDER BY rowid DESC LIMIT 100",
                                  mine->legion, request.Type);
         row.Next();)
        answer.Log.push_back(row.Text(0));
    return Done;
}
int QueryRanks(World& world, Connection&, const LegionQueryLegionListRankRequest& request,
               LegionQueryLegionListRankResponse& answer) {
    constexpr int byLevel = 1, most = 100;
    answer.Type = request.Type;
    answer.IsOnlyMyself = request.IsOnlyMyself;
    int place = 0;
    for (Rows row = world.database.Query(columns + "WHERE formed = 1 ORDER BY " +
                                         (request.Type == byLevel ? "level" : "18") + " DESC, 19 DESC, id");
         row.Next() && (place < most || request.IsOnlyMyself);) {
        ++place;
        if (request.IsOnlyMyself && row.Text(LId) != *request.LegionId) continue;
        auto& told = AddTo(answer.Res);
        told.Id = row.Text(LId);
        told.Medal = int(row.Number(Medal));
        told.Name = row.Text(Name);
        told.Level = int(row.Number(Level));
        told.LastWeekActiveness = row.Number(Active);
        told.CurrWeekActiveness = row.Number(ThisWeek);
        told.CurrNum = int(row.Number(Members));
        told.MaxMember = places[told.Level - 1];
        told.RankPos = place;
        if (const auto leader = FindPlayer(world.database, row.Number(Leader))) DescribeLeader(*leader, told);
    }
    return Done;
}
int Chat(World& world, Connection& client, const LegionChatRequest& request, LegionChatResponse&) {
    const auto mine = MembershipOf(world.database, *client.role);
    const auto player = FindPlayer(world.database, *client.role);
    if (!mine || !player || request.Content->empty()) return int(LegionChatResponse::Fail);
    if (Utf16Length(*request.Content) > 1000) return int(LegionChatResponse::ChatContentToLong);
    PushChatLegion push;
    push.Clear();
    Describe(*player, push);
    push.Content = request.Content;
    push.Flag = request.Flag == 1;   // contains a link; other flags are reserved for the lobby
    push.Time = Now();
    TellLegion(world, mine->legion, Id::PushChatLegion, push, player->id);
    return Done;
}

constexpr Service services[] = {
    On<QueryMine>(Id::LegionQueryMyLegionInfo),
    On<QueryPlayers>(Id::LegionQueryUserLegionInfo),
    On<Login>(Id::LegionLoginLegionServer),
    On<Quit>(Id::LegionQuitLegion),
    On<QuitFounding>(Id::LegionQuitLegionPrepare),
    On<QueryPage<true, LegionQueryNormalLegionListRequest, LegionQueryNormalLegionListResponse>>(
        Id::LegionQueryNormalLegionList),
    On<QueryPage<false, LegionQueryPrepLegionListRequest, LegionQueryPrepLegionListResponse>>(
        Id::LegionQueryPrepLegionList),
    On<Search>(Id::LegionSearchLegionsByName),
    On<QueryApplications>(Id::LegionQueryApplyLegionListInfo),
    On<QueryCard>(Id::LegionQueryLegionInfo),
    On<Create>(Id::LegionCreateLegion),
    On<Support>(Id::LegionResponseLegionPrepare),
    On<Apply>(Id::LegionApplyLegion),
    On<Withdraw>(Id::LegionClearMyApply),
    On<Invite>(Id::LegionInviteFriend),
    On<RefuseInvitation>(Id::LegionRefuseInvite),
    On<AcceptInvitation>(Id::LegionAgreeInvitation),
    On<QueryMembers>(Id::LegionQueryLegionMembers),
    On<QueryActivity>(Id::LegionQueryMemberPartInfo),
    On<Transfer>(Id::LegionTransferPosition),
    On<Appoint>(Id::LegionAssignViceCommander),
    On<Dismiss>(Id::LegionRelinguishViceCommander),
    On<Evict>(Id::LegionEvictMember),
    On<SetManifesto>(Id::LegionChangeLegionManifesto),
    On<SetAnnouncement>(Id::LegionChangeLegionAnnouncement),
    On<Rename>(Id::LegionChangeLegionName),
    On<SetMedal>(Id::LegionChangeLegionMedal),
    On<SetLadder>(Id::LegionChangeReqLadderLevel),
    On<SetSwitch>(Id::LegionSetSwitchFlag),
    On<Upgrade>(Id::LegionUpgradeLegion),
    On<Donate>(Id::LegionDonate),
    On<QueryApplicants>(Id::LegionQueryApplicantList),
    On<Accept>(Id::LegionAcceptApply),
    On<Refuse>(Id::LegionRefuseApply),
    On<RefuseAll>(Id::LegionClearAllApply),
    On<MailAll>(Id::LegionGroupSendingMail),
    On<QueryLog>(Id::LegionQueryLegionLog),
    On<QueryRanks>(Id::LegionQueryLegionListRank),
    On<Chat>(Id::ChatLegionChat),
};
}   // namespace

std::span<const Service> LegionServices() { return services; }

void UpdateLegions(World& world) {
    std::vector<Legion> founded;
    for (Rows row =
             world.database.Query("SELECT id FROM legions WHERE formed = 0 AND until BETWEEN ?1 AND ?2",
                                  Now(), Now() + days * 24 * 3600 - alone);
         row.Next();)
        founded.push_back(row.Number(0));
    for (const Legion legion : founded)   // a failure doesn't affect the others
        world.Do("Help for a new legion", [&] {
            AddSupporters(world, legion);
            return true;
        });
    ReturnEnvelopes(world);
}

int RenameLegion(World& world, Role leader, const std::string& name) {
    const auto mine = MembershipOf(world.database, leader);
    if (!mine || !mine->Leads()) return mine ? OnlyLeaders : NotInLegion;
    if (!IsName(name, 12)) return NameTaken;
    return world.database.Do("UPDATE OR IGNORE legions SET name = ?1 WHERE id = ?2 AND name != ?1", name,
                             mine->legion)
               ? TellAll(world, mine->legion)
               : int(NameTaken);
}

std::optional<Membership> MembershipOf(Database& database, Role role) {
    Rows row = database.Query(
        "SELECT legion, title, formed FROM legionMembers JOIN legions ON id = legion WHERE role = ?", role);
    if (!row.Next()) return std::nullopt;
    return Membership{row.Number(0), int(row.Number(1)), row.Number(2) != 0};
}
std::vector<Role> MembersOf(Database& database, Legion legion) {
    std::vector<Role> members;
    for (Rows row = database.Query(
             "SELECT role FROM legionMembers WHERE legion = ? ORDER BY title, joined, role", legion);
         row.Next();)
        members.push_back(row.Number(0));
    return members;
}
void TellLegion(World& world, Legion legion, int id, const JsonMessage& push, Role except) {
    for (const Role member : MembersOf(world.database, legion))
        if (member != except) Push(world, member, id, push);
}
void TellMember(World& world, Role role) {
    Rows row =
        world.database.Query("SELECT gold, active, week, today FROM legionMembers WHERE role = ?", role);
    if (!row.Next()) return;
    PushLegionUserUpdate push;
    row.Into(push.Lmoney, push.TotalActiveness, push.ThisWeekActiveness, push.CurrDayActiveness);
    push.HasLmoney = push.HasCurrDayActiveness = true;
    DescribeSentEnvelopes(world, role, push);
    Push(world, role, Id::PushLegionUserUpdate, push);
}
void AddActivity(World& world, Role role, int activity) {
    // The first call in a new week starts that week for all members.
    world.database.Do(
        "UPDATE legionMembers SET lastWeek = CASE WHEN weekNumber = ?1 - 1 THEN week ELSE 0 END, week = 0, "
        "weekNumber = ?1, rewards = 0, mails = 0 WHERE weekNumber < ?1",
        WeekCount());
    world.database.Do(
        "UPDATE legionMembers SET yesterday = CASE WHEN day = ?1 - 1 THEN today ELSE 0 END, today = 0, "
        "day = ?1 WHERE role = ?2 AND day < ?1",
        DayCount(), role);
    if (activity == 0) return;
    world.database.Do("UPDATE legionMembers SET week = week + ?1, active = active + ?1, today = today + ?1 "
                      "WHERE role = ?2",
                      activity, role);
    TellMember(world, role);
    const auto mine = MembershipOf(world.database, role);
    if (!mine) return;
    world.database.Do("UPDATE legions SET active = active + ? WHERE id = ?", activity, mine->legion);
    TellActivity(world, mine->legion);
}
void Log(World& world, Legion legion, const std::string& line, bool donation) {
    const DateTime now = DateTime::FromStamp(Now());
    const auto two = [](int number) { return (number < 10 ? "0" : "") + std::to_string(number); };
    world.database.Do("INSERT INTO legionLog (legion, line, donation) VALUES (?, ?, ?)", legion,
                      "[" + std::to_string(now.Year()) + "." + two(now.Month()) + "." + two(now.Day()) + "]" +
                          line,
                      int(donation));
}
}   // namespace DevServer
