#pragma once
#include "battle/watching/witness_battles.h"

// Tells the player that there is nothing to watch any more, and leads him back to the lobby.
void GiveUpWatching();

// The loading screen of a watched battle: fetches who plays, and begins when all is loaded and the time has
// come.
class WatchReadyBusiness final : public BaseSceneBusiness, public IUpdate {
    void OnStart() override;
    void OnUpdate(float) override;
    void OnEnd() override;
    static void ChooseWatched();
    void OnWatchData(Ref<PlayBattleData> battle, Ref<PlayBattleData>);
    Routine LoadPlayers(Ref<PlayBattleData> battle);
    void OnCountDownFinish();
    void OnRateDone();

    RoutineId loading_;
    bool isRateDone_ = false, isWatchLoadingReady_ = false, isDone_ = false;
};

// Follows a running battle from two minutes ago: all that was there then, and from there on block after
// block.
class PullWatchDataBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnEnd() override;
    void OnWatchData(Ref<PlayBattleData> battle, Ref<PlayBattleData>);
    void OnMapOk() { bIsMapOk_ = true; }
    void OnInsEnd() { decided_ = true; }
    void Start(Routine routine);
    Routine PullWarInfo();
    void Begin();
    Routine PullSnapshot(int number);
    Routine PullBlocks();
    Routine TellBreaks();
    bool IsBattleEnd() const;   // the block with its last frame has come

    Ref<PlayBattleData> battle_;
    WatchDataDefine::WarInfo warInfo_;   // the latest
    int nextBlock_ = 0;
    bool bIsMapOk_ = false, begun_ = false, decided_ = false;   // decided: who has won was shown
    std::vector<RoutineId> pulling_;
};

// Gives the battle what was told in each frame, when the timeline comes to it.
class WatchContentControl final : public BaseSceneBusiness {
    void OnStart() override;
    void OnFrame(int frame, int);
};

// For developers: writes what was downloaded to files, at the end.
class WatchWriteBusiness final : public BaseSceneBusiness {
    void OnEnd() override;
    std::string room_;   // nothing is told of the room yet
};
