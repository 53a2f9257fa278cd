#include "lobby/training/training_state.h"
#include "net/messages/lobby_msg_proto.h"
#include "net/messages/training_rooms.h"
#include "net/net_manager.h"

void TrainingStateHelper::NotifyState(State state, int seconds) {
    GameMsg::TrainingNotifyStateRequest news;
    news.Event = state;
    news.Time = seconds;
    NetManager::Instance().SendToServerLobbyProtocol(GameMsg::ELobbyMsgProto::TrainingNotifyEvent, news);
}
bool TrainingStateHelper::IsTrainingScene(SceneType type) {
    using enum SceneType;
    constexpr SceneType trainings[] = {NewPlayerMap1V1, NewPlayerMap5V5,    BattleAdvanceTeach,
                                       BattleWildTeach, BattlePreciseTeach, BattleHeroPractice};
    return std::ranges::count(trainings, type);
}
