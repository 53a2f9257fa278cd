#pragma once
#include "battle/watching/witness_battles.h"

// Tells the player that there is nothing left to watch, and returns to the lobby.
void GiveUpWatching();

// The loading screen of a watched battle: downloads the list of players, and starts when everything is loaded
// and the countdown is over.
class WatchReadyBusiness final : public BaseSceneBusiness, public IUpdate {
    using This = WatchReadyBusiness;
    void OnStart() override;
    void OnUpdate(float) override;
    void OnEnd() override;
    static void ChooseWatched();
    void OnWatchData(Ref<PlayBattleData> battle);
    Routine LoadPlayers(Ref<PlayBattleData> battle);
    void OnCountDownFinish();
    void OnRateDone();

    RoutineId loadingRoutine_;
    bool isRateDone_ = false, isWatchLoadingReady_ = false, isDone_ = false;
};

// Follows a running battle with two minutes' delay: downloads a snapshot, then one block after another.
class PullWatchDataBusiness final : public BaseSceneBusiness {
    using This = PullWatchDataBusiness;
    void OnStart() override;
    void OnEnd() override;
    void OnWatchData(Ref<PlayBattleData> battle);
    void OnMapOk() { mapReady_ = true; }
    void OnInsEnd() { endReported_ = true; }
    void GiveUp();   // unless the player knows already that the battle is over
    void Start(Routine routine);
    Routine PullWarInfo();
    void Begin();
    Routine PullSnapshot(int number);
    Routine PullBlocks();
    Routine ReportInterruptions();
    bool IsBattleEnd() const;   // true if the block with the last frame has arrived

    Ref<PlayBattleData> battle_;
    WatchDataDefine::WarInfo warInfo_;   // the latest one
    int nextBlock_ = 0;
    bool mapReady_ = false, hasBegun_ = false;
    bool endReported_ = false;   // to the player
    std::vector<RoutineId> pullRoutines_;
};

// Passes the messages of each frame to the battle when the timeline reaches it.
class WatchContentControl final : public BaseSceneBusiness {
    void OnStart() override;
    void OnFrame(int frame);
};

// For developers: when the battle ends, writes the downloaded data to files, except for frames already shown.
class WatchWriteBusiness final : public BaseSceneBusiness {
    void OnEnd() override;
    std::string room_;   // always empty so far
};
