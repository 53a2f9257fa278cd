#pragma once
#include "core/ui/ui_struct.h"
#include <string>
#include <vector>

struct RefloatTeammatesData;
struct SocietyInfo;

enum class SexType : int { NoSet, Man, Woman };

// What the card of a player shows: pictures by their paths, and texts.
struct NameplateBaseInfo {
    std::string RoleId;   // his uid
    std::string NameplateFramePath, HeadIconPath, HeadFramePath;
    SexType Sex{};
    std::string Name;
    std::vector<std::string> MiddleList;     // a row of small pictures
    std::vector<std::string> InterestList;   // labels
    std::vector<DecorateData> DecorateList;
    std::string Signature;
    bool UseCustom = false;   // his head is a photo
    int Auth = 0;             // a SocietyType
    int Level = 0, VipLevel = 0, Headgear = 0;
};

// The whole card, with the player's medals.
struct NameplateInfo : NameplateBaseInfo {
    int Score = 0;
    std::string ScoreFramePath, ScoreIconPath;
    static NameplateInfo GetInfo(SocietyInfo& society);
};

// What the card of somebody who may play along shows besides: the heroes whom he has played last, and how he
// introduces himself.
struct NamePlateMateInfo : NameplateBaseInfo {
    std::string RecordPath;
    int RecordLength = 0;   // seconds
    int NpId = 0;           // which computer player; 0: none
    bool Focus = false;     // the local player follows him
    int FocusCount = 0;     // how many do
};
struct NamePlateInviteInfo : NamePlateMateInfo {
    static NamePlateInviteInfo GetInfo(const RefloatTeammatesData& mate);
};
enum class RTRefuseType : int { None, OutLine, Teaming, Fighting };   // why he doesn't come
struct NamePlateRefloatInfo : NamePlateMateInfo {
    RTRefuseType Type{};
    static NamePlateRefloatInfo GetInfo(const RefloatTeammatesData& mate);
    // The local player's own, with the heroes and the headgear that stand here.
    static NamePlateRefloatInfo GetPlayerData(const RefloatTeammatesData& mate);
};
