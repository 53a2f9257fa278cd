/*
 * Puts one obstacle at a time in Ann's way and checks the code that the lobby answers with. The
 * fixture fills a legion and a battle team, a case adds its own SQL changes, and Ask sends one
 * request as Ann and reads the code from the answer. Each case runs inside its own database
 * transaction, so the next one starts from the fixture's rows again. At the end, the codes that
 * the cases expect, except Done, are looked up in the English and Chinese texts, because players
 * are meant to read the reason.
 */
#include "base/files.h"
#include "base/format.h"
#include "base/text.h"
#include "devserver/goods.h"
#include "devserver/test_lobby.h"
#include "protocol/messages.h"
#include "protocol/messages/battle_teams.h"
#include "protocol/messages/chat.h"
#include "protocol/messages/events.h"
#include "protocol/messages/friend_requests.h"
#include "protocol/messages/friends.h"
#include "protocol/messages/gifts.h"
#include "protocol/messages/items.h"
#include "protocol/messages/ladder.h"
#include "protocol/messages/legion_envelopes.h"
#include "protocol/messages/legion_members.h"
#include "protocol/messages/legion_welfare.h"
#include "protocol/messages/legions.h"
#include "protocol/messages/nameplates.h"
#include "protocol/messages/tasks.h"
#include <filesystem>

namespace {
using namespace DevServer;
using namespace AnswerCode;
namespace Id = GameMsg::ELobbyMsgProto;

// Eve leads the Owls, a legion and a battle team; Cid is in both, and Bob (1002) in neither.
struct RefusalsTest : LobbyServicesTest {
    // The member rows refer to legion 1 and team 1, so the Owls must be the first row in both
    // tables. Eve has title 1 in both groups, while Cid's ordinary rank is 13 in the legion but 3
    // in the team, matching the enum in the test below.
    RefusalsTest() {
        for (const char* const name : {"Eve", "Cid"}) Create(world, name);   // 1003, 1004
        // Both players need a role by now, since it is dereferenced here. Eve and Cid get no
        // heroes.
        for (const Connection* const player : {&ann, &bob})
            for (int hero = 1001; hero <= 1010; ++hero) Give(world, *player->role, {GoodsKind::Hero, hero});
        Do("INSERT INTO legions (name, medal, manifesto, formed, until) VALUES ('Owls', 1, '', 1, 0);"
           "INSERT INTO legionMembers (role, legion, title, joined, weekNumber) VALUES (1003, 1, 1, 0, 0),"
           "(1004, 1, 13, 0, 0);"
           "INSERT INTO teams (name, short, medal, recruits) VALUES ('Owls', 'OWL', 1, 1);"
           "INSERT INTO teamMembers (role, team, title, time) VALUES (1003, 1, 1, 0), (1004, 1, 3, 0)");
    }

    // Runs the statements one by one. The text is cut at every semicolon, even inside a quoted
    // value, so no value in these statements may contain one. An empty text runs nothing, which is
    // what cases without a change rely on.
    void Do(const std::string& statements) {
        for (const std::string& each : SplitNonEmpty(statements, ";")) world.database.Do(each);
    }

    // The code that Ann gets after these changes, which are then undone.
    int Ask(const std::string& before, int route, const std::string& request) {
        // Must come before the changes, so that both they and whatever the request writes are
        // undone when it goes out of scope. It covers the database only, not what objects hold in
        // memory.
        const Transaction transaction(world.database);
        Do(before);
        // These fields serve all the routes at once, so a case only states what differs. Its own
        // members are added at the end, which can repeat a key: the cases with legionId 7 count on
        // the later value winning over the 1 given here.
        const std::string answer = ann.Answer(
            route,
            R"({"legionId":"1","battleTeamId":"1","roleId":"","invitor":"","content":"x","type":0,"cpId":1,)"
            R"("toMember":"1002","targetId":"1002","uid":"1002","reason":"","flag":1,"reqContent":"",)"
            R"("recId":"1003","recContent":"","itemType":3,"redId":"1")" +
                (request.empty() ? "" : ',' + request) + '}');
        // The searched text has 7 characters, so the number starts right after it: in {"code":12}
        // it is found at 1 and reading starts at 8. Reading stops at the first character that
        // isn't a digit.
        return std::atoi(answer.c_str() + answer.find(R"("code":)") + 7);
    }
};

// Makes Ann (1001) a member of the Owls with this title. The closing semicolon lets a case append
// further statements.
std::string InTheLegion(int title) {
    return Format(
        "INSERT INTO legionMembers (role, legion, title, joined, weekNumber) VALUES (1001, 1, {0}, 0, 0);",
        title);
}

// Does the same for the battle team, whose ordinary members have another title than those of the
// legion.
std::string InTheTeam(int title) {
    return Format("INSERT INTO teamMembers (role, team, title, time) VALUES (1001, 1, {0}, 0);", title);
}

// Players who press a button that their client offers either read what prevents it, or already have what they
// wanted.
TEST_F(RefusalsTest, ExplainTheReason) {
    // Leader and Vice (2) are used for both groups, but ordinary members differ: 3 in a team, 13
    // in a legion. These values go straight into the title columns.
    enum { Leader = 1, Vice, TeamMember, LegionMember = 13 };
    // The crowd is only the start of a statement: it yields the numbers 1 to 100 as n, and a
    // SELECT has to follow. With it, full adds accounts 101 to 200 and roles 2101 to 2200, then
    // puts 18 of those roles in the team. Together with Eve and Cid that makes 20 members, at
    // which the team counts as full.
    const std::string crowd = "WITH RECURSIVE n(i) AS (SELECT 1 UNION SELECT i + 1 FROM n WHERE i < 100) ",
                      full =
                          "INSERT INTO accounts (id, name, salt, digest) " + crowd +
                          "SELECT 100 + i, 'p' || i, '', '' FROM n;"
                          "INSERT INTO roles (id, account) SELECT 2000 + id, id FROM accounts WHERE id > 100;"
                          "INSERT INTO teamMembers (role, team, title, time) SELECT id, 1, 3, 0 FROM roles "
                          "WHERE id > 2000 LIMIT 18;",
                      applied = "INSERT INTO teamApplications (role, team, time) VALUES (1001, 1, 0);",
                      bobApplied = "INSERT INTO teamApplications (role, team, time) VALUES (1002, 1, 0);",
                      invited = "INSERT INTO teamInvitations (role, team, inviter) VALUES (1001, 1, 1003);";
    // A case holds the changes, the route, the members that replace the usual ones, and the
    // expected code. Small differences show which check comes first: buying 1 item fails for lack
    // of gold, but buying 99 is refused as sold out, although the gold is missing there too. Where
    // the wish is already fulfilled, the answer is Done: a vice commander may evict Bob, who isn't
    // a member, but not Eve, who leads.
    const struct {
        std::string before;
        int route;
        std::string request;
        int code;
    } cases[] = {
        // Legions
        {"UPDATE legions SET ladder = 9", Id::LegionApplyLegion, "", RankTooLowForLegion},
        {"UPDATE legions SET switches = 1", Id::LegionApplyLegion, "", LegionTakesNobody},
        {InTheLegion(LegionMember), Id::LegionApplyLegion, "", InLegion},
        {"", Id::LegionApplyLegion, R"("legionId":"7")", LegionGone},
        {"", Id::LegionQueryLegionInfo, R"("legionId":"7")", LegionGone},
        {"", Id::LegionClearMyApply, "", Done},
        {InTheLegion(LegionMember), Id::LegionResponseLegionPrepare, "", InLegion},
        {InTheLegion(LegionMember), Id::LegionInviteFriend, R"("friendId":"1003")", HasLegion},
        {InTheLegion(LegionMember), Id::LegionBuyLegionItem, R"("itemId":3,"buyCount":1)", NoLegionGold},
        {InTheLegion(LegionMember), Id::LegionBuyLegionItem, R"("itemId":3,"buyCount":99)", SoldOut},
        {"", Id::LegionBuyLegionItem, R"("itemId":3,"buyCount":1)", NotInLegion},
        {InTheLegion(LegionMember), Id::LegionRefreshUserStore, "", NoLegionGold},
        {InTheLegion(LegionMember), Id::LegionAwardWeekActivenessReward, "", NothingToDo},
        {InTheLegion(LegionMember), Id::LegionChangeLegionManifesto, R"("newManifesto":"")", OnlyLeaders},
        {InTheLegion(Vice), Id::LegionAssignViceCommander, "", OnlyLeaders},
        {InTheLegion(Leader), Id::LegionAssignViceCommander, "", NotMember},
        {InTheLegion(Leader), Id::LegionTransferPosition, "", NotMember},
        {InTheLegion(Vice), Id::LegionEvictMember, "", Done},
        {InTheLegion(Vice), Id::LegionEvictMember, R"("toMember":"1003")", OnlyLeaders},
        {InTheLegion(Leader), Id::LegionQuitLegion, "", LeaderStays},
        {InTheLegion(Leader), Id::LegionUpgradeLegion, "", TooLittleForLevel},
        {InTheLegion(Leader) + "INSERT INTO envelopes (legion, sender, kind, shares, money, content, level, "
                               "ladder, activity, time) VALUES (1, 1001, 1, 1, 1, '', 0, 0, 0, 0)",
         Id::NotifyAgainRedEnvelope, "", EnvelopeTooOld},
        // Battle teams
        {"UPDATE teams SET recruits = 0", Id::ApplyBattleTeam, "", TeamTakesNobody},
        {"UPDATE teams SET wantedLevel = 9", Id::ApplyBattleTeam, "", RankTooLowForTeam},
        {full, Id::ApplyBattleTeam, "", TeamIsFull},
        {applied, Id::ApplyBattleTeam, "", HasApplied},
        {"", Id::ApplyBattleTeam, R"("battleTeamId":"7")", NoSuchTeam},
        {"", Id::ApplyBattleTeam, R"("battleTeamId":"7","flag":2)", Done},
        {"", Id::CommitApplyContent, "", NoSuchApplicant},
        {InTheTeam(Vice), Id::AgreeApplyMsg, "", NoSuchApplicant},
        {full + InTheTeam(Vice) + bobApplied, Id::AgreeApplyMsg, "", TeamIsFull},
        {InTheTeam(Vice), Id::RefuseApplyMsg, "", Done},
        {InTheTeam(TeamMember), Id::RefuseApplyMsg, "", OnlyLeaders},
        {"", Id::AgreeJoinTeamInvitation, "", NoSuchTeam},
        {invited + full, Id::AgreeJoinTeamInvitation, "", TeamIsFull},
        {InTheTeam(TeamMember), Id::AgreeJoinTeamInvitation, "", InBattleTeam},
        {InTheTeam(Vice), Id::KickOneMember, "", Done},
        {InTheTeam(Vice), Id::SetMemberPos, R"("posWay":[0,0])", NotMember},
        {InTheTeam(Leader), Id::HireViceCaptain, "", NotMember},
        {InTheTeam(Leader), Id::QuitBattleTeam, "", CaptainStays},
        {"", Id::QuitBattleTeam, "", Done},
        {InTheTeam(TeamMember), Id::CreateBattleTeam, R"("name":"A","nameAbbr":"A","medal":1)", InBattleTeam},
        {"", Id::CreateBattleTeam, R"("name":"<b>","nameAbbr":"A","medal":1)", NameTaken},
        {"UPDATE roles SET emoney = 0", Id::CreateBattleTeam, R"("name":"A","nameAbbr":"A","medal":1)",
         NoDiamonds},
        // Friends
        {"UPDATE roles SET friendFlag = 1", Id::FriendRequestMakeFriend, "", TakesNoRequests},
        {"", Id::FriendDelFriend, "", Done},
        {"", Id::FollowFriend, R"("action":1)", NotFriends},
        {"", Id::FollowFriend, R"("action":2)", Done},
        {"INSERT INTO letters (role, sender, content, flag, time) " + crowd +
             "SELECT 1002, 1001, '', 0, 0 FROM n",
         Id::ChatPrivateChat, "", LettersWait},
        {"", Id::StoreHandlerGiveFriendStoreItem, R"("storeType":3,"itemId":1005,"friUids":["1002"])",
         NotFriends},
        // Rewards that were already claimed, or requested too early
        {"", Id::NameplateRewardNpScoreItem, R"("rewardId":8)", NothingToDo},
        {"", Id::RewardTraining, R"("trainingId":1)", NothingToDo},
        {"", Id::FirstRechargeGetPayReward, R"("itemId":1)", NothingToDo},
        {"", Id::TaskRewardInviteRewardTask, R"("taskId":1)", NothingToDo},
        {"", Id::RewardPresaleGoods, "", NothingToDo},
        {"INSERT INTO booked (role) VALUES (1001)", Id::BuyPresaleGoods, "", Done},
        {"", Id::GetLadderReward, R"("ladderLev":2)", NoLadderReward},
        {"INSERT INTO ladder (role, season, score, highest) SELECT 1001, i, 1015, 0 FROM (" + crowd +
             "SELECT i FROM n)",
         Id::GetLadderReward, R"("ladderLev":2)", NotRankedYet},
    };
    // The names are bound by position, so they must follow the order of the fields in the struct.
    for (const auto& [before, route, request, code] : cases) {
        // Many cases share a route and a code, so a failure also has to show the request and the
        // changes to be recognizable.
        const std::string description = Format("{0} {1} after {2}", Id::GetIdString(route), request, before);
        EXPECT_EQ(Ask(before, route, request), code) << description;
    }
    // Both languages are checked separately, so a text that exists in only one of them is still
    // reported for the other.
    for (const char* const language : {"en", "zh"}) {
        std::string texts;
        // The path is relative, so the test has to run in the folder that contains the assets.
        for (const auto& file : std::filesystem::directory_iterator(Format("assets/texts/{0}", language)))
            texts += ReadFile(file.path()).value();
        // The newline before the number and the space after it make only a whole number at the
        // start of a line count: 12 is found neither in 112 nor in 120. Done needs no text, since
        // nothing was refused.
        for (const auto& each : cases)
            EXPECT_TRUE(each.code == Done || texts.find(Format("\n{0} ", each.code)) != texts.npos)
                << each.code;
    }
}
}   // namespace
