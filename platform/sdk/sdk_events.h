#pragma once

// Events by which the SDKs answer.
// TODO(ui): take them from the table of all events.
struct SDKEvents {
    // Of UIEventManager. Most bring the result's code as a text, see AnySDKDefine.
    static constexpr int SDK_LOGIN_CALLBACK = 1000,   // SDKResultArgs
        SDK_LOGIN_STATE_CHANGE_CALLBACK = 1001, SDK_CHANNEL_REQ_EXIT_GAME_CALLBACK = 1002,
                         SDK_PAY_CALLBACK = 1004, SDK_ACCELERATION_INIT_CALLBACK = 1005,
                         SDK_ACCELERATION_SETTOKEN_CALLBACK = 1006, SDK_ACCELERATION_CALLBACK = 1007,
                         SDK_SHARE_CALLBACK = 1008, SDK_TALK_INIT_CALLBACK = 1009,
                         SDK_TALK_PLAY_CALLBACK = 1010, SDK_TALK_CONNECT_STATE_CALLBACK = 1011,
                         SDK_TALK_SEND_SUCCESS = 1012, SDK_TALK_SEND_FAIL = 1013,   // the message's id
        SDK_VOIP_INIT_CALLBACK = 1014, SDK_VOIP_CONNECT_CALLBACK = 1015, SDK_VOIP_JOIN_CALLBACK = 1016,
                         SDK_VOIP_LEAVE_CALLBACK = 1017, SDK_VOIP_OTHER_JOIN_CALLBACK = 1018,
                         SDK_VOIP_OTHER_LEAVE_CALLBACK = 1019,   // the other one's id
        SDK_VOIP_UPDATE_SPEAKS = 1020,                           // std::vector<Speaker>
        SDK_PUSH_REGISTER_CALLBACK = 1021, SDK_PUSH_TAG_ADD_CALLBACK = 1022, SDK_PUSH_TAG_DEL_CALLBACK = 1023,
                         SDK_PUSH_TAG_CHANGE_FAIL_CALLBACK = 1024,                            // the tag
        SDK_PUSH_ACCOUNT_ADD_CALLBACK = 1025, SDK_PUSH_ACCOUNT_CHANGE_FAIL_CALLBACK = 1027,   // the account
        SDK_COMMUNITY_STATUS_EVENT = 1047,                                                    // an int
        SDK_COMMUNITY_CLOSE_EVENT = 1050, SDK_SHOPPAY_CALLBACK = 1053,
                         SDK_WIN_MONI_OPEN_ACCOUNT_PANEL = 100011,   // 0: its login page; -1: none
        LOBBY_LIVEPUSH_OPEN_SUCCESS = 100380, LOBBY_LIVEPUSH_OPEN_FAIL = 100381,
                         LOBBY_LIVEPUSH_CLOSE_SUCCESS = 100382, LOBBY_LIVEPUSH_CLOSE_FAILE = 100383,
                         LOBBY_LIVEPUSH_OPEN_MIC_SUCCESS = 100384, LOBBY_LIVEPUSH_OPEN_MIC_FAIL = 100385,
                         LOBBY_LIVEPUSH_OPEN_CAMERA_SUCCESS = 100389,
                         LOBBY_LIVEPUSH_OPEN_CAMERA_FAIL = 100390,
                         REPORT_EXCEPTION = 1400000;   // ReportExceptionArgs

    // Of GameEventManager.
    static constexpr int SDK_LOGIN_FINISH = 1141,   // LoginFinishArgs
        SDK_TALK_RECORD_RESULT = 1600,              // TalkSDKRecordArgs
        SDK_TALK_RECIEVE_MESSAGE = 1601,            // TalkContent
        SDK_VOIP_USER_MUTE = 1603,                  // VoipSDKSpeakerArgs
        SDK_WEBVIEW_SHOW = 1604, SDK_WEBVIEW_HIDE = 1605,
                         SDK_AD_SHOW_RESULT = 1606,             // AdShowResultArgs
        SDK_AD_STATE_CHANGED = 1607,                            // AdState
        OpenPhotoAlbum = 1500001,                               // MultiPathArgs
        OpenTakePhoto = 1500002, OpenFileExplore = 1500003,     // SinglePathArgs
        MediaRecordResult = 1500004,                            // RecordPathArgs
        MediaRecordState = 1500005, MediaPlayState = 1500007,   // MediaState
        MediaPlayResult = 1500006;                              // an int
};
