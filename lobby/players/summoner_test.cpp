/*
 * Tests the players' records, their countdowns, the order of friends and the texts about them, and
 * the loading of hero pictures. The player tests share a fixture that registers one player, "1",
 * and resets the singletons afterwards. Time is controlled by calibrating the client's or the
 * lobby's clock, so that each limit can be checked on both sides. The last test needs no players
 * and reads its tables from files that it writes itself.
 */
#include "base/game_time.h"
#include "base/test_listener.h"
#include "core/assets/test_assets.h"
#include "core/settings/lobby_timer_format.h"
#include "engine/text/localization.h"
#include "lobby/friends/events.h"
#include "lobby/players/events.h"
#include "lobby/players/hero_pictures.h"
#include "lobby/players/summoner_helper.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/room_mgr.h"
#include <gtest/gtest.h>

namespace {
namespace Event = SummonerEventDefine;

class PlayersTest : public testing::Test {
protected:
    // The managers outlive a single test, so players, rooms and clocks would otherwise leak into
    // the next one.
    ~PlayersTest() override { ResetSingletons(); }
    SummonerMgr& players = SummonerMgr::Instance();
    Ref<Summoner> ann = SummonerCreator::CreateSummoner("1");
};

TEST_F(PlayersTest, DataIsUpdatedBeforeListenersAreCalled) {
    std::string name;
    // The listener reads the name from the record and not from the argument, so it gets "Ann" only
    // if the record was written first.
    const TestListener onName = [&](const EventArg& sender, const SummonerConfirmArgs&) {
        name = sender.As<Summoner>()->SummonerInfo->Name;
    };
    ann->AddEventListener(Event::SUMMONER_NAME, onName);
    const auto tell = [&](int event, int value, const char* text = "") {
        SummonerConfirmArgs args{value, text};
        ann->RaiseEvent(event, EventArg::Record(args));
    };
    tell(Event::SUMMONER_NAME, 0, "Ann");
    EXPECT_EQ(name, "Ann");
    tell(Event::SUMMONER_SET_WAY, 3);
    // This event has no row that writes the lane, so its 5 must leave CurWay at 3.
    tell(700014, 5);
    EXPECT_EQ(int(ann->SummonerInfo->CurWay), 3);
    tell(Event::SUMMONER_INVITER_PRI, 1);
    EXPECT_TRUE(ann->SummonerInfo->InvitePermission);
    // Only a value of 1 grants the right; 2 takes it away again.
    tell(Event::SUMMONER_INVITER_PRI, 2);
    EXPECT_FALSE(ann->SummonerInfo->InvitePermission);

    tell(Event::SUMMONER_UPDATE_STATES, 3);   // the wrong argument for this event
    // An empty argument holds neither of the two types, so the record must stay as it is.
    ann->RaiseEvent(Event::SUMMONER_SET_HEROID, {});
    EXPECT_EQ(ann->SummonerState, SummonerState::Free);
    SummonerStatesArgs states{SummonerState::Battle, 77};
    ann->RaiseEvent(Event::SUMMONER_UPDATE_STATES, states);
    EXPECT_EQ(ann->SummonerState, SummonerState::Battle);
    EXPECT_EQ(ann->SummonerInfo->Time, 77);
}

TEST_F(PlayersTest, EachUidHasOnlyOnePlayer) {
    EXPECT_EQ(SummonerCreator::CreateSummoner("1"), ann);

    // Headgear isn't part of a room's data, so it must survive the update below, although `info`
    // has 0 there.
    ann->SummonerInfo->Headgear = 4;
    const auto info = make<SummonerInfo>();
    info->Uid = "1";
    info->Name = "Ann";
    info->HeroIDNotifier.SetValue(1003);
    EXPECT_EQ(SummonerCreator::CreateRoomSummoner(info, nullptr), ann);
    EXPECT_EQ(ann->SummonerInfo->Name, "Ann");
    EXPECT_EQ(ann->SummonerInfo->HeroId(), 1003);
    EXPECT_EQ(ann->SummonerInfo->Headgear, 4);
    // The draw is set on `info` after the update, and is seen through the player because both
    // records share their Rolls.
    info->RolledCount().SetValue(2);
    EXPECT_EQ(ann->SummonerInfo->RolledCount().Value(), 2);

    const auto bob = make<SummonerInfo>();
    bob->Uid = "2";
    // For an unknown uid the record itself is adopted, not copied, hence the comparison of
    // references.
    EXPECT_EQ(SummonerCreator::CreateRoomSummoner(bob, nullptr)->SummonerInfo, bob);
    EXPECT_EQ(players.All().size(), 2u);

    // Stores the hero at the moment of the refresh, which tells whether the screen was notified
    // after the record had changed.
    struct View : Object, ISummonerViewHandler {
        void OnRefreshSummonerView(Summoner* shown) override { hero = shown->SummonerInfo->HeroId(); }
        int hero = 0;
    };
    const auto view = make<View>();
    ann->SummonerViewNotifier.AddListener(view.get());
    // Clear leaves the side alone, so the player is still a referee in the checks below.
    ann->Camp = MobaRoom::Camp::Referee;
    ann->Clear();   // leaves the room
    EXPECT_EQ(view->hero, 0);
    ann->SummonerInfo->HeroIDNotifier.SetValue(1004);
    // The value 1004 can only arrive if the view is still attached after Clear.
    ann->SummonerViewNotifier.Notify();   // in the next room
    EXPECT_EQ(view->hero, 1004);
    ann->Clear();
    EXPECT_EQ(ann->SummonerInfo->Name, "Ann");
    EXPECT_EQ(ann->SummonerInfo->HeroId(), 0);
    players.PlayerUid = "1";
    EXPECT_TRUE(players.IsReferee());
    // A referee has no side of their own, so CampA is returned in place of Referee.
    EXPECT_EQ(SummonerHelper::GetAllyCamp(), MobaRoom::Camp::CampA);
    players.Clear();
    EXPECT_FALSE(players.Player());
    EXPECT_FALSE(players.IsReferee());
}

TEST_F(PlayersTest, CooldownsEndOnTime) {
    SummonerInfo& info = *ann->SummonerInfo;
    SummonerBPInfo& wishes = *ann->SummonerBPInfo;
    EXPECT_FALSE(wishes.IsBanCD());
    // The clock must not start at 0, as a start time of 0 means that nothing is running.
    Clocks::Client().Calibration(5000);
    info.StartRefloatTime = info.StartWaitRefloatTime = wishes.BanStartTime = Clocks::Client().Now();
    // There is no current room yet, so nobody is its master, even though the countdown itself is
    // running.
    EXPECT_FALSE(ann->IsRefloatCD());   // only applies to the room's master
    const auto room = make<MobaRoom::Room>();
    room->RoomInfo = make<MobaRoom::RoomInfo>(MobaRoom::RoomType::Match5V5);
    room->RoomInfo->SetMasterUid("1");
    MobaRoom::RoomMgr::Instance().AddRoom(room);
    MobaRoom::RoomMgr::Instance().SetLastIndexToCurRoom();
    // `time` is the number of milliseconds since the start. The rows lie around the ends of the
    // pauses: a wish is blocked up to 3999 and free at 4000, the request to a mate ends at 10000
    // with 10 - 10 = 0, and the pause after catching a mate ends at 15000.
    const struct {
        int time, ban;
        bool isBan;
        int fetch;
        bool isFetch, isAsk;
    } cases[] = {{999, 3, true, 15, true, true},      {3999, 0, true, 12, true, true},
                 {4000, -1, false, 11, true, true},   {10000, -7, false, 5, true, false},
                 {14999, -11, false, 1, true, false}, {15000, -12, false, 0, false, false}};
    for (const auto& [time, ban, isBan, fetch, isFetch, isAsk] : cases) {
        Clocks::Client().Calibration(5000 + time);
        EXPECT_EQ(wishes.CurBanTime(), ban) << time;
        EXPECT_EQ(wishes.IsBanCD(), isBan) << time;
        EXPECT_EQ(info.RefloatCD(), fetch) << time;
        EXPECT_EQ(ann->IsRefloatCD(), isFetch) << time;
        EXPECT_EQ(ann->IsRefloatWait(), isAsk) << time;
    }
}

TEST_F(PlayersTest, FriendsWhoPlayComeFirst) {
    using enum SummonerState;
    // "gone" and "away" left at the same time, and "gone" is added first, so only sorting by uid
    // puts "away" ahead. "left" went offline later than both and precedes them.
    const struct {
        const char* uid;
        SummonerState state;
        int lastLogout;
    } friends[] = {{"gone", OutLine, 100},
                   {"free", Free, 999},
                   {"left", OutLine, 150},
                   {"team", TeamBattle, 0},
                   {"away", OutLine, 100}};
    for (const auto& [uid, state, lastLogout] : friends) {
        const Ref<Summoner> summoner = SummonerCreator::CreateSummoner(uid);
        summoner->IsFriend = true;
        summoner->SummonerState = state;
        summoner->SummonerInfo->LastLogout = lastLogout;
    }
    players.RefreshFriendListData();
    std::string order;
    for (const auto& summoner : players.FriendList) order += summoner->InstanceID() + ' ';
    EXPECT_EQ(order, "team free left away gone ");
    // Player "1" from the fixture isn't a friend and doesn't count: two of the five friends are
    // online.
    EXPECT_EQ(SummonerHelper::GetFriendStateCountString(), "2/5");

    // Only a step into or out of OutLine counts, not a change between two online states.
    EXPECT_FALSE(SummonerHelper::IsOnSummonerStateFriendList(OutLine, OutLine));
    EXPECT_TRUE(SummonerHelper::IsOnSummonerStateFriendList(OutLine, Battle));
    EXPECT_FALSE(SummonerHelper::IsOnSummonerStateFriendList(Free, Battle));
}

TEST_F(PlayersTest, AFriendsStatusIsDescribed) {
    using enum SummonerState;
    Engine engine;
    LoadTexts("en");
    LobbyTimerFormat::Init({.text = [](const std::string& key) { return LocalText(key); }});
    // The clock is set in milliseconds, so the texts are worked out for second 10000.
    Clocks::Lobby().Calibration(10'000'000);
    // The second row has bans that end exactly now and no longer hide the battle. An offline
    // player's punishment isn't shown. Logouts at 8801 and 2800 are 1199 and 7200 seconds ago, on
    // either side of the limit of 1200. TeamBattle has no text.
    const struct {
        SummonerState state;
        int time, lastLogout, punish, forbid;
        const char* text;
    } cases[] = {{Free, 0, 0, 0, 0, "Online"},
                 {Battle, 9935, 0, 10000, 10000, "In battle 01:05"},
                 {Free, 0, 0, 10061, 0, "Suspended, 01:01"},
                 {OutLine, 0, 0, 10061, 0, "Offline\u00a0"},
                 {OutLine, 0, 8801, 0, 0, "Just went offline"},
                 {OutLine, 0, 2800, 0, 0, "Offline\u00a02 h"},
                 {TeamBattle, 0, 0, 0, 0, ""}};
    for (const auto& [state, since, lastLogout, punish, forbid, text] : cases) {
        SummonerInfo& info = *ann->SummonerInfo;
        info.Time = since;
        info.LastLogout = lastLogout;
        info.PunishTime = punish;
        info.ForbidTime = forbid;
        EXPECT_EQ(SummonerHelper::GetSummonStateString(state, info), text);
    }
    // Without a record there are no bans to look up, and 10000 - 9990 gives ten seconds.
    EXPECT_EQ(SummonerHelper::GetSummonStateString(Battle, 9990), "In battle 00:10");
    // The formatter's settings are shared, so the text function set above is replaced before other
    // tests run.
    LobbyTimerFormat::Init({});
}

TEST(HeroPicturesTest, OnlyThoseNeededInBattleAreLoaded) {
    TestAssets assets;
    // The manifest lists 0 and 12, while files are written for 12 and 13. So 0 has no file and 13
    // isn't listed, and only 12 can be loaded.
    assets.Write("configs/minimapHead/minimapIdManifest.json", R"({"staticData": {"ids": [0, 12]}})");
    for (const int role : {12, 13})
        assets.Write(Format("configs/minimapHead/minimap_{0}.json", role),
                     Format(R"({{"staticData": {{"m_iRoleID": {0}, "m_headIconPath": "p"}}}})", role));
    assets.Write(
        "configs/Loading/herocards.json",
        R"({"staticData": [{"m_iSkinID": 1200, "cardPath": "a"}, {"m_iSkinID": 1200, "cardPath": "b"}]})");
    assets.Open();
    CharacterMinimapHeadDataMgr& heads = CharacterMinimapHeadDataMgr::Instance();
    heads.Load();
    // Load alone brings in no picture; each one has to be requested by PrecacheData.
    EXPECT_FALSE(heads.GetData(12));
    for (const int role : {0, 12, 13}) heads.PrecacheData(role);
    EXPECT_FALSE(heads.GetData(0));
    EXPECT_EQ(heads.GetData(12)->m_headIconPath, "p");
    EXPECT_FALSE(heads.GetData(13));
    CharacterCardDataMgr::Instance().Load();
    // Both cards have skin 1200, and the later entry replaces the earlier one.
    EXPECT_EQ(CharacterCardDataMgr::Instance().Get(1200)->cardPath, "b");
}
}   // namespace
