#include "base/log.h"
#include "core/app/user_info_manager.h"
#include "core/settings/setting_mgr.h"
#include "core/ui/text/ui_text.h"
#include "lobby/chat/events.h"
#include "lobby/common/lobby_data.h"
#include "lobby/common/lobby_panel_manager.h"
#include "lobby/common/notices.h"
#include "lobby/friends/events.h"
#include "lobby/heropages/events.h"
#include "lobby/lobby_module.h"
#include "lobby/login/events.h"
#include "lobby/login/message_stage.h"
#include "lobby/login/messages.h"
#include "lobby/login/user_login_business.h"
#include "lobby/lottery/gold_store.h"
#include "lobby/main/events.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/profile/events.h"
#include "lobby/profile/heads.h"
#include "lobby/profile/society.h"
#include "lobby/records/battle_records.h"
#include "lobby/records/events.h"
#include "lobby/role/events.h"
#include "lobby/role/settings.h"
#include "lobby/rooms/events.h"
#include "lobby/scoreboard/events.h"
#include "net/receivers.h"
#include "protocol/messages.h"
#include <gtest/gtest.h>
#include <set>

namespace {
using UIEnum::UserState;

std::string Describe(const EventArg& arg) {
    if (const auto* const setting = arg.As<UserSettingArgs>())
        return std::to_string(setting->type) + ':' + std::to_string(int(setting->flag)) + *setting->data;
    if (const auto* const notice = arg.As<NoticeMgr::NoticeItemData>()) return notice->title;
    if (const auto* const kick = arg.As<UserLoginBusiness::KickedInfo>()) return kick->code;
    if (const auto* const book = arg.As<BattleRecordBook>())
        return "pages" + std::to_string(book->lastPage());
    if (const auto* const data = arg.As<BattleStatisticsData>())
        return Format("{0}:{1},{2},{3}", int(data->sType), data->totalTimes, data->mvp,
                      data->firstThreeInfo.size());
    return "";
}

class RoleMessagesTest : public testing::Test, protected MessageStage {
protected:
    RoleMessagesTest() : MessageStage(Describe) {
        RegisterLogin();
        UserInfoManager::Instance().Load();
        Listen({UILogicEventDefine::UILogicEvent_BeKickedByServer,
                UILogicEventDefine::UILogicEvent_CreateRoleFailed,
                UILogicEventDefine::UILogicEvent_BattleEndRecord, SocialityEventDefine::RefreshNameplate,
                SocialityEventDefine::RefreshAuthView, NewSeasonEvent::REFRESH_SHOW_NEWSEASON,
                BattleEvent::BATTLE_QUERY_STATUSES, BattleEvent::BATTLE_END_PRAISEOTHER_SUCCESS});
        LobbyPanelManager::UnlockHeadId = {3};
        Frames(1);   // an earlier test may have left a task for the main thread
        TakeWords();
    }

    ~RoleMessagesTest() override { UserInfoManager::Instance().Unload(); }

    static SummonerInfo& LocalPlayer() {
        SummonerMgr::Instance().PlayerUid = "1";
        SocietyMgr::Instance().PlayerId = SocietyHelp::CreateSociety("1")->Uid;
        return *SummonerCreator::CreateSummoner("1")->SummonerInfo;
    }

    LogCapture log;
    UserInfoManager& user = UserInfoManager::Instance();
    SummonerInfo& player = LocalPlayer();
    SocietyInfo& society = *SocietyMgr::Instance().Player();
};

TEST_F(RoleMessagesTest, BalancesUpdateAfterTheDrawIsShown) {
    EXPECT_EQ(ReactionTo("PushRoleUpdate", R"({"money":5})"), "");
    EXPECT_EQ(user.Money.Value(), 5);
    user.UserState.SetValue(UserState::Lobby_ShopGoldStore);
    EXPECT_EQ(ReactionTo("PushRoleUpdate", R"({"money":6,"glodStone":7})"), "");
    EXPECT_EQ(user.Money.Value(), 5);
    GoldStoreManager& store = GoldStoreManager::Instance();
    EXPECT_EQ(store.TryGetMoneyValue(GoldStoreManager::StoneGold), 7);
    store.Golding = true;   // until the player sees the prize
    EXPECT_EQ(ReactionTo("PushRoleUpdate", R"({"emoney":8,"cmoney":9})"), "");
    EXPECT_EQ(user.PebbleNum.Value(), 0);
    EXPECT_EQ(user.EMoney.Value(), 0);
    store.SetGoldRewardData();
    EXPECT_EQ(user.PebbleNum.Value(), 9);
    EXPECT_EQ(std::pair(user.Money.Value(), user.EMoney.Value()), std::pair(6, 8));
}

TEST_F(RoleMessagesTest, LevelsPortraitsAndFlags) {
    user.maxRankLevel.SetValue(10);
    // Compared with the previous level.
    EXPECT_EQ(ReactionTo("PushRoleUpdate", R"({"ladderLevel":12,"maxLadderLevel":12})"), Words("100622=12"));
    EXPECT_EQ(ReactionTo("PushRoleUpdate", R"({"ladderLevel":27})"), "");
    EXPECT_EQ(ReactionTo("PushRoleUpdate", R"({"ladderLevel":27,"ladderScore":1})"), Words("100622=27"));

    EXPECT_EQ(ReactionTo("PushRoleUpdate", R"({"lookFace":4})"), Words(LobbyEvent::CHANGE_HEAD));
    EXPECT_EQ(ReactionTo("PushRoleUpdate", R"({"lookFace":1000})"), "");
    EXPECT_EQ(player.LookFace, 4);
    EXPECT_EQ(ReactionTo("PushRoleUpdate", R"({"lookFace":1000,"customLookFace":"a.png"})"),
              Words(LobbyEvent::ONREFRESH_CUSTOM_HEAD));
    EXPECT_EQ(player.LookFace, user.LookFace.Value());
    EXPECT_EQ(UserHeadDataMgr::Instance().GetPlayerHeadData()->headPath, "a.png");

    ReactionTo("PushRoleUpdate", R"({"vipLevRewardFlag":6,"praise":5})");
    EXPECT_EQ(user.vipLevRewardFlag.Value(), 7);
    ReactionTo("PushRoleUpdate", R"({"praise":3})");
    EXPECT_EQ(player.ClickGoodNum, 5);

    ReactionTo("PushRoleUpdate", R"({"medal":[1001,99,1002],"voice":"{\"url\":\"v\",\"len\":3}"})");
    EXPECT_EQ(society.Nameplate.Medal.size(), 2u);
    EXPECT_EQ(society.VoiceActor.Voice.Length, 3);
    EXPECT_EQ(ReactionTo("PushRoleUpdate", R"({"medal":[],"voice":"broken"})"),
              Words(SocialityEventDefine::RefreshNameplate));
    EXPECT_TRUE(society.Nameplate.Medal.empty());
    EXPECT_EQ(society.VoiceActor.Voice.Length, 0);
}

TEST_F(RoleMessagesTest, RaiseTheRightEvents) {
    namespace Event = LobbyEvent;
    const struct {
        const char *message, *json;
        std::string reaction;
    } cases[] = {
        {"PushRoleOtherLookFaceRemove", R"({"id":3})", Words(Event::REFRESH_HEAD)},
        {"PushRoleOtherLookFaceRemove", R"({"id":4})", ""},
        {"PushRoleOtherPhotoAdd", R"({"id":5})", Words("100599=5", Event::SHOP_REFRESH_HEADBOX)},
        {"PushRoleOtherPhotoAdd", R"({"id":5})", Words("100599=5", Event::SHOP_REFRESH_HEADBOX)},
        {"PushRoleOtherPhotoRemove", R"({"id":6})", Words("100599=6", Event::SHOP_REFRESH_HEADBOX)},
        {"ChangeLookFaceResponse", R"({"code":5})", ""},
        {"ChangeHeadBoxResponse", R"({"code":5})", "!5 "},

        {"PushBeKicked", R"({"reason":"kickUser"})", "500252=kickUser "},
        {"EnterEnterResponse", R"({"code":3001})", Words("500252=invalid", "user", Event::LOBBY_POP_ACTIVE)},
        {"EnterCreateRoleResponse", R"({"code":8001})", "500264=8001 "},

        {"UserQueryStatusesResponse", R"({"code":0})",
         Words(Event::PROP_STATUS_INIT_ITEM, BattleEvent::BATTLE_QUERY_STATUSES)},
        {"PushStatusesDel", R"({"type":1061,"effect1":1})",
         Words("100484=1061", Event::DELETE_BANNED_BANWAR)},
        {"QueryReputationRecordResponse",
         R"({"code":0,"records":[{"actionId":1,"num":1,"createTime":10},{"actionId":1,"num":1,"createTime":30}]})",
         Words(Event::LOBBY_CREDIT_RECORD_CALLBACK)},
        {"QueryReputationRecordResponse", R"({"code":5})", "5 "},
        {"UserPraiseOtherResponse", R"({"code":0,"targetId":"7"})", "208000=7 "},
        {"PushBattlePraise", R"({"msg":"Ann +1"})", "100734=Ann +1 "},

        {"UserQuerySettingInfoResponse", R"({"code":0,"setting":[{"flag":1,"type":1001}]})",
         Words("100356=1001:1", "100358=1001:1")},
        {"UserSaveSettingResponse", R"({"code":4,"type":100})",
         Words("100356=100:101", "100357=100:101", "!4")},
        {"SetPushSettingResponse", R"({"code":0,"setting":32})", "SuccessSetting "},

        {"UserQueryBattleRecordBookResponse", R"({"code":0,"recordsNum":21,"gameType":0})",
         Words("100329=pages3")},
        {"UserQueryBattleStatisticsResponse",
         R"({"code":0,"battleStatistics":{"sType":10,"totalTimes":50,"mvp":2,"tripleKill":0,"quadraKill":0,"pentaKill":0,
             "legendary":0,"mvpOfFailSide":0,"KDA20":{"kill":0,"dead":0,"assists":0,"totalTimes":0,"winTimes":0}}})",
         Words("100330=10:0,2,0", Event::LOBBY_SHARE_CREATE_HERO_SKIN_LIST)},
        {"UserQueryBattleStatisticsResponse", R"({"code":0})",
         Words("100330=1:0,0,0", Event::LOBBY_SHARE_CREATE_HERO_SKIN_LIST)},

        {"QueryServerConfigResponse", R"({"code":3})", ""},
        {"QueryServerConfigResponse", R"({"code":0})", Words(Event::LOBBY_POP_ACTIVE)},
        {"QueryServerConfigResponse",
         R"({"code":0,"broadcast":[],"seasonInfo":{"seasonId":1,"beginTime":2}})",
         Words(NewSeasonEvent::REFRESH_SHOW_NEWSEASON, Event::LOBBY_GET_BROADCAST_DATA,
               Event::LOBBY_POP_ACTIVE)},
        {"ReadIntroduceResponse", R"({"code":8})", "8 "},
        {"UserQueryReconnectionInfoResponse", R"({"code":0,"roomNum":2})", Words("100087=2", "100090=2")},
        {"QueryPersonalCenterTokenResponse", R"({"code":0,"token":"very secret"})", Words("100664=0")},
    };
    for (const auto& [message, json, reaction] : cases)
        EXPECT_EQ(ReactionTo(message, json), reaction) << message << json;
    EXPECT_EQ(user.NetToken, "very secret");
    for (const std::string& line : log.Lines()) EXPECT_EQ(line.find("very secret"), line.npos);
    EXPECT_EQ(PushNotificationManager::Instance().Setting, 32);
}

TEST_F(RoleMessagesTest, AllHaveAnId) {
    std::set<std::string_view> receivedNames;
    for (const auto channel : {GameMsg::LobbyMessages(), GameMsg::LoginMessages()})
        for (const GameMsg::MessageRow& row : channel)
            if (row.received) receivedNames.insert(row.received);
    for (ReceiverTable* const table : receiverTables)
        for (const GameMsg::Receiver& row : table())
            EXPECT_TRUE(receivedNames.count(row.fields->name)) << row.fields->name;
}

TEST_F(RoleMessagesTest, RankedHoursAreShownIfAllTeamSizesShareThem) {
    const auto shownHours = [&](const char* lastHour) {
        std::string limits;
        for (const int players : {1, 2, 5})
            limits +=
                Format(R"({0}{{"gameType":900,"limitType":2,"limitTime":"20260101;20260131","describe":"",)"
                       R"("playerNum":{1},"time":[{{"begin":"{2}:00:00","end":"23:00:00"}}]}})",
                       players > 1 ? "," : "", players, players == 5 ? lastHour : "20");
        const std::string answer = R"({"code":0,"gameLimitlist":[)" + limits + "]}";
        return ReactionTo("QueryServerConfigResponse", answer.c_str());
    };
    EXPECT_EQ(shownHours("20"),
              Words("100676=Ranked matches are open today 20:00-23:00.", LobbyEvent::LOBBY_POP_ACTIVE));
    EXPECT_EQ(shownHours("21"), Words(LobbyEvent::LOBBY_POP_ACTIVE));
}

TEST_F(RoleMessagesTest, NoticesAreUnreadUntilDownloaded) {
    namespace Event = LobbyEvent;
    constexpr const char* published =
        R"({"code":0,"noticeParts":[{"id":2,"name":"rules","md5":"b"},{"id":1,"name":"news","md5":"a"}]})";
    const std::string unread = Words("100540=on", Event::SHOW_NOTICENAME_DATA, Event::LOBBY_POP_ACTIVE);
    NoticeMgr& notices = NoticeMgr::Instance();
    user.UID.SetValue("1001");
    EXPECT_EQ(ReactionTo("QueryServerConfigResponse", published), unread);
    EXPECT_EQ(notices.Item(0)->name, "news");
    EXPECT_EQ(notices.Item(2), nullptr);

    const auto opened = [&](int id, const char* md5) {
        return ReactionTo(
            "NoticeDownloadResponse",
            Format(R"({{"code":0,"notice":{{"id":{0},"name":"","title":"News","content":"c","md5":"{1}"}}}})",
                   id, md5)
                .c_str());
    };
    EXPECT_EQ(opened(1, "a2"), Words("100540=on", "100539=News"));   // the notice has changed meanwhile
    EXPECT_EQ(opened(2, "b"), Words("100540=off", "100539=News"));
    EXPECT_EQ(opened(3, "c"), "");
    EXPECT_EQ(ReactionTo("NoticeDownloadResponse", R"({"code":1})"), "");

    ReactionTo("QueryServerConfigResponse", published);   // from the device
    EXPECT_FALSE(notices.Item(0)->IsRead());
    EXPECT_TRUE(notices.Item(1)->IsRead());
    EXPECT_EQ(notices.Item(1)->content, "c");
    user.UID.SetValue("1002");
    EXPECT_EQ(ReactionTo("QueryServerConfigResponse", published), unread);
    EXPECT_FALSE(notices.Item(1)->IsRead());
    EXPECT_EQ(ReactionTo("QueryServerConfigResponse", R"({"code":0,"noticeParts":[]})"),
              Words("100540=off", Event::SHOW_NOTICENAME_DATA, Event::LOBBY_POP_ACTIVE));
}

TEST_F(RoleMessagesTest, TheLoginWaitsUntilTheNoticeIsRead) {
    SettingMgr::Instance().ServerSetting().ServerNotice = {
        true, "Maintenance", "Tomorrow from six to eight the servers are closed.\nHave a good time!"};
    Open("LobbyNoticeLand");
    EXPECT_EQ(Find<GameUI::UIText>("NoticeTittle").text(), "Maintenance");
    Listen({UILogicEventDefine::UILogicEvent_PlayLoginEffect});
    Tap("ButtonBack");
    EXPECT_FALSE(panels.IsShow("LobbyNoticeLand"));
    EXPECT_EQ(TakeWords(), Words(UILogicEventDefine::UILogicEvent_PlayLoginEffect));
}
}   // namespace
