/*
 * Downloads a battle piece by piece and plays it as if its server were sending it. During loading,
 * WatchReadyBusiness picks a player to follow, connects and fetches the packet with the players.
 * PullWatchDataBusiness polls the battle's progress and, once it has begun, starts routines for
 * the snapshot, the blocks and the detection of interruptions. Blocks fill watchBlockDict and
 * raise the timeline's FeatureFrame; as the timeline advances, WatchContentControl plays the
 * packet of the frame reached. WatchWriteBusiness saves the packets still held at the end.
 */
#include "battle/watching/watch_download.h"
#include "base/files.h"
#include "base/game_time.h"
#include "battle/scene/rts_module.h"
#include "battle/watching/events.h"
#include "battle/watching/timeline.h"
#include "core/app/core_util.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/events.h"
#include "engine/engine.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/lobby_reconnect_manager.h"
#include "lobby/rooms/room.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/select/referee.h"
#include "native/packages/file_manager.h"
#include "net/net_manager.h"
#include "net/ping/ping_service.h"
#include <filesystem>

using Define = WatchDataDefine;
namespace Event = UILogicEventDefine;

void GiveUpWatching() {
    BattleErrorInfo error{"Battle.End", UIEnum::WindowsPriority::BattleEnd};
    Raise(BattleEvent::BATTLE_END_BACK_LOBBY, error);
}

// ---- Loading screen

void WatchReadyBusiness::OnStart() {
    ChooseWatched();
    RTSModule::Rts_Reset();
    WitnessBattleManager::Instance().WatchData.AddListener(whileRunning.bind<&This::OnWatchData>(this));
    Listen<&This::OnCountDownFinish>(Event::UILogicEvent_LoadingCountDownFinish);
    Listen<&This::OnRateDone>(Event::UILogicEvent_LoadingRateDone);
}

void WatchReadyBusiness::OnEnd() { Core().Coroutine().Stop(loadingRoutine_); }

// Selects the first player of the room, whom the loading screen also follows.
void WatchReadyBusiness::ChooseWatched() {
    const Ref<Summoner> ownPlayer = SummonerMgr::Instance().Player();
    const Ref<MobaRoom::Room> room = MobaRoom::RoomMgr::Instance().CurRoom();
    if (!ownPlayer || !room) return;
    std::string& watched = ownPlayer->SummonerWatchInfo.WatchUid;
    Ref<Summoner> chosen;
    for (const MobaRoom::SeatInfo& seat : room->RoomInfo->SeatsInfo) {
        const Ref<Summoner> player = seat.Summoner();
        if (!player) continue;
        const bool isOtherPlayer = !player->IsPlayer() && seat.Camp != MobaRoom::Camp::Referee;
        // The first occupied seat serves as a fallback until another player who isn't a referee is
        // found. With the seats own player, referee, A, the choice is first the own player and
        // then A.
        if (isOtherPlayer || !chosen) chosen = player;
        if (isOtherPlayer) break;
    }
    if (!chosen) return;
    // Keeps a player who was selected earlier.
    if (watched.empty()) watched = chosen->InstanceID();
    RefereeManager& referee = RefereeManager::Instance();   // may still refer to a player of another room
    if (!room->RoomInfo->IsInRoom(referee.currRefereeSummonerId())) referee.currRefereeSummoner = chosen;
}

void WatchReadyBusiness::OnWatchData(Ref<PlayBattleData> battle) {
    if (!battle) return;
    // WatchPlay fails until this connection exists, so it is requested before the loading file.
    if (battle->server) NetManager::Instance().ConnectServer(battle->server, RemoteType::WATCH);
    // A routine still running would go on loading the previous battle.
    Core().Coroutine().Stop(loadingRoutine_);
    loadingRoutine_ = Core().Coroutine().Start(LoadPlayers(battle));
}

// Tries up to 60 times with pauses of two seconds, so for about two minutes plus the time of the
// requests. An ERROR ends this at once, while a file that isn't ready, has no packet or comes
// before the connection is tried again.
Routine WatchReadyBusiness::LoadPlayers(Ref<PlayBattleData> battle) {
    constexpr int maxTries = 60;
    WatchFile file(EWitnessUrl::Url_Loading);
    co_await Seconds{1};
    for (int i = 0; i < maxTries; ++i) {
        co_await file.DownLoad(battle);
        if (file.Status() == Define::SUCCESS && !file.Packages().empty() &&
            WatchHelper::WatchPlay(file.Packages()[0])) {
            WatchDataMgr::Instance().watchLoadingDict.emplace(0, file.Packages()[0]);
            co_return;
        }
        GameLogging::Error("Can't load the start of the watched battle: {0}", file.StatusName());
        if (file.Status() == Define::ERROR) break;
        co_await Seconds{2};
    }
    GiveUpWatching();
}

void WatchReadyBusiness::OnCountDownFinish() { isWatchLoadingReady_ = true; }
void WatchReadyBusiness::OnRateDone() { isRateDone_ = true; }

void WatchReadyBusiness::OnUpdate(float) {
    // The two events may come in either order. The exchange is reached only when both have
    // arrived, and it lets the start be announced just once.
    if (!isRateDone_ || !isWatchLoadingReady_ || std::exchange(isDone_, true)) return;
    Raise(Event::UILogicEvent_Ins_Start);
}

// ---- Battle

void PullWatchDataBusiness::OnStart() {
    Listen<&This::OnMapOk>(Event::UILogicEvent_LoadingMapOK);
    Listen<&This::OnInsEnd>(LevelEventDefine::BATTLE_INS_END);
    WitnessBattleManager::Instance().WatchData.AddListener(whileRunning.bind<&This::OnWatchData>(this));
}

void PullWatchDataBusiness::OnEnd() {
    for (const RoutineId routine : std::exchange(pullRoutines_, {})) Core().Coroutine().Stop(routine);
}

void PullWatchDataBusiness::Start(Routine routine) {
    pullRoutines_.push_back(Core().Coroutine().Start(std::move(routine)));
}

void PullWatchDataBusiness::OnWatchData(Ref<PlayBattleData> battle) {
    if (!battle) return;
    battle_ = battle;
    // The list also keeps routines that have finished, so polling starts once. Newer data just
    // replaces battle_, which the routines read again for each request.
    if (pullRoutines_.empty()) Start(PullWarInfo());
}

void PullWatchDataBusiness::GiveUp() {
    // More than one routine can find that the battle is over, but the player must be sent back
    // only once.
    if (!std::exchange(endReported_, true)) GiveUpWatching();
}

// If the server doesn't report the battle for half a minute although the lobby is connected, it has
// restarted.
Routine PullWatchDataBusiness::PullWarInfo() {
    constexpr int triesInHalfMinute = 6, triesInFiveMinutes = 60;
    int failedTries = 0;
    WatchFile file(EWitnessUrl::Url_WarInfo);
    while (!warInfo_.HasEnded()) {
        co_await Seconds{5};
        co_await file.DownLoad(battle_);
        if (file.Status() != Define::SUCCESS) {
            // Failures while the lobby is disconnected say nothing about the battle's server, so
            // the count starts again. With five seconds between tries, 6 failures take half a
            // minute and 60 take five minutes.
            failedTries = NetManager::Instance().IsConnect(RemoteType::LOBBY, true) ? failedTries + 1 : 0;
            // True while the battle's players are still loading.
            const bool playersLoading = !hasBegun_ && file.Status() == Define::NOT_READY;
            if (failedTries < (playersLoading ? triesInFiveMinutes : triesInHalfMinute)) continue;
            warInfo_ = {.battleCurFrame = 0, .endCode = 1};   // stops the other downloads
            GiveUp();
            co_return;
        }
        failedTries = 0;
        warInfo_ = file.WarInfo();
        // Frame 0 means that the battle hasn't begun. The exchange comes last, so hasBegun_ is set
        // only when Begin really runs.
        if (warInfo_.battleCurFrame && !warInfo_.HasEnded() && !std::exchange(hasBegun_, true)) Begin();
    }
    GameLogging::Info("The watched battle is at frame {0}", warInfo_.battleCurFrame);
    // The battle was over before it could be joined. Otherwise the remaining blocks are still to
    // be shown, and ReportInterruptions ends the visit after them.
    if (!hasBegun_) GiveUp();
}

void PullWatchDataBusiness::Begin() {
    Raise(Event::UILogicEvent_WatchBattleInsStart, warInfo_.battleCurFrame);
    // If a frame lasts 50 milliseconds, for example, the delay is 2400 frames. A battle at frame
    // 5150 is then requested at 2750, which gives snapshot 13 (frame 2600) and block 26. In a
    // battle younger than the delay, watching starts at frame 0.
    const int requestFrame = std::max(0, int(warInfo_.battleCurFrame) -
                                             Define::WATCHDELAYTIME / VirtualTime::ONE_FRAME_TIME),
              snapNum = requestFrame / Define::SNAPSHOTRANGE;
    nextBlock_ = snapNum * Define::SNAPSHOTRANGE / Define::BLOCKRANGE;
    GameLogging::Info("Watching from snapshot {0} and block {1}, up to 10 seconds before frame {2}", snapNum,
                      nextBlock_, requestFrame);
    // One frame before the snapshot, so that the next Tick reaches the snapshot's own frame: 2599
    // in the example above. This has to be set before blocks raise FeatureFrame, as the timeline
    // then starts to move.
    Timeline::Instance().FrameNotifier.SetValue(std::max(0, snapNum * Define::SNAPSHOTRANGE - 1));
    Start(PullSnapshot(snapNum));
    Start(PullBlocks());
    Start(ReportInterruptions());
}

Routine PullWatchDataBusiness::PullSnapshot(int number) {
    WatchFile file(EWitnessUrl::Url_Snap);
    // The snapshot's packet may be handled only when the map is there.
    co_await Until{[this] { return mapReady_; }};
    for (;;) {
        co_await file.DownLoad(battle_, number);
        if (file.Status() == Define::SUCCESS && !file.Packages().empty() &&
            WatchHelper::WatchPlay(file.Packages()[0]))
            break;
        GameLogging::Error("Can't load a snapshot of the watched battle: {0}", file.StatusName());
        // Once the battle has ended, a snapshot that still isn't ready is no longer waited for.
        if (file.Status() == Define::ERROR || warInfo_.HasEnded()) {
            GiveUp();
            co_return;
        }
        co_await Seconds{2};
    }
    WatchDataMgr::Instance().watchSnapDict.emplace(0, file.Packages()[0]);
    Raise(Event::UILogicEvent_MAP_OBJ_DONE);
}

bool PullWatchDataBusiness::IsBattleEnd() const {
    // True when the block with the last frame has been fetched. If the battle ended at frame 1250,
    // that is block 12, so nextBlock_ must have reached 13.
    return warInfo_.HasEnded() && int(warInfo_.battleCurFrame) / Define::BLOCKRANGE < nextBlock_;
}

Routine PullWatchDataBusiness::PullBlocks() {
    WatchFile file(EWitnessUrl::Url_Block);
    const std::int64_t battleTime = std::int64_t(warInfo_.battleCurFrame) * VirtualTime::ONE_FRAME_TIME;
    // A battle that is 4 seconds old is given another 11 before the first request. For one older
    // than 15 seconds the result is negative, as nothing is left to wait for.
    co_await Seconds{float(Define::WATCHREADYTIME - battleTime) / 1000};
    for (;;) {
        const auto requestedAt = Engine::Get().GameTime();
        co_await file.DownLoad(battle_, nextBlock_);
        if (file.Status() == Define::ERROR) {
            GameLogging::Error("Can't load a block of the watched battle: {0}", file.StatusName());
            co_return;
        }
        if (file.Status() == Define::SUCCESS) {
            // Packets carry no frame number here: the first belongs to the block's start frame and
            // the others follow one by one.
            int frame = int(file.StartFrame());
            for (const std::string& package : file.Packages())
                WatchDataMgr::Instance().watchBlockDict.emplace(frame++, package);
            // Frames without data must not be passed, as playback never goes back.
            int& last = Timeline::Instance().FeatureFrame;
            // A block that starts at 2600 with 100 packets allows playback up to 2699. One without
            // packets gives 2599, and the maximum keeps the earlier limit.
            last = std::max(last, frame - 1);
            // Must come before IsBattleEnd, which compares the last frame with the block to be
            // fetched next.
            ++nextBlock_;
            if (IsBattleEnd()) {
                GameLogging::Info("The watched battle ended at frame {0}, block {1}",
                                  Timeline::Instance().FeatureFrame, nextBlock_);
                co_return;
            }
        } else if (IsBattleEnd()) {
            // The end became known only after the block with the last frame had been fetched, so
            // there is no use in waiting for this one.
            GameLogging::Info("The watched battle ended before block {0}", nextBlock_);
            co_return;
        }
        // The time that the download took is part of the interval: after a request of 2 seconds, a
        // pause of 5 leaves 3 to wait.
        co_await Seconds{Define::BlockPause - float(Engine::Get().GameTime() - requestedAt)};
    }
}

// Reports interruptions, as requests on a lost connection take long to fail while the picture stands still.
// Also ends a battle that all players have left, because it has no winner.
Routine PullWatchDataBusiness::ReportInterruptions() {
    constexpr float intervalSeconds = 4;
    const Timeline& shown = Timeline::Instance();
    for (;;) {
        co_await Seconds{intervalSeconds};
        // Nothing is wrong while no block has arrived yet or while frames are left to show.
        if (shown.FeatureFrame <= 0 || shown.Frame() < shown.FeatureFrame) continue;
        if (IsBattleEnd()) {
            // The last available frame has been shown and no further block will follow.
            GiveUp();
            co_return;
        }
        // Given the same time as the interval between checks, so that the hint lasts until the
        // next check can renew it.
        GameUI::Window::Hint("Watch.NoConnection", intervalSeconds);
    }
}

void WatchContentControl::OnStart() {
    Timeline::Instance().FrameNotifier.AddListener(whileRunning.bind<&WatchContentControl::OnFrame>(this));
}

void WatchContentControl::OnFrame(int frame) {
    // Ignores jumps, as when the timeline is set to the snapshot's position.
    if (frame < 1 || frame > Timeline::Instance().FeatureFrame) return;
    auto package = WatchDataMgr::Instance().watchBlockDict.extract(frame);
    // Playback isn't held up by a gap: the timeline has already moved on to this frame and
    // continues with the next.
    if (!package) return GameLogging::Error("Frame {0} of the watched battle is missing", frame);
    WatchHelper::WatchPlay(package.mapped());
}

void WatchWriteBusiness::OnEnd() {
    const Ref<Summoner> player = SummonerMgr::Instance().Player();
    // The day, the player and the time are part of the path, which keeps the recordings of
    // different battles apart.
    const std::string folder = FileManager::Instance().GetCachePath(
        Format("WatchData/{0}/{1}/{2}", NetTools::DayTime(), player ? player->InstanceID() : "NoName",
               NetTools::TimeNow()));
    std::error_code failed;   // ignored: writing the files would fail, too
    std::filesystem::create_directories(folder, failed);
    const WatchDataMgr& data = WatchDataMgr::Instance();
    for (const auto& [name, packages] : {std::pair("SNAP", &data.watchSnapDict),
                                         {"BLOCK", &data.watchBlockDict},
                                         {"LOADING", &data.watchLoadingDict}}) {
        const std::string path = Format("{0}/{1}.txt", folder, name);
        std::string bytes;
        // The map yields packets in the order of their frames. They are joined without lengths or
        // frame numbers, and blocks contribute just the frames that weren't played.
        for (const auto& [frame, package] : *packages) bytes += package;
        if (WriteFile(path, bytes)) GameLogging::Info("Saved the watched battle to {0}", path);
    }
    WriteFile(Format("{0}/Room.txt", folder), room_);
}
