/*
 * Carries out the commands of practice battles. A command is raised as an event; OnAction notes
 * the requested state in the shared model and then sends a server command, plays an effect or
 * changes something on this device. The model also keeps the ids of the hero and its opponent,
 * which are updated as actors appear. A separate business tells the server when the app pauses or
 * continues.
 */
#include "battle/lessons/battle_training.h"
#include "battle/actors/events.h"
#include "battle/actors/skills/actor_skill_helper.h"
#include "battle/events/interface_args.h"
#include "battle/hud/hero_buff_data.h"
#include "battle/input/events.h"
#include "battle/lessons/events.h"
#include "battle/lessons/lesson_node.h"
#include "battle/minimap/minimap_helper.h"
#include "battle/view/fow_module.h"
#include "battle/world/battle_data_manager.h"
#include "battle/world/server_commands.h"
#include "core/app/universe.h"
#include "core/events/game_event_manager.h"
#include "core/panels/windows/window.h"
#include "core/start/game_app.h"
#include "lobby/actors/effect_define.h"
#include "net/battle/events.h"

using GameMsg::MsgAction;

void BattleTrainingHelper::Notification(BattleTrainingAction action, int actorID, bool isOn) {
    // The struct holds the switch before the actor, in another order than this method's
    // parameters.
    BattleTrainingArgs args{action, isOn, actorID};
    Raise(BattleEvent::BATTLE_TRAINING_ACTION, args);
}

void BattleTrainingHelper::ExitTraining() { Lessons::SendAction(MsgAction::actionExitIns); }

void BattleTrainingModel::Clear() {
    // Goes through SetValue so that listeners see the zeros too.
    for (TSimpleNotifier<int>* const number : {&time, &total, &physics, &magic, &real, &average})
        number->SetValue(0);
    uiPosition_X.SetValue(0);
    uiPosition_Y.SetValue(0);
    allyID = rivalID = 0;
    requestedStates.clear();
}

// A command that was never requested counts as off, except for the soldiers, who are on from the
// start. Requests are kept per actor: making actor 7 invincible says nothing about actor 8.
bool BattleTrainingModel::IsOn(BattleTrainingAction action, int actorID) const {
    const auto request = requestedStates.find({action, actorID});
    return request == requestedStates.end() ? action == BattleTrainingAction::SOLDIERS : request->second;
}

void BattleTrainingBusiness::OnStart() {
    // Both directors are fetched before any listener is added, because the handlers use them
    // without a null check.
    director_ = Context()->FindTool<DynamicCharacterDirector>();
    fxDirector_ = Context()->FindTool<FXActorDirector>();
    Listen<&BattleTrainingBusiness::OnAction>(BattleEvent::BATTLE_TRAINING_ACTION);
    Listen<&BattleTrainingBusiness::OnActorCreate>(LevelEventDefine::ELE_ACTOR_CREATE);
    BattleDataManager::Instance().ActivePlayer.AddListener(whileRunning.listener(this));
}

void BattleTrainingBusiness::OnActivePlayerChange(ActorRef hero, ActorRef) {
    // When the active hero goes away, the last id is kept.
    if (!hero) return;
    BattleTrainingDataMgr::Instance().Get()->allyID = hero->InstanceID();
    // Gives the hero the skill that the TRANSFER command asks for later.
    if (Core().SceneType() == SceneType::BattleHeroPractice)
        ActorSkillHelper::AddSkill(*hero, SkillDefine::SKILL_Transfer, true);
}

void BattleTrainingBusiness::OnActorCreate(const ActorCreateArgs& args) {
    // Each new actor of this type replaces the last one as the rival.
    if (args.type == ActorCreateArgs::Player)
        BattleTrainingDataMgr::Instance().Get()->rivalID = args.info.mActorId;
}

DynamicCharacter* BattleTrainingBusiness::Find(int actorID) const {
    DynamicCharacter* const actor = director_->GetDynamicCharacter(actorID);
    if (!actor) GameLogging::Error("Can't command actor {0}: actor not found", actorID);
    return actor;
}

void BattleTrainingBusiness::PlayEffect(int actorID, int effect) const {
    if (DynamicCharacter* const actor = Find(actorID)) fxDirector_->PlayCommonEffect(effect, actor);
}

// Goes by the buff that the actor has now and not by the requested state, so the command also does
// the right thing after a buff has run out.
void BattleTrainingBusiness::ToggleBuff(int actorID, int buffID, const char* which) const {
    const bool hasBuff = HeroBuffDataMgr::Instance().HasBuff(actorID, buffID);
    PMHelper::PM(hasBuff ? PMDefine::clearbuff : PMDefine::creaturebuff, which, actorID);
}

void BattleTrainingBusiness::Confirm() const {
    GameUI::Window::Confirm("Game.ExitTraining", {.title = "Message.Title", .okCallback = [](bool ok) {
                                                      if (ok) BattleTrainingHelper::ExitTraining();
                                                  }});
}

void BattleTrainingBusiness::OnAction(const BattleTrainingArgs& args) {
    using enum BattleTrainingAction;
    using Define = PMDefine;
    const int id = args.actorID;
    const char* const on = args.btn ? Define::param_1 : Define::param_0;
    // Noted for each command before it is carried out, so this is what was asked for and not what
    // the server confirmed.
    BattleTrainingDataMgr::Instance().Get()->requestedStates[{args.action, id}] = args.btn;
    const auto set = [&](const char* command, int value) {
        PMHelper::PM(command, std::to_string(value), id);
    };
    switch (args.action) {
    case SMALLBOSSBUFF: return ToggleBuff(id, Define::SmallBossBuffID, Define::param_1);
    case BIGBOSSBUFF: return ToggleBuff(id, Define::BigBossBuffID, Define::param_2);
    case TRANSFER:
        // A request for a missing or dead actor is dropped.
        if (DynamicCharacter* const actor = Find(id); actor && actor->Alive.Value()) {
            TalentDeliverArgs request{
                .SkillID = SkillDefine::SKILL_Transfer, .Actor = actor, .IsQuickMove = true};
            Raise(BattleEvent::Battle_Start_TalentDeliver, request);
        }
        return;
    case CD: return PMHelper::PM(Define::wtf, on);
    case INVINCIBLE: return PMHelper::PM(Define::god, on, id);
    case RESETMP:
        // The command takes an absolute value, so the actor's current limit is sent to fill it up.
        if (const auto* const actor = Find(id)) set(Define::mana, actor->Value(HERO_CURR_MP_LIMIT));
        return PlayEffect(id, FXDataDefine::ResetMP);
    case RESETHP:
        if (const auto* const actor = Find(id)) set(Define::life, actor->Value(HERO_CURR_HP_LIMIT));
        return PlayEffect(id, FXDataDefine::ResetHP);
    case RESETLEVEL:
        PMHelper::PM(Define::resetlevel, "", id);
        return PlayEffect(id, FXDataDefine::ResetLevel);
    case RESETGOLD:
        // Stops before the command is sent if the actor is unknown, unlike RESETLEVEL, which sends
        // it anyway.
        if (!Find(id)) return;
        set(Define::money, 0);
        return PlayEffect(id, FXDataDefine::ResetGold);
    case ADDGOLD:
        // The server command sets the gold instead of adding to it, so the sum is worked out here:
        // 250 becomes 1250.
        if (const auto* const actor = Find(id)) {
            constexpr int amount = 1000;
            set(Define::money, actor->Value(HERO_CURR_BATTLE_MONEY) + amount);
            PlayEffect(id, FXDataDefine::AddGold);
        }
        return;
    case BIGBOSS: return PMHelper::PM(Define::refresh, Define::param_4);
    case SMALLBOSS: return PMHelper::PM(Define::refresh, Define::param_3);
    case ANIMAL:
        PMHelper::PM(Define::refresh, Define::param_2);
        // The effect plays on the player's hero, whichever actor the command names.
        return PlayEffect(BattleDataManager::Instance().PlayerHeroID, FXDataDefine::Animal);
    case EXITGAME: return Confirm();
    // Changes only the view on this device; no server command is sent.
    case FOG: return FOWModuleDataMgr::Instance().OpenAllVisible(args.btn);
    case SOLDIERS:
        // The parameter is reversed, because the command stops the soldiers: switching them on
        // sends param_0. Switching them off needs a second command.
        PMHelper::PM(Define::stopsolider, args.btn ? Define::param_0 : Define::param_1);
        if (!args.btn) PMHelper::PM(Define::clearsolider);
        return;
    case UPLEVEL: return PMHelper::PM(Define::uplevel, Define::param_1, id);
    case HURTUI:
        // Shows the panel only if it isn't open yet and the minimap isn't enlarged.
        if (!args.btn)
            Core().UI().Hide("BattleHeroBeHurtPanel");
        else if (!Core().UI().IsShow("BattleHeroBeHurtPanel") &&
                 !BattleMinimapDataMgr::Instance().IsEnlargeMinimap())
            Core().UI().Show("BattleHeroBeHurtPanel");
        return;
    case NONE: return;
    }
}

void BattleTrainingPauseBusiness::OnStart() {
    GameApp::Instance().Pause.AddListener(whileRunning.listener(this));
    Listen<&BattleTrainingPauseBusiness::OnReconnected>(UILogicEventDefine::UILogicEvent_Reconnect_Ins_Start);
    // Set after the listener is added, so that a call made while subscribing sends nothing.
    started_ = true;
}

// Tells the server to continue after a reconnect, so that an earlier pause request doesn't keep
// the battle waiting.
void BattleTrainingPauseBusiness::OnReconnected() { Lessons::SendAction(MsgAction::actionContinueGame); }

void BattleTrainingPauseBusiness::OnPauseChange(bool isPaused, bool) {
    if (started_) Lessons::SendAction(isPaused ? MsgAction::actionPauseGame : MsgAction::actionContinueGame);
}
