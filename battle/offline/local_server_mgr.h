#pragma once
#include "base/timer.h"
#include "core/app/scene_type.h"
#include "lobby/ports/offline.h"
#include "net/messages/training_rooms.h"
#include <deque>

// Battles without a network: starts the battle server on this device and the lobby beside it when somebody
// wants to play, and stops them. What they are to do waits until they are there.
class LocalServerMgr : public Object, public TSingleton<LocalServerMgr> {
public:
    bool Running() const { return isStartServer_; }
    void OnUpdate(float elapse);
    void Dispose() override;

    // A training, or a match that the lobby leaves to this device. When nothing comes of it, the player is
    // told and goes back to the lobby.
    void CreateBSClientTrainingRoom(SceneType sceneType, const Ref<GameMsg::TeachRoomCreateRequest>& room);
    void EnterTrainingRoom(SceneType scene, int room = 0);   // 0: with whom its file names
    void CreateBSClientMatchRoom(const Ref<GameMsg::MatchRoomEnterRequset>& room);
    void OnAnswered();   // he knows where the battle is, or that there is none

    void StartServer();
    void StopServer();
    void RestartServer();

    // Sends commands, one a frame: to the simulated lobby once a battle server is free, and to the real one
    // once it is connected. The latter are sent again on the next connection, also after a restart, until
    // their answers come.
    void AddBSCommand(int id, const Ref<GameMsg::Message>& message) {
        allBSCommand_.push_back({id, message});
    }
    void AddLSCommand(int id, const Ref<GameMsg::Message>& message);
    void OnLSAnswer(int id);

    // Whether the guide of new players has to do without battles, as this device can't play them.
    bool IsNeedSkipGuide() const;
    void RecordStartLocalBattleServer();
    void RecordStartLocalBattleServerFail();
    void RecordBattleStart();   // it plays them
    void RecordLoadingStart();
    void RecordLoadingEnd();
    void RecordSkipNewbieGuide(int step);
    void ResetData();

private:
    struct Command {
        int id;
        Ref<GameMsg::Message> message;
        enum { Waits, Sent, SentInVain } state = Waits;
    };
    void RunBSCommand();
    void RunLSCommand();
    void RecallLSCommands();
    void KeepLSCommands() const;
    void Wait();
    void OnRefused(int);
    void OnLoadingTimeout(int);
    void OnGSLoad(const EventArg&, const EventArg& argument);

    bool isStartServer_ = false, isStopServer_ = false, isCheckedNet_ = false;
    std::deque<Command> allBSCommand_, allLSCommand_;
    std::string whose_;   // the player for whom the latter speak
    int lastBattlePort_ = 0;
    Ref<ITimer> loadingTimeoutTimer_, refusalTimer_;
    Subscriptions whileRunning_;
};

void RegisterOffline();
