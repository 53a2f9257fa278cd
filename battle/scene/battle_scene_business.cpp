/*
 * Carries a battle scene from entry to end, turning events into changes of the battle clock,
 * camera, sound, load priority and minimap. OnBattleEntered and OnRtsStart may come in either
 * order; both call OnBattleBegin, which lets the battle begin once. The hero being watched is
 * followed through viewListening_, and its change of mount through rideListening_.
 * NormalBattleSceneBusiness adds the path and death panel of the player's own hero, and its
 * overrides run the base version first.
 */
#include "battle/scene/battle_scene_business.h"
#include "base/game_time.h"
#include "battle/control/events.h"
#include "battle/effects/events.h"
#include "battle/events/actor_args.h"
#include "battle/events/rts_args.h"
#include "battle/hud/hud_drawer.h"
#include "battle/input/events.h"
#include "battle/minimap/events.h"
#include "battle/minimap/minimap_drawer.h"
#include "battle/records/record_helper.h"
#include "battle/scene/events.h"
#include "battle/view/battle_camera_model.h"
#include "battle/view/events.h"
#include "battle/watching/events.h"
#include "battle/world/battle_data_manager.h"
#include "battle/world/server_commands.h"
#include "core/app/user_info_manager.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/gamepad/game_pad_mgr.h"
#include "core/settings/define_config_mgr.h"
#include "core/settings/events.h"
#include "core/settings/setting_mgr.h"
#include "core/sound/wwise_controller.h"
#include "core/start/game_app.h"
#include "engine/text/localization.h"
#include "lobby/chat/events.h"
#include "lobby/players/summoner_mgr.h"
#include "net/battle/combat_msg_handler.h"
#include "net/battle/events.h"
#include "net/tell_battle.h"
#include "protocol/messages/battle_actions.h"
#include "protocol/messages/battle_login.h"

namespace Event = LevelEventDefine;

// Adding and removing go through the same event and differ in the type alone; OnStart and OnEnd
// pass the same bound method.
static void FollowFrames(RTSEventArgs::RegisterType type, const Callback<void(std::uint32_t)>& onFrame) {
    RTSEventArgs request{onFrame, type};
    Raise(Event::RTS_MODULE_REGISTER_ONFRAME, request);
}

void BaseBattleSceneBusiness::OnStart() {
    Listen<&This::OnBattleEntered>(UILogicEventDefine::UILogicEvent_Ins_Start);
    Listen<&This::OnMapObjectDone>(UILogicEventDefine::UILogicEvent_MAP_OBJ_DONE);
    Listen<&This::OnRtsStart>(BattleEvent::RTS_START);
    Listen<&This::OnBattleOver>(Event::BATTLE_INS_END);
    Listen<&This::OnClientBattleEnd>(Event::BATTLE_CLIENT_END);
    SettingMgr::Instance().CurrentSetting().SkillCD.AddListener(
        whileRunning.bind<&This::OnSkillCDChange>(this));
    // Bound without whileRunning, unlike the settings and pause listeners, so OnEnd has to take it
    // out again itself.
    FollowFrames(RTSEventArgs::Add, bind<&This::OnFrame>(this));
    GameApp::Instance().Pause.AddListener(whileRunning.listener(this));
}

void BaseBattleSceneBusiness::OnEnd() {
    viewListening_.Clear();
    rideListening_.Clear();
    UserInfoManager::Instance().IsInCombat = false;
    FollowFrames(RTSEventArgs::Remove, bind<&This::OnFrame>(this));
    // Uses Reference() with a null check instead of Instance(), so that ending the scene does not
    // depend on the application object still being there.
    if (GameApp* const client = GameApp::Reference()) client->SetLoadPriority(LoadPriority::High);
}

// Time may only go back by calibration.
void BaseBattleSceneBusiness::OnFrame(std::uint32_t frame) {
    VirtualTime& time = Clocks::Battle();
    // Frames can arrive again from the beginning after a reconnect. With the clock at frame 900,
    // frame 899 is dropped and frame 900 is passed on.
    if (int(frame) >= time.Frame()) time.OnFrame(frame);
}

void BaseBattleSceneBusiness::OnBattleEntered() {
    BattleDataManager& battle = BattleDataManager::Instance();
    UserInfoManager& user = UserInfoManager::Instance();
    const std::string entered = "OnEnterBattle_" + GetHeroName();
    GameLogging::Info("The player enters the battle as {0}", GetHeroName());
    RecordHelper::RecRunScene(Core().SceneType(), entered);
    // Must be set before OnBattleBegin is called below, which returns early without it.
    // OnBattleOver also reads it to tell whether the battle was ever entered.
    battle.SetbIsInsStart(true);
    user.IsInCombat = true;
    user.UserState.SetValue(UIEnum::UserState::Battle);
    battle.ViewPlayer.AddListener(viewListening_.bind<&This::OnViewPlayerChange>(this));
    constexpr int goSoundDelayMs = 1500;
    Core().Timer().AddTimer(goSoundDelayMs, bind<&This::PostGoSound>(this));
    if (MinimapDrawer* const minimap = MinimapDrawer::Instance()) minimap->Start(Core().SceneType());
    Core().UI().Show("BattleNoticePanel");
    RequestBattleShopAdvanceOrder();
    GameLogging::Info("Battle login: screen opened");
    // Begins the battle here if RTS_START came first; otherwise this call returns and OnRtsStart
    // does it.
    OnBattleBegin();
    PostWelcomeSounds();
}

void BaseBattleSceneBusiness::PostGoSound() { WwiseHelper::PostSystemSoundEvent("battle_start_go"); }

void BaseBattleSceneBusiness::PostWelcomeSounds() {
    using enum SceneType;
    const SceneType scene = Core().SceneType();
    const bool isMatch = SceneHelper::IsMatch(scene);
    if (isMatch || scene == NewPlayerMap5V5 || scene == BattleWildTeach)
        WwiseHelper::PostUISoundEvent("start_5v5");
    constexpr int maxWelcomeMs = 4;   // later, the player is rejoining
    if (isMatch && Clocks::Battle().Now() <= maxWelcomeMs) WwiseHelper::PostUISoundEvent("welcome_5v5");
}

void BaseBattleSceneBusiness::OnRtsStart() {
    hasMapStarted_ = true;
    OnBattleBegin();
}

void BaseBattleSceneBusiness::OnBattleBegin() {
    // The order of the conditions matters: hasBegun_ may be set only when the other two hold. If
    // the entry comes first, hasMapStarted_ is false and the exchange is not reached; RTS_START
    // then finds hasBegun_ false, sets it and goes on. A further call reads true and returns, so
    // the start event is raised once.
    if (!BattleDataManager::Instance().bIsInsStart() || !hasMapStarted_ || std::exchange(hasBegun_, true))
        return;
    GameLogging::Info("Battle login: battle started");
    GameApp::Instance().SetLoadPriority(LoadPriority::Low);   // images must not delay frames anymore
    Raise(UILogicEventDefine::UILogicEvent_BattleStart);
}

std::string BaseBattleSceneBusiness::GetHeroName() {
    const ActorRef& active = BattleDataManager::Instance().ActivePlayer.Value();
    // For a RoleID of 107 the text key is "ActorName.107". Without an active hero the fixed name
    // keeps the log and the record usable.
    return active ? LocalText(Format("{0}.{1}", "ActorName", active->StaticData().RoleID)) : "NULL_NAME";
}

// Speaks for the active player, whose ID goes into the message. The default of 0 for data serves
// actions that need no value.
void BaseBattleSceneBusiness::SendAction(int action, int data) {
    GameMsg::MsgAction message;
    message.IdUser = std::uint32_t(BattleDataManager::Instance().ActivePlayerID());
    message.Action = GameMsg::MsgAction::ActionType(action);
    message.DwData = std::uint32_t(data);
    TellBattle(message);
}

void BaseBattleSceneBusiness::RequestBattleShopAdvanceOrder() {
    // One message per key, as an action carries a single data value.
    for (const int key : {1, 3}) SendAction(GameMsg::MsgAction::actionGetRecordData, key);
}

void BaseBattleSceneBusiness::OnMapObjectDone() {
    // A referee has no hero of their own, so neither the check nor the item request applies.
    if (SummonerMgr::Instance().IsReferee()) return;
    // A missing hero is only logged; the items are requested all the same.
    if (!BattleDataManager::Instance().ActivePlayer.Value())
        GameLogging::Error("The server has sent all actors, but not the player's hero");
    SendAction(GameMsg::MsgAction::actionSyncItem);
}

// Returns the notifier itself and not its value, so callers can both compare the current target
// and set a new one.
static TSimpleNotifier<ActorRef>& Camera() {
    return BattleCameraDataMgr::Instance().battleCameraModel->TransTarget;
}

// With no player to view, the camera and the sound filter keep their last state, but the ride
// subscription is still dropped.
void BaseBattleSceneBusiness::OnViewPlayerChange(const ActorRef& player) {
    if (player) {
        Camera().SetValue(player);
        // The previously watched player may have been dead.
        WwiseController::Instance().SetBusState(player->Alive.Value() ? BusState::HighcutOff
                                                                      : BusState::HighcutOn);
    }
    // Cleared before subscribing, or changes of mount would be handled once more with every
    // further rider viewed.
    rideListening_.Clear();
    if (player && player->IsRiderSystem)
        ListenTo<&This::OnInstanceChange>(rideListening_, this,
                                          BattleEvent::BATTLE_RIDE_EVENT_SWAPINSTANCEID_HEROS);
}

void BaseBattleSceneBusiness::OnInstanceChange(const RideChangeInstanced& change) {
    // Mounting replaces one actor by another. The camera moves along only if it was on the
    // replaced one; a swap by some other hero must not pull it away.
    if (Camera().Value() == change.last) Camera().SetValue(change.cur);
}

// An incoming call lifts all fingers; the skill being aimed must not be cast.
void BaseBattleSceneBusiness::OnPauseChange(bool isPaused, bool) {
    // Coming back needs no action; only the start of a pause cancels the skill and tells the
    // server.
    if (!isPaused) return;
    Raise(BattleEvent::BATTLE_KEY_CANCEL_SKILL);
    TellBattle(GameMsg::MsgClientState());
}

void BaseBattleSceneBusiness::OnBattleOver() {
    // Comes first, so that a later change of ViewPlayer cannot move the camera or switch the sound
    // filter on again after it is reset below.
    viewListening_.Clear();
    GameApp::Instance().SetLoadPriority(LoadPriority::High);
    WwiseController::Instance().SetBusState(BusState::HighcutOff);   // may still be on for a dead hero
    // The resets above also apply to a battle that was never entered; the camera's grey and the
    // HUD matter only after entry.
    if (!BattleDataManager::Instance().bIsInsStart()) return;
    BattleCameraHelper::SetGrey(false);
    if (HUDDrawer* const drawer = HUDDrawer::Instance()) drawer->Owner().SetActive(false);
}

void BaseBattleSceneBusiness::OnClientBattleEnd() {
    GamePadMgr& pad = GamePadMgr::Instance();
    pad.BattleLastMode = GamePadMode::Cursor;   // also applies if the mode is restored later
    // None is left as it is; in that case only the stored mode changes.
    if (pad.Mode.Value() != GamePadMode::None) pad.Mode.SetValue(GamePadMode::Cursor);
}

void BaseBattleSceneBusiness::OnSkillCDChange(bool on) {
    // The command takes the opposite of the setting: SkillCD on sends "0", off sends "1".
    if (DefineConfigMgr::SupportPM) PMHelper::PM(PMDefine::wtf, on ? "0" : "1");
}

// ---- The player's own battle

void NormalBattleSceneBusiness::OnStart() {
    BaseBattleSceneBusiness::OnStart();
    // Until entry, OnAliveChange ignores changes, so no death panel can open before the battle's
    // screen is there.
    hasEnteredBattle_ = false;
    Listen<&NormalBattleSceneBusiness::OnTalkTip>(BattleEvent::BATTLE_TALKTIP_SHOW);
    BattleDataManager::Instance().ActivePlayer.AddListener(whileRunning.listener(this));
}

void NormalBattleSceneBusiness::OnEnd() {
    BaseBattleSceneBusiness::OnEnd();
    // Takes the last hero's path off the minimap, ends the listening to its death and releases the
    // reference in lastHero_.
    Follow(nullptr);
}

void NormalBattleSceneBusiness::OnTalkTip() { Core().UI().Show("BattleTalkTipPanel"); }

void NormalBattleSceneBusiness::OnBattleEntered() {
    BaseBattleSceneBusiness::OnBattleEntered();
    // Has to be set before the call below, which would return at once otherwise. That call makes
    // up for changes ignored until now: a player who rejoins with a dead hero gets the death panel
    // at once.
    hasEnteredBattle_ = true;
    if (const ActorRef& active = BattleDataManager::Instance().ActivePlayer.Value())
        OnAliveChange(active->Alive.Value(), false);
}

void NormalBattleSceneBusiness::OnActivePlayerChange(ActorRef hero, ActorRef) { Follow(hero); }

// Shows the hero's path on the minimap, and the panel for its death.
void NormalBattleSceneBusiness::Follow(const ActorRef& hero) {
    const auto path = [](const ActorRef& actor, bool add) {
        MinimapDrawer* const minimap = MinimapDrawer::Instance();
        if (!actor || !minimap) return;
        RTSPathArgs request{bind<&MinimapDrawer::OnPathDraw>(minimap), std::uint32_t(actor->InstanceID()),
                            add};
        Raise(Event::RTS_MODULE_REGISTER_ONPATH, request);
    };
    // Follow(A) finds no earlier hero and adds A's path; Follow(B) removes A's and adds B's;
    // Follow(nullptr) just removes B's. Keeping lastHero_ here is why OnActivePlayerChange can
    // ignore its second argument.
    path(std::exchange(lastHero_, hero), false);
    // Otherwise the death of the former hero would still open the panel.
    heroListening_.Clear();
    path(hero, true);
    if (hero) hero->Alive.AddListener(heroListening_.listener(this));
}

void NormalBattleSceneBusiness::OnAliveChange(bool isAlive, bool) {
    if (!hasEnteredBattle_) return;
    Raise(BattleEvent::BATTLE_CAMERA_SET_DEADMODE, !isAlive);
    auto& panels = Core().UI();
    if (isAlive) return panels.Hide("BattleDeathPanel");
    // Showing it again would only disturb the order of the panels above it.
    if (panels.IsShow("BattleDeathPanel")) return;
    panels.Show("BattleDeathPanel");
    // Stays on top, as the player is typing there, unless they have opened the shop over it.
    if (panels.IsShow("BattleTalkPanel") && !panels.IsShow("BattleShopPanel")) panels.Show("BattleTalkPanel");
}
