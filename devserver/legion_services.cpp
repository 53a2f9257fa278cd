/*
 * Answers the lobby's legion requests from the database and tells members what has changed. The
 * handlers listed in services mostly share one shape: find the caller's membership, refuse with a
 * Code if it doesn't fit, read or write legions and legionMembers, then fill the answer. Changes
 * reach players in two ways: TellAll pushes the full legion info, while TellLegion pushes a small
 * update. Week and day counters aren't reset by a timer here; AddActivity rolls them over when it
 * is called, so it has to run before they are read or raised. The functions after the anonymous
 * namespace are the shared base of the handlers.
 */
#include "base/date_time.h"
#include "base/format.h"
#include "base/numbers.h"
#include "base/system_time.h"
#include "base/text.h"
#include "devserver/calendar.h"
#include "devserver/goods.h"
#include "devserver/legions.h"
#include "devserver/mail.h"
#include "devserver/player.h"
#include "devserver/service.h"
#include "protocol/limits.h"
#include "protocol/messages/chat.h"
#include "protocol/messages/chat_types.h"
#include "protocol/messages/legion_members.h"
#include "protocol/messages/legion_welfare.h"
#include "protocol/messages/legions.h"
#include "protocol/messages/rank_types.h"
#include "protocol/messages/setting_flags.h"

// Legions themselves: what players see of them, and how they are run.
namespace DevServer {
using namespace AnswerCode;
using namespace GameMsg;
namespace Id = ELobbyMsgProto;

// Maps the JSON names to the fields used here. The entry at index 0 describes level 1. The price
// is paid to reach the level of the entry, whereas nextActivity is what a legion of that level
// needs before it can go further; Upgrade therefore reads two entries.
FIELDS(LegionLevel, COLUMN_AS("upgradeEMoney", price), COLUMN_AS("memberCount", maxMembers),
       COLUMN_AS("maxActive", nextActivity), COLUMN_AS("mailCount", freeMails),
       COLUMN_AS("lmoneyAward", goldBonus))
const Table<LegionLevel> legionLevels("configs/Item/LegionItem/item_{0}.json", "legionItemData");

namespace {
// For further mails to all members.
const Table<int> mailPrices("configs/Item/LegionEmail/item_{0}.json", "emailItemData.emoney");

// ---- Data of a legion

const std::string columns =
    "SELECT id, name, level, medal, ladder, manifesto, until, announcement, qq, wx, funds, switches, signs, "
    "signDay, formed, "
    "(SELECT count(*) FROM legionMembers WHERE legion = legions.id), "
    "(SELECT total(lastWeek) FROM legionMembers WHERE legion = legions.id), "
    "(SELECT total(week) FROM legionMembers WHERE legion = legions.id) AS week, active, "
    "(SELECT role FROM legionMembers WHERE legion = legions.id AND title = 1) FROM legions ";

// Indexes into a row selected with columns, so the order must match that SELECT list exactly: Name
// is 1 and Leader, the last subquery, is 19. A column added in only one of the two places shifts
// the values after it without any compile error.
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

// Serves several message types. The requires checks drop, at compile time, the assignments for
// fields that a message lacks. The look face stands for its whole group: a message with
// CommanderLookFace must also have the custom face, head frame and level.
template <class M> void DescribeLeader(const Player& leader, M& message) {
    const std::string uid = std::to_string(leader.id);
    if constexpr (requires { message.CommanderRoleId; }) message.CommanderRoleId = uid;
    if constexpr (requires { message.Commander; }) message.Commander = uid;
    if constexpr (requires { message.CommanderLookFace; }) {
        message.CommanderLookFace = leader.lookFace;
        message.CommanderCustomLookFace = leader.customLookFace;
        message.CommanderHeadFrame = leader.headFrame;
        message.CommanderLevel = leader.level;
    }
    message.CommanderName = leader.name;
    message.CommanderVipLev = leader.vipLevel;
    message.CommanderSex = leader.sex;
    message.CommanderAuth = leader.auth;
    message.CommanderHeadgear = leader.headgear;
}

// The row must come from a query that starts with columns and must already stand on a result.
// Optional fields are filled only where the message type has them, so lists, cards and the
// player's own legion can share this code.
template <class M> void DescribeLegion(World& world, const Rows& row, M& message) {
    if constexpr (requires { message.Id; }) message.Id = row.Text(LId);
    message.Name = row.Text(Name);
    message.Level = int(row.Number(Level));
    message.Medal = int(row.Number(Medal));
    message.Manifesto = row.Text(Manifesto);
    if constexpr (requires { message.CurrNum; }) message.CurrNum = int(row.Number(Members));
    if constexpr (requires { message.LastWeekActiveness; }) message.LastWeekActiveness = row.Number(LastWeek);
    if constexpr (requires { message.ThisWeekActiveness; })
        message.ThisWeekActiveness = decltype(message.ThisWeekActiveness)(row.Number(ThisWeek));
    if constexpr (requires { message.ReqLadderLevel; }) message.ReqLadderLevel = int(row.Number(LadderLevel));
    if constexpr (requires { message.EndPrepareTime; }) message.EndPrepareTime = int(row.Number(Until));
    // The leader is looked up last because a legion may have no player to show for it; the message
    // then keeps its legion data and the leader's fields stay as they were.
    const auto leader = FindPlayer(world.database, row.Number(Leader));
    if (!leader) return;
    DescribeLeader(*leader, message);
}

// The number of envelopes that the player has sent today, by their content.
template <class M> void DescribeSentEnvelopes(World& world, Role role, M& message) {
    // total() gives 0 instead of NULL when no envelope matches, so a player who has sent none
    // still gets two numbers. The Has flags are set below so that those zeros are sent too.
    constexpr int diamonds = 1;
    Rows sent = world.database.Query("SELECT total(kind = ?1), total(kind != ?1) FROM envelopes WHERE "
                                     "sender = ?2 AND time >= ?3",
                                     diamonds, role, StartOfToday());
    sent.Next();
    sent.Into(message.RedEMoneyNum, message.RedCMoneyNum);
    message.HasRedEMoneyNum = message.HasRedCMoneyNum = true;
}

// Legions in the order of their places by this column.
Rows LegionsByPlace(World& world, const std::string& column) {
    // The column name is pasted into the SQL, so pass only fixed names such as "week" or "level",
    // not text from a request. "week" is the alias of the subquery in columns. Ties are broken by
    // total activity and then by id, which gives each legion a definite place.
    return world.database.Query(columns + "WHERE formed = 1 ORDER BY " + column + " DESC, active DESC, id");
}

// Walks the ranking until it meets the legion, so the third row gives 3. The ranking holds formed
// legions only; one still in preparation gets 0.
int PlaceOf(World& world, Legion legion) {   // by this week's activity
    int place = 0;
    for (Rows row = LegionsByPlace(world, "week"); row.Next();) {
        ++place;
        if (row.Number(LId) == legion) return place;
    }
    return 0;
}

// ---- A player's legion

Code QueryMine(World& world, Connection& client, const LegionQueryMyLegionInfoRequest&,
               LegionQueryMyLegionInfoResponse& answer) {
    auto membership = MembershipOf(world.database, *client.role);
    if (!membership) return NotInLegion;
    // Adds nothing, but rolls the week and day counters over if a new period has begun. It must
    // come before the queries below, or the player would see the last period's activity as the
    // current one.
    AddActivity(world, *client.role, 0);
    Rows row = world.database.Query(columns + "WHERE id = ?", membership->legion);
    row.Next();
    auto& legion = answer.LegionInfo;
    DescribeLegion(world, row, legion);
    legion.Announcement = row.Text(Announcement);
    legion.Qq = row.Text(Qq);
    legion.Wx = row.Text(Wx);
    legion.MaxMember = LegionLevelOf(legion.Level).maxMembers;
    legion.TotalActiveness = row.Number(Active);
    legion.HasEndPrepareTime = true;
    legion.Lemoney = int(row.Number(Funds));
    legion.Type = membership->Type();
    // The number of signs belongs to the day stored beside it. If that day isn't today, the number
    // is left over from an earlier day and counts as 0.
    legion.TotalSignInNum = row.Number(SignDay) == Today() ? int(row.Number(Signs)) : 0;
    legion.SwitchFlag = int(row.Number(Switches));
    legion.Rank = PlaceOf(world, membership->legion);
    for (const Role member : MembersOf(world.database, membership->legion))
        legion.MemberList.push_back(std::to_string(member));
    legion.Applynew = Number(
        world.database.Query("SELECT count(*) FROM legionApplications WHERE legion = ?", membership->legion));

    Rows memberRow =
        world.database.Query("SELECT title, gold, week, active, signDay, mails, today, yesterday FROM "
                             "legionMembers WHERE role = ?",
                             *client.role);
    memberRow.Next();
    auto& member = answer.MemberInfo;
    // Into fills its arguments in the order of the SELECT above, so both lists must be changed
    // together.
    memberRow.Into(member.Title, member.Lmoney, member.ThisWeekActiveness, member.TotalActiveness,
                   member.SignInTime, member.EmailCount, member.CurrDayActiveness, member.LastDayActiveness);
    // Set even if the values are 0.
    member.HasThisWeekActiveness = member.HasCurrDayActiveness = member.HasLastDayActiveness = true;
    DescribeSentEnvelopes(world, *client.role, member);
    member.RedEnvelopeRedNum = WaitingEnvelopes(world, membership->legion, *client.role);
    member.HasRedEnvelopeRedNum = true;
    return Done;
}

// Looks up the player named in the request, not the caller. An id that isn't a number becomes role
// 0. The membership check comes first, so the joined query below has a row to read.
Code QueryPlayers(World& world, Connection&, const LegionQueryUserLegionInfoRequest& request,
                  LegionQueryUserLegionInfoResponse& answer) {
    const Role role = ParseNumber<Role>(*request.RoleId).value_or(0);
    const auto membership = MembershipOf(world.database, role);
    if (!membership) return NotInLegion;
    Rows row = world.database.Query("SELECT name, legions.signDay, signs, legionMembers.signDay FROM legions "
                                    "JOIN legionMembers ON legion = id WHERE role = ?",
                                    role);
    row.Next();
    answer.Res.Id = std::to_string(membership->legion);
    answer.Res.Name = row.Text(0);
    answer.Res.Title = membership->title;
    answer.Res.Type = membership->Type();
    answer.Res.TotalSignInNum = row.Number(1) == Today() ? int(row.Number(2)) : 0;
    answer.Res.SignInTime = int(row.Number(3));
    return Done;
}

// ---- Lists of legions

// Without a name, lists only legions that can be joined.
template <class List>
void DescribePage(World& world, bool formed, const std::string& name, int offset, int count, List& list) {
    // Built once per List type, on the first call, from the level table. Each level adds a WHEN,
    // so index 0 becomes "WHEN 1 THEN" and its maxMembers. A legion counts as closed if its
    // CloseApply bit is set, or if its CloseCheck bit is set and it is full; being full alone
    // doesn't close it.
    static const std::string closedCondition = [] {
        std::string limits;
        for (std::size_t i = 0; i < legionLevels->size(); ++i)
            limits += Format(" WHEN {0} THEN {1}", i + 1, legionLevels->at(i).maxMembers);
        return Format("(switches & {0} OR (switches & {1} AND (SELECT count(*) FROM legionMembers WHERE "
                      "legion = legions.id) >= CASE level{2} END))",
                      LegionSwitchFlagTag::CloseApply, LegionSwitchFlagTag::CloseCheck, limits);
    }();
    // The clamp matters at both ends: SQLite takes a negative LIMIT as no limit, and a large one
    // would load too many legions with their leaders. A count of 500 gives 100 rows at most. The
    // order by id keeps pages from overlapping while the set of legions stays the same.
    for (Rows row = world.database.Query(
             columns + "WHERE formed = ?1 AND instr(lower(name), lower(?2)) AND (?2 != '' OR NOT " +
                 closedCondition + ") ORDER BY id LIMIT ?3 OFFSET ?4",
             int(formed), name, std::clamp(count, 0, 100), offset);
         row.Next();)
        DescribeLegion(world, row, list.emplace_back());
}

// One body for two requests: the formed argument is fixed where services lists the handler, and
// the request and answer types need only share the field names Offset, Count and List.
template <bool formed, class Request, class M>
Code QueryPage(World& world, Connection&, const Request& request, M& answer) {
    DescribePage(world, formed, "", request.Offset, request.Count, answer.List);
    return Done;
}

Code Search(World& world, Connection&, const LegionSearchLegionsByNameRequest& request,
            LegionSearchLegionsByNameResponse& answer) {
    if (request.Type == LegionType::Formed)
        DescribePage(world, true, *request.Name, request.Offset, request.Count, answer.ListNormal);
    else
        DescribePage(world, false, *request.Name, request.Offset, request.Count, answer.ListPrep);
    // Only one of the two lists has been filled, so the sum is the size of that one. The answer's
    // offset is where the next page starts: 5 legions found from offset 20 give 25.
    const int found = int(answer.ListNormal.size() + answer.ListPrep.size());
    answer.Offset = request.Offset + found;
    return Done;
}

Code QueryApplications(World& world, Connection& client, const LegionQueryApplyLegionListInfoRequest&,
                       LegionQueryApplyLegionListInfoResponse& answer) {
    for (Rows row = world.database.Query(
             columns + "WHERE id IN (SELECT legion FROM legionApplications WHERE role = ?)", *client.role);
         row.Next();)
        DescribeLegion(world, row, answer.List.emplace_back());
    return Done;
}

Code QueryCard(World& world, Connection&, const LegionQueryLegionInfoRequest& request,
               LegionQueryLegionInfoResponse& answer) {
    Rows row =
        world.database.Query(columns + "WHERE id = ?", ParseNumber<Legion>(*request.LegionId).value_or(0));
    if (!row.Next()) return LegionGone;
    DescribeLegion(world, row, answer.LegionInfo);
    return Done;
}

// Any type other than level ranks by this week's activity. With IsOnlyMyself, the legion is the
// one whose id the request gives, and the walk goes on past rankedPlaces so that a legion far down
// is still found.
Code QueryRanks(World& world, Connection&, const LegionQueryLegionListRankRequest& request,
                LegionQueryLegionListRankResponse& answer) {
    answer.Type = request.Type;
    answer.IsOnlyMyself = request.IsOnlyMyself;
    int place = 0;
    for (Rows row = LegionsByPlace(world, request.Type == LegionRankType::level ? "level" : "week");
         row.Next() && (place < rankedPlaces || request.IsOnlyMyself);) {
        // Counted before the filter below, so a legion shown alone still gets its real place: the
        // 40th row has RankPos 40, not 1.
        ++place;
        if (request.IsOnlyMyself && row.Text(LId) != *request.LegionId) continue;
        auto& entry = answer.Res.emplace_back();
        entry.Id = row.Text(LId);
        entry.Medal = int(row.Number(Medal));
        entry.Name = row.Text(Name);
        entry.Level = int(row.Number(Level));
        entry.LastWeekActiveness = row.Number(Active);   // the rank list shows it as the total
        entry.CurrWeekActiveness = row.Number(ThisWeek);
        entry.CurrNum = int(row.Number(Members));
        entry.MaxMember = LegionLevelOf(entry.Level).maxMembers;
        entry.RankPos = place;
        if (const auto leader = FindPlayer(world.database, row.Number(Leader)))
            DescribeLeader(*leader, entry);
    }
    return Done;
}

// ---- Running a legion

Code TellAll(World& world, Legion legion) {   // after its data have changed
    // Pushes the answer that QueryMine normally gives, to members that have a connection; the
    // others have nothing to refresh. It returns Done so that a handler can end with it.
    for (const Role member : MembersOf(world.database, legion))
        if (Connection* const client = world.Find(member)) client->PushAnswer(Id::LegionQueryMyLegionInfo);
    return Done;
}

// Field picks the text out of the request. The SQL must take that text as its first parameter and
// the legion's id as its second. The length is counted in UTF-16 units, so a character outside the
// basic plane, such as most emoji, counts as 2.
template <auto Field, std::size_t maxLength, class Request, class M>
Code SetText(World& world, Connection& client, const Request& request, M&, const char* sql) {
    const auto [membership, code] = CheckLeader(world, client);
    // Joins two failures: without a membership the code from CheckLeader explains why, while with
    // one the text was too long. The other setters use the same pattern.
    if (!membership || Utf16Length(*(request.*Field)) > maxLength) return membership ? Refused : code;
    return world.database.Do(sql, *(request.*Field), membership->legion) ? TellAll(world, membership->legion)
                                                                         : Refused;
}

Code SetManifesto(World& world, Connection& client, const LegionChangeLegionManifestoRequest& request,
                  LegionChangeLegionManifestoResponse& answer) {
    return SetText<&LegionChangeLegionManifestoRequest::NewManifesto, 120>(
        world, client, request, answer, "UPDATE legions SET manifesto = ? WHERE id = ?");
}

Code SetAnnouncement(World& world, Connection& client, const LegionChangeLegionAnnouncementRequest& request,
                     LegionChangeLegionAnnouncementResponse&) {
    const auto [membership, code] = CheckLeader(world, client);
    if (!membership || Utf16Length(*request.NewAnnouncement) > 260) return membership ? Refused : code;
    // Writes the three texts together, so a request replaces the contact fields as well as the
    // announcement and has to carry the old values of those that should stay.
    world.database.Do("UPDATE legions SET announcement = ?, qq = ?, wx = ? WHERE id = ?",
                      *request.NewAnnouncement, *request.NewQQ, *request.NewWx, membership->legion);
    return TellAll(world, membership->legion);
}

Code Rename(World& world, Connection& client, const LegionChangeLegionNameRequest& request,
            LegionChangeLegionNameResponse&) {
    if (const Code code = RenameLegion(world, *client.role, *request.NewName)) return code;
    return Take(world, *client.role, {GoodsKind::Item, LegionRenameCard, 1}) ? Done : NotOwned;
}

Code SetMedal(World& world, Connection& client, const LegionChangeLegionMedalRequest& request,
              LegionChangeLegionMedalResponse&) {
    const auto [membership, code] = CheckLeader(world, client);
    if (!membership || request.NewMedal < 1) return membership ? Refused : code;
    world.database.Do("UPDATE legions SET medal = ? WHERE id = ?", request.NewMedal, membership->legion);
    return TellAll(world, membership->legion);
}

Code SetLadder(World& world, Connection& client, const LegionChangeReqLadderLevelRequest& request,
               LegionChangeReqLadderLevelResponse&) {
    const auto [membership, code] = CheckLeader(world, client);
    // 0 is accepted here, unlike for the medal, whose numbers start at 1.
    if (!membership || request.NewLadderLevel < 0) return membership ? Refused : code;
    world.database.Do("UPDATE legions SET ladder = ? WHERE id = ?", request.NewLadderLevel,
                      membership->legion);
    return TellAll(world, membership->legion);
}

Code SetSwitch(World& world, Connection& client, const LegionSetSwitchFlagRequest& request,
               LegionSetSwitchFlagResponse& answer) {
    const auto [membership, code] = CheckLeader(world, client);
    if (!membership) return code;
    // Type is used directly as a bit mask below, so it must be exactly one of the two lowest bits.
    // A 3 would change both switches at once, and higher values would touch bits that aren't
    // switches here.
    if (request.Type < 1 || request.Type > 2 || request.Action < FlagAction::Set ||
        request.Action > FlagAction::Clear)
        return Refused;
    // Clears the bit first and then sets it again if asked, so repeating a request changes
    // nothing. With switches at 3, clearing type 1 gives (3 & ~1) | 0 = 2; setting type 2 on 1
    // gives (1 & ~2) | 2 = 3. RETURNING delivers the new value without a second query.
    answer.SwitchFlag = Number(world.database.Query(
        "UPDATE legions SET switches = (switches & ~?1) | ?2 WHERE id = ?3 RETURNING switches", request.Type,
        request.Action == FlagAction::Set ? request.Type : 0, membership->legion));
    return TellAll(world, membership->legion);
}

Code Upgrade(World& world, Connection& client, const LegionUpgradeLegionRequest&,
             LegionUpgradeLegionResponse&) {
    const auto [membership, code] = CheckLeader(world, client);
    if (!membership) return code;
    Rows row = world.database.Query(columns + "WHERE id = ?", membership->legion);
    row.Next();
    const int level = int(row.Number(Level));
    // The table's size is the highest level. This check must come before the price is looked up,
    // since level + 1 would have no entry.
    if (level >= int(legionLevels->size())) return TooLate;
    const int price = LegionLevelOf(level + 1).price;
    // Funds are spent but activity is only a threshold: the price comes from the next level's
    // entry, the activity from the current one's. Funds equal to the price are enough and leave 0.
    if (row.Number(Funds) < price || row.Number(Active) < LegionLevelOf(level).nextActivity)
        return TooLittleForLevel;
    PushLegionUpdate push;
    push.Level = level + 1;
    push.Lemoney = int(row.Number(Funds)) - price;
    // The funds can end at exactly 0, which would otherwise not be marked as set.
    push.HasLemoney = true;
    // Ends the SELECT before its table is updated. What is needed from the row has been copied
    // into push by now; reading the row after this line would fail.
    row = {};
    world.database.Do("UPDATE legions SET level = ?, funds = ? WHERE id = ?", push.Level, push.Lemoney,
                      membership->legion);
    TellLegion(world, membership->legion, push);
    return Done;
}

// The payment comes first, so a failed one leaves the legion untouched. Each diamond adds one to
// the funds and one point of activity: a gift of 50 raises both by 50. Gifts below 10 are refused.
Code Donate(World& world, Connection& client, const LegionLegionDonateRequest& request,
            LegionLegionDonateResponse& answer) {
    const auto membership = MembershipOf(world.database, *client.role);
    if (!membership) return NotInLegion;
    if (request.Emoney < 10) return Refused;
    if (const Code code = Pay(world, *client.role, {GoodsKind::Diamonds, 0, request.Emoney})) return code;
    PushLegionUpdate push;
    push.Lemoney =
        Number(world.database.Query("UPDATE legions SET funds = funds + ? WHERE id = ? RETURNING funds",
                                    request.Emoney, membership->legion));
    TellLegion(world, membership->legion, push);
    AddActivity(world, *client.role, request.Emoney);
    // Stored as a text key with tab-separated arguments, behind the date that Log adds. The final
    // true marks a donation, which QueryLog can filter by.
    Log(world, membership->legion,
        Format("Told.Legion.Gave\t{0}\t{1}", FindPlayer(world.database, *client.role)->name, request.Emoney),
        true);
    // Must follow AddActivity, as the rank depends on the week's activity that this donation has
    // just raised.
    answer.Rank = PlaceOf(world, membership->legion);
    return Done;
}

Code MailAll(World& world, Connection& client, const LegionGroupSendingMailRequest& request,
             LegionGroupSendingMailResponse&) {
    const auto [membership, why] = CheckLeader(world, client);
    const auto player = FindPlayer(world.database, *client.role);
    if (!membership) return why;
    if (!player || Utf16Length(*request.Title) > 40 || Utf16Length(*request.Content) > 200) return Refused;
    Rows row = world.database.Query(
        "SELECT mails, level FROM legionMembers JOIN legions ON id = legion WHERE role = ?", player->id);
    row.Next();
    // Negative while free mails are left, otherwise the index into mailPrices. With 3 free mails,
    // for example, a leader who has sent 2 gets -1 and pays nothing; after 3 it is 0, the first
    // price. AddActivity sets the count back to 0 when it starts a new week.
    const int paidMails = int(row.Number(0)) - LegionLevelOf(row.Number(1)).freeMails;
    row = {};
    // A mail that costs diamonds needs the player's consent in the request; without it nothing is
    // charged or sent.
    if (paidMails >= 0 && !request.UseEmoney) return Refused;
    if (const Code code =
            paidMails < 0
                ? Done
                : Pay(world, player->id, {GoodsKind::Diamonds, 0, ValueAtOrLast(*mailPrices, paidMails)}))
        return code;
    world.database.Do("UPDATE legionMembers SET mails = mails + 1 WHERE role = ?", player->id);
    // The leader is one of the members and so receives a copy too.
    for (const Role member : MembersOf(world.database, membership->legion))
        SendMail(world, member,
                 {.title = *request.Title,
                  .content = *request.Content,
                  .box = Mail::Legion,
                  .sender = std::to_string(player->id),
                  .senderName = player->name});
    return Done;
}

Code QueryLog(World& world, Connection& client, const LegionQueryLegionLogRequest& request,
              LegionQueryLegionLogResponse& answer) {
    const auto membership = MembershipOf(world.database, *client.role);
    if (!membership) return NotInLegion;
    // Type 1 keeps only the donations, and other types give every line. The plain ? is parameter 1
    // in SQLite, so ?2 is the request's type. Descending rowid puts the newest lines first, and at
    // most 100 are returned.
    for (Rows row =
             world.database.Query("SELECT line FROM legionLog WHERE legion = ? AND (?2 != 1 OR donation) "
                                  "ORDER BY rowid DESC LIMIT 100",
                                  membership->legion, request.Type);
         row.Next();)
        answer.Log.push_back(row.Text(0));
    return Done;
}

// Players outside a legion and empty messages get the chat's own Fail code instead of the general
// ones. The message isn't stored here; it goes straight to the other members.
Code Chat(World& world, Connection& client, const LegionChatRequest& request, LegionChatResponse&) {
    const auto membership = MembershipOf(world.database, *client.role);
    const auto player = FindPlayer(world.database, *client.role);
    if (!membership || !player || request.Content->empty()) return Code(LegionChatResponse::Fail);
    if (Utf16Length(*request.Content) > 1000) return Code(LegionChatResponse::ChatContentToLong);
    PushChatLegion push;
    Describe(*player, push);
    push.Content = request.Content;
    push.Flag =
        request.Flag == ChatType::SHARE ? request.Flag : ChatType::COMMON;   // only the lobby sends others
    push.Time = int(SystemTime::UtcSeconds());
    // The last argument leaves the sender out, so their own message isn't pushed back to them.
    TellLegion(world, membership->legion, push, player->id);
    return Done;
}

// A handler is reachable only if it is listed here. The two QueryPage entries are the same
// template for formed legions and for those in preparation.
constexpr Service services[] = {
    On<QueryMine>(),
    On<QueryPlayers>(),
    On<QueryPage<true, LegionQueryNormalLegionListRequest, LegionQueryNormalLegionListResponse>>(),
    On<QueryPage<false, LegionQueryPrepLegionListRequest, LegionQueryPrepLegionListResponse>>(),
    On<Search>(),
    On<QueryApplications>(),
    On<QueryCard>(),
    On<SetManifesto>(),
    On<SetAnnouncement>(),
    On<Rename>(),
    On<SetMedal>(),
    On<SetLadder>(),
    On<SetSwitch>(),
    On<Upgrade>(),
    On<Donate>(),
    On<MailAll>(),
    On<QueryLog>(),
    On<QueryRanks>(),
    On<Chat>(),
};
}   // namespace

// The span points into a constexpr array with static storage, so it stays valid for the whole run.
std::span<const Service> LegionServices() { return services; }

Code RenameLegion(World& world, Role leader, const std::string& name) {
    const auto membership = MembershipOf(world.database, leader);
    if (!membership || !membership->Leads()) return membership ? OnlyLeaders : NotInLegion;
    if (!IsName(name, 12)) return NameTaken;
    // Giving the legion the name it already has matches no row, and OR IGNORE skips an update that
    // would break a uniqueness constraint. Both then end as NameTaken, just as a name that IsName
    // rejects.
    return world.database.Do("UPDATE OR IGNORE legions SET name = ?1 WHERE id = ?2 AND name != ?1", name,
                             membership->legion)
               ? TellAll(world, membership->legion)
               : NameTaken;
}

// Nothing is returned for a role without a legion, which the handlers turn into NotInLegion. The
// join means that a membership also guarantees a row in legions, so callers may read that row
// without checking Next.
std::optional<Membership> MembershipOf(Database& database, Role role) {
    Rows row = database.Query(
        "SELECT legion, title, formed FROM legionMembers JOIN legions ON id = legion WHERE role = ?", role);
    if (!row.Next()) return std::nullopt;
    return Membership{row.Number(0), LegionJobType(row.Number(1)), row.Number(2) != 0};
}

// Holds either a membership or the reason why there is none. Callers must test the membership
// first and use the code only when it is empty.
LeaderCheck CheckLeader(World& world, const Connection& client) {
    const auto membership = MembershipOf(world.database, *client.role);
    if (!membership) return {{}, NotInLegion};
    return membership->Leads() ? LeaderCheck{membership} : LeaderCheck{{}, OnlyLeaders};
}

// Collects the roles before returning, so callers can write to the database or run more queries
// for each member without an open SELECT on legionMembers.
std::vector<Role> MembersOf(Database& database, Legion legion) {
    std::vector<Role> members;
    for (Rows row = database.Query(
             "SELECT role FROM legionMembers WHERE legion = ? ORDER BY title, joined, role", legion);
         row.Next();)
        members.push_back(row.Number(0));
    return members;
}

void TellLegion(World& world, Legion legion, const LobbyPush& push, Role except) {
    for (const Role member : MembersOf(world.database, legion))
        if (member != except) Push(world, member, push);
}

// Sends a player their own counters. A role that isn't in a legion is skipped silently. The Has
// flags make gold and today's activity go out even when they are 0, as after a rollover.
void TellMember(World& world, Role role) {
    Rows row =
        world.database.Query("SELECT gold, active, week, today FROM legionMembers WHERE role = ?", role);
    if (!row.Next()) return;
    PushLegionUserUpdate push;
    row.Into(push.Lmoney, push.TotalActiveness, push.ThisWeekActiveness, push.CurrDayActiveness);
    push.HasLmoney = push.HasCurrDayActiveness = true;
    DescribeSentEnvelopes(world, role, push);
    Push(world, role, push);
}

void TellActivity(World& world, Legion legion) {
    PushLegionUpdate push;
    Rows sums = world.database.Query("SELECT active, (SELECT total(week) FROM legionMembers WHERE legion = "
                                     "id) FROM legions WHERE id = ?",
                                     legion);
    sums.Next();
    sums.Into(push.TotalActiveness, push.ThisWeekActiveness);
    push.HasThisWeekActiveness = true;   // set even if 0
    // Ends the query before TellLegion starts its own and pushes to the members.
    sums = {};
    TellLegion(world, legion, push);
}

// Rolls periods over first and adds afterwards; the other way round, the new points would be wiped
// with the old week. An activity of 0 does the rollover alone, without any push. Three member
// counters grow (week, total, today), and then the legion's own total.
void AddActivity(World& world, Role role, int activity) {
    // The first call in a new week starts that week for all members.
    world.database.Do(
        "UPDATE legionMembers SET lastWeek = CASE WHEN weekNumber = ?1 - 1 THEN week ELSE 0 END, week = 0, "
        "weekNumber = ?1, rewards = 0, mails = 0 WHERE weekNumber < ?1",
        WeekCount());
    // Days roll over for this role only, unlike weeks. SQLite evaluates the right-hand sides with
    // the old values, so yesterday gets today's count although today is set to 0 in the same
    // statement. If 30 was earned on day 7, a call on day 8 stores 30 as yesterday's, while a
    // first call on day 9 stores 0.
    world.database.Do(
        "UPDATE legionMembers SET yesterday = CASE WHEN day = ?1 - 1 THEN today ELSE 0 END, today = 0, "
        "day = ?1 WHERE role = ?2 AND day < ?1",
        DayCount(), role);
    if (activity == 0) return;
    world.database.Do("UPDATE legionMembers SET week = week + ?1, active = active + ?1, today = today + ?1 "
                      "WHERE role = ?2",
                      activity, role);
    TellMember(world, role);
    const auto membership = MembershipOf(world.database, role);
    if (!membership) return;
    // The legion's total is a separate running sum, whereas its weekly activity is summed from the
    // members whenever it is read.
    world.database.Do("UPDATE legions SET active = active + ? WHERE id = ?", activity, membership->legion);
    TellActivity(world, membership->legion);
}

// Puts the date in brackets directly before the line, with no space between. Month and day are
// padded to two digits, so 3 becomes 03.
void Log(World& world, Legion legion, const std::string& line, bool isDonation) {
    const DateTime now = DateTime::FromStamp(SystemTime::UtcSeconds());
    const auto twoDigits = [](int number) { return (number < 10 ? "0" : "") + std::to_string(number); };
    world.database.Do("INSERT INTO legionLog (legion, line, donation) VALUES (?, ?, ?)", legion,
                      "[" + std::to_string(now.Year()) + "." + twoDigits(now.Month()) + "." +
                          twoDigits(now.Day()) + "]" + line,
                      int(isDonation));
}
}   // namespace DevServer
