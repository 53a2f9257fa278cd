/*
 * Defines the console commands for battles as a table that pairs each name and help text with a
 * function. Some commands are passed on as text through PMHelper; others act directly in the
 * client by raising events, handing a made-up message to its receiver, or reading and decorating
 * actors. Commands that take an actor's id look it up through Find or FindOrPlayer, which decide
 * what happens when the id is unknown or the actor is hidden.
 */
#include "app/console/commands.h"
#include "battle/actors/character_director.h"
#include "battle/actors/range_ring.h"
#include "battle/actors/skills/actor_skill_helper.h"
#include "battle/buttons/skill_button_actor.h"
#include "battle/effects/fx_actor_director.h"
#include "battle/events/battle_args.h"
#include "battle/hud/hud_drawer.h"
#include "battle/panels/events.h"
#include "battle/panels/hero/hero_sheets.h"
#include "battle/view/fow_module.h"
#include "battle/world/battle_data_manager.h"
#include "battle/world/server_commands.h"
#include "core/app/universe.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "core/sound/wwise_controller.h"
#include "net/connect_status.h"
#include "net/net_manager.h"
#include "net/receivers.h"
#include "net/recovery/events.h"
#include "protocol/messages/battle_skills.h"

namespace Event = LevelEventDefine;

namespace {
// Actors that the fog hides from the player aren't found, either.
DynamicCharacter* Find(int id) {
    // Null stands for an unknown id as well as for a hidden actor, so callers have to test the
    // result and can't tell the two apart.
    DynamicCharacter* const actor = DynamicCharacterDirector::Find(id);
    return actor && actor->Visiable.Value() ? actor : nullptr;
}

// Falls back to the active player when Find gives nothing, so the id of an actor in the fog also
// ends up at the player. The fallback isn't tested for visibility and may itself be null, which is
// why callers still check.
DynamicCharacter* FindOrPlayer(int id) {
    DynamicCharacter* const found = Find(id);
    return found ? found : BattleDataManager::Instance().ActivePlayer.Value().get();
}

// Sends the commands one by one in the order of the list, as bare words without a slash.
void Order(std::initializer_list<const char*> commands) {
    for (const char* command : commands) PMHelper::PM(command);
}

void FirstBlood() {
    const int player = BattleDataManager::Instance().ActivePlayerID();
    // The active player is both killer and victim, so the event needs no second actor in the
    // battle.
    ActorKillInfoArgs kill{.killType = KT_First_Blood, .killerId = player, .beKillerId = player};
    for (int i = 0; i < 100; ++i)
        GameEventManager::Instance().RaiseEvent(Event::ELE_ACTOR_KILLEVENT, player, kill);
}

// The text commands go out first, and without an active player only the learning of skills is left
// out. "uplevel 17" adds to the first level: 1 + 17 = 18, the level that the help text promises.
void WhosyourMama() {
    Order({"uplevel 17", "money 9999999", "wtf 1", "basespeed 9999", "whosyourdaddy"});
    const ActorRef player = BattleDataManager::Instance().ActivePlayer.Value();
    if (!player) return;
    for (const SkillType type : {SK_SKILL_1, SK_SKILL_2, SK_SKILL_3, SK_SKILL_4})
        SkillButtonActorHelper::SkillLevelUp(ActorSkillHelper::GetSkillList(*player, type),
                                             GameMsg::MsgUserSkill::Learn_Skill);
}

// As if the battle server had sent it.
void UseSkill(int skill) {
    // Caster and target come from the shared settings, while the skill is the caller's choice:
    // Skill0 and Skill1 differ in nothing else.
    const PMClientCommands& settings = PMClientCommands::Instance();
    GameMsg::MsgMasterAction action;
    action.PlayerID = settings.heroID;
    action.Skill = skill;
    action.Mousrx = 10.5f;
    action.Mousry = 90.3f;
    action.Mousrz = 32.7f;
    action.Action = SK_CP;
    // emplace_back returns the new element, so the message carries exactly one target.
    action.TargetInfo.emplace_back().Idtarget = settings.targetID;
    // The receiver is looked up by the message's name and called directly, so the message needn't
    // pass through a connection. If none is registered under that name, the command does nothing.
    if (const GameMsg::Receiver* const receiver = GameMsg::Receivers::Find("MsgMasterAction"))
        receiver->Process(action, {});
}

void See(int id) {
    const DynamicCharacter* const actor = Find(id);
    if (!actor) return;
    // Pairs each log format with the value that fills its {0}: a current HP of 350 is logged as
    // "HP=350". Another value to log needs just another pair.
    static constexpr std::pair<const char*, EACTORDATA> values[] = {{"HP={0}", HERO_CURR_HP},
                                                                    {"MaxHP={0}", HERO_CURR_HP_LIMIT},
                                                                    {"MP={0}", HERO_CURR_MP},
                                                                    {"MaxMP={0}", HERO_CURR_MP_LIMIT}};
    for (const auto& [text, value] : values) GameLogging::Info(text, actor->Value(value));
    GameLogging::Info("Alive={0}", actor->Alive.Value());
}

// Without a drawer it stays silent, whereas a drawer without a mesh is logged as an error.
void CheckHUDMesh() {
    const HUDDrawer* const drawer = HUDDrawer::Instance();
    if (!drawer) return;
    if (!drawer->HUDMesh) return GameLogging::Error("The health bars have no mesh");
    GameLogging::Info("{0}", drawer->HUDMesh->GetStatusLog());
}

// The event's false is what marks the token as refused. VNB and BattlAbnormal both end here, and
// VNB ignores its number.
void RefuseToken() { Raise(UILogicEventDefine::UILogicEvent_BattleUserToken, false); }

// Each row holds the name, the parameters, the help text and the function. The parameter text
// lists the function's arguments in order, as "x z" does for (float x, float z), so the two must
// be changed together.
const ConsoleCommand commands[] = {
    {"fb", "", "simulates the first kill of the battle", FirstBlood},
    {"RtsVisible", "id", "logs whether the player sees this actor, and why",
     [](int id) {
         // Starting at 0 gives the log a defined number even if IsVisible doesn't set a cause.
         int cause = 0;
         const bool visible = FOWModuleDataMgr::Instance().IsVisible(id, cause);
         GameLogging::Info("visible: {0}, cause {1}", visible, cause);
     }},
    {"MapHeight", "x z", "logs the height of the ground there",
     [](float x, float z) {
         // The height goes in the middle, so the line reads as a point in x, y, z order.
         GameLogging::Info("({0}, {1}, {2})", x, TerrainDataMgr::Instance().GetHeight(x, z), z);
     }},
    {"JiHe", "", "makes all heroes strong and gathers them",
     [] {
         // These go through Talk and carry a leading slash, unlike the words that Order hands to
         // PM.
         for (const char* command : {"/fulllevel_all", "/whosyourdaddy_all", "/wtf_all 1", "/ai_together"})
             PMHelper::Talk(command);
     }},
    {"Win", "", "lets the player's side win", [] { PMHelper::Talk("/win"); }},
    {"WhosyourMama", "", "level 18, gold, all skills, and an unstoppable hero", WhosyourMama},
    {"betterDeath", "", "makes the hero unstoppable",
     [] { Order({"uplevel 17", "basespeed 9999", "life 100"}); }},
    {"Break", "", "closes the battle connection",
     [] { NetManager::Instance().DisconnectServer(RemoteType::COMBAT); }},
    {"ReConnect", "", "simulates a lost battle connection", [] { LoseConnection(RemoteType::COMBAT); }},
    {"Skill0", "", "shows a cast of skill0ID", [] { UseSkill(PMClientCommands::Instance().skill0ID); }},
    {"Skill1", "", "shows a cast of skill1ID", [] { UseSkill(PMClientCommands::Instance().skill1ID); }},
    // "Player" and "PlayGroundEffect" are kept for developers who are used to typing them.
    {"Player", "", "no longer does anything", [] {}},
    {"PlayGroundEffect", "effectID x y z", "no longer does anything", [](int, float, float, float) {}},
    {"RoleInfo", "id", "shows an actor's details",
     [](int id) {
         if (DynamicCharacter* const actor = Find(id))
             GameUI::UIHelper::ShowPanel("HeroInfoPanel", {shownActor = actor});
     }},
    {"PlayRoleEffect", "effectID", "plays an effect on the player's hero",
     [](int effect) {
         // Find, not FindOrPlayer: if the hero is missing or hidden, no effect is played on anyone
         // else.
         DynamicCharacter* const hero = Find(BattleDataManager::Instance().PlayerHeroID);
         if (hero) hero->Core->Context()->FindTool<FXActorDirector>()->PlayCommonEffect(effect, hero);
     }},
    {"See", "idYou", "logs an actor's values", See},
    {"ShowRange", "fRange idYou", "draws a ring around an actor",
     [](float range, int id) {
         if (DynamicCharacter* const actor = FindOrPlayer(id)) RangeRing::Show(*actor, range, *actor->Core);
     }},
    {"CloseRange", "idYou", "removes the ring around an actor",
     [](int id) {
         // Resolves the id just as ShowRange does, so the same id reaches the same actor as long
         // as neither its visibility nor the active player has changed in between.
         if (const DynamicCharacter* const actor = FindOrPlayer(id)) RangeRing::Close(*actor);
     }},
    {"CheckHUDMesh", "", "logs how the health bars are drawn", CheckHUDMesh},
    {"wwise_hero", "sound", "plays a sound event at the hero",
     [](std::string sound) {
         // The hero's graphic is passed along as the place of the sound, so nothing is played
         // while Find returns no hero.
         if (const DynamicCharacter* const hero = Find(BattleDataManager::Instance().PlayerHeroID))
             WwiseController::Instance().Post3DEvent(sound, hero->graphic());
     }},
    {"VNB", "haste", "simulates the battle server rejecting the player", [](int) { RefuseToken(); }},
    {"BattlAbnormal", "", "simulates the battle server rejecting the player", RefuseToken},
};
}   // namespace

// The table has static storage and outlives the call, so a result that merely refers to it stays
// valid.
PMClientCommands::Table PMClientCommands::Battle() { return commands; }
