/*
 * Connects the guide's behavior tree to the battle. At the start of a battle and after a reconnect
 * it asks the server for the guide step; the answer comes back as GuideCursor_Event and is handed
 * to the tree as data and as an event. Recorded data and skill buttons take the same way. For
 * trainings it also reports entering, reconnecting and leaving.
 */
#include "battle/scene/battle_guide_business.h"
#include "battle/buttons/events.h"
#include "battle/events/battle_args.h"
#include "battle/events/skill_args.h"
#include "battle/items/events.h"
#include "battle/scene/events.h"
#include "battle/world/battle_data_manager.h"
#include "battle/world/battle_time_mgr.h"
#include "core/app/core_util.h"
#include "core/app/universe.h"
#include "core/behavior/novice_behavior_player.h"
#include "core/settings/events.h"
#include "lobby/login/events.h"
#include "lobby/training/training_state.h"
#include "net/battle/events.h"
#include "net/message_args.h"
#include "net/tell_battle.h"
#include "protocol/messages/battle_actions.h"

using Training = TrainingStateHelper;

void BattleGuideBusiness::OnStart() {
    // Can be null, so each handler that uses the player checks it first.
    player_ = Context()->FindTool<NoviceBehaviorPlayer>();
    isTraining_ = Training::IsTrainingScene(Core().SceneType());
    if (isTraining_) Training::NotifyState(Training::EnterBattle);
    Listen<&This::RequestGuideStep>(UILogicEventDefine::UILogicEvent_Ins_Start);
    Listen<&This::RequestGuideStep>(UILogicEventDefine::UILogicEvent_Reconnect_Ins_Start);
    Listen<&This::OnCursorEvent>(NormalEvent::GuideCursor_Event);
    Listen<&This::OnMsgRecordData>(BattleEvent::Battle_RecordData);
    Listen<&This::OnLobbyMsgAllDone>(LobbyEvent::Lobby_AllMsg_Done);
    Listen<&This::OnCancelSkill>(LevelEventDefine::ELE_ACTOR_SKILLBUTTON_EVENT);
}

void BattleGuideBusiness::OnEnd() {
    if (isTraining_) Training::NotifyState(Training::ExitBattle);
}

void BattleGuideBusiness::OnLobbyMsgAllDone() {
    // Reports the battle time in whole seconds: 65400 milliseconds become 65.
    if (isTraining_)
        Training::NotifyState(Training::ReconBattle, int(BattleTimeMgr::Instance().BusinessNow() / 1000));
}

void BattleGuideBusiness::RequestGuideStep() {
    GameMsg::MsgAction question;
    // The field is unsigned: without the lower limit, an id of -1 would be sent as 4294967295.
    question.IdUser = std::uint32_t(std::max(0, BattleDataManager::Instance().ActivePlayerID()));
    question.Action = GameMsg::MsgAction::actionGetNewbieInsStep;
    TellBattle(question);
}

void BattleGuideBusiness::OnCursorEvent(const GuideCursorArgs& cursor) {
    if (!player_) return;
    // The data comes before the event, so that a tree reacting to the event already reads the new
    // step.
    player_->SetData(BehaviorDataDicDef::GuideCursor, cursor.step);
    player_->SetEvent(BehaviorEventDef::CursorEvent, std::to_string(cursor.step));
}

void BattleGuideBusiness::OnMsgRecordData(const MsgActionRecordDataArgs& data) {
    constexpr int medicineUsed = 2;
    // Other keys arrive with the same event and don't concern the guide.
    if (!player_ || data.Key != medicineUsed) return;
    player_->SetData(BehaviorDataDicDef::Unknow1, data.Value);
    player_->SetEvent(BehaviorEventDef::Unknow1, std::to_string(data.Value));
}

void BattleGuideBusiness::OnCancelSkill(const ActorSkillButtonArgs& args) {
    if (player_)
        player_->SetEvent(BehaviorEventDef::CanceledSkill,
                          PrintField(shapeOf<SkillButtonAction>, &args.action));
}
