#pragma once
#include "core/app/universe_parts.h"

class NoviceBehaviorPlayer;
struct ActorSkillButtonArgs;
struct GuideCursorArgs;
struct MsgActionRecordDataArgs;

// Passes information that only a battle has on to the guide: the step reached before a reconnect, and the
// player's use of skills. Also reports trainings to the lobby.
class BattleGuideBusiness final : public BaseSceneBusiness {
    using This = BattleGuideBusiness;
    void OnStart() override;
    void OnEnd() override;
    void RequestGuideStep();   // stored by the battle server
    void OnCursorEvent(const GuideCursorArgs& cursor);
    void OnMsgRecordData(const MsgActionRecordDataArgs& data);
    void OnCancelSkill(const ActorSkillButtonArgs& args);
    void OnLobbyMsgAllDone();

    NoviceBehaviorPlayer* player_ = nullptr;
    bool isTraining_ = false;
};
