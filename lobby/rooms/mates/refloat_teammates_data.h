#pragma once
#include "core/ui/ui_struct.h"
#include "lobby/players/player_look.h"
#include <string>
#include <vector>

namespace GameMsg {
struct _MateInfo;
}

// Where the data of a caught teammate comes from: the lobby's answer, the table of computer players, or a
// player's record that was requested, such as an inviter's.
enum class ETypeRefloatType : int { From_Refloat, From_AIConfig, From_Doc };

// A player who was caught by the local player, or has caught them, to play together.
struct RefloatTeammatesData : PlayerLook {
    std::string Uid;   // empty: a computer player
    std::string Signature, VoicePath;
    int VoiceLength = 0;   // seconds
    int NpId = 0;          // number of the computer player; 0 for a real one
    int NpFrame = 0;
    bool IsAI = false;
    std::vector<DecorateData> Decorate;
    std::vector<int> Interest, LastUseHeros;
    int Level = 0;
    ETypeRefloatType FromType{};
    bool Focus = false;   // the local player follows them
    int FocusCount = 0;   // followers

    static RefloatTeammatesData GetRealRoleData(const GameMsg::_MateInfo& info, ETypeRefloatType from);
    static RefloatTeammatesData GetAIData(int npId);   // empty, with a line in the log, if there is none
};
