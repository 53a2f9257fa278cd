#pragma once
#include "base/text.h"
#include "protocol/messages/setting_flags.h"

// One of the numbered settings that the lobby keeps. It is carried by LOBBY_USER_SETTING,
// Lobby_UserSetting_Req and Lobby_UserSetting_Res.
struct UserSettingArgs {
    using Flag = UserSettingFlag;
    using enum UserSettingFlag;
    int type = 0;   // a UserSaveSettingDefine
    Flag flag{};
    int version = 0;
    MaybeText data;
    int param = 0;
};
