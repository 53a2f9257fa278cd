/*
 * Chooses which guide trees run in a scene and passes events on to them. On start, the manager
 * either skips the beginners' guide for a player who seems stuck or, a little later, starts the
 * trees for the current step, lesson and scene AI. GuideStep, the last completed step, drives
 * these choices and is shared with the tasks that record progress. Events from the lobby and the
 * battle become data or events of the behavior player, where trees can wait for them.
 */
#include "lobby/guide/novice_guide_manager.h"
#include "core/app/core_util.h"
#include "core/app/scene_universe_mgr.h"
#include "core/app/user_info_manager.h"
#include "core/assets/prefs_data_manager.h"
#include "core/behavior/events.h"
#include "core/panels/ui_universe_manager.h"
#include "core/panels/ui_universe_registry.h"
#include "core/settings/events.h"
#include "core/ui/events.h"
#include "core/ui/novice_helper.h"
#include "lobby/guide/events.h"
#include "lobby/login/events.h"
#include "lobby/ports/offline.h"
#include "lobby/role/settings.h"
#include "lobby/role/user_save_mgr.h"
#include "lobby/rooms/room_mgr.h"
#include "net/ask_lobby.h"
#include "net/battle/events.h"
#include "protocol/messages/device_rooms.h"
#include "protocol/messages/tasks.h"

using enum SceneType;

static UserInfoManager& User() { return UserInfoManager::Instance(); }

bool NoviceGuideManager::IsOpenGuide() { return PrefsDataManager::ReadInt("GuideIsOpen", 1) > 0; }
// A guide that is switched off counts as finished, whatever the step.
bool NoviceGuideManager::IsGuideFinished() { return !IsOpenGuide() || User().GuideStep >= GUIDE_FINISH_STEP; }
// The keys contain the UID, so that accounts on the same device are counted separately.
static std::string KeyLastStep() { return User().UID.Value() + "LastStep"; }
static std::string KeyStepCount() { return User().UID.Value() + "StepCount"; }

// Stores the step together with how often the lobby was entered at it. Zero times restarts the
// count after progress.
void NoviceGuideManager::SaveVisits(int step, int times) {
    PrefsDataManager::WriteData(KeyLastStep(), step);
    PrefsDataManager::WriteData(KeyStepCount(), times);
    PrefsDataManager::Save();
}

bool NoviceGuideManager::IsBattle() const {
    return SceneHelper::IsFirstBattle(Scene()) || Scene() == BattleScene5V5;
}

void NoviceGuideManager::OnStart() {
    player_ = Context()->FindTool<NoviceBehaviorPlayer>();
    // Without a player nothing is registered or started, so the other methods can use player_
    // without a check.
    if (!player_) return;
    // The login messages may have finished before this scene began, in which case no event
    // follows. The handler below covers the other case.
    player_->SetData(BehaviorDataDicDef::LobbyMsgDone, User().isLoginMsgReceiveFinish ? 1 : -1);
    Listen<&This::OnLobbyMsgAllDone>(LobbyEvent::Lobby_AllMsg_Done);
    Listen<&This::OnBattleInStartEvent>(UILogicEventDefine::UILogicEvent_Ins_Start);
    Listen<&This::OnReconnectInsStart>(UILogicEventDefine::UILogicEvent_Reconnect_Ins_Start);
    Listen<&This::OnCheckingStep>(NormalEvent::CheckGuideEvent);
    Listen<&This::OnTowerWarnEvent>(NormalEvent::Tower_Warning);
    Listen<&This::OnTownPortalFailed>(NormalEvent::TownPortal_Failed);
    Listen<&This::OnSetBehaviorData>(NormalEvent::SceneBehavior_SetData);
    Listen<&This::OnSetBehaviorEvent>(NormalEvent::SceneBehavior_SetEvent);
    Listen<&This::OnRefreshSkillDesUI>(BattleEvent::BATTLE_SINGLESKILLDES_TIP_REFRESH);
    Listen<&This::OnCloseSkillDesUI>(BattleEvent::BATTLE_SINGLESKILLDES_TIP_CLOSE);
    // SkipNewbie calls CheckGuide itself or leaves the scene, so the normal start isn't scheduled
    // as well.
    if (CheckSkipNewbie()) return void(Core().Coroutine().Start(SkipNewbie(User().GuideStep)));
    Core().Timer().AddTimer(1, whileRunning.bind<&This::DelayedStart>(this));
}

void NoviceGuideManager::DelayedStart() {
    CheckGuide(User().GuideStep);
    CheckTraining();
    CheckSceneAi();
}

// ---- Skipping the guide

static bool LeadsIntoBattle(int step) { return step == 1 || step == 4; }

// Whether to give up on the lessons. It also counts the visit, so it must run only once per scene
// start.
bool NoviceGuideManager::CheckSkipNewbie() {
    constexpr int lastLessonStep = 8, maxVisits = 2;
    const int step = User().GuideStep;
    if (!IsOpenGuide() || step > lastLessonStep || (!IsLobby() && !IsBattle())) return false;
    // Players who play other battles in between aren't stuck.
    const bool cameFromOtherBattle =
        SceneUniverseMgrHelper::LastSceneIsBattle(SceneUniverseMgr::Instance()) && !LeadsIntoBattle(step);
    if (IsLobby() && !cameFromOtherBattle) {
        const bool same = step == PrefsDataManager::ReadInt(KeyLastStep(), 0);
        // With maxVisits 2, entering the lobby at step 3 for the first time stores 1, the second
        // time 2, and the third time gives 3 and skips. A different step starts at 1 again.
        const int count = same ? PrefsDataManager::ReadInt(KeyStepCount(), 0) + 1 : 1;
        SaveVisits(step, count);
        if (same && count > maxVisits) return true;
    }
    // In battles, and in the lobby while the visits are within the limit, the local server manager
    // decides.
    return Ports::LocalServerMgr::IsNeedSkipGuide();
}

// Skips to the last step, which is still shown.
Routine NoviceGuideManager::SkipNewbie(int step) {
    // Before the room data has arrived, CurRoom couldn't tell whether there is a battle to end.
    co_await Until{[] { return User().IsGetRoomData; }};
    co_await EndOfFrame{};
    Ports::LocalServerMgr::RecordSkipNewbieGuide(step);
    // Ends the battle of the current room, so that the player isn't led back into it.
    if (const Ref<MobaRoom::Room> room = MobaRoom::RoomMgr::Instance().CurRoom()) {
        TellLobby<&GameMsg::LocalInsSettleRequest::BattleId, &GameMsg::LocalInsSettleRequest::ForceEnd>(
            room->RoomInfo->Id, 1);
    }
    // One below the finish, so CheckGuide still treats the guide as unfinished and starts its
    // final tree.
    constexpr int last = GUIDE_FINISH_STEP - 1;
    TellLobby<&GameMsg::CompleteNewbieTeachStepRequest::Step>(last);   // even if another request is pending
    User().GuideStep = last;
    // From a battle, the lobby has to be loaded first. Its own start then continues from the step
    // set above.
    if (IsBattle()) {
        SceneUniverseMgr::Instance().RunWithScene(Lobby);
    } else {
        // Trees that already run would otherwise go on alongside the final one.
        player_->StopBehaviorAll();
        CheckGuide(last);
    }
}

// ---- Trees for each scene

void NoviceGuideManager::CheckGuide(int step) {
    if (!IsOpenGuide()) return;
    const bool isBeginner = User().Level.Value() <= 4;
    // This doesn't return: in a 5v5 match, the trigger tree below may be started in addition.
    if (SceneHelper::IsMatch(Scene()) && step <= 7) StartStep("Step8");
    switch (Scene()) {
    case Lobby:
        // Outside the range of the guide's steps, only the notice remains, and whether it has been
        // shown is known to the lobby.
        if (step < 0 || step >= GUIDE_FINISH_STEP)
            return UserSaveMgr::Instance().GetDataAsync(UserSaveSettingDefine::NoticeGuides,
                                                        whileRunning.bind<&This::CheckNoticeGuide>(this));
        if (LeadsIntoBattle(step)) return void(Core().Coroutine().Start(RunningNewPlayerScene(step)));
        // The step is the last one completed, so the next tree is started: 5 gives "Step6". Steps
        // 1 and 4 have been handled above.
        return StartStep(Format("Step{0}", step == 7 ? step : step + 1));   // step 7 leads into a battle
    case BattleScene5V5:
        // The same scene can serve other kinds of rooms, so the room is checked, too.
        if (const auto& rooms = MobaRoom::RoomMgr::Instance();
            isBeginner && (rooms.IsMatch_5v5() || rooms.IsMatchAI_5v5()))
            UserSaveMgr::Instance().GetDataAsync(UserSaveSettingDefine::TriggerGuides,
                                                 whileRunning.bind<&This::CheckTriggerGuide>(this));
        return;
    case NewPlayerMap5V5:
        if (isBeginner) StartStep("Trigger");
        return;
    case BattleResult:
        if (step == 8) StartStep("Step8Result");
        return;
    default: return;
    }
}

void NoviceGuideManager::CheckNoticeGuide(int, const std::string& steps) {
    // The added bars make only whole entries match: "3|1" becomes "|3|1|" and contains "|1|", but
    // "11|3" doesn't.
    if (('|' + steps + '|').find("|1|") == std::string::npos) StartStep("Notice1");
}

void NoviceGuideManager::CheckTriggerGuide(int, const std::string& steps) {
    // A single recorded entry is enough to keep this tree from starting again.
    if (steps.empty()) StartStep("Trigger");
}

// Starts the lesson that belongs to the scene, independent of GuideStep. Scenes not in the table
// have none.
void NoviceGuideManager::CheckTraining() {
    constexpr std::pair<SceneType, const char*> lessons[] = {{NewPlayerMap1V1, "Step2"},
                                                             {NewPlayerMap5V5, "Step5"},
                                                             {BattleAdvanceTeach, "AdvanceTeach"},
                                                             {BattleWildTeach, "WildTeach"},
                                                             {BattlePreciseTeach, "PreciseTeach"}};
    for (const auto& [scene, lesson] : lessons)
        if (scene == Scene()) StartStep(lesson);
}

void NoviceGuideManager::CheckSceneAi() {
    constexpr SceneType scenes[] = {BattleScene5V5,     NewPlayerMap1V1,    NewPlayerMap5V5, SingleWayBattle,
                                    BattleAdvanceTeach, BattlePreciseTeach, BattleWildTeach};
    // The wild lesson has no AI tree of its own and uses the one of NewPlayerMap5V5.
    if (std::ranges::count(scenes, Scene()))
        StartSceneAi("ai_" + ToString(Scene() == BattleWildTeach ? NewPlayerMap5V5 : Scene()));
}

void NoviceGuideManager::StartStep(const std::string& step) {
    // The name is used twice, for the folder and the file: "Step6" leads to "Step6/Step6.asset".
    // Stopping this path first makes a repeated start begin anew.
    const std::string path = Format("Assets/EditorResources/configs/GuideBehaviour/{0}/{0}.asset", step);
    player_->StopBehavior(path);   // only one may speak to the player at a time
    player_->StartBehavior(path);
}

void NoviceGuideManager::StartSceneAi(const std::string& ai) {
    player_->StartBehavior(Format("Assets/EditorResources/configs/sceneAI/{0}.asset", ai));
}

Routine NoviceGuideManager::RunningNewPlayerScene(int step) {
    // A player who is in a room meanwhile isn't taken out of it: the lesson begins after the room is left or
    // its match is over.
    co_await Until{[] { return User().isLoginMsgReceiveFinish && !MobaRoom::RoomMgr::Instance().CurRoom(); }};
    // The lobby may only now have heard that this battle is over.
    if (User().GuideStep > step) co_return CheckGuide(User().GuideStep);
    // Step 1 leads to the 1v1 map and step 4 to the 5v5 map, where CheckTraining starts "Step2" or
    // "Step5".
    Ports::LocalServerMgr::EnterTrainingRoom(step == 1 ? NewPlayerMap1V1 : NewPlayerMap5V5);
}

// ---- Events for the trees

void NoviceGuideManager::OnLobbyMsgAllDone() {
    player_->SetData(BehaviorDataDicDef::LobbyMsgDone, User().isLoginMsgReceiveFinish ? 1 : -1);
}

void NoviceGuideManager::OnBattleInStartEvent() { player_->SetData(BehaviorDataDicDef::BattleLoadFinish, 1); }

// Brings the trees back in line with a battle that was joined again. The order matters: the panels
// are closed before the new trees start, or those trees would lose the panels they open.
void NoviceGuideManager::OnReconnectInsStart() {
    player_->SetData(BehaviorDataDicDef::GuideState, 0);
    player_->SetData(BehaviorDataDicDef::BattleLoadFinish, 1);
    player_->StopBehavior(NoviceBehaviorPlayer::GetTreeTag(Scene(), true));
    CloseAllNoviceUI();
    CheckTraining();   // a lesson explains its current task again
    CheckSceneAi();
}

// Goes by the names of the registered panels, so a new guide panel is covered if its name contains
// "Novice". The exit panel stays open.
void NoviceGuideManager::CloseAllNoviceUI() {
    for (const std::string& panel : UIUniverseRegistry::Instance().Names())
        if (panel.find("Novice") != std::string::npos && panel != "NoviceExitBattlePanel")
            UIUniverseManager::Instance().HideUI(panel);
}

// A negative step stands for the player's current one.
void NoviceGuideManager::OnCheckingStep(int step) { CheckGuide(step < 0 ? User().GuideStep : step); }
void NoviceGuideManager::OnTowerWarnEvent() { player_->SetEvent(BehaviorEventDef::TowerWarnEvent, "Warn"); }

void NoviceGuideManager::OnTownPortalFailed() {
    // A negative value counts as no failures yet: -1 becomes 1, and the next failure gives 2.
    const int times = std::max(0, player_->GetData(BehaviorDataDicDef::TownPotralFaildCount)) + 1;
    player_->SetData(BehaviorDataDicDef::TownPotralFaildCount, times);
    // The data keeps the total for later checks, while the event lets a waiting tree react now.
    player_->SetEvent(BehaviorEventDef::TownPotralFaild, std::to_string(times));
}

// Lets code that only raises events set values for the trees, without access to the player.
void NoviceGuideManager::OnSetBehaviorData(const SetBehaviorDataArgs& data) {
    player_->SetData(data.key, data.value);
}

void NoviceGuideManager::OnSetBehaviorEvent(const SetBehaviorEventArgs& event) {
    player_->SetEvent(event.key, event.value);
}

void NoviceGuideManager::OnRefreshSkillDesUI() {
    player_->SetEvent(BehaviorEventDef::ShowSingleSkill, "SingleSkill");
}

// The value is the same as when the description is shown, so trees have to tell the two apart by
// the key.
void NoviceGuideManager::OnCloseSkillDesUI() {
    player_->SetEvent(BehaviorEventDef::CloseSingleSkill, "SingleSkill");
}
