/*
 * Turns the named responses of the platform's SDKs into events. Call hands a name and its text to
 * Handle, which searches the tables in turn: texts get the raw text, answers have a handler for
 * the parsed JSON, results pass on their code, and choices pick an event by code. The handlers
 * then raise UI events or game events, except for a few that only write to the log or answer
 * HttpSDKManager. The desktop's login and logout feed made-up responses back into Call, so that
 * they take the same path as those of a device. Errors thrown on the way end in Call, which logs
 * them.
 */
#include "platform/sdk/any_sdk_mono.h"
#include "base/fields_json.h"
#include "core/app/core_util.h"
#include "core/app/scene_universe_mgr.h"
#include "core/events/analytics_log_define.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "platform/sdk/any_sdk.h"
#include "platform/sdk/events.h"
#include "platform/sdk/http_sdk_manager.h"

namespace {
using Json = LooseJson;

// Args is deduced from the event as well as from the value, so both must name exactly the same
// type or the call doesn't compile. The sender is the AnySDKMono instance. The arguments live only
// until this function returns.
template <class Args> void RaiseGame(EventWith<Args, GameEventManager> event, Args args) {
    GameEventManager::Instance().RaiseEvent(event, &AnySDKMono::Instance(), args);
}

void ReportLoginStep(const char* key) {
    AnySDK::Instance().SetValue(AnalyticsLogDefine::category_login, key);
}

// Responses whose code is passed on as an event.
constexpr struct {
    std::string_view name;
    int event;
    // If set, Handle logs code, sdkCode and sdkMsg before it raises the event.
    bool isLogged = false;
} results[] = {
    {"onReqExitGameResult", NormalEvent::SDK_CHANNEL_REQ_EXIT_GAME_CALLBACK},
    {"onPayResult", NormalEvent::SDK_PAY_CALLBACK},
    {"onShopPayResult", NormalEvent::SDK_SHOPPAY_CALLBACK, true},
    {"onAccelerationInitResult", NormalEvent::SDK_ACCELERATION_INIT_CALLBACK},
    {"onAccelerationSetTokenResult", NormalEvent::SDK_ACCELERATION_SETTOKEN_CALLBACK},
    {"onAccelerationResult", NormalEvent::SDK_ACCELERATION_CALLBACK},
    {"onShareResult", NormalEvent::SDK_SHARE_CALLBACK},
    {"onTalkInitResult", NormalEvent::SDK_TALK_INIT_CALLBACK},
    {"onTalkConnectState", NormalEvent::SDK_TALK_CONNECT_STATE_CALLBACK},
    {"onTalkPlayVoiceResult", NormalEvent::SDK_TALK_PLAY_CALLBACK},
    {"onVoipInitResult", NormalEvent::SDK_VOIP_INIT_CALLBACK, true},
    {"onVoipConnectState", NormalEvent::SDK_VOIP_CONNECT_CALLBACK, true},
    {"onVoipJoinResult", NormalEvent::SDK_VOIP_JOIN_CALLBACK, true},
    {"onVoipLeaveResult", NormalEvent::SDK_VOIP_LEAVE_CALLBACK, true},
    {"onPushRegisterResult", NormalEvent::SDK_PUSH_REGISTER_CALLBACK},
};

// Responses that raise an event for each relevant code, with one of their members as its argument.
constexpr struct {
    std::string_view name;
    // The code must match exactly. A code without a row, such as 1 for onEndLiveResult, raises
    // nothing, yet the response still counts as handled. Two rows may share an event, as 0 and 1
    // do for onPushSetAccountResult.
    int code, event;
    // Name of the JSON member whose text goes along with the event. It is read only when the row's
    // code matches; null raises the event with an empty argument.
    const char* argument = nullptr;
} choices[] = {
    {"onEndLiveResult", 0, LobbyEvent::LOBBY_LIVEPUSH_CLOSE_SUCCESS},
    {"onEndLiveResult", -1, LobbyEvent::LOBBY_LIVEPUSH_CLOSE_FAIL},
    {"onOpenLiveMicResult", 0, LobbyEvent::LOBBY_LIVEPUSH_OPEN_MIC_SUCCESS},
    {"onOpenLiveMicResult", -1, LobbyEvent::LOBBY_LIVEPUSH_OPEN_MIC_FAIL},
    {"onOpenLiveCameraResult", 0, LobbyEvent::LOBBY_LIVEPUSH_OPEN_CAMERA_SUCCESS},
    {"onOpenLiveCameraResult", -1, LobbyEvent::LOBBY_LIVEPUSH_OPEN_CAMERA_FAIL},
    {"onTalkSendMessageResult", 0, NormalEvent::SDK_TALK_SEND_SUCCESS, "msgId"},
    {"onTalkSendMessageResult", -1, NormalEvent::SDK_TALK_SEND_FAIL, "msgId"},
    {"onPushSetAccountResult", 0, NormalEvent::SDK_PUSH_ACCOUNT_ADD_CALLBACK, "account"},
    {"onPushSetAccountResult", 1, NormalEvent::SDK_PUSH_ACCOUNT_ADD_CALLBACK, "account"},
    {"onPushSetAccountResult", -1, NormalEvent::SDK_PUSH_ACCOUNT_CHANGE_FAIL_CALLBACK, "account"},
    {"onPushAddTagResult", 0, NormalEvent::SDK_PUSH_TAG_ADD_CALLBACK, "tag"},
    {"onPushAddTagResult", 1, NormalEvent::SDK_PUSH_TAG_DEL_CALLBACK, "tag"},
    {"onPushAddTagResult", -1, NormalEvent::SDK_PUSH_TAG_CHANGE_FAIL_CALLBACK, "tag"},
};

// Listeners get the event whatever the code is, with both codes as text. The login statistics are
// only told of 0 and -4: a response with code -4 records the cancel step and then raises the event
// with Code "-4".
void OnLoginResult(const Json& json) {
    const int code = json.Int("code");
    if (code == 0) ReportLoginStep(AnalyticsLogDefine::event_login_login_sdk_success);
    if (code == -4) ReportLoginStep(AnalyticsLogDefine::event_login_login_sdk_cancel);
    SDKResultArgs result{std::to_string(code), std::to_string(json.Int("sdkCode")), json.Text("sdkMsg")};
    Raise(NormalEvent::SDK_LOGIN_CALLBACK, result);
}

// Raises the event only for code 0, and passes the logout constant instead of the code. Code -1
// leaves a line in the log, and other codes leave no trace.
void OnLogoutResult(const Json& json) {
    const int code = json.Int("code");
    if (code == 0) GameLogging::Debug("The platform logged the player out");
    if (code == -1) GameLogging::Debug("The platform can't log the player out");
    if (code == 0)
        Raise(NormalEvent::SDK_LOGIN_STATE_CHANGE_CALLBACK, AnySDKDefine::SDK_USER_LOGIN_CHANGE_STATE_LOGOUT);
}

// Shares its event with OnLogoutResult. Here the argument is the code itself as text, so listeners
// must tell a logout from the other states by the argument.
void OnLoginStateChange(const Json& json) {
    const int code = json.Int("code");
    if (code == 0) ReportLoginStep(AnalyticsLogDefine::event_login_login_sdk_success);
    Raise(NormalEvent::SDK_LOGIN_STATE_CHANGE_CALLBACK, std::to_string(code));
}

// Each code but 0 counts as a failure, which is why this isn't a pair of rows in choices: those
// match single codes only. The failure event carries the code as text, the success event has no
// argument.
void OnOpenLiveResult(const Json& json) {
    const int code = json.Int("code");
    if (code == 0)
        Raise(LobbyEvent::LOBBY_LIVEPUSH_OPEN_SUCCESS);
    else
        Raise(LobbyEvent::LOBBY_LIVEPUSH_OPEN_FAIL, std::to_string(code));
}

void OnTalkRecordResult(const Json& json) {
    TalkSDKRecordArgs record{std::to_string(json.Int("code")), "", 0};
    // The code was turned into text above because the constant is compared with text. After a
    // failed recording the path stays empty and the length 0, but the event is raised all the
    // same, so listeners must look at resultCode first.
    if (record.resultCode == AnySDKDefine::SDK_TALK_RECORD_RESULT_SUCCESS) {
        record.localPath = json.Text("recordUrl");
        record.length = json.Get<std::int64_t>("length");
        GameLogging::Info("Recorded the player's voice in {0}", record.localPath);
    }
    RaiseGame(LevelEventDefine::SDK_TALK_RECORD_RESULT, std::move(record));
}

// Gets the raw text, since its row is in texts, and parses it here straight into a TalkContent.
void OnTalkReceiveMessage(const std::string& text) {
    TalkContent message;
    ReadJson(message, text, "message");
    RaiseGame(LevelEventDefine::SDK_TALK_RECEIVE_MESSAGE, std::move(message));
}

void OnVoipOtherSpeaks(const Json& json) {
    std::vector<Speaker> speakers;
    // The result is dropped on purpose: in a strict response, reading the member is what makes a
    // missing one fail. Without this line the loop below could take a missing list for an empty
    // one.
    json.Text("speakers");   // must be present
    // An empty list still raises the event, with no speakers in it.
    for (const Json& one : json.List("speakers")) speakers.push_back({one.Text("uid"), one.Int("volume")});
    Raise(NormalEvent::SDK_VOIP_UPDATE_SPEAKS, speakers);
}

void OnOpenPhotoAlbum(const Json& json) {
    MultiPathArgs photos{json.Int("code"), {}};
    json.Text("paths");   // must be present, but may be null
    // The element is added first and then read in place, so the paths keep the order of the JSON
    // list. With no paths the event still goes out and carries the code.
    for (const Json& path : json.List("paths")) path.Read(photos.paths.emplace_back());
    RaiseGame(SocialityEventDefine::OpenPhotoAlbum, std::move(photos));
}

// The event is a template parameter, not an argument, because the table answers stores plain
// function pointers, which can't carry a value of their own.
template <auto event> void OnPath(const Json& json) {
    RaiseGame(event, SinglePathArgs{json.Int("code"), json.Text("path")});
}

template <auto event> void OnMediaState(const Json& json) {
    const int state = json.Int("state");
    // Success and Finish both become MediaState::Finish. A state that matches none of the four
    // constants becomes Error; Unknown is never sent.
    RaiseGame(event, state == AnySDKDefine::SDK_Result_Success || state == AnySDKDefine::SDK_Result_Finish
                         ? MediaState::Finish
                     : state == AnySDKDefine::SDK_Result_Running ? MediaState::Running
                     : state == AnySDKDefine::SDK_Result_Pause   ? MediaState::Pause
                                                                 : MediaState::Error);
}

void OnAdResult(const Json& json) {
    // The reward starts out empty and is filled only if info has text, so listeners must check
    // AdRewardInfo before they use it.
    AdShowResultArgs result{AnySDKDefine::AdResult(json.Int("code")), {}};
    if (const std::string text = json.Text("info"); !text.empty()) {
        // The member info is a string that itself holds JSON, hence the second parse. It is strict
        // by its own argument, not by the row in answers. The event is raised at the very end, so
        // a reward with a missing member stops the whole response and no half-filled result goes
        // out.
        const Json info(text, Json::Missing::Fails);
        result.AdRewardInfo = {AnySDKDefine::AdRewardType(info.Int("type")), info.Text("item"),
                               info.Int("count")};
        info.Text("extend");   // must be present
    }
    RaiseGame(LevelEventDefine::SDK_AD_SHOW_RESULT, std::move(result));
}

void OnHttpResponse(const Json& json) {
    std::string headers = json.Text("headers");
    TextMap names;
    // Headers that come as a JSON object are rewritten by GetParamsString. If the text isn't an
    // object or can't be read into the map, it is passed on unchanged.
    if (const auto object = Json::Object(headers); object && object->Read(names))
        headers = HttpSDKManager::GetParamsString(names);
    HttpSDKManager::Instance().OnSDKResponseCallback(json.Int("id"), json.Int("code"), json.Text("body"),
                                                     headers);
}

// Short names for the table below. Handle also uses lenient for the responses in results and
// choices, which have no setting of their own.
constexpr auto lenient = Json::Missing::IsEmpty, strict = Json::Missing::Fails;

// All other responses. The strict ones are ignored if something is missing.
constexpr struct {
    std::string_view name;
    Json::Missing missing;
    // Only functions and lambdas without captures fit here; whatever a handler needs must come
    // from the JSON or from a singleton.
    void (*handle)(const Json& json);
} answers[] = {
    {"onLoginResult", lenient, OnLoginResult},
    {"onLogoutResult", lenient, OnLogoutResult},
    {"onLoginStateChange", lenient, OnLoginStateChange},
    {"onOpenLiveResult", lenient, OnOpenLiveResult},
    {"onTalkRecordResult", lenient, OnTalkRecordResult},
    {"onVoipOtherSpeaks", strict, OnVoipOtherSpeaks},
    {"onVoipUserChangeMicState", lenient,
     [](const Json& json) {
         // This response tells only whether the speaker is muted, so the volume is a fixed 0 and
         // says nothing about how loud the speaker is.
         RaiseGame(LevelEventDefine::SDK_VOIP_USER_MUTE,
                   VoipSDKSpeakerArgs{json.Text("gUid"), 0, json.Get<bool>("isMute")});
     }},
    {"onCommunityStatus", lenient,
     [](const Json& json) { Raise(NormalEvent::SDK_COMMUNITY_STATUS_EVENT, json.Int("status")); }},
    {"onCommunityClose", lenient,
     [](const Json& json) { Raise(NormalEvent::SDK_COMMUNITY_CLOSE_EVENT, json.Text("params")); }},
    {"onHttpResponse", lenient, OnHttpResponse},
    {"onOpenPhotoAlbum", strict, OnOpenPhotoAlbum},
    {"onOpenTakePhoto", strict, OnPath<SocialityEventDefine::OpenTakePhoto>},
    {"onOpenFileExplore", strict, OnPath<SocialityEventDefine::OpenFileExplore>},
    {"onMediaRecordResult", strict,
     [](const Json& json) {
         RaiseGame(SocialityEventDefine::MediaRecordResult,
                   RecordPathArgs{json.Int("code"), json.Text("path"), json.Get<std::int64_t>("length")});
     }},
    {"onMediaRecordState", strict, OnMediaState<SocialityEventDefine::MediaRecordState>},
    {"onMediaPlayState", strict, OnMediaState<SocialityEventDefine::MediaPlayState>},
    {"onMediaPlayResult", strict,
     [](const Json& json) { RaiseGame(SocialityEventDefine::MediaPlayResult, json.Int("code")); }},
    {"onCloudMonitorInitResult", strict,
     [](const Json& json) { GameLogging::Info("Network monitor: {0}", json.Int("code")); }},
    {"onCloudMonitorBattleStartResult", strict,
     [](const Json& json) {
         GameLogging::Info("Network monitor started for the battle: {0}", json.Int("code"));
     }},
    {"onCloudMonitorBattleEndResult", strict,
     [](const Json& json) {
         GameLogging::Info("Network monitor stopped after the battle: {0}", json.Int("code"));
     }},
    {"onAdResult", strict, OnAdResult},
    {"onAdStateChanged", strict,
     [](const Json& json) {
         GameEventManager::Instance().RaiseEvent(LevelEventDefine::SDK_AD_STATE_CHANGED,
                                                 &AnySDKMono::Instance(),
                                                 AnySDKDefine::AdState(json.Int("state")));
     }},
};

// Responses that contain plain text.
constexpr struct {
    std::string_view name;
    // The text isn't parsed beforehand, so it may be empty or something other than JSON. The row
    // for onLogDebug does nothing, but it must stay: without it Call would log each such message
    // as an unknown response.
    void (*handle)(const std::string& text);
} texts[] = {
    {"onOfficalLogin", [](const std::string&) { AnySDKMono::Instance().onOfficalLogin(); }},
    {"onOfficalLogout", [](const std::string&) { AnySDKMono::Instance().onOfficalLogout(); }},
    {"onTalkReceiveMessage", OnTalkReceiveMessage},
    {"onVoipOtherJoin", [](const std::string& id) { Raise(NormalEvent::SDK_VOIP_OTHER_JOIN_CALLBACK, id); }},
    {"onVoipOtherLeave",
     [](const std::string& id) { Raise(NormalEvent::SDK_VOIP_OTHER_LEAVE_CALLBACK, id); }},
    {"onWebBrowserShow", [](const std::string&) { Raise(LevelEventDefine::SDK_WEBVIEW_SHOW); }},
    {"onWebBrowserHide", [](const std::string&) { Raise(LevelEventDefine::SDK_WEBVIEW_HIDE); }},
    {"onLogWarning", [](const std::string& message) { GameLogging::Warn("Device warning: {0}", message); }},
    {"onLogInfo", [](const std::string& message) { GameLogging::Info("Device info: {0}", message); }},
    {"onLogError", [](const std::string& message) { GameLogging::Error("Device error: {0}", message); }},
    {"onLogDebug", [](const std::string&) {}},
};

// Returns false only if the name is in none of the tables, and throws if the text can't be read. A
// name is looked for in texts first, then in answers; one found there never reaches results or
// choices.
bool Handle(const std::string& method, const std::string& text) {
    // Works for the rows of all four tables, because each row type has a member called name.
    const auto isMethod = [&](const auto& row) { return row.name == method; };
    if (const auto textRow = std::ranges::find_if(texts, isMethod); textRow != std::end(texts)) {
        textRow->handle(text);
        return true;
    }
    const auto answer = std::ranges::find_if(answers, isMethod);
    const auto result = std::ranges::find_if(results, isMethod);
    const bool isAnswer = answer != std::end(answers), isResult = result != std::end(results);
    // Checked before the text is parsed, so that an unknown name is reported as such even if its
    // text isn't JSON.
    if (!isAnswer && !isResult && std::ranges::none_of(choices, isMethod)) return false;

    const auto json = Json::Object(text, isAnswer ? answer->missing : lenient);
    if (!json) throw std::invalid_argument("not a JSON object");
    // Must come before the code is read: some of these responses, such as onCommunityStatus, are
    // handled without one.
    if (isAnswer) {
        answer->handle(*json);
        return true;
    }
    const int code = json->Int("code");
    if (isResult && result->isLogged)
        GameLogging::Info("Platform result {0}: {1} ({2} {3})", method, code, json->Int("sdkCode"),
                          json->Text("sdkMsg"));
    if (isResult) UIEventManager::Instance().RaiseUIEvent(result->event, std::to_string(code));
    // Goes through the whole table instead of stopping at the first match, because a name has
    // several rows. For onPushAddTagResult with code 1, the row for 0 is passed over and the next
    // one raises SDK_PUSH_TAG_DEL_CALLBACK with the tag.
    for (const auto& choice : choices)
        if (choice.name == method && choice.code == code)
            UIEventManager::Instance().RaiseUIEvent(
                choice.event, choice.argument ? EventArg(json->Text(choice.argument)) : EventArg());
    return true;
}
}   // namespace

// The try block spans the whole function, so a std::exception from parsing or from a handler
// doesn't reach the caller. Steps taken before the exception aren't undone.
void AnySDKMono::Call(const std::string& method, const std::string& text) try {
    if (!Handle(method, text)) GameLogging::Error("An SDK called {0}, which doesn't exist", method);
} catch (const std::exception& error) {
    GameLogging::Error("Can't handle {0} from the platform: {1}", method, error.what());
}

void AnySDKMono::onOfficalLogin() {
    // Without a focused scene no panel is shown, but the events below are still raised.
    if (SceneUniverse* const scene = SceneUniverseMgr::Instance().FocusScene())
        scene->Core().UI().Show("WinMoniSDKPanel");
    // Hands out OnLogin_Done as a callback, so that the login can be finished later, once the
    // player has entered an account.
    LoginFinishArgs done{bind<&AnySDKMono::OnLogin_Done>(this)};
    RaiseGame(LevelEventDefine::SDK_LOGIN_FINISH, done);
    // Both uid and sid are needed; if one is missing, the player has to log in again.
    const bool hasAccount =
        !IsNullOrEmpty(AnySDK::Instance().GetUid()) && !IsNullOrEmpty(AnySDK::Instance().GetSid());
    Raise(LobbyEvent::SDK_WIN_MONI_OPEN_ACCOUNT_PANEL, hasAccount ? -1 : 0);
    // With a stored account the login is completed at once, after the events above have been
    // raised.
    if (hasAccount) OnLogin_Done();
}

void AnySDKMono::OnLogin_Done() {
    // Ends up in OnLoginResult, which records the successful login step and raises
    // SDK_LOGIN_CALLBACK with the codes "0" and "0" and this message.
    Call("onLoginResult", R"({"code": 0, "sdkCode": 0, "sdkMsg": "offical Login Success"})");
}

void AnySDKMono::onOfficalLogout() {
    // Saved before the response is raised, so that listeners to the logout run after the sid has
    // been replaced. The uid isn't changed here.
    AnySDK::Instance().SaveSid("");
    Call("onLogoutResult", R"({"code": 0, "sdkCode": 0, "sdkMsg": "offical Logout Success"})");
}
