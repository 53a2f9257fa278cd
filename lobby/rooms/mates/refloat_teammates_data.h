#pragma once
#include "core/ui/ui_struct.h"
#include <string>
#include <vector>

namespace GameMsg {
struct _MateInfo;
}

// Where a caught teammate is known from: the lobby's answer, the table of computer players, or the record of
// somebody who asked the player into his team.
enum class ETypeRefloatType : int { From_Refloat, From_AIConfig, From_Doc };

// Somebody whom the player has caught, or who has caught him, to play together.
struct RefloatTeammatesData {
    std::string Uid;   // empty: a computer player
    std::string Name, Signature, VoicePath;
    int VoiceLength = 0;   // seconds
    int NpId = 0;          // which computer player; 0: none
    int LookFace = 0, HeadFrame = 0, Sex = 0, NpFrame = 0;
    int Auth = 0;   // a SocietyType
    bool IsAI = false;
    std::vector<DecorateData> Decorate;
    std::vector<int> Interest, LastUseHeros;
    int Level = 0, VipLevel = 0, Headgear = 0;
    ETypeRefloatType FromType{};
    bool Focus = false;   // the local player follows him
    int FocusCount = 0;   // how many do

    static RefloatTeammatesData GetRealRoleData(const GameMsg::_MateInfo& info, ETypeRefloatType from);
    static RefloatTeammatesData GetAIData(int npId);   // nobody, with a line in the log: there is no such
};
