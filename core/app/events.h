#pragma once

// Events that the frame of the client raises or hears, by their numbers on the wire of each channel.
// TODO(ui): take them from the table of all events.
struct LevelEventDefine {   // of GameEventManager
    static constexpr int SPLASH_SCREEN_OK = 1140, DEVICE_RECEIVE_URI = 1710;
    static constexpr int BATTLE_INS_END = 1500, DEVICE_MEMORY_WARNING = 1650, ELE_IFS_LOAD_PROGRESS = 2200;
};
struct UIEventDefine {   // of UIEventManager
    static constexpr int Unload_Scene_Finished = 1037, Check_Unload_Scene = 1039, ENTER_LOGIN_SCENE = 100013,
                         LOBBY_LOGIN_RESET = 100005, LOBBY_USER_MESSAGE_CLEAR = 100342,
                         BATTLE_FINGER_DOWN_EMPTY = 200016, Battle_Change_View = 200058,
                         Battle_Set_CameraMode = 200059, UILogicEvent_ReLoad_GameData = 500241,
                         ROOM_ENTER_ROOM_BY_OUT_LINK = 601002;
    static constexpr int BATTLE_SPECIAL_SOUND = 205008, BATTLE_ACTOR_DEATH = 205009,
                         UILogicEvent_Ins_Start = 500000;
};
