/*
 * Takes the player from the loading screen into a battle, or back out if it ends early. SetScene
 * picks the map; the updates then bring in the battle's scene step by step, advance the shared
 * progress and report it to the server. When the battle starts, the loading scene is removed. If
 * it ends before that, an error event goes out, which BSEndBusiness turns into a window, a short
 * wait for results and the way out of the battle. Flags cleared by std::exchange keep one-time
 * reports from being sent twice.
 */
#include "battle/scene/loading_business.h"
#include "base/game_time.h"
#include "base/stopwatch_mgr.h"
#include "base/system_time.h"
#include "battle/actors/events.h"
#include "battle/effects/events.h"
#include "battle/offline/local_server_mgr.h"
#include "battle/scene/events.h"
#include "battle/scene/loading_data.h"
#include "battle/view/battle_camera.h"
#include "battle/watching/events.h"
#include "battle/world/terrain.h"
#include "core/app/scene_universe_mgr.h"
#include "core/app/user_info_manager.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/gamepad/game_pad_mgr.h"
#include "core/panels/windows/common_window_mgr.h"
#include "core/panels/windows/window.h"
#include "core/settings/define_config_mgr.h"
#include "core/settings/events.h"
#include "core/sound/wwise_controller.h"
#include "lobby/login/events.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/records/battle_end_data.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/lobby_reconnect_manager.h"
#include "lobby/rooms/room.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/select/referee.h"
#include "lobby/tournaments/competition_end.h"
#include "lobby/training/training_state.h"
#include "net/recovery/events.h"

using namespace GameUI;

namespace Event = UILogicEventDefine;
using Message = GameMsg::MsgLoginBSRate;

void BaseLoadingBusiness::OnInit() {
    ProgressorMgr::Instance().AddProgressor(mapObjects_);
    UserInfoManager::Instance().UserState.SetValue(UIEnum::UserState::BattleLoading);
    progress_.emplace(ProgressorIdentify::BattleLoading);
}

void BaseLoadingBusiness::OnStart() {
    Window::CloseAllTipPanel();
    LocalServerMgr::Instance().RecordLoadingStart();
    StopwatchMgr::BeginStopwatch("Loading the battle");
    Listen<&This::OnMapObject>(Event::UILogicEvent_MAP_OBJRecv);
    Listen<&This::OnMapObjectsDone>(Event::UILogicEvent_MAP_OBJ_DONE);
    Listen<&This::OnBattleStart>(Event::UILogicEvent_BattleStart);
    Listen<&This::OnInsEnd>(LevelEventDefine::BATTLE_INS_END);
    SetScene();
    GamePadMgr::Instance().Mode.SetValue(GamePadMode::GamePad);
}

void BaseLoadingBusiness::OnEnd() { LocalServerMgr::Instance().RecordLoadingEnd(); }

// The group holds the address of mapObjects_, a member, so it must be gone before this object is.
void BaseLoadingBusiness::OnDispose() {
    ProgressorMgr::Instance().RemoveProgressorGroup(ProgressorIdentify::BattleLoading);
}

void BaseLoadingBusiness::SetScene() {
    const Ref<MobaRoom::Room> room = MobaRoom::RoomMgr::Instance().CurRoom();
    SetScene(room ? room->RoomInfo->InstanceType : 0, "BattleLoadingPanel");
}

void BaseLoadingBusiness::SetScene(int mapId, const char* panel) {
    if (panel) Core().UI().Show(panel);
    terrain_ = MapDataMgr::Instance().GetTerrainData(mapId);
    // With terrain_ null, AddBattleScene does nothing, so no battle is added.
    if (!terrain_)
        return GameLogging::Error("Can't load the battle: map {0} is missing from the map table", mapId);
    Raise(Event::UILogicEvent_NextScene, terrain_->Scene);
}

void TrainingLoadingBusiness::SetScene() {
    MapDataMgr& maps = MapDataMgr::Instance();
    const Ref<MobaRoom::Room> room = MobaRoom::RoomMgr::Instance().CurRoom();
    // A scene type set in CurSceneType takes precedence over the room; SceneType() means that none
    // is set. A set type missing from the map table ends in the error below, even if there is a
    // room.
    const MapData* const chosen =
        maps.CurSceneType != SceneType() ? maps.GetTerrainData(maps.CurSceneType) : nullptr;
    int mapId = 0;
    if (chosen) {
        // Used up, so that the next loading doesn't take it again.
        maps.CurSceneType = SceneType();
        mapId = chosen->BattleMapId;
    } else if (maps.CurSceneType == SceneType() && room)
        mapId = room->RoomInfo->InstanceType;
    else
        GameLogging::Error("Can't tell which map the battle uses");
    const MapData* const map = maps.GetTerrainData(mapId);
    const SceneType scene = map ? map->Scene : SceneType();
    BaseLoadingBusiness::SetScene(
        mapId, scene == SceneType::NewPlayerMap5V5           ? "BattleLoadingNewPlayer5V5Panel"
               : TrainingStateHelper::IsTrainingScene(scene) ? "BattleLoadingNewPlayer1V1Panel"
                                                             : nullptr);
}

// Opens the way for the final report: ReportProgress holds back ACTION_RATE_DONE until
// AllowRateDone is set.
void BaseLoadingBusiness::OnMapObjectsDone() {
    BattleLoadingData::Instance().AllowRateDone = true;
    mapObjects_.Tick(100);
}

void BaseLoadingBusiness::OnUpdate(float) {
    const Ref<Summoner> player = SummonerMgr::Instance().Player();
    if (!player) return GameLogging::Error("Can't load the battle: the local player is unknown");
    AddBattleScene();
    progress_->Tick();
    if (DefineConfigMgr::SupportPM) Raise(Event::UILogicEvent_Battle_LoadInfo, *progress_);
    BattleLoadingData& data = BattleLoadingData::Instance();
    data.LoadingRate = progress_->Percentage();
    if (const Ref<MobaRoom::Room> room = MobaRoom::RoomMgr::Instance().CurRoom())
        room->RoomInfo->SetSeatInfoRate(
            player->IsReferee() ? RefereeManager::Instance().currRefereeSummonerId() : player->InstanceID(),
            data.LoadingRate);
    ReportProgress();
    if (!progress_->Done() || std::exchange(done_, true)) return;
    StopwatchMgr::EndStopwatch("Loading the battle");
}

void BaseLoadingBusiness::ReportProgress() {
    BattleLoadingData& data = BattleLoadingData::Instance();
    UserInfoManager& user = UserInfoManager::Instance();
    // The scene may bring no preload part; then being added is enough.
    const bool ready = addedBattle_ && (!preCache_ || preCache_->Progress().Done());
    // Since ready is true here, this reads IsAllUser and sets it to false. The first call that
    // reads true sends the message, and later ones read false.
    if (ready && std::exchange(user.IsAllUser, user.IsAllUser && !ready)) {
        LoadingHelper::BSRateToServer(Message::ACTION_RATE_MAP_OK, 100);
        Raise(Event::UILogicEvent_LoadingMapOK, true);
        GameLogging::Info("Battle login: map loaded");
    }
    constexpr int sendIntervalFrames = 5;
    // The counter comes first in the condition, so it grows at each call. If the rate has risen by
    // the fifth call, it is sent and counting starts again from 0; if not, the next chance is the
    // tenth.
    if (++sendInterval_ % sendIntervalFrames == 0 && data.DisplayRate <= 99 &&
        data.LastSendRate < data.LoadingRate) {
        sendInterval_ = 0;
        data.LastSendRate = data.LoadingRate;
        LoadingHelper::BSRateToServer(Message::ACTION_RATE, data.LoadingRate);
    }
    // Both the actual rate and the displayed one must have passed 99, so the display catches up
    // before the server is told. Clearing AllowRateDone makes this happen once.
    if (data.LoadingRate > 99 && data.DisplayRate > 99 && std::exchange(data.AllowRateDone, false)) {
        LoadingHelper::BSRateToServer(Message::ACTION_RATE_DONE, 100);
        Raise(Event::UILogicEvent_LoadingRateDone);
        GameLogging::Info("Battle login: everything loaded");
    }
}

// In two steps in separate frames, once the loading screen has had time to appear.
void BaseLoadingBusiness::AddBattleScene() {
    constexpr int screenDelayFrames = 15;
    const bool over = UserInfoManager::Instance().UserState.Value() == UIEnum::UserState::BattleEnd;
    // The first 14 calls only count; the 15th may begin. A battle that is already over isn't added
    // any more.
    if (addedBattle_ || ++yieldFrame_ < screenDelayFrames || !terrain_ || over) return;
    SceneUniverseMgr& scenes = SceneUniverseMgr::Instance();
    // True means that preloading goes on, so the scene is added in a later frame, at the first
    // false.
    if (scenes.PreloadScene(terrain_->Scene)) return;
    scenes.AddWithScene(terrain_->Scene);
    addedBattle_ = true;
    // Adding the scene may have put its own part into the group. Whatever isn't mapObjects_ is
    // taken for it; with several, the last one counts.
    if (const ProgressorGroup* const bar =
            ProgressorMgr::Instance().GetProgressorGroup(ProgressorIdentify::BattleLoading))
        for (const IProgressor* const part : bar->ListProgressor())
            if (part != &mapObjects_) preCache_ = part;
}

void BaseLoadingBusiness::OnBattleStart() {
    const Ref<This> alive = this;   // keeps this alive while its scene is removed
    LocalServerMgr::Instance().RecordBattleStart();
    // From here on, BATTLE_INS_END no longer means an end during loading, and OnInsEnd ignores it.
    mustReportEnd_ = false;
    SceneUniverseMgr::Instance().RemoveWithScene(scene_);
    if (BattleCamera* const camera = BattleCamera::Instance()) camera->SetEnable(true);
}

void BaseLoadingBusiness::OnInsEnd() {
    if (!std::exchange(mustReportEnd_, false)) return;
    const UserInfoManager& user = UserInfoManager::Instance();
    if (user.IsInBattle()) Raise(Event::UILogicEvent_Battle_End_InLoading);
    BattleErrorInfo error{"Battle.End", UIEnum::WindowsPriority::BattleEnd};
    Raise(BattleEvent::BATTLE_END_BACK_LOBBY, error);
}

void BSEndBusiness::OnStart() { Listen<&BSEndBusiness::OnBattleError>(BattleEvent::BATTLE_END_BACK_LOBBY); }

void BSEndBusiness::OnBattleError(const BattleErrorInfo& error) {
    if (error.errorCode.empty()) return;
    // While a battle loads, both its scene and the loading scene contain this business.
    const SceneUniverse* const focused = SceneUniverseMgr::Instance().FocusScene();
    if (focused && focused->sceneType() != Core().SceneType()) return;
    // The lobby and the battle server may both say so.
    if (CommonWindowMgr::Instance().HasWindow(error.errorCode)) return;
    WindowOptions options;
    options.priority = error.priority;
    // The window can outlive this business, so the callback holds it weakly and does nothing once
    // it is gone. Either answer counts as confirmation.
    options.okCallback = [self = Weak(this)](bool) {
        if (self) self->OnConfirmed();
    };
    Window::Alert(error.errorCode, options);
}

void BSEndBusiness::OnConfirmed() {
    confirmedAt_ = SystemTime::Steady();
    waiting_.Begin();
}

// If the line was broken when the battle ended, the battle's server may say so seconds before the lobby does.
static bool IsLobbyLate() {
    // Referees get no results, and neither does who plays on this device.
    if (SummonerMgr::Instance().IsReferee() || LocalServerMgr::Instance().Running()) return false;
    using enum MobaRoom::RoomStates;
    // No room means there is nothing to wait for; a room still in one of these two states hasn't
    // heard of the end.
    const Ref<MobaRoom::Room> room = MobaRoom::RoomMgr::Instance().CurRoom();
    return room && (room->RoomInfo->States == SelectHeroReady || room->RoomInfo->States == EnterBS);
}

void BSEndBusiness::OnUpdate(float) {
    constexpr int maxWaitMs = 10'000;
    if (!confirmedAt_) return;
    const bool hasBegun = Core().SceneType() != SceneType::MobaLoading;
    const bool hasResults = BattleResultData::Instance().battleEndData.bLobbyEnd;
    // Waiting goes on only while all four conditions hold. Confirmed at 50,000, it stops at the
    // first update from 60,000 on, or earlier if the results arrive.
    if (hasBegun && !hasResults && IsLobbyLate() && SystemTime::Steady() - confirmedAt_ < maxWaitMs) return;
    // Cleared before leaving, so that later updates return at once and the exit isn't repeated.
    confirmedAt_ = 0;
    waiting_.End();
    if (hasBegun && ShowBattleResults()) return;
    WwiseHelper::PostGlobalSoundEvent("battle_abnormal_exit");
    ReconnectHelper::BattleEndBackLobby();
}

void LoadingBusiness::OnStart() {
    Listen<&LoadingBusiness::OnLoading>(LobbyEvent::LOADING_REFRESH_START_TIME);
}

void LoadingBusiness::OnLoading() {
    isWaiting_ = true;
    startTime_ = Clocks::Client().Now();
}

void LoadingBusiness::OnUpdate(float) {
    constexpr int MAXTIMEOUT = 5000;
    // Started at 12,000, this still waits at 17,000 and acts from 17,001.
    if (!isWaiting_ || Clocks::Client().Now() - startTime_ <= MAXTIMEOUT) return;
    isWaiting_ = false;
    Waiting::EndAll();
    Core().UI().Hide("LoadingTipsPanel");
}
