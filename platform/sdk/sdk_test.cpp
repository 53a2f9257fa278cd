/*
 * Tests the SDK layer in both directions. Calls go out through AnySDK or an SDK bundle to a fake
 * Java side, which notes them as text; answers come in by method name through AnySDKMono and turn
 * into events. The fixture's Ear writes the events it hears into one string, so a single
 * comparison checks their numbers, order and arguments. Heard() and TakeCalls() also empty what
 * they return, so each expectation covers just what happened since the previous one. Further tests
 * cover login, stored passwords, orders, the plug-in list and the back key.
 */
#include "base/files.h"
#include "base/log.h"
#include "core/app/app_universe.h"
#include "core/app/ports.h"
#include "core/app/scene_universe_mgr.h"
#include "core/app/universe.h"
#include "core/app/user_info_manager.h"
#include "core/assets/prefs_data_manager.h"
#include "core/assets/resources_mgr.h"
#include "core/assets/test_assets.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/panel_classes.h"
#include "core/panels/ui_universe_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/define_config_mgr.h"
#include "net/recovery/server_info_manager.h"
#include "net/transport/transporter_tcp.h"
#include "platform/device/system_info.h"
#include "platform/device/test_java_side.h"
#include "platform/sdk/android_back_business.h"
#include "platform/sdk/any_sdk.h"
#include "platform/sdk/any_sdk_mono.h"
#include "platform/sdk/events.h"
#include "platform/sdk/official_user_sdk.h"
#include "platform/sdk/sdk_builders.h"
#include "platform/sdk/sdk_module.h"
#include "platform/sdk/secret_text.h"
#include "platform/sdk/standalone_sdk.h"
#include <filesystem>
#include <gmock/gmock.h>
#include <sys/stat.h>

using namespace GameUI;

namespace {
using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

// Records the results of the SDKs' responses.
struct Ear : Object {
    std::string heard;
    // A space follows each value, so an empty text shows up as two spaces in a row, as in "1000 0
    // 0  ".
    template <class... T> void Note(const T&... what) { ((heard += Format("{0} ", what)), ...); }

    // The argument doesn't tell which event it belongs to, so each event gets its own instance of
    // this handler. As() gives null for another type; an argument of a type not listed here leaves
    // just the event's number.
    template <int event> void OnUI(const EventArg& e) {
        Note(event);
        if (const auto* const text = e.As<std::string>()) Note(*text);
        if (const auto* const number = e.As<int>()) Note(*number);
        if (const auto* const result = e.As<SDKResultArgs>())
            Note(result->Code, result->SdkCode, result->SdkMsg);
        if (const auto* const speakers = e.As<std::vector<Speaker>>())
            for (const Speaker& speaker : *speakers) Note(speaker.Guid, speaker.Volume);
        if (const auto* const report = e.As<ReportExceptionArgs>()) Note(report->message);
    }

    // Enum values are noted as numbers and a bool as True or False, which is how the expected
    // texts below spell them.
    template <int event> void OnGame(const EventArg& e) {
        Note(event);
        if (const auto* const number = e.As<int>()) Note(*number);
        if (const auto* const state = e.As<MediaState>()) Note(*state);
        if (const auto* const state = e.As<AnySDKDefine::AdState>()) Note(*state);
        if (const auto* const photos = e.As<MultiPathArgs>()) {
            Note(photos->code);
            for (const std::string& path : photos->paths) Note(path);
        }
        if (const auto* const file = e.As<SinglePathArgs>()) Note(file->code, file->path);
        if (const auto* const speech = e.As<RecordPathArgs>())
            Note(speech->code, speech->path, speech->length);
        if (const auto* const speech = e.As<TalkSDKRecordArgs>())
            Note(speech->resultCode, speech->localPath, speech->length);
        if (const auto* const message = e.As<TalkContent>())
            Note(message->MsgId, message->From, message->Type);
        if (const auto* const other = e.As<VoipSDKSpeakerArgs>()) Note(other->GUid, other->IsMute);
        if (const auto* const ad = e.As<AdShowResultArgs>()) {
            Note(ad->ResultCode);
            // An ad's result may come without a reward: "1606 0 " as against "1606 0 gem 5 ".
            if (ad->AdRewardInfo) Note(ad->AdRewardInfo->RewardItemId, ad->AdRewardInfo->RewardItemCount);
        }
    }

    // Expands to one AddEventListener call per number. The numbers select template instances, so
    // they must be known at compile time.
    template <int... events> void HearUI(std::integer_sequence<int, events...>) {
        (UIEventManager::Instance().AddEventListener(events, bind<&Ear::OnUI<events>>(this)), ...);
    }

    template <int... events> void HearGame(std::integer_sequence<int, events...>) {
        (GameEventManager::Instance().AddEventListener(events, bind<&Ear::OnGame<events>>(this)), ...);
    }
};

class SDKTest : public testing::Test {
protected:
    SDKTest() {
        // Without a credential store, the password's key lies in a file, which the password test
        // can inspect, delete and block.
        SecretText::hasCredentialStore = false;
        // A fixed id lets the tests compare whole texts that contain it.
        SystemInfo::Get().deviceUniqueIdentifier = "phone7";
        // Notes the address instead of starting a browser. The list is static so that the lambda
        // needs no capture, and therefore has to be emptied for each test.
        AnySDK::Browser = [](const std::string& url) { opened.push_back(url); };
        opened.clear();
        // Events outside these two lists go unnoticed, so an empty Heard() only says that none of
        // the listed ones came.
        ear->HearUI(std::integer_sequence<int, 1000, 1001, 1002, 1004, 1008, 1012, 1013, 1014, 1018, 1020,
                                          1022, 1023, 1024, 1025, 1027, 1047, 1050, 1053, 100011, 100380,
                                          100381, 100382, 100383, 1400000>());
        ear->HearGame(std::integer_sequence<int, 1600, 1601, 1603, 1604, 1606, 1607, 1500001, 1500002,
                                            1500004, 1500005, 1500006, 1500007>());
    }

    // Disconnects the fake Java side, so that the next test starts without one.
    ~SDKTest() override { JavaSide::Connect(nullptr); }
    static AnySDK& sdk() { return AnySDK::Instance(); }
    std::string Heard() { return std::exchange(ear->heard, {}); }

    // Plays the platform's part by calling an answer method by name. The result would include
    // events left over from earlier steps, so a test has to take those first.
    std::string Answer(const std::string& method, const std::string& text) {
        AnySDKMono::Instance().Call(method, text);
        return Heard();
    }

    TestAssets assets;
    const Ref<Ear> ear = make<Ear>();
    static inline std::vector<std::string> opened;
};

TEST_F(SDKTest, AnswersBecomeEvents) {
    // An empty last text means that the answer raises no event. Numbers may come as 0, 0.0 or
    // "-3". Where a missing field has a default it is used, as with the message id "-1"; otherwise
    // the whole answer is dropped, as for photos without "paths", although "paths": null counts as
    // an empty list. A successful logout, code 0, is reported as login state -1. The length
    // 5000000000 checks that it isn't cut to 32 bits, and a failed recording loses its path.
    const struct {
        // The player's states are shifted by two on their way, -1 becoming 1 and 2 becoming 4,
        // while the recorder's 3 stays 3. An ad's "info" is JSON within a text and is parsed
        // separately: empty means no reward, and an incomplete one drops the answer.
        const char *method, *text, *heard;
    } cases[] = {
        {"onLoginResult", R"({"code": -4, "sdkCode": "7", "sdkMsg": "no"})", "1000 -4 7 no "},
        {"onLoginResult", "{}", "1000 0 0  "},
        {"onLogoutResult", R"({"code": 0})", "1001 -1 "},
        {"onLogoutResult", R"({"code": -1})", ""},
        {"onLoginStateChange", R"({"code": -2})", "1001 -2 "},
        {"onPayResult", R"({"code": 0.0})", "1004 0 "},
        {"onShareResult", R"({"code": "-3"})", "1008 -3 "},
        {"onShopPayResult", R"({"code": 0})", "1053 0 "},
        {"onOpenLiveResult", R"({"code": -2})", "100381 -2 "},
        {"onOpenLiveResult", R"({"code": 0})", "100380 "},
        {"onEndLiveResult", R"({"code": -1})", "100383 "},
        {"onEndLiveResult", R"({"code": -2})", ""},
        {"onTalkSendMessageResult", R"({"code": 0, "msgId": "m5"})", "1012 m5 "},
        {"onPushSetAccountResult", R"({"code": 1, "account": "Kai"})", "1025 Kai "},
        {"onPushAddTagResult", R"({"code": 1, "tag": "pvp"})", "1023 pvp "},
        {"onPushAddTagResult", R"({"code": 5, "tag": "pvp"})", ""},
        {"onTalkRecordResult", R"({"code": 0, "recordUrl": "a.amr", "length": 5000000000})",
         "1600 0 a.amr 5000000000 "},
        {"onTalkRecordResult", R"({"code": -2, "recordUrl": "a.amr"})", "1600 -2  0 "},
        {"onTalkReceiveMessage", R"({"from": "Kai", "type": 2})", "1601 -1 Kai 2 "},
        {"onTalkReceiveMessage", R"({"from": "Kai", "type": []})", ""},
        {"onVoipOtherJoin", "Kai", "1018 Kai "},
        {"onVoipUserChangeMicState", R"({"gUid": "Kai", "isMute": true})", "1603 Kai True "},
        {"onVoipOtherSpeaks", R"({"speakers": [{"uid": "Kai", "volume": 9}, {"uid": "Ann", "volume": 3}]})",
         "1020 Kai 9 Ann 3 "},
        {"onVoipOtherSpeaks", R"({"speakers": [{"uid": "Kai"}]})", ""},
        {"onCommunityStatus", R"({"status": 2})", "1047 2 "},
        {"onWebBrowserShow", "", "1604 "},
        {"onOpenPhotoAlbum", R"({"code": 0, "paths": ["a.png", 7]})", "1500001 0 a.png 7 "},
        {"onOpenPhotoAlbum", R"({"code": 0, "paths": null})", "1500001 0 "},
        {"onOpenPhotoAlbum", R"({"code": 0})", ""},
        {"onOpenTakePhoto", R"({"code": -2, "path": "b.png"})", "1500002 -2 b.png "},
        {"onOpenTakePhoto", R"({"code": -2})", ""},
        {"onMediaRecordResult", R"({"code": 0, "path": "c", "length": 3})", "1500004 0 c 3 "},
        {"onMediaPlayState", R"({"state": -1})", "1500007 1 "},
        {"onMediaPlayState", R"({"state": 2})", "1500007 4 "},
        {"onMediaRecordState", R"({"state": 3})", "1500005 3 "},
        {"onMediaPlayResult", R"({"code": -12})", "1500006 -12 "},
        {"onAdResult", R"({"code": 0, "info": ""})", "1606 0 "},
        {"onAdResult", R"({"code": 0, "info": "{\"type\":1,\"item\":\"gem\",\"count\":5,\"extend\":\"\"}"})",
         "1606 0 gem 5 "},
        {"onAdResult", R"({"code": 0, "info": "{\"type\":1}"})", ""},
        {"onAdStateChanged", R"({"state": 2})", "1607 2 "},
        {"onPayResult", "done", ""},
        {"onPayResult", "[]", ""},
        {"onNothing", "{}", ""},
    };
    // Has to exist before the loop, since the unknown method is logged while its case runs.
    LogCapture log;
    for (const auto& answer : cases)
        EXPECT_EQ(Answer(answer.method, answer.text), answer.heard) << answer.text;
    EXPECT_THAT(log.Lines(), testing::Contains("An SDK called onNothing, which doesn't exist"));
}

TEST_F(SDKTest, UnsupportedDesktopFeaturesFailCleanly) {
    EXPECT_EQ(sdk().GetChannelID(), 1000);
    EXPECT_EQ(sdk().GetChannelName(), "Standalone");
    EXPECT_TRUE(sdk().InitAsrSDK("", "", "", ""));
    // Checks two answers in one go: -1 from each makes -2.
    EXPECT_EQ(sdk().GetAccelerationNetDelay() + sdk().GetAccelerationEffect(), -2);
    // The second call only runs if the first returns false, so passing means that both ran and
    // both failed.
    EXPECT_FALSE(sdk().ShareContent(AnySDK::SharePlatformType::Facebook, {}) || sdk().PushRegister());
    EXPECT_EQ(sdk().GetImageSize("a.png"), Vector2());

    // Without SupportRecharge a payment is answered at once with -1. With it, none of the events
    // that the fixture listens for comes.
    sdk().Pay({});
    EXPECT_EQ(Heard(), "1004 -1 ");
    DefineConfigMgr::Instance().SetDefineConfigs({"SupportRecharge"});
    sdk().Pay({});
    EXPECT_EQ(Heard(), "");
    // False doesn't mean that nothing happens: the answer arrives as event 1002 with code 1.
    EXPECT_FALSE(sdk().ReqExitGame());
    EXPECT_EQ(Heard(), "1002 1 ");

    TalkContent message;
    EXPECT_FALSE(sdk().TalkSendMessage(message));
    // The time is filled in even though sending fails. It counts seconds; milliseconds wouldn't
    // fit into an int.
    EXPECT_GT(message.SendTime, 1700000000);
}

TEST_F(SDKTest, UnregistersItselfWhenDisposed) {
    auto& photos = ResourcesMgr::Instance().NativeImages();
    // The first access creates AnySDK, which installs its image functions in ResourcesMgr. Dispose
    // has to remove both, or ResourcesMgr would go on calling a disposed object.
    sdk();
    EXPECT_TRUE(photos.GetImageSize && photos.GetThumbImageDatas);
    sdk().Dispose();
    EXPECT_FALSE(photos.GetImageSize || photos.GetThumbImageDatas);
}

TEST_F(SDKTest, WebPagesOpenInTheBrowserWithoutAWebView) {
    using enum AnySDK::WebViewStyle;
    using enum AnySDK::WebUrlType;
    TestJavaSide& java = TestJavaSide::Connect();
    EXPECT_FALSE(sdk().WebLoadUrl(InnerWebView, LocalFile, "a.html"));
    EXPECT_TRUE(sdk().WebLoadUrl(InnerWebView, WebLink, "game.example"));
    EXPECT_THAT(opened, ElementsAre("http://game.example"));
    // Drops the calls made so far, so that the list checked at the end begins with SupportH5
    // switched on.
    java.TakeCalls();

    DefineConfigMgr::Instance().SetDefineConfigs({"SupportH5"});
    // Java is asked first now. It has no answer prepared, which counts as false, so the link still
    // ends up in the browser.
    EXPECT_TRUE(sdk().WebLoadUrl(NewPageWebView, WebLink, "https://game.example"));
    EXPECT_EQ(opened.back(), "https://game.example");
    EXPECT_FALSE(sdk().WebLoadUrl(NewPageWebView, LocalFile, "a.html"));
    // Java accepts the page from here on, so the browser's list stops growing.
    java.answers["webLoadUrl"] = "true";
    EXPECT_TRUE(sdk().WebLoadUrl(InnerWebView, WebLink, ""));
    sdk().WebHideAllViews();
    // Only web addresses are passed on to the browser; this one leaves the list at two entries.
    AnySDK::OpenURL("file:///etc/passwd");
    EXPECT_EQ(opened.size(), 2u);
    // The first number is the web view's style, 2 for NewPageWebView and 1 for InnerWebView. The
    // local file goes to a Java method of its own.
    EXPECT_THAT(java.TakeCalls(),
                ElementsAre(R"(webLoadUrl[2,"https://game.example"])", R"(webLoadHTMLFile[2,"a.html"])",
                            R"(webLoadUrl[1,""])", "webHide[0]"));
}

TEST_F(SDKTest, PhoneFeaturesCallJavaMethodsByName) {
    RegisterSDK();
    // Names no plug-ins, so the crash log gets no class from the list, and reporting to it below
    // must not show up among the Java calls.
    assets.Write("XML/SDKConfigs.xml", "<a><android/></a>");
    assets.Open();
    TestJavaSide& java = TestJavaSide::Connect();
    SDK phone = AndroidReleaseSDKBuilder::GetSDK();
    phone.PushSDK->setReceiveTime(8, 0, 22, 30);
    phone.GamepadSDK->IsKeyDown({1, 2});
    phone.GamepadSDK->VibrateGamepad(300, 0.5f);
    phone.FileExploreSDK->OpenFileExplore("/", AnySDK::FileType::All);
    phone.PhotographSDK->OpenPhotoAlbum(3, {"a\"b"});
    // The form's text is turned into JSON. The later a=5 replaces a=1, while "c" without a value
    // and "d=3=4" with two equals signs are left out.
    phone.HttpSDK->HttpPost(5, "http://x", "a=1&b=2&c&d=3=4&a=5");
    phone.AdSDK->ShowAd(AnySDK::AdType::Banner, {});
    phone.ShopSDK->CloseShop({{"a", "1"}});
    phone.CrashLogSDK->ReportException("", "", "");   // not in the plug-in list
    // Each call is noted as the method's name and its arguments in JSON. Arguments that are JSON
    // themselves travel as texts, hence the doubly escaped quotes. CloseShop's parameters aren't
    // passed on.
    EXPECT_THAT(java.TakeCalls(),
                ElementsAre("pushSetReceiveTime[8,0,22,30]", "isKeyDown[[1,2]]", "vibrateGamepad[300,0.5]",
                            R"(fileOpenExplore["/","*/*"])",
                            R"(photoOpenAlbum["{\"maxCount\":3,\"selects\":[\"a\\\"b\"]}"])",
                            R"(httpPost[5,"http://x","{\"a\":\"5\",\"b\":\"2\"}",""])", R"(showAd[2,""])",
                            "shopClose[]"));
    // Only some fields are set, to show that a missing account goes out as null. Comparing parts
    // of the text keeps the test independent of the order of fields.
    LogRoleInfo info;
    info.ItemId = 7;
    info.RoleName = "Kai";
    phone.LogSDK->OnGoldSpending(info);
    EXPECT_THAT(java.TakeCalls(),
                ElementsAre(AllOf(HasSubstr("onGoldSpending[\"{"), HasSubstr(R"(\"accountName\": null)"),
                                  HasSubstr(R"(\"roleName\": \"Kai\")"), HasSubstr(R"(\"itemId\": 7)"))));

    // Java's answers are JSON too: a picture's bytes come as Base64 text, null means that there is
    // no session, and a length may exceed 32 bits.
    java.answers = {{"photoGetImageDatas", R"("AAH/")"},
                    {"mediaGetAudioLength", "5000000000"},
                    {"getSid", "null"},
                    {"getChannelID", "1007"}};
    EXPECT_THAT(phone.PhotographSDK->GetImageDatas("a"), ElementsAre(0, 1, 255));
    EXPECT_EQ(phone.MediaPlaySDK->GetAudioLength("a"), 5000000000);
    EXPECT_FALSE(phone.UserSDK->GetSid());
    EXPECT_EQ(phone.ChannelSDK->GetChannelId(), 1007);
}

TEST_F(SDKTest, SharingAndTalkingGoThroughThePhone) {
    // A bundle made without a builder has the default classes from sdk.h. They answer false while
    // no Java side is connected and forward their calls once there is one.
    SDK desktop;
    EXPECT_FALSE(desktop.ShareSDK->ShareContent(AnySDK::SharePlatformType::Facebook, {}));
    EXPECT_FALSE(desktop.TalkSDK->StartRecord());
    EXPECT_FALSE(desktop.VoipSDK->OpenMic());

    TestJavaSide& java = TestJavaSide::Connect();
    ShareContent share{.Title = "never sent", .Text = "look", .Url = "u", .ImageUrl = "i", .MusicUrl = "m"};
    // The field itself is the counter, running from 1 to 5. Type 1 sends the text as content;
    // types 2, 3 and 5 send the image's, music's or page's address with the text as comment; type
    // 4 sends neither. The title is never part of it.
    for (share.ShareContentType = 1; share.ShareContentType < 6; ++share.ShareContentType)
        desktop.ShareSDK->ShareContent(AnySDK::SharePlatformType::Facebook, share);
    EXPECT_THAT(java.TakeCalls(),
                ElementsAre(R"(share[6,"{\"type\":\"1\",\"content\":\"look\",\"comment\":\"\"}"])",
                            R"(share[6,"{\"type\":\"2\",\"content\":\"i\",\"comment\":\"look\"}"])",
                            R"(share[6,"{\"type\":\"3\",\"content\":\"m\",\"comment\":\"look\"}"])",
                            R"(share[6,"{\"type\":\"4\",\"content\":\"\",\"comment\":\"\"}"])",
                            R"(share[6,"{\"type\":\"5\",\"content\":\"u\",\"comment\":\"look\"}"])"));

    java.answers["talkStartRecord"] = "true";
    EXPECT_TRUE(desktop.TalkSDK->StartRecord());
    desktop.TalkSDK->InitTalkSDK("key", "5", "Kai", "token");
    // Both directions share one Java method and differ in its flag only.
    desktop.VoipSDK->MuteUser("Kai");
    desktop.VoipSDK->UnmuteUser("Kai");
    EXPECT_THAT(
        java.TakeCalls(),
        ElementsAre(
            "talkStartRecord[]",
            R"(talkInitSDK["{\"gUid\":\"Kai\",\"pSkey\":\"key\",\"pId\":\"5\",\"b2Token\":\"token\"}"])",
            R"(voipMuteUser["Kai",true])", R"(voipMuteUser["Kai",false])"));
    TalkContent message;
    // AudioContent is sent as the number 2. The id keeps its default "-1", as nothing has set it.
    message.Type = TalkContent::ContentType::AudioContent;
    desktop.TalkSDK->SendMessage(message);
    EXPECT_THAT(java.TakeCalls(),
                ElementsAre(AllOf(HasSubstr("talkSendMessage[\"{"), HasSubstr(R"(\"type\": 2)"),
                                  HasSubstr(R"(\"msgId\": \"-1\")"))));
    // An answer that can't be parsed counts as false and doesn't throw.
    java.answers["talkPlayVoice"] = "no JSON";
    EXPECT_FALSE(desktop.TalkSDK->PlayVoice("a"));
}

TEST_F(SDKTest, RequestsGetOneAnswer) {
    std::string responses;
    const auto callback = [&](int code, const std::string& body, const std::string& headers) {
        responses += Format("{0}:{1}:{2} ", code, body, headers);
    };
    // Without a Java side the callback still runs, at once, with code 2 and empty texts, so a
    // caller isn't left waiting.
    sdk().HttpGet("http://x", callback);
    EXPECT_EQ(responses, "2:: ");

    TestJavaSide& java = TestJavaSide::Connect();
    java.answers["httpGet"] = "true";
    // Starts the ids just below the largest int. The first request gets 2147483646 and the second
    // gets 0, so ids start again instead of overflowing.
    HttpSDKManager::Instance().RecordId = 2147483646;
    for (int i = 0; i < 2; ++i) sdk().HttpGet("http://x", callback);
    EXPECT_THAT(java.TakeCalls(),
                ElementsAre(R"(httpGet[2147483646,"http://x"])", R"(httpGet[0,"http://x"])"));
    responses.clear();
    // Answers the same request twice; the callback must run for the first answer only.
    for (int i = 0; i < 2; ++i)
        Answer("onHttpResponse",
               R"({"id": 0, "code": 0, "body": "hi", "headers": "{\"a\": \"1\", \"b\": 2}"})");
    // Answers needn't come in the order of the requests. Headers that are JSON are joined as
    // a=1&b=2, others are passed on unchanged, and a missing body reads as empty. The id 99
    // belongs to no request and is ignored.
    Answer("onHttpResponse", R"({"id": 2147483646, "code": 28, "headers": "none"})");
    Answer("onHttpResponse", R"({"id": 99, "code": 0})");
    EXPECT_EQ(responses, "0:hi:a=1&b=2 28::none ");
}

TEST_F(SDKTest, PurchasesAreReportedInTheirCurrency) {
    struct {
        int id = 5, nowMoney = 10, nowEmoney = 20, nowCmoney = 30;
    } item;
    // Creates AnySDK before Java is connected, which keeps anything it calls while starting out of
    // the list below.
    sdk();
    TestJavaSide& java = TestJavaSide::Connect();
    // Currencies 1, 2 and 3 select gold, diamonds and crystals; 9 reports nothing. Three items at
    // 10, 20 and 30 each give the totals 30, 60 and 90. False comes back even where a report was
    // sent.
    for (const int currency : {1, 2, 9, 3}) EXPECT_FALSE(sdk().OnShopItemBuy(item, 3, currency));
    EXPECT_THAT(java.TakeCalls(),
                ElementsAre(AllOf(HasSubstr("onGoldSpending"), HasSubstr(R"(itemTotalPrice\": 30)")),
                            AllOf(HasSubstr("onDiamondSpending"), HasSubstr(R"(itemTotalPrice\": 60)")),
                            AllOf(HasSubstr("onCrystalSpending"), HasSubstr(R"(itemTotalPrice\": 90)"))));
}

TEST_F(SDKTest, ChannelParametersIncludeTheDeviceId) {
    const LooseJson params(sdk().GetChannelCustomParams());
    EXPECT_EQ(params.Text("deviceId"), "phone7");
    EXPECT_EQ(params.Text("phoneId"), "eyJpIjoicGhvbmU3In0.");
    // Returns a given text as the channel's parameters, to show what AnySDK adds to it.
    struct Channel : IChannelSDK {
        explicit Channel(std::string t) : text(std::move(t)) {}
        std::string GetChannelCustomParams() override { return text; }
        std::string text;
    };
    // A device id of the channel's own isn't replaced, and a text that isn't JSON is returned as
    // it stands.
    for (const char* const text : {R"({"deviceId":"mine"})", "no JSON"}) {
        sdk().Features().ChannelSDK = std::make_unique<Channel>(text);
        EXPECT_EQ(sdk().GetChannelCustomParams(), text);
    }
    // Only an empty text is replaced by a new object, which then holds nothing but the device id.
    sdk().Features().ChannelSDK = std::make_unique<Channel>("");
    EXPECT_EQ(sdk().GetChannelCustomParams(), R"({"deviceId":"phone7"})");
}

TEST_F(SDKTest, FatalReportsReachTheLogAndTheirCollectors) {
    // AnySDK has to exist before the error occurs, because it passes fatal errors on as events.
    sdk();
    LogCapture log;
    GameLogging::Fatal(42, "it broke");
    // An assertion that ends the test here, as the last check calls back() on these lines, which
    // needs at least one.
    ASSERT_THAT(log.Lines(),
                ElementsAre(AllOf(HasSubstr("42"), HasSubstr("it broke"), HasSubstr("stacktrace:"))));
    // The log has its line at once, but the event waits in a queue until the manager's next
    // update.
    EXPECT_EQ(Heard(), "");
    UIEventManager::Instance().OnUpdate();
    EXPECT_THAT(Heard(), HasSubstr("it broke"));
    // The exception's type is written with dots for colons, followed by the message that was
    // passed along.
    sdk().ReportException(std::runtime_error("x"), "worse");
    EXPECT_THAT(log.Lines().back(), HasSubstr("std.runtime_error:worse\r\nstacktrace:"));
}

TEST_F(SDKTest, APlayerLogsInWithoutAnSDK) {
    SceneObject::Create("GameApp").Add<GameApp>();
    // The first frame starts the game's parts. The events that raises don't matter here, so the
    // next line drops them.
    Engine::Get().Frame(0.01f);
    Heard();
    // Login only asks for the panel. The event comes with the next frame, so nothing may be heard
    // before that.
    sdk().Login();
    EXPECT_EQ(Heard(), "");
    Engine::Get().Frame(0.01f);
    EXPECT_EQ(Heard(), "100011 0 ");   // the panel asks for the account
    // The name alone isn't enough: with no password saved yet, the panel is asked to open again.
    sdk().SaveUid("Kai");
    AnySDKMono::Instance().onOfficalLogin();
    EXPECT_EQ(Heard(), "100011 0 ");
    // With both name and password saved, the login succeeds and its result is announced.
    sdk().SaveSid("open sesame");
    AnySDKMono::Instance().OnLogin_Done();
    EXPECT_EQ(Heard(), "1000 0 0 offical Login Success ");

    // The saved account is used without asking: the panel's event carries -1, for none, and
    // success follows at once.
    sdk().SwitchLogin();   // as at the next start
    EXPECT_EQ(Heard(), "100011 -1 1000 0 0 offical Login Success ");
    EXPECT_EQ(*sdk().GetSid() + *sdk().GetTmpUid(), "open sesameKai");
    // Logging out forgets the password but keeps the name, so the joined text is just "Kai".
    sdk().Logout();
    EXPECT_EQ(Heard(), "1001 -1 ");
    EXPECT_EQ(*sdk().GetSid() + *sdk().GetUid(), "Kai");
    Engine::Get().Quit();
}

TEST_F(SDKTest, ThePasswordIsNeverStoredInTheClear) {
    OfficialUserSDK user;
    const auto stored = [] { return PrefsDataManager::ReadString("WinSDK_Password"); };
    // A password that was stored as plain text is still accepted, and reading it once rewrites it
    // in the protected form. The second reading proves that this form can be read back.
    PrefsDataManager::WriteData("WinSDK_Password", "old style");
    EXPECT_EQ(*user.GetSid(), "old style");
    EXPECT_THAT(stored(), AllOf(Not(HasSubstr("old style")), Not(IsEmpty())));
    EXPECT_EQ(*user.GetSid(), "old style");

    user.SaveSid("secret");
    const std::string first = stored();
    // Saving the same password again must give a different text, so equal passwords can't be told
    // from what is stored.
    user.SaveSid("secret");
    EXPECT_NE(stored(), first);
    const std::string key = FileManager::Instance().GetDataPath("password.key");
    struct stat file{};
    ASSERT_EQ(stat(key.c_str(), &file), 0);
    // The mask removes the file type, leaving the permissions: reading and writing for the owner,
    // nothing for others.
    EXPECT_EQ(file.st_mode & 0777, 0600u);

    std::string changed = stored();
    // Picks a letter that differs from the present one, so the text is altered whatever it ended
    // with.
    changed.back() = changed.back() == 'A' ? 'B' : 'A';
    // Joining the results checks all three at once: an altered, an empty and a too short text each
    // reveal nothing.
    EXPECT_EQ(SecretText::Reveal(changed) + SecretText::Reveal("secret1:") +
                  SecretText::Reveal("secret1:AAAA"),
              "");
    // What was stored under the lost key can't be read any more and counts as no password. The
    // next save makes a new key.
    FileManager::Instance().DeleteFile(key);
    EXPECT_EQ(*user.GetSid(), "");
    user.SaveSid("again");
    EXPECT_EQ(*user.GetSid(), "again");

    std::filesystem::remove(key);
    // A folder that isn't empty takes the key file's place, so the key can't be written. The
    // password must then be kept in memory for this run, with nothing stored and the reason
    // logged.
    std::filesystem::create_directories(key + "/in the way");
    LogCapture log;
    user.SaveSid("for this run");
    EXPECT_EQ(stored() + *user.GetSid(), "for this run");
    EXPECT_THAT(log.Lines(), testing::Contains("Can't store the password: its key can't be saved"));
    // Saving an empty text has to clear the copy in memory too, or the old password would come
    // back.
    user.SaveSid("");
    EXPECT_EQ(*user.GetSid(), "");
}

// The client sends the stored password without being asked, and whoever hosts a server could read it there.
TEST_F(SDKTest, EachFriendsServerHasItsOwnPassword) {
    OfficialUserSDK user;
    // The server's address and certificate fingerprint decide which account the user SDK reads and
    // writes, so the test switches servers by setting them.
    std::string &address = ServerInfoManager::Address, &fingerprint = TransporterTCP::tls.fingerprint;
    const auto account = [&] { return Format("{0}:{1}", *user.GetUid(), *user.GetSid()); };
    user.SaveUid("Kai");
    user.SaveSid("own");
    address = "192.0.2.1";
    fingerprint = "0123";
    // An unknown server starts with an empty account, and the player's own isn't offered to it.
    EXPECT_EQ(account(), ":");
    user.SaveUid("Kai2");
    user.SaveSid("friend's");
    address = "192.0.2.2";   // the same server has moved
    EXPECT_EQ(account(), "Kai2:friend's");
    // A new fingerprint means another server, even at an address that is already known.
    fingerprint = "4567";
    EXPECT_EQ(account(), ":");
    // The local address selects the player's own account whatever the fingerprint says; it's still
    // "4567" here.
    address = "127.0.0.1";   // the player hosts
    EXPECT_EQ(account(), "Kai:own");
    // Without a server the own account applies as well. Emptying both also leaves these shared
    // settings clean for other tests.
    address.clear();
    fingerprint.clear();
    EXPECT_EQ(account(), "Kai:own");
}

TEST_F(SDKTest, OrdersIncludeThePlayersData) {
    UserInfoManager& user = UserInfoManager::Instance();
    user.Name.SetValue("Kai");
    user.EMoney.SetValue(7);
    PayOrder order = PayOrder::AutoCreateInstance();
    // Without a legion the guild's name is empty, so the joined text has only the spaces around
    // the role's name.
    EXPECT_EQ(order.RoleName + order.GuildName, " Kai ");
    // The fixed rate of 10 and the balance of 7 make 17.
    EXPECT_EQ(order.CoinRate + order.CoinBalance, 17);
    EXPECT_FALSE(order.ServerId);
    Ports::LegionUIDataMgr::LegionName = [] { return "Owls"; };
    EXPECT_EQ(PayOrder::AutoCreateInstance().GuildName, " Owls ");
}

TEST_F(SDKTest, ThePluginListNamesClasses) {
    // Throws if its entry has no level, to show what happens when a service can't start.
    struct Picky : ICrashLogSDK {
        explicit Picky(const SDKConfig& config) {
            if (!config.contains("level")) throw std::runtime_error("no level");
        }
    };
    // Registered for the crash log feature only, so asking for the same name as a pay SDK must
    // fail below.
    SDKPluginFactory::Add<ICrashLogSDK, Picky>("Test.Picky");
    // The ios part and the other element must be skipped, while both plugins lists are read. The
    // first entry has its type twice in different case, and the first value, 8, counts. The last
    // one has no type and so becomes type 0.
    assets.Write("XML/SDKConfigs.xml", R"(<a><ios><plugins><p type="1"/></plugins></ios><android>
        <plugins><p TYPE="8" type="9" NAME="Test.Picky" Level=" 8 " on="TRUE" off="1" odd="8a"/></plugins><other/>
        <plugins><p type="7" name="Test.Picky"/><p type="6" name="Nobody"/><p name="x"/></plugins></android></a>)");
    assets.Open();
    SDKPluginFactory& factory = SDKPluginFactory::Instance();
    const SDKConfig* const config = factory.GetPluginConfig(8);
    ASSERT_TRUE(config);
    // " 8 " reads as 8 despite its spaces, "8a" as 0 since it isn't wholly a number, and the
    // missing key as 0.
    EXPECT_EQ(config->getInt("level") + config->getInt("odd") + config->getInt("none"), 8);
    EXPECT_TRUE(config->getBoolean("On"));
    // Only true and false count as truth values, in either case; "1" isn't one and falls back to
    // false.
    EXPECT_FALSE(config->getBoolean("off"));
    EXPECT_TRUE(factory.IsSupportPlugin(0));   // an entry without a type
    EXPECT_FALSE(factory.IsSupportPlugin(1));

    LogCapture log;
    EXPECT_TRUE(factory.InitPlugin<ICrashLogSDK>(8));
    // A type that isn't listed gives null without a line in the log, unlike the three failures
    // that follow: a constructor that throws, an unknown name, and a name unknown to this feature.
    EXPECT_FALSE(factory.InitPlugin<ICrashLogSDK>(1));
    EXPECT_FALSE(factory.InitPlugin<ICrashLogSDK>(7));
    EXPECT_FALSE(factory.InitPlugin<ICrashLogSDK>(6));
    EXPECT_FALSE(factory.InitPlugin<IPaySDK>(8));
    assets.Write("XML/SDKConfigs.xml", "<a/>");
    assets.Open();
    // The factory keeps what it has read, so the changed list only counts after this call.
    factory.ReInit();
    EXPECT_FALSE(factory.IsSupportPlugin(8));
    EXPECT_THAT(log.Lines(),
                ElementsAre("Can't start a platform service: no level", "Unknown service Nobody of type 6",
                            "Unknown service Test.Picky of type 8",
                            "XML/SDKConfigs.xml lists no services for this platform"));
}

// The test shows these panels by name, so the class names must match the ones in the panel
// configuration.
struct LobbyMainNewPanel : UIPanelBusinessBase {};
struct LobbyShopPanel : UIPanelBusinessBase {};

TEST_F(SDKTest, TheBackKeyGoesBackOrAsks) {
    PanelClasses::Add<LobbyMainNewPanel, LobbyShopPanel>();
    // The panels' real configuration is copied into the test's assets, as it governs how they
    // cover and replace each other.
    assets.Write("configs/UI/uiuniverses.json", *ReadFile("assets/configs/UI/uiuniverses.json"));
    assets.Open();
    std::string questionText;
    // Takes the text of a confirmation instead of showing the window, so that the test can see
    // what the player would be asked.
    GameUI::Window::player = [&](const WindowConfirmStruct& question) { questionText = question.content; };
    std::optional<int> room;
    Ports::RoomMgr::CurRoomState = [&] { return room; };
    AppUniverse::Instance().Start();
    static const SceneKind lobby[] = {{SceneType::Lobby, "Lobby"}};
    SceneUniverseCreator::Add(lobby);
    SceneUniverseMgr::Instance().RunWithScene(SceneType::Lobby);
    UIUniverseManager& panels = UIUniverseManager::Instance();
    SceneUniverseMgr::Instance().FocusScene()->BusinessSet().AddBusiness<AndroidBackBusiness>();
    // What the back key does on a page. The desktop's channel always lets the game ask the player.
    const auto press = [&](UIEnum::UserState state, const char* page) -> std::string {
        // Each press starts afresh: no question, no exit panel, and the page on top of the main
        // panel. Otherwise the result of the previous press could be taken for this one's.
        questionText.clear();
        panels.HideUI("LobbyExitTaskPanel");
        panels.Show("LobbyMainNewPanel");
        panels.Show(page);
        UserInfoManager::Instance().UserState.SetValue(state);
        Raise(NormalEvent::BACK_EVENT);
        // Tested first, because the exit panel may take the focus from the page, which would look
        // like going back.
        if (panels.IsShow("LobbyExitTaskPanel")) return "exit";
        // If the page still has the focus, the key either asked something or did nothing, which
        // gives an empty text.
        return panels.IsFocus(page) ? questionText : "back";
    };
    using enum UIEnum::UserState;
    // On the main page there is nothing to go back to, so the key offers to leave. On another page
    // it returns.
    EXPECT_EQ(press(Lobby_Main, "LobbyMainNewPanel"), "exit");
    EXPECT_EQ(press(Lobby_Main, "LobbyShopPanel"), "back");
    room = 1;
    EXPECT_EQ(press(Lobby_Main, "LobbyShopPanel"), "back");
    // In this state the page must not simply close, so the exit panel comes up over it. State 1
    // makes no difference.
    room = 2;   // the room is looking for players
    EXPECT_EQ(press(Lobby_Main, "LobbyShopPanel"), "exit");
    // Outside the lobby proper, while creating a role or logging in, the key asks whether to quit
    // the game. In a battle it does nothing.
    EXPECT_EQ(press(Lobby_CreateRole, "LobbyShopPanel"), "Game.Exit");
    EXPECT_EQ(press(Login, "LobbyShopPanel"), "Game.Exit");
    EXPECT_EQ(press(Battle, "LobbyShopPanel"), "");
    // Code 0 leads to no question. The text was emptied by the last press, so anything in it now
    // would be new.
    Answer("onReqExitGameResult", R"({"code": 0})");
    EXPECT_EQ(questionText, "");
    SceneUniverseMgr::Instance().Dispose();
    AppUniverse::Instance().Dispose();
    // The lambda refers to this test's questionText, so it must not outlive the test.
    GameUI::Window::player = nullptr;
}
}   // namespace
