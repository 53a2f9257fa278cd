#pragma once
#include "core/ui/ui_struct.h"
#include "lobby/players/player_look.h"
#include <string>
#include <vector>

struct RefloatTeammatesData;
struct SocietyInfo;

// What the card of a player shows: pictures by their paths, and texts.
struct NameplateBaseInfo : PlayerLook {
    std::string RoleId;   // the player's uid
    std::string NameplateFramePath, HeadIconPath, HeadFramePath;
    std::vector<std::string> MiddleList;     // a row of small pictures
    std::vector<std::string> InterestList;   // labels
    std::vector<DecorateData> DecorateList;
    std::string Signature;
    bool UseCustom = false;   // the portrait is a photo
    int Level = 0;
};

// The whole card, with the player's medals.
struct NameplateInfo : NameplateBaseInfo {
    int Score = 0;
    std::string ScoreFramePath, ScoreIconPath;
    static NameplateInfo GetInfo(SocietyInfo& society);
};

// Additional data on the card of a possible mate: the heroes played last, and a spoken introduction.
struct NamePlateMateInfo : NameplateBaseInfo {
    std::string RecordPath;
    int RecordLength = 0;   // seconds
    int NpId = 0;           // id of a computer player; 0: none
    bool Focus = false;     // followed by the local player
    int FocusCount = 0;     // number of followers
};

struct NamePlateInviteInfo : NamePlateMateInfo {
    static NamePlateInviteInfo GetInfo(const RefloatTeammatesData& mate);
};

enum class RTRefuseType : int { None, OutLine, Teaming, Fighting };   // why the mate doesn't come

struct NamePlateRefloatInfo : NamePlateMateInfo {
    RTRefuseType Type{};
    static NamePlateRefloatInfo GetInfo(const RefloatTeammatesData& mate);
    // The local player's card, with the heroes and the headgear from `mate`.
    static NamePlateRefloatInfo GetPlayerData(const RefloatTeammatesData& mate);
};
