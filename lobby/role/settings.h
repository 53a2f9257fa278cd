#pragma once
#include "base/text.h"
#include "protocol/messages/setting_flags.h"

// One of the numbered settings that the lobby keeps. It is carried by LOBBY_USER_SETTING,
// Lobby_UserSetting_Req and Lobby_UserSetting_Res.
struct UserSettingArgs {
    using Flag = UserSettingFlag;
    using enum UserSettingFlag;
    int type = 0;   // a UserSaveSettingDefine, or the key of a guide
    Flag flag{};
    int version = 0;
    MaybeText data;
    int param = 0;
};

struct UserSaveSettingDefine {
    static constexpr int NoticeGuides = 120, TriggerGuides = 121;   // ids of those already shown: "1|3"
    static constexpr int TalentSkill = 100, DiySkillPage_1 = 1001, DiySkillPage_2 = 1002,
                         DiySkillPage_3 = 1003, DiySkillPage_4 = 1004, ShoppingParam = 1005,
                         SkillPosition_1 = 1006, SkillPosition_2 = 1007, SkillPosition_3 = 1008,
                         SkillPosition_4 = 1009, HeroSortType = 1010, HeroPreCell = 1011, RemindParam = 1012;
    static constexpr int DiySkillSettingCount = 4;
};
