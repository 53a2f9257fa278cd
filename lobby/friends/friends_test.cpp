/*
 * Checks the friends feature from the lobby's messages to the client's data and the texts shown.
 * Where the server's own rules matter, the tests send requests with Ask and let Bob act through
 * his connection, followed by ReactionToPushes. Elsewhere, ReactionTo feeds handwritten messages
 * to the client, which makes missing fields, error codes and repeated pages easy to produce. The
 * managers keep their data from step to step, so the steps of a test depend on their order.
 */
#include "core/app/user_info_manager.h"
#include "core/settings/setting_mgr.h"
#include "lobby/common/red_point_mgr.h"
#include "lobby/friends/cross_server_data.h"
#include "lobby/friends/friend_mgr.h"
#include "lobby/friends/friend_model.h"
#include "lobby/friends/friends_fixture.h"
#include "lobby/friends/nearby/nearby_friends.h"
#include "lobby/friends/partners_mgr.h"
#include "lobby/friends/summoner_arena.h"
#include "lobby/friends/summoner_friend_mgr.h"
#include "lobby/mail/user_message_business.h"
#include "lobby/rooms/room_mgr.h"
#include "protocol/messages/friend_requests.h"
#include "protocol/messages/friend_search.h"
#include "protocol/messages/friends.h"
#include "protocol/messages/players.h"
#include "protocol/messages/voice_actors.h"

namespace {
TEST_F(FriendsTest, AreFoundAddedAndShownWithTheirStatus) {
    FriendMgr::Instance().StartSearch();
    // A part of the name is enough and case doesn't matter: "bo" finds Bob.
    EXPECT_EQ(Ask(Id::FriendFuzzySearchUsers, R"({"name":"bo","firstSearch":1})"), "");
    ASSERT_EQ(FriendMgr::Instance().searchFriendItemData.size(), 1u);
    EXPECT_EQ(FriendMgr::Instance().searchFriendItemData[0].id, "1002");
    constexpr const char* location = R"({"longitude":8.5,"latitude":47.4,"roleId":""})";
    // Bob reports his position first, so that the server can find him when Ann asks from the same
    // place.
    bob.Answer(Id::GetNeadByPeople, location);
    EXPECT_EQ(Ask(Id::GetNeadByPeople, location), "");
    ASSERT_EQ(NearbyFriendDataMgr::Instance().NearByFriendList.size(), 1u);
    EXPECT_EQ(NearbyFriendDataMgr::Instance().NearByFriendList[0].name, "Bob");
    EXPECT_EQ(Ask(Id::FriendRequestMakeFriend, toBob), "\"Friend.SendRequest\" ");

    // This needs Ann's request from above. She learns of the acceptance through a push, not a
    // response.
    bob.Answer(Id::FriendAcceptMakeFriend, R"({"targetId":"1001"})");
    EXPECT_EQ(ReactionToPushes(), "\"You and Bob are friends now.\" ");
    // The digit is the friend's state: 0 after the acceptance, 1 once he has a room and 4 when he
    // is offline.
    EXPECT_EQ(Friends(), "Bob0 ");
    // Somebody who is already a friend can't be asked again. The code has no quotes because it
    // appears as a question, not as a hint.
    EXPECT_EQ(Ask(Id::FriendRequestMakeFriend, toBob), "8105 ");
    DevServer::Room room;
    room.master = *bob.role;
    world.rooms.Open(room);
    EXPECT_EQ(ReactionToPushes(), "");
    EXPECT_EQ(Friends(), "Bob1 ");

    // Without a role, Bob's connection counts as offline. His leaving changes the list silently,
    // while his return is announced.
    bob.role = std::nullopt;
    EXPECT_EQ(ReactionToPushes(), "");
    EXPECT_EQ(Friends(), "Bob4 ");
    bob.role = 1002;
    EXPECT_EQ(ReactionToPushes(), "\"Bob is online.\" ");
    EXPECT_EQ(Friends(), "Bob1 ");   // still in the room

    SummonerMgr::Instance().Clear();   // Ann's client restarts
    // The local list is empty now, so the name and the state must both come from this response.
    EXPECT_EQ(Ask(Id::FriendQueryAll, "{}"), "");
    EXPECT_EQ(Friends(), "Bob1 ");
    EXPECT_EQ(Ask(Id::FollowFriend, R"({"uid":"1002","action":1})"), "\"FollowFriendAddSucc\" ");

    // The friend to be deleted is also the selected one, so the selection has to be emptied along
    // with the list.
    LobbyFriendModel().CurSelectUid.SetValue("1002");
    EXPECT_EQ(Ask(Id::FriendDelFriend, R"({"targetId":"1002"})"), "\"Friend.Delete\" ");
    EXPECT_EQ(Friends(), "");
    EXPECT_EQ(LobbyFriendModel().CurSelectUid.Value(), "");
}

TEST_F(FriendsTest, RequestsWaitForTheirAnswers) {
    const char* const toAnn = R"({"targetId":"1001","content":"Me?"})";
    auto& state = UserInfoManager::Instance().UserState;
    SceneUniverseMgr::Instance().FocusScene()->BusinessSet().AddBusiness<UserMessageBusiness>();
    state.SetValue(UIEnum::UserState::Battle);   // battles aren't interrupted
    bob.Answer(Id::FriendRequestMakeFriend, toAnn);
    // The texts are dropped here, because what counts is that the request is stored during the
    // battle.
    ReactionToPushes();
    state.SetValue(UIEnum::UserState::Lobby_Main);
    // This refers to the manager's own list, so the checks below see later changes, including
    // those after Clear.
    const auto& waiting = SummonerFriendMgr::Instance().MFriendMsnList;
    ASSERT_EQ(waiting.size(), 1u);
    EXPECT_EQ(waiting[0].info, "Me?");
    EXPECT_TRUE(RedPointMgr::Instance().GetRedTypeState(RedPointType::EmailFriendAddRedPoint));
    Ask(Id::FriendQueryAll, "{}");   // reports it again
    EXPECT_EQ(waiting.size(), 1u);
    // Bob asks again while his first request is still open. The server keeps the first text, which
    // shows once Ann's local list is cleared and queried anew.
    bob.Answer(Id::FriendRequestMakeFriend, R"({"targetId":"1001","content":"Please?"})");
    SummonerFriendMgr::Instance().Clear();
    Ask(Id::FriendQueryAll, "{}");
    ASSERT_EQ(waiting.size(), 1u);
    EXPECT_EQ(waiting[0].info, "Me?");   // the same request as if Ann had stayed online
    // The first refusal uses up the request, so the second finds none and gets an error.
    EXPECT_EQ(Ask(Id::FriendRefuseMakeFriend, R"({"targetId":"1002"})"), "");
    EXPECT_EQ(Ask(Id::FriendRefuseMakeFriend, R"({"targetId":"1002"})"), "\"8106\" ");

    // Bob answers while Ann is offline, and she is told when she returns.
    Ask(Id::FriendRequestMakeFriend, toBob);
    // Ann must be offline before Bob refuses, or she would get a push instead of finding the news
    // in her next query.
    ann.role = std::nullopt;
    bob.Answer(Id::FriendRefuseAllMakeFriend, "{}");
    ann.role = 1001;
    EXPECT_EQ(Ask(Id::FriendQueryAll, "{}"), "\"Bob has turned down your friend request.\" ");
    // The news is delivered once, so a second query has nothing to tell.
    EXPECT_EQ(Ask(Id::FriendQueryAll, "{}"), "");

    // With this flag set, the server turns down Bob's request with an error code, and Ann isn't
    // involved.
    EXPECT_EQ(Ask(Id::SetFriendFlag, R"({"flag":1,"action":1})"), "");
    EXPECT_EQ(SettingMgr::Instance().FriendFlag, 1);
    EXPECT_EQ(bob.Answer(Id::FriendRequestMakeFriend, toAnn), R"({"code":8110})");
}

TEST_F(FriendsTest, UpdatesChangeOnlyTheFieldsTheyContain) {
    // Doubled braces stand for single ones in the result. {0} takes further fields, which must
    // bring their own leading comma.
    const auto friendly = [](const char* more) {
        return Format(
            R"({{"uid":"7","name":"Cid","lookFace":1,"level":3,"vipLev":0,"state":4,"time":5,"lastLogout":9,)"
            R"("ladderLevel":2,"headFrame":0,"forbidTime":0,"realm":"a","realmVer":"1","platform":1001,)"
            R"("ladderStatusFlag":0{0}}})",
            more);
    };
    EXPECT_EQ(ReactionTo(Id::PushFriendAdd, friendly("")), "\"You and Cid are friends now.\" ");
    const Ref<Summoner> cid = SummonerMgr::Instance().GetSummoner("7");
    // This update has no ladder level, so the 2 from the first message must survive while the
    // level goes from 3 to 4.
    ReactionTo(Id::PushFriendUpdate, R"({"uid":"7","level":4})");
    EXPECT_EQ(cid->SummonerInfo->Level, 4);
    EXPECT_EQ(cid->SummonerInfo->LadderLevel, 2);

    // A player who is about to enter a battle isn't interrupted, and finds the news afterwards.
    const auto room = make<MobaRoom::Room>();
    room->RoomInfo = make<MobaRoom::RoomInfo>(MobaRoom::RoomType::Match5V5);
    room->RoomInfo->Id = 3;
    room->RoomInfo->States = MobaRoom::RoomStates::SelectHeroSelect;
    MobaRoom::RoomMgr::Instance().AddRoom(room);
    MobaRoom::RoomMgr::Instance().SetCurRoom(3);
    // Cid goes from 4 to 0, which would be announced outside of hero selection. The data must
    // change even though the hint is held back.
    const char* const update = R"({"uid":"7","state":0,"level":5,"time":6})";
    EXPECT_EQ(ReactionTo(Id::PushFriendUpdate, update), "");
    EXPECT_EQ(cid->SummonerInfo->Level, 5);
    EXPECT_EQ(cid->SummonerInfo->Time, 6);
    room->RoomInfo->States = MobaRoom::RoomStates::Teaming;
    // Cid has to go offline again, or the next update wouldn't be a return that could be
    // announced.
    ReactionTo(Id::PushFriendUpdate, R"({"uid":"7","state":4})");
    auto& remind = SettingMgr::Instance().CurrentSetting().RemindType;
    // With this setting, only friends whom the player follows are announced. The same update is
    // therefore silent first and gives a hint once Follow is set.
    remind.SetValue(RemindOptions::FOCUS);
    EXPECT_EQ(ReactionTo(Id::PushFriendUpdate, update), "");
    EXPECT_EQ(cid->SummonerInfo->Time, 6);
    cid->SummonerInfo->Follow = true;
    ReactionTo(Id::PushFriendUpdate, R"({"uid":"7","state":4})");
    EXPECT_EQ(ReactionTo(Id::PushFriendUpdate, update), "\"Cid is online.\" ");

    // The states of all friends. For unknown players, only the server is recorded.
    EXPECT_EQ(
        ReactionTo(Id::FriendQueryAllState,
                   R"({"code":0,"selfRealmGroup":"g","friendInfos":[{"uid":"8","state":1,"realmGroup":"g"},)"
                   R"({"uid":"7","state":3,"realmVer":"2"}]})"),
        "");
    EXPECT_EQ(Friends(), "Cid3 ");
    EXPECT_FALSE(SummonerMgr::Instance().GetSummoner("8"));
    // A code other than 0 is shown to the player as a hint.
    EXPECT_EQ(ReactionTo(Id::FriendQueryAllState, R"({"code":3})"), "\"3\" ");

    // The response for a single friend updates the state and also the time, here from 6 to 8.
    ReactionTo(Id::FriendQueryState, R"({"code":0,"friState":{"uid":"7","state":4,"time":8}})");
    EXPECT_EQ(Friends(), "Cid4 ");
    EXPECT_EQ(cid->SummonerInfo->Time, 8);
    EXPECT_EQ(ReactionTo(Id::PushFollowFriendDel, R"({"uid":"7"})"), "\"You don't follow Cid any more.\" ");
}

TEST_F(FriendsTest, SearchResultsAccumulateUntilTheLastPage) {
    const std::string found =
        R"({"code":0,"users":[{"uid":"7","name":"Cid","lookFace":1,"level":3,"vipLev":0,"ladderLevel":2,)"
        R"("state":0,"headFrame":0,"ladderStatusFlag":0,"auth":10}]})";
    FriendMgr& candidates = FriendMgr::Instance();
    candidates.StartSearch();
    EXPECT_EQ(ReactionTo(Id::FriendFuzzySearchUsers, found), "");
    candidates.isSearchFriend = 0;
    // The second page is added to the first without removing duplicates, so the same player counts
    // twice below.
    EXPECT_EQ(ReactionTo(Id::FriendFuzzySearchUsers, found), "");
    EXPECT_FALSE(candidates.searchIsDone);
    // A response without users ends the search. It gives no hint here because earlier pages had
    // results, unlike the empty first page after the next StartSearch.
    EXPECT_EQ(ReactionTo(Id::FriendFuzzySearchUsers, "{}"), "");
    EXPECT_TRUE(candidates.searchIsDone);
    EXPECT_EQ(candidates.searchFriendItemData.size(), 2u);
    // The search also records the player in SocietyMgr, where auth 10 makes him a voice actor.
    EXPECT_EQ(SocietyMgr::Instance().GetSociety("7")->Type, SocietyType::VoiceActor);
    candidates.StartSearch();
    EXPECT_EQ(ReactionTo(Id::FriendFuzzySearchUsers, "{}"), "\"Friend.notExist\" ");
    EXPECT_EQ(ReactionTo(Id::PreciseFind, R"({"code":7})"), "\"7\" ");
    // A precise search replaces the earlier results instead of adding to them, so two equal
    // responses leave one entry.
    for (int times = 0; times < 2; ++times) ReactionTo(Id::PreciseFind, found);
    EXPECT_EQ(candidates.searchFriendItemData.size(), 1u);

    // Recommendations go to a separate list and don't pile up either when the response is
    // repeated.
    ReactionTo(Id::QueryRecommendFriends, found);
    ReactionTo(Id::QueryRecommendFriends, found);
    EXPECT_EQ(candidates.friendItemData.size(), 1u);
    ReactionTo(Id::QueryLatelyArmsFriends, R"({"code":0,"nextPageId":4})");
    // This response reports an error, so its page id 5 must not replace the 4.
    ReactionTo(Id::QueryLatelyArmsFriends, R"({"code":1,"nextPageId":5})");
    EXPECT_EQ(candidates.NextPageIdId, 4);
}

TEST_F(FriendsTest, GiftsNeedTheSamePlatformAndVersion) {
    UserInfoManager& user = UserInfoManager::Instance();
    user.Realm = "b";
    user.RealmVer = "1";
    CrossServerDataMgr& servers = CrossServerDataMgr::Instance();
    // The friends share realm "a", which differs from the user's "b". They differ from each other
    // only in platform and version.
    const auto add = [&](const char* uid, int platform, const char* version) {
        const Ref<Summoner> player = SummonerCreator::CreateSummoner(uid);
        player->SummonerInfo->platFormType = PlatFormType(platform);
        SummonerMgr::Instance().FriendList.push_back(player);
        servers.SetServerData({uid, "a", version, ""});
    };
    add("A", 1001, "1");
    add("B", 1002, "1");
    add("C", 1001, "1");
    add("D", 1001, "2");
    std::string order;
    for (const auto& player : SummonerFriendMgr::FriendsForGifts()) order += player->InstanceID();
    // C and A have platform 1001 and version 1, so they come first, the one added later in front.
    // B has another platform and D another version, and these two keep their order.
    EXPECT_EQ(order, "CABD");

    // A player without server data counts as being in the same realm.
    EXPECT_TRUE(servers.IsRealmEqual("nobody"));
    EXPECT_FALSE(servers.IsRealmEqual("A"));
    servers.SetServerData({"A", "b", "", "g"});   // the server doesn't change, and empty values are ignored
    EXPECT_FALSE(servers.IsRealmEqual("A"));
    // The empty version above didn't overwrite the "1", which still equals the user's.
    EXPECT_TRUE(servers.IsServerVersionEqual("A"));
    EXPECT_FALSE(servers.ServerDataLegal("A"));
}

TEST_F(FriendsTest, RequestsHaveACooldown) {
    const auto player = make<SummonerArena>();
    player->Start();
    EXPECT_EQ(player->SecondsLeft(), 30);
    Seconds(10);
    // The tolerance of 1 allows for rounding to whole seconds.
    EXPECT_NEAR(player->SecondsLeft(), 20, 1);
    // Now 31 seconds have passed in total. The rest must stop at 0 instead of going to -1, and the
    // flag must be reset.
    Seconds(21);
    EXPECT_EQ(player->SecondsLeft(), 0);
    EXPECT_FALSE(player->isRequestFriend);
}

TEST_F(FriendsTest, VoiceActorsAreFoundAndFollowed) {
    // The voice is JSON within a JSON string, hence the escaped quotes. Its "len" of 3 is what the
    // test expects as the voice's length.
    const auto actor = [](int uid, int fans) {
        return Format(
            R"({{"uid":"{0}","name":"Fay","lookFace":1,"headFrame":0,"level":1,"vipLev":0,"ladderLevel":0,)"
            R"("maxLadderLevel":0,"state":0,"time":0,"ladderStatusFlag":0,"sex":2,"auth":10,"customLookFace":"",)"
            R"("signCustomLookFace":"","headgear":0,"voice":"{{\"url\":\"v\",\"len\":3}}","lastLogout":0,)"
            R"("vaFansNum":{1}}})",
            uid, fans);
    };
    const auto found = [&](const std::string& actors) { return R"({"code":0,"users":[)" + actors + "]}"; };
    auto& person = PartnersMgr::Instance().FocusPerson;
    ReactionTo(Id::PreciseFindVa, found(actor(5, 7)));
    const Ref<SocietyInfo> fay = SocietyMgr::Instance().GetSociety("5");
    EXPECT_EQ(fay->VoiceActor.Voice.Length, 3);
    ReactionTo(Id::FuzzySearchVa, found(actor(5, 9) + "," + actor(6, 9)));
    EXPECT_EQ(fay->VoiceActor.FocusCount, 7);   // a search by part of the name doesn't contain it
    // The first "5" is from the precise search. The search by part of a name appends its results,
    // even a player who is already listed.
    EXPECT_EQ(person.SearchList, (std::vector<std::string>{"5", "5", "6"}));
    ReactionTo(Id::PreciseFindVa, R"({"code":0})");   // nobody has that name
    EXPECT_TRUE(person.SearchList.empty());

    // The response carries the new number of fans, which replaces the 7 from the search.
    EXPECT_EQ(ReactionTo(Id::FollowVa, R"({"code":0,"uid":"5","action":1,"vaFansNum":8})"),
              "\"You follow Fay now.\" ");
    EXPECT_TRUE(SocietyMgr::Instance().IsFocus("5"));
    EXPECT_EQ(fay->VoiceActor.FocusCount, 8);
    // Losing this follow is silent, unlike the corresponding push about a friend.
    EXPECT_EQ(ReactionTo(Id::PushFollowVaDel, R"({"uid":"5"})"), "");
    EXPECT_FALSE(SocietyMgr::Instance().IsFocus("5"));
    // The list of followed voice actors also marks them as followed, here 6, without a separate
    // response for that player.
    ReactionTo(Id::QueryAllFocusVa, R"({"code":0,"focusVa":[)" + actor(6, 1) + "]}");
    EXPECT_TRUE(SocietyMgr::Instance().IsFocus("6"));
}
}   // namespace
