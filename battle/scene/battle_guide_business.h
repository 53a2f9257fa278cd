#pragma once
#include "core/app/universe_parts.h"

class NoviceBehaviorPlayer;
struct ActorSkillButtonArgs;
struct GuideCursorArgs;
struct MsgActionRecordDataArgs;

// Tells the guides what only a battle knows: where they were before a lost connection, and what the player
// does with his skills. The lobby hears of trainings.
class BattleGuideBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnEnd() override;
    void RequestGuideStep();   // the battle's server has kept it
    void OnCursorEvent(const GuideCursorArgs& cursor);
    void OnMsgRecordData(const MsgActionRecordDataArgs& data);
    void OnCancelSkill(const EventArg&, const EventArg& button);
    void OnLobbyMsgAllDone();

    NoviceBehaviorPlayer* player_ = nullptr;
    bool training_ = false;
};
