#pragma once
#include "base/singleton.h"
#include "base/subscriptions.h"
#include "base/timer.h"
#include "core/app/scene_type.h"
#include "lobby/ports/offline.h"
#include "protocol/messages/training_rooms.h"
#include <deque>

namespace GameMsg {
struct MsgReportGSLoad;
}   // namespace GameMsg

// Manages battles without a network: starts the battle server and the simulated lobby on this device when the
// player wants to play, and stops them. Commands wait until both are running.
class LocalServerMgr : public Object, public TSingleton<LocalServerMgr> {
    using This = LocalServerMgr;

public:
    bool Running() const { return isRunning_; }
    void OnUpdate(float elapse);
    void Dispose() override;   // also waits until the battle server has stopped

    // Start a training, or a match that the lobby leaves to this device. If that fails, the player is
    // notified and returns to the lobby.
    void CreateBSClientTrainingRoom(SceneType sceneType, const Ref<GameMsg::TeachRoomCreateRequest>& room);
    void EnterTrainingRoom(SceneType scene, int room = 0);   // 0: the room of the scene's map
    void CreateBSClientMatchRoom(const Ref<GameMsg::MatchRoomEnterRequset>& room);
    void OnAnswered();   // the client has received the battle's address, or an error

    void StartServer();
    void StopServer();
    void RestartServer();

    // Queue commands, which are sent one per frame: BS commands to the simulated lobby once a battle server
    // is free, LS commands to the real lobby once connected. LS commands are sent again after a reconnect or
    // restart, until they are answered.
    void AddBSCommand(int id, const Ref<GameMsg::Message>& message) {
        allBSCommand_.push_back({id, message});
    }

    void AddLSCommand(int id, const Ref<GameMsg::Message>& message);
    void OnLSAnswer(int id);

    // True if the guide must skip battles, because this device can't run them.
    bool IsNeedSkipGuide() const;
    void RecordStartLocalBattleServer();
    void RecordStartLocalBattleServerFail();
    void RecordBattleStart();   // this device can run battles
    void RecordLoadingStart();
    void RecordLoadingEnd();
    void RecordSkipNewbieGuide(int step);
    void ResetData();

private:
    struct Command {
        int id;
        Ref<GameMsg::Message> message;
        enum { Pending, Sent, Unanswered } state = Pending;
    };

    void RunBSCommand();
    void RunLSCommand();
    void LoadLSCommands();
    void SaveLSCommands() const;
    void Wait();
    void OnRefused();
    void OnLoadingTimeout();
    void OnGSLoad(const GameMsg::MsgReportGSLoad& load);

    bool isRunning_ = false, isStopping_ = false, isNetChecked_ = false;
    std::deque<Command> allBSCommand_, allLSCommand_;
    std::string ownerUid_;   // the player that allLSCommand_ belongs to
    int lastBattlePort_ = 0;
    Ref<ITimer> loadingTimeoutTimer_, refusalTimer_;
    Subscriptions whileRunning_;
};
