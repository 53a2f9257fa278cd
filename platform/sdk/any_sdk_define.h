/*
 * Fixes the numbers and texts by which the client and the phone's side understand each other.
 * There is no state or logic here; AnySDK inherits the struct, so the names work through either.
 * The values cross a border between programs, so changing one on this side alone changes its
 * meaning. Codes are unique only within their group: "0" and "-1" recur with different meanings,
 * so compare a code only with those of the event that brought it.
 */
#pragma once
#include <string_view>

// Numbers and codes shared by a phone's program, its SDKs and the client. The client itself checks few of
// them, mostly whether something succeeded.
struct AnySDKDefine {
    // PlayerServiceSetSex uses these values as indexes into its list of names, so the order must
    // stay the same in both.
    enum class Sex { Unknown, Male, Female };
    // The numbers have gaps and are written out, so give a new platform an explicit one as well.
    enum class SharePlatformType { Unknown = 0, Facebook = 6, Messenger = 7, SystemShare = 11 };
    // From here on the values count up from 0. Add new ones at the end, because inserting one
    // shifts those after it.
    enum class WebViewStyle { InnerWebView, NewPageWebView };
    enum class WebUrlType { WebLink, LocalFile };
    enum class FileType { All, Audio, Video, Image, Text };
    // The robot and human modes run from 1 to 4; 0 leaves the choice at the default.
    enum class PlayerServiceMode { Default, RobotOnly, HumanOnly, RobotFirst, HumanFirst };
    // Passed on as a minimum, so the order matters. Warning is 2 and Info 3; Error, which Init
    // sets, is 4.
    enum class LogLevel { All, Debug, Warning, Info, Error, None };
    enum class AdType { Auto, Video, Banner, Image };
    // How showing an ad ended, whereas AdState below tells what it is doing. 0 is a success here
    // and Finished there.
    enum class AdResult { Success, NoAd, Error, Interrupt };
    enum class AdState { Finished, Loading, Playing };
    enum class AdRewardType { Game, SDK };

    // Features whose class is named in the plug-in list.
    static constexpr int SDK_PLUGIN_TYPE_CHANNEL = 0, SDK_PLUGIN_TYPE_LOGIN = 1,
                         SDK_PLUGIN_TYPE_ANALYTICS = 2, SDK_PLUGIN_TYPE_LOG = 3,
                         SDK_PLUGIN_TYPE_ACCELERATION = 4, SDK_PLUGIN_TYPE_GAMEPAD = 5,
                         SDK_PLUGIN_TYPE_PAY = 6, SDK_PLUGIN_TYPE_PUSH = 7, SDK_PLUGIN_TYPE_CRASHLOG = 8,
                         SDK_PLUGIN_TYPE_SHARE = 9, SDK_PLUGIN_TYPE_LIVEPUSH = 10, SDK_PLUGIN_TYPE_TALK = 11,
                         SDK_PLUGIN_TYPE_VOIP = 12, SDK_PLUGIN_TYPE_ASR = 13, SDK_PLUGIN_TYPE_WEB = 14;

    // Results as numbers.
    static constexpr int SDK_Result_Pause = 3, SDK_Result_Finish = 2, SDK_Result_Running = 1,
                         SDK_Result_Success = 0, SDK_Result_Fail = -1, SDK_Result_Cancel = -2,
                         SDK_Result_PermissionDenied = -3, SDK_Result_PermissionRefused = -4,
                         SDK_Result_NoApp = -5, SDK_Result_AppLowVersion = -6, SDK_Result_TimeOut = -7,
                         SDK_Result_Busy = -8, SDK_Result_NoNet = -9, SDK_Result_NotSupport = -10,
                         SDK_Result_ParamError = -11, SDK_Result_Unknown = -12, SDK_Result_Init_Fail = -13;
    // A state and not a result: here 0 means closed, while 0 among the results above is a success.
    static constexpr int SDK_Community_Status_Closed = 0, SDK_Community_Status_Normal = 1,
                         SDK_Community_Status_Notification = 2;
    // Counts from 1, so a zero never names a kind of content.
    static constexpr int SDK_SHARE_CONTENT_TYPE_TEXT = 1, SDK_SHARE_CONTENT_TYPE_IMAGE = 2,
                         SDK_SHARE_CONTENT_TYPE_MUSIC = 3, SDK_SHARE_CONTENT_TYPE_VIDEO = 4,
                         SDK_SHARE_CONTENT_TYPE_WEB = 5;
    static constexpr int TalkSDKTimeOut = 3000;   // in milliseconds

    // These also count from 1, so 0 is no key. The numbers are the client's own list, not the key
    // codes of Android.
    static constexpr int SDK_GAMEPAD_KEYCODE_X = 1, SDK_GAMEPAD_KEYCODE_Y = 2, SDK_GAMEPAD_KEYCODE_A = 3,
                         SDK_GAMEPAD_KEYCODE_B = 4, SDK_GAMEPAD_KEYCODE_R1 = 5, SDK_GAMEPAD_KEYCODE_R2 = 6,
                         SDK_GAMEPAD_KEYCODE_L1 = 7, SDK_GAMEPAD_KEYCODE_L2 = 8,
                         SDK_GAMEPAD_KEYCODE_START = 9, SDK_GAMEPAD_KEYCODE_SELECT = 10,
                         SDK_GAMEPAD_KEYCODE_BACK = 11, SDK_GAMEPAD_KEYCODE_HELP = 12,
                         SDK_GAMEPAD_KEYCODE_LEFT = 13, SDK_GAMEPAD_KEYCODE_RIGHT = 14,
                         SDK_GAMEPAD_KEYCODE_UP = 15, SDK_GAMEPAD_KEYCODE_DOWN = 16,
                         SDK_GAMEPAD_KEYCODE_LEFT_JOYSTICK_KEY = 17,
                         SDK_GAMEPAD_KEYCODE_RIGHT_JOYSTICK_KEY = 18;
    // Kinds of event, not keys: 1 and 2 here are also the keys X and Y above.
    static constexpr int SDK_GAMEPAD_KEYEVENT_DOWN = 1, SDK_GAMEPAD_KEYEVENT_UP = 2,
                         SDK_GAMEPAD_KEYEVENT_PRESS = 3;
    static constexpr int SDK_GAMEPAD_JOYSTICK_LEFT = 1, SDK_GAMEPAD_JOYSTICK_RIGHT = 2;

    // Results that events carry as texts.
    using Code = std::string_view;
    // Texts are compared by content, so "1" must arrive exactly like that; "01" or "1.0" wouldn't
    // match.
    static constexpr Code SDK_CHANNEL_EXIT_GAME_RESULT_NOTSUPPORT = "1",   // the game asks the player itself
        SDK_CHANNEL_EXIT_GAME_RESULT_SUCCESS = "0", SDK_CHANNEL_EXIT_GAME_RESULT_FAIL = "-1";
    // Two codes mean that the player is logged in, "0" and, for a guest, "1". Testing for "0"
    // alone would treat guests as failures.
    static constexpr Code SDK_USER_LOGIN_RESULT_GUEST = "1", SDK_USER_LOGIN_RESULT_SUCCESS = "0",
                          SDK_USER_LOGIN_RESULT_FAIL = "-1", SDK_USER_LOGIN_RESULT_TIMEOUT = "-2",
                          SDK_USER_LOGIN_RESULT_EXECUTING = "-3", SDK_USER_LOGIN_RESULT_CANCEL = "-4",
                          SDK_USER_LOGIN_RESULT_NOAPP = "-5", SDK_USER_LOGIN_RESULT_FAIL_WITH_SDK_MSG = "-6",
                          SDK_USER_LOGIN_RESULT_FAIL_WITH_SDK_RELOGIN = "-7",
                          SDK_USER_LOGIN_RESULT_INIT_FAIL = "-8";
    // These tell what happened to the login, so "0" is a switch of accounts and not a successful
    // login.
    static constexpr Code SDK_USER_LOGIN_CHANGE_STATE_SWITCH = "0", SDK_USER_LOGIN_CHANGE_STATE_LOGOUT = "-1",
                          SDK_USER_LOGIN_CHANGE_STATE_SESSION_INVALID = "-2";
    // "-1" is a failure for a logout, but a cancellation for binding and switching.
    static constexpr Code SDK_USER_LOGOUT_RESULT_SUCCESS = "0", SDK_USER_LOGOUT_RESULT_FAIL = "-1",
                          SDK_USER_BIND_RESULT_SUCCESS = "0", SDK_USER_BIND_RESULT_CANCEL = "-1",
                          SDK_USER_SWITCH_RESULT_SUCCESS = "0", SDK_USER_SWITCH_RESULT_CANCEL = "-1";
    // AnySDK::Pay itself answers with "-1" if the client doesn't support recharging, which then
    // looks like any failed payment. Payment in the channel's shop knows only success and failure.
    static constexpr Code SDK_PAY_RESULT_SUCCESS = "0", SDK_PAY_RESULT_FAIL = "-1",
                          SDK_PAY_RESULT_TIMEOUT = "-2", SDK_PAY_RESULT_EXECUTING = "-3",
                          SDK_PAY_RESULT_CANCEL = "-4", SDK_PAY_RESULT_UNKNOWN = "-5",
                          SDK_SHOPPAY_RESULT_SUCCESS = "0", SDK_SHOPPAY_RESULT_FAIL = "-1";
    // "-2" exists only for switching acceleration on and means that it isn't needed, which is to
    // be kept apart from a failure.
    static constexpr Code SDK_ACCELERATION_INIT_RESULT_SUCCESS = "0",
                          SDK_ACCELERATION_INIT_RESULT_FAIL = "-1",
                          SDK_ACCELERATION_SETTOKEN_RESULT_SUCCESS = "0",
                          SDK_ACCELERATION_SETTOKEN_RESULT_FAIL = "-1", SDK_ACCELERATION_RESULT_SUCCESS = "0",
                          SDK_ACCELERATION_RESULT_FAIL = "-1", SDK_ACCELERATION_RESULT_NEEDLESS = "-2";
    // "-3" refuses the platform altogether, while "-4" refuses only this kind of content on it, so
    // another kind may still work.
    static constexpr Code SDK_SHARE_RESULT_SUCCESS = "0", SDK_SHARE_RESULT_FAIL = "-1",
                          SDK_SHARE_RESULT_CANCEL = "-2", SDK_SHARE_RESULT_NOT_SUPPORT_PLATFORM = "-3",
                          SDK_SHARE_RESULT_PLATFORM_NOT_SUPPORT_TYPE = "-4", SDK_SHARE_RESULT_NO_APP = "-5",
                          SDK_SHARE_RESULT_NO_NET = "-6";
    // Only opening the stream tells a cancellation and a missing app apart from a failure. The
    // microphone and the camera give just "0" or "-1".
    static constexpr Code SDK_OPEN_LIVE_RESULT_SUCCESS = "0", SDK_OPEN_LIVE_RESULT_FAIL = "-1",
                          SDK_OPEN_LIVE_RESULT_CANCEL = "-2", SDK_OPEN_LIVE_RESULT_NOAPP = "-3",
                          SDK_END_LIVE_RESULT_SUCCESS = "0", SDK_END_LIVE_RESULT_FAIL = "-1",
                          SDK_OPEN_LIVE_MIC_RESULT_SUCCESS = "0", SDK_OPEN_LIVE_MIC_RESULT_FAIL = "-1",
                          SDK_CLOSE_LIVE_MIC_RESULT_SUCCESS = "0", SDK_CLOSE_LIVE_MIC_RESULT_FAIL = "-1",
                          SDK_OPEN_LIVE_CAMERA_SUCCESS = "0", SDK_OPEN_LIVE_CAMERA_FAIL = "-1",
                          SDK_CLOSE_LIVE_CAMERA_SUCCESS = "0", SDK_CLOSE_LIVE_CAMERA_FAIL = "-1";
    // On is "0" and off is "-1", so reading the text as a number and testing it for non-zero would
    // turn the state around.
    static constexpr Code SDK_GAMEPAD_STATE_ON = "0", SDK_GAMEPAD_STATE_OFF = "-1";
    // "1" for recording and playing is a beginning and not an end; another code follows when it is
    // over. The connection counts down as it advances, from "3" while connecting to "0" once
    // logged in.
    static constexpr Code SDK_TALK_INIT_RESULT_SUCCESS = "0", SDK_TALK_INIT_RESULT_FAIL = "-1",
                          SDK_TALK_INIT_RESULT_CANCEL = "-2", SDK_TALK_RECORD_RESULT_START = "1",
                          SDK_TALK_RECORD_RESULT_SUCCESS = "0", SDK_TALK_RECORD_RESULT_FAIL = "-1",
                          SDK_TALK_RECORD_RESULT_CANCEL = "-2", SDK_TALK_SEND_RESULT_SUCCESS = "0",
                          SDK_TALK_SEND_RESULT_FAIL = "-1", SDK_TALK_SEND_RESULT_CANCEL = "-2",
                          SDK_TALK_PLAY_RESULT_BEGIN = "1", SDK_TALK_PLAY_RESULT_SUCCESS = "0",
                          SDK_TALK_PLAY_RESULT_FAIL = "-1", SDK_TALK_PLAY_RESULT_CANCEL = "-2",
                          SDK_TALK_CONNECT_STATE_CONNECTING = "3", SDK_TALK_CONNECT_STATE_CONNECTED = "2",
                          SDK_TALK_CONNECT_STATE_LOGGING_IN = "1", SDK_TALK_CONNECT_STATE_LOGGED_IN = "0",
                          SDK_TALK_CONNECT_STATE_DISCONNECTED = "-1";
    // Here the connection counts up, from "0" when disconnected to "4" when logged in. For text
    // messages "0" means logged in, so the two must not share a check.
    static constexpr Code SDK_VOIP_INIT_RESULT_SUCCESS = "0", SDK_VOIP_INIT_RESULT_FAIL = "-1",
                          SDK_VOIP_INIT_RESULT_CANCEL = "-2", SDK_VOIP_JOIN_RESULT_SUCCESS = "0",
                          SDK_VOIP_JOIN_RESULT_FAIL = "-1", SDK_VOIP_JOIN_RESULT_CANCEL = "-2",
                          SDK_VOIP_LEAVE_RESULT_SUCCESS = "0", SDK_VOIP_LEAVE_RESULT_FAIL = "-1",
                          SDK_VOIP_LEAVE_RESULT_CANCEL = "-2", SDK_VOIP_CONNECT_STATE_DISCONNECTED = "0",
                          SDK_VOIP_CONNECT_STATE_CONNECTING = "1", SDK_VOIP_CONNECT_STATE_CONNECTED = "2",
                          SDK_VOIP_CONNECT_STATE_LOGGING_IN = "3", SDK_VOIP_CONNECT_STATE_LOGGED_IN = "4";
    // For tags and accounts "0" means added and "1" removed. Both are successes, and only "-1" is
    // a failure.
    static constexpr Code SDK_PUSH_REGISTER_RESULT_SUCCESS = "0", SDK_PUSH_REGISTER_RESULT_FAIL = "-1",
                          SDK_PUSH_REGISTER_RESULT_CANCEL = "-2", SDK_PUSH_TAG_RESULT_DEL = "1",
                          SDK_PUSH_TAG_RESULT_ADD = "0", SDK_PUSH_TAG_RESULT_FAIL = "-1",
                          SDK_PUSH_ACCOUNT_RESULT_DEL = "1", SDK_PUSH_ACCOUNT_RESULT_ADD = "0",
                          SDK_PUSH_ACCOUNT_RESULT_FAIL = "-1";
    // "-2" tells that showing or closing failed because of the initialisation; the initialisation
    // itself reports its failure as "-1".
    static constexpr Code SDK_WEB_INIT_RESULT_SUCCESS = "0", SDK_WEB_INIT_RESULT_FAIL = "-1",
                          SDK_WEB_SHOW_RESULT_SUCCESS = "0", SDK_WEB_SHOW_RESULT_FAIL = "-1",
                          SDK_WEB_SHOW_RESULT_INIT_ERROR = "-2", SDK_WEB_CLOSE_RESULT_SUCCESS = "0",
                          SDK_WEB_CLOSE_RESULT_FAIL = "-1", SDK_WEB_CLOSE_RESULT_INIT_ERROR = "-2";
};
