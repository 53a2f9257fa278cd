#include "core/app/app_fixture.h"
#include "core/app/user_info_manager.h"
#include "core/events/battle.h"
#include "core/events/frame.h"
#include "core/events/social.h"
#include "lobby/login/battle_records.h"
#include "lobby/login/lobby_data.h"
#include "lobby/login/login_module.h"
#include "lobby/login/messages.h"
#include "lobby/login/settings.h"

namespace {
using namespace Features;
using UIEnum::UserState;

// Says each event of its number that is raised, with what it brings.
struct Ear : Object {
    explicit Ear(int heard) : event(heard) {
        UIEventManager::Instance().AddEventListener(event, bind<&Ear::Hear>(this));
    }
    void Hear(const EventArg& arg) {
        std::string word = std::to_string(event);
        if (const int* const number = arg.As<int>()) word += '=' + std::to_string(*number);
        if (const auto* const text = arg.As<std::string>()) word += '=' + *text;
        if (const auto* const setting = arg.As<UserSettingArgs>())
            word +=
                '=' + std::to_string(setting->type) + ':' + std::to_string(setting->flag) + *setting->data;
        if (const auto* const book = arg.As<BattleRecordBook>())
            word += "=pages" + std::to_string(book->lastPage());
        if (const auto* const data = arg.As<BattleStatisticsData>())
            word += Format("={0}:{1},{2},{3}", data->sType, data->totalTimes, data->mvp,
                           data->firstThreeInfo.size());
        App::Say(word);
    }
    const int event;
};

class RoleMessagesTest : public App {
protected:
    RoleMessagesTest() {
        RegisterLogin();
        UserInfoManager::Instance().Load();
        for (int event = LobbyEvent::RESULT_CODE; event < LobbyEvent::RESULT_CODE + 1000; ++event)
            Listen(event);
        for (const int event : {UILogicEventDefine::UILogicEvent_BattleEndRecord,
                                SocialityEventDefine::RefreshNameplate, SocialityEventDefine::RefreshAuthView,
                                NewSeasonEvent::REFRESH_SHOW_NEWSEASON, BattleEvent::BATTLE_QUERY_STATUSES})
            Listen(event);
        Ports::CommonWindows::ShowErrorCodeTip = [](int code) { Say("tip" + std::to_string(code)); };
        GameUI::Window::reader = [](const std::string& text) { Say(text); };
        SummonerMgr::Player = [] { return &player; };
        SocietyMgr::Player = [] { return &society; };
        GoldStoreManager::SetMoneyValue = [](auto type, int value) {
            Say(Format("held{0}={1}", int(type), value));
        };
        GoldStoreManager::TakeGolding = [] { return std::exchange(golding, false); };
        NamePlateMedalDataMgr::GetMedalData = [](int id) {
            return id < 10 ? std::optional(SocietyInfo::NpMedalData{id, "", ""}) : std::nullopt;
        };
        UserHeadGenerateMgr::GenerateId = [](auto, const std::string& path, auto) {
            return path.empty() ? 0 : 77;
        };
        LobbyPanelManager::RemoveHead = [](int id) { return id == 3; };
        CustomServerManager::RemoveNewHead = [](int) { return false; };
        PropManager::SetIsBagHeadBox = [](bool) { Say("bag"); };
        CreditDataManager::SetRecords = [](const auto& records) {
            for (const auto& record : records) Say(std::to_string(record.date));
        };
        RoomMgr::GetRankRoomTime = [](const ModuleOpenData& rule) {
            const auto part = rule.GetDayPart(0);
            return part ? std::to_string(part->begin) : "";
        };
        said.clear();
    }
    void TearDown() override {
        ears.clear();
        player = {};
        society = {};
        golding = false;
        UserInfoManager::Instance().Unload();
        App::TearDown();
        GameMsg::Receivers::Clear();
        GameUI::Window::reader = nullptr;
    }
    void Listen(int event) { ears.push_back(make<Ear>(event)); }

    // What the client does when the lobby says this.
    std::string Told(const char* message, const char* json) {
        const GameMsg::Receiver* const receiver = GameMsg::Receivers::Find(message);
        const Ref<GameMsg::Message> told = receiver->make();
        told->Release();   // make() gives one of its own
        told->Clear();
        told->Deserialize(json);
        receiver->Process(*told, {.id = 0, .remote = *reinterpret_cast<Remote*>(this), .time = 0});
        return Taken();
    }
    template <class... T> static std::string Words(const T&... words) {
        std::string all;
        ((all += Format("{0} ", words)), ...);
        return all;
    }

    static inline SummonerInfo player;
    static inline SocietyInfo society;
    static inline bool golding = false;
    std::vector<Ref<Ear>> ears;
    UserInfoManager& user = UserInfoManager::Instance();
};

TEST_F(RoleMessagesTest, BalancesWaitForTheGoldStore) {
    EXPECT_EQ(Told("PushRoleUpdate", R"({"money":5})"), "");
    EXPECT_EQ(user.Money.Value(), 5);
    user.UserState.SetValue(UserState::Lobby_ShopGoldStore);
    EXPECT_EQ(Told("PushRoleUpdate", R"({"money":6,"glodStone":7})"), "held0=6 held2=7 ");
    EXPECT_EQ(user.Money.Value(), 5);
    golding = true;   // for the first of the two
    EXPECT_EQ(Told("PushRoleUpdate", R"({"emoney":8,"cmoney":9})"), "held1=8 ");
    EXPECT_EQ(user.PebbleNum.Value(), 9);
}

TEST_F(RoleMessagesTest, LevelsHeadsAndFlags) {
    user.maxRankLevel.SetValue(10);
    EXPECT_EQ(Told("PushRoleUpdate", R"({"ladderLevel":12,"maxLadderLevel":12})"),
              Words("100622=12"));   // compared with what it was before
    EXPECT_EQ(Told("PushRoleUpdate", R"({"ladderLevel":27})"), "");
    EXPECT_EQ(Told("PushRoleUpdate", R"({"ladderLevel":27,"ladderScore":1})"), Words("100622=27"));

    EXPECT_EQ(Told("PushRoleUpdate", R"({"lookFace":4})"), Words(LobbyEvent::CHANGE_HEAD));
    EXPECT_EQ(Told("PushRoleUpdate", R"({"lookFace":1000})"), "");
    EXPECT_EQ(player.LookFace, 4);
    EXPECT_EQ(Told("PushRoleUpdate", R"({"lookFace":1000,"customLookFace":"a.png"})"),
              Words(LobbyEvent::ONREFRESH_CUSTOM_HEAD));
    EXPECT_EQ(user.LookFace.Value(), 77);

    Told("PushRoleUpdate", R"({"vipLevRewardFlag":6,"praise":5})");
    EXPECT_EQ(user.vipLevRewardFlag.Value(), 7);
    Told("PushRoleUpdate", R"({"praise":3})");
    EXPECT_EQ(player.ClickGoodNum, 5);

    Told("PushRoleUpdate", R"({"medal":[1,99,2],"voice":"{\"url\":\"v\",\"len\":3}"})");
    EXPECT_EQ(society.Medal.size(), 2u);
    EXPECT_EQ(society.VoiceLength, 3);
    EXPECT_EQ(Told("PushRoleUpdate", R"({"medal":[],"voice":"broken"})"),
              Words(SocialityEventDefine::RefreshNameplate));
    EXPECT_TRUE(society.Medal.empty());
    EXPECT_EQ(society.VoiceLength, 0);
}

TEST_F(RoleMessagesTest, DoWhatTheLobbySays) {
    using E = LobbyEvent;
    const struct {
        const char *message, *json;
        std::string told;
    } cases[] = {
        {"PushRoleOtherLookFaceRemove", R"({"id":3})", Words(E::REFRESH_HEAD)},
        {"PushRoleOtherLookFaceRemove", R"({"id":4})", ""},
        {"PushRoleOtherPhotoAdd", R"({"id":5})", Words("bag", "100599=5", E::SHOP_REFRESH_HEADBOX)},
        {"PushRoleOtherPhotoAdd", R"({"id":5})", Words("100599=5", E::SHOP_REFRESH_HEADBOX)},
        {"PushRoleOtherPhotoRemove", R"({"id":6})", Words("100599=6", E::SHOP_REFRESH_HEADBOX)},
        {"ChangeLookFaceResponse", R"({"code":5})", ""},
        {"ChangeHeadBoxResponse", R"({"code":5})", "tip5 "},

        {"UserQueryStatusesResponse", R"({"code":0})",
         Words(E::PROP_STATUS_INIT_ITEM, BattleEvent::BATTLE_QUERY_STATUSES)},
        {"PushStatusesDel", R"({"type":1061,"effect1":1})", Words("100484=1061", E::DELETE_BANNED_BANWAR)},
        {"QueryReputationRecordResponse",
         R"({"code":0,"records":[{"actionId":1,"num":1,"createTime":10},{"actionId":1,"num":1,"createTime":30}]})",
         Words(30, 10, E::LOBBY_CREDIT_RECORD_CALLBACK)},
        {"QueryReputationRecordResponse", R"({"code":5})", "5 "},
        {"GetNearbyPeopleResponse", "{}", Words(E::LOBBY_CREATE_NEARBY_FRIEND)},
        {"UserPraiseOtherResponse", R"({"code":0,"targetId":"7"})", ""},

        {"UserQuerySettingInfoResponse", R"({"code":0,"setting":[{"flag":1,"type":1001}]})",
         Words("100356=1001:1", "100358=1001:1")},
        {"UserSaveSettingResponse", R"({"code":4,"type":100})",
         Words("100356=100:101", "100357=100:101", "tip4")},
        {"SetPushSettingResponse", R"({"code":0,"setting":32})", "SuccessSetting "},

        {"UserQueryBattleRecordBookResponse", R"({"code":0,"recordsNum":21,"gameType":0})",
         Words("100329=pages3")},
        {"UserQueryBattleStatisticsResponse",
         R"({"code":0,"battleStatistics":{"sType":10,"totalTimes":50,"mvp":2,"tripleKill":0,"quadraKill":0,"pentaKill":0,
             "legendary":0,"mvpOfFailSide":0,"KDA20":{"kill":0,"dead":0,"assists":0,"totalTimes":0,"winTimes":0}}})",
         Words("100330=10:0,2,0", E::LOBBY_SHARE_CREATE_HERO_SKIN_LIST)},

        {"QueryServerConfigResponse", R"({"code":3})", ""},
        {"QueryServerConfigResponse", R"({"code":0})", Words(E::LOBBY_POP_ACTIVE)},
        {"QueryServerConfigResponse",
         R"({"code":0,"broadcast":[],"seasonInfo":{"seasonId":1,"beginTime":2}})",
         Words(NewSeasonEvent::REFRESH_SHOW_NEWSEASON, E::LOBBY_GET_BROADCAST_DATA, E::LOBBY_POP_ACTIVE)},
        {"ReadIntroduceResponse", R"({"code":8})", "8 "},
        {"UserQueryReconnectionInfoResponse", R"({"code":0,"roomNum":2})", Words("100087=2", "100090=2")},
        {"QueryPersonalCenterTokenResponse", R"({"code":0,"token":"very secret"})", Words("100664=0")},
    };
    for (const auto& [message, json, told] : cases) EXPECT_EQ(Told(message, json), told) << message << json;
    EXPECT_EQ(user.NetToken, "very secret");
    EXPECT_FALSE(Logged("very secret"));
    EXPECT_EQ(PushNotificationManager::Instance().Setting, 32);
}

TEST_F(RoleMessagesTest, TheRankedHoursAreShownWhenTheyAreTheSame) {
    const auto told = [&](const char* lastHour) {
        std::string limits;
        for (const int players : {1, 2, 5})
            limits +=
                Format(R"({0}{{"gameType":900,"limitType":2,"limitTime":"20260101;20260131","describe":"",)"
                       R"("playerNum":{1},"time":[{{"begin":"{2}:00:00","end":"23:00:00"}}]}})",
                       players > 1 ? "," : "", players, players == 5 ? lastHour : "20");
        const std::string answer = R"({"code":0,"gameLimitlist":[)" + limits + "]}";
        return Told("QueryServerConfigResponse", answer.c_str());
    };
    EXPECT_EQ(told("20"), Words("100676=72000", LobbyEvent::LOBBY_POP_ACTIVE));
    EXPECT_EQ(told("21"), Words(LobbyEvent::LOBBY_POP_ACTIVE));
}
}   // namespace
