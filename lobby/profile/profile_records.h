#pragma once
#include "core/app/intent.h"
#include "lobby/profile/custom_type.h"
#include "lobby/profile/observe_user_info.h"
#include "lobby/profile/society.h"

// Data passed between the screens and messages of players' profiles.

// Another player's nameplate, carried by the event ObserverNpInfoResponse.
struct ObserverNpInfoArgs : PlayerLook {
    std::string RoleId, Signature;
    int Level = 0, NpScore = 0, NpFrame = 0;
    std::string Voice;   // as sent by the lobby, for SocietyHelp::DeserializeVoice
    int Popularity = 0, VaFansNum = 0;
    std::vector<int> Medals, Interests;
    std::vector<NpDecorateData> Decorates;
    std::vector<std::string> Photos;
    std::optional<PunishData> punishData;
    ::SimpleTeamData SimpleTeamData;
};

// A place in the ranking of the voice actors by their fans.
struct FocusVaRankData : Object, PlayerLook {
    int RankNum = 0;   // starting at 1
    std::string Uid;
    int Level = 0;
    VaVoiceData Voice;
    int FocusCount = 0;
};

// Pictures to view one by one.
struct CheckPictureData {
    enum CheckPictureType { Own_PhotoWall, Other_PhotoWall, VaApprove };
    std::string Uid;       // the owner's
    int SelectIndex = 0;   // the first to be shown
    CheckPictureType Type = Own_PhotoWall;
    std::vector<std::string> PathList;   // on the device or in the cloud storage
};

inline constexpr PanelValue<CheckPictureData> viewedPictures{"CheckPicture"};

// A decoration on the nameplate of a computer player.
struct DecorateConfigData {
    int id = 0, index = 0;   // index: its place on the card
    HAS_FIELDS;
};

// The pages that explain nameplates.
struct NPBillboardManifest {
    static constexpr const char* path =
        "Assets/EditorResources/configs/Item/NPBillBoard/NPBillboardManifest.asset";
    std::vector<int> IDList;
    std::vector<std::string> PathList;   // their pictures
    HAS_FIELDS;
};

// A thing for the profile, to be described by LobbyHeadBoxDesPanel.
struct PanelData {
    int Id = 0;
    bool IsUnlockActivity = false;   // an item in the bag unlocks it
    int UnLockId = 0;                // that item
    CustomType Type{};
};

inline constexpr PanelValue<PanelData> describedThing{"selectHeadBox"};
