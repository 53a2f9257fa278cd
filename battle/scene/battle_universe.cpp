/*
 * Builds and runs the scene of a battle. Create looks up a scene type in a table of kinds, and the
 * kind found, together with the class lists, decides which data and businesses the scene receives.
 * While the businesses are filled in, the player's role picks one of two lists and the matching
 * input handler. OnStart switches on sound, the frame rate listener and input, and OnEnd takes
 * them back, so the two must stay in step. In between, drawing batches open in OnUpdate and close
 * in OnLateUpdate.
 */
#include "battle/scene/battle_universe.h"
#include "battle/hud/hud_drawer.h"
#include "battle/input/skill_input_mgr.h"
#include "battle/minimap/minimap_drawer.h"
#include "battle/scene/battle_scene_input.h"
#include "battle/view/cluster_render_manager.h"
#include "battle/view/fow_drawer.h"
#include "battle/view/water_manager.h"
#include "battle/world/battle_data_manager.h"
#include "core/app/user_info_manager.h"
#include "core/settings/setting_mgr.h"
#include "core/sound/wwise_controller.h"
#include "core/start/game_app.h"
#include "lobby/players/summoner_mgr.h"
#include "net/net_manager.h"

namespace {
// Class names, parted by white space. A name with ? and a switch is wanted only while that switch
// is on: AuxDataManager needs SupportDataCollect.
constexpr UniverseClasses::List datas = R"(
PropItemDataMgr BattleDataManager CacheGODataMgr FXDataMgr FXModelDataMgr FXSkinDataMgr
BattleShopButtonDataMgr BattleNoticeByTimeDataMgr BattleNoticeDataMgr CharacterModelDataMgr
CharacterSkinDataMgr DynamicCharacterDataMgr SkillSkinReactableMgr TerrainDataMgr BattleMapItemDataMgr
MapMarkDataMgr MapDefaultMarksDataMgr CharacterMinimapHeadDataMgr CustomUIDataMgr AICharacterDataMgr
CharacterCardDataMgr SkillButtonModelDataMgr BattleItemMgr BattlePlayerBagManager BattleEquipManager CommonModelMgr
HeroDeathDetailDataMgr BattleTimeMgr SkillActionDataMgr HeroGestureIndicatorMgr HeroIDDataMgr BuffDataMgr
HeroBuffDataMgr BattleSettingDataMgr BattleLockedHeadDataMgrNew BattleMinimapDataMgr BattleCameraDataMgr
MoveJoystick BattleTrainingDataMgr BattleVictoryRequirementDataMgr BattleSkillButtonDataMgr
BattleRecordDataMgr BattleSpecialSoundDataMgr BattleWatchBagSlotData UserReportDataMgr WatchDataMgr Timeline HeroEXPDataMgr
ShareResourcesMgr BattleAbnormalDataMgr AnimatorMgr PingMgr BattleTalkLogDataMgr PetItemDataMgr
AuxDataManager?SupportDataCollect PrefabProfilerDataMgr PreCacheDataCollection)";

constexpr UniverseClasses::List tools = R"(
BehaviorPlayer NoviceBehaviorPlayer SkillButtonManager DynamicCharacterDirector FXActorDirector
AIActorDirector)";

constexpr UniverseClasses::List businesses = R"(
BehaviorSceneBusiness AuxiliarySkillButtonBusiness UserMessageBusiness SceneKillEventBusiness
BattleNoticeBusiness RTSModule FXActorBusiness AIActorBusiness BattleReconnectBusiness BattleTimeBusiness
ActorMessageChannel FOWModule SkillActionMgr BattleSurrenderBusiness BattleCameraMinimapMgr MapMarkManager
DynamicCheckQualityModule ActivityController RechargeBusiness SceneDynamicCharacter BattleEndManager
BattleAbnormalBusiness BattleMinimapBusiness UIEndBusiness SceneItemBusiness BattleEndBusiness
PropStatusBusines BattleTalkBusiness ShareBusiness VoiceRecordBusiness MagicSingingBusiness
FullScaleTaskBusiness BattleCombBusiness PingWriteBusiness?NetDataCollect LivePushBusiness?SupportLivePush
BattleEquipBusiness BSEndBusiness BattleRecordBusiness BattleSpecialSoundBusiness)";

// For referees. The mark ?! turns a switch round: PullWatchDataBusiness is left out once
// SupportPlayLocalBattleServerWatch is on.
constexpr UniverseClasses::List watching = R"(
BattleWatchKeyboardBusiness WatchPreCacheDataBusiness WatchBattleSceneBusiness WatchMinimapBusiness
TimelineBusiness WatchContentControl BattleObSpecificBusiness WatchBattleUIBusiness UserReportBusinesss
BattleWatchBagSlotBusiness WatchWriteBusiness?SupportWatchWriteToFile
PullWatchDataBusiness?!SupportPlayLocalBattleServerWatch)";

constexpr UniverseClasses::List playing = R"(
NormalBattleUIBusiness BattleSkillButtonBusiness SkillButtonActorBusiness HeroBuffBusiness
NoviceGuideManager BattleGuideBusiness TrainingBusiness SkillGestureExTips HeroDeathDetailBusiness
ActorResStatisticsManager?SupportStatistics NormalPreCacheDataBusiness NormalBattleSceneBusiness
BattleTriggerSkillBusiness BattleShopButtonBusiness BattleLockedHeadBusinessNew BattleSkillPositionBusiness
BattleViewBusiness BattleInputBusiness BattleTrainingBusiness BattleVictoryRequirementBusiness)";

// Kept out of the lists above so that it can be added after watching or playing, whichever
// applies.
constexpr UniverseClasses::List camera = "BattleCameraBusiness";

constexpr UniverseClasses::List clock = "BattleServerTimeBusiness";   // for timed announcements

constexpr UniverseClasses::List pause = "BattleTrainingPauseBusiness";

// Takes last before first, so that a row can give last alone. Both have the same type, so the
// compiler won't notice if they are swapped.
BattleKind Battle(SceneType type, const char* name, const BattleSceneManifest::Files& manifest,
                  UniverseClasses::List last = {}, UniverseClasses::List first = {}) {
    return {{type, name, "BattleMainPanel", datas, tools, businesses}, manifest, first, last};
}

std::span<const BattleKind> Kinds() {
    using enum SceneType;
    // Static, because each universe keeps a reference to its row. The two 1v1 single-way types
    // share a name and a manifest and differ only in type.
    static const BattleKind kinds[] = {
        Battle(BattleScene5V5, "BS5V5Universe", BattleScene5V5Manifest, clock,
               "CloudMonitorBusiness?CloudNetMonitor"),
        Battle(NewPlayerMap1V1, "BSNewplayer1V1Universe", NewPlayer1V1Manifest),
        Battle(NewPlayerMap5V5, "BSNewplayer5V5Universe", NewPlayer5V5Manifest, clock),
        Battle(SingleWayBattle, "BS5V5SingleWayUniverse", BattleSingleWayManifest, clock),
        Battle(BattleAdvanceTeach, "BSTrainingAdvanceUniverse", BattleAdvanceTeachManifest, pause),
        Battle(BattleWildTeach, "BSTrainingWildUniverse", BattleWildTeachManifest, pause),
        Battle(BattlePreciseTeach, "BSTrainingPreciseUniverse", BattlePreciseTeachManifest, pause),
        Battle(BattleHeroPractice, "BSTrainingHeroPracticeUniverse", BattleHeroPracticeManifest, pause),
        Battle(SingleWay1v1, "BS1V1SingleWayUniverse", SingleWay1v1Manifest, clock),
        Battle(SingleWay1v1Arena, "BS1V1SingleWayUniverse", SingleWay1v1Manifest, clock),
        Battle(FireMatch5V5, "BS5V5FireUniverse", FireMatch5V5Manifest, clock),
    };
    return kinds;
}
}   // namespace

Ref<SceneUniverse> BSBaseUniverse::Create(SceneType type) {
    // A new battle type needs a row in Kinds, and SceneHelper::IsBattle must agree: a test
    // compares the two.
    for (const BattleKind& kind : Kinds())
        if (kind.type == type) return make<BSBaseUniverse>(kind);
    return nullptr;
}

// Goes through both watching and playing, though one scene uses only one of them, so the result
// doesn't depend on the player's role. A new list must be added here, or its names go unchecked.
void BSBaseUniverse::FindMissing(std::set<std::string>& names) {
    UniverseClasses::FindMissing(datas, tools, businesses, names);
    for (const UniverseClasses::List more : {watching, playing, camera})
        UniverseClasses::FindMissing({}, {}, more, names);
    // This also reaches clock and pause. Six rows share clock, but the set keeps a missing name
    // once.
    for (const BattleKind& kind : Kinds()) {
        UniverseClasses::FindMissing({}, {}, kind.first, names);
        UniverseClasses::FindMissing({}, {}, kind.last, names);
    }
}

// Keeps a reference to the kind, so the kind must live as long as the scene; Create passes rows of
// a static table.
BSBaseUniverse::BSBaseUniverse(const BattleKind& kind)
    : SceneUniverse(kind), kind_(kind), manifest_(kind.manifest) {}

void BSBaseUniverse::OnInitDatas(GameDataSet& set) {
    SceneUniverse::OnInitDatas(set);
    set.Add(manifest_);
}

// The lists follow a fixed order: the kind's first, those of the base class, the list for the
// role, the camera, the kind's last. In a BattleScene5V5 that puts CloudMonitorBusiness, if
// switched on, at the front and BattleServerTimeBusiness at the end.
void BSBaseUniverse::OnInitBusiness(GameBusinessSet& set) {
    UniverseClasses::Fill(set, kind_.first);
    SceneUniverse::OnInitBusiness(set);
    // The role is read once, here. A player who becomes a referee later keeps this scene's list
    // and input handler.
    if (SummonerMgr::Instance().IsReferee()) {
        input_ = std::make_unique<WatchBattleSceneInput>();
        UniverseClasses::Fill(set, watching);
    } else {
        input_ = std::make_unique<NormalBattleSceneInput>();
        UniverseClasses::Fill(set, playing);
    }
    UniverseClasses::Fill(set, camera);
    UniverseClasses::Fill(set, kind_.last);
}

void BSBaseUniverse::OnStart() {
    SceneUniverse::OnStart();
    SettingMgr& settings = SettingMgr::Instance();
    // OnEnd removes this with an equal binding, so the two expressions must change together.
    settings.CurrentSetting().BattleFPS.AddListener(bind<&BSBaseUniverse::OnBattleFpsChange>(this));
    settings.AppSetting().BonesPerVertex = settings.GetCurrentQuality() == AppQuality::High ? 2 : 1;
    GameApp::Instance().SetLastBattleType(sceneType());
    hasStarted_ = true;
    if (sceneType() == SceneType::BattlePreciseTeach)
        BattleDataManager::Instance().GestureDistributionMode = BattleDataManager::Custom;

    WwiseController::Instance().SetState("Ambient", "Usual");
    WwiseController::Instance().SetState("Stage", "");
    WwiseHelper::PostGlobalSoundEvent("Battle_Start");
    const int voice = UserInfoManager::Instance().voicePackage.Value();
    // All three get the type Battle, by which OnEnd unloads them together. Voice package 2, for
    // example, asks for game_state_voc_2.
    for (const std::string& bank :
         {std::string("Music_Battle"), std::string("Battle"), "game_state_voc_" + std::to_string(voice)})
        WwiseController::Instance().LoadBank(bank, BankType::Battle);
}

void BSBaseUniverse::OnEnd() {
    SettingMgr::Instance().CurrentSetting().BattleFPS.RemoveListener(
        bind<&BSBaseUniverse::OnBattleFpsChange>(this));
    WwiseController::Instance().UnloadBanks(BankType::Battle, 0);
    WwiseController::Instance().LoadBank("Lobby", BankType::Lobby);
    ClusterRenderManager::StaticClear();
    WaterManager::StaticClear();
    // Input stops here, although input_ still exists.
    hasStarted_ = false;
    WwiseController::Instance().SetState("Ambient", "Usual");
    WwiseController::Instance().SetBusState(BusState::HighcutOff);
    UserInfoManager::Instance().IsAllUser = false;
    NetManager::Instance().DisposeRemote(RemoteType::COMBAT);
    SceneUniverse::OnEnd();
}

void BSBaseUniverse::OnBattleFpsChange(BattleFPSType current) {
    GameApp::Instance().SetTargetFrameRate(current == BattleFPSType::HIGH ? 60 : 30);
}

// Calls a component of the battle's scene, if that exists.
template <class T> static void Call(void (T::*method)()) {
    if (T* const component = T::Instance()) (component->*method)();
}

// Opens the batches of the drawers, to which the tools and businesses add while they update.
void BSBaseUniverse::OnUpdate(float) {
    Call(&HUDDrawer::BeginDraw);
    Call(&MinimapDrawer::BeginDraw);
}

// Closing the batches comes last, so that they hold what was added during the frame's updates.
// FOWDrawer is updated before the skill input and drawn after it.
void BSBaseUniverse::OnLateUpdate() {
    Call(&FOWDrawer::ManualUpdate);
    Call(&ClusterRenderManager::OnRender);
    // Needs no Call: this Instance returns a reference, so there is no null to check.
    SkillInputMgr::Instance().Update();
    Call(&FOWDrawer::Draw);
    Call(&MinimapDrawer::EndDraw);
    Call(&HUDDrawer::EndDraw);
}

// The flag is tested first because input_ is null until OnInitBusiness has chosen a handler. False
// tells the caller that the gesture wasn't used.
bool BSBaseUniverse::OnGesture(const Gesture& gesture) { return hasStarted_ && input_->OnGesture(gesture); }

bool BSBaseUniverse::OnGamepadJoystick(GamepadEvent::PadJoystickIndex index, const Vector2& axis,
                                       float angle) {
    return hasStarted_ && input_->OnGamepadJoystick(index, axis, angle);
}

bool BSBaseUniverse::OnKey(KeyboardEvent::KeyCode keyCode, KeyboardEvent::KeyEvent keyEvent) {
    return hasStarted_ && input_->OnKey(keyCode, keyEvent);
}
