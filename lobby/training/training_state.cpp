#include "lobby/training/training_state.h"
#include "net/ask_lobby.h"
#include "net/messages/training_rooms.h"

void TrainingStateHelper::NotifyState(State state, int seconds) {
    TellLobby<&GameMsg::TrainingNotifyStateRequest::Event, &GameMsg::TrainingNotifyStateRequest::Time>(
        state, seconds);
}
bool TrainingStateHelper::IsTrainingScene(SceneType type) {
    using enum SceneType;
    constexpr SceneType trainings[] = {NewPlayerMap1V1, NewPlayerMap5V5,    BattleAdvanceTeach,
                                       BattleWildTeach, BattlePreciseTeach, BattleHeroPractice};
    return std::ranges::count(trainings, type);
}
