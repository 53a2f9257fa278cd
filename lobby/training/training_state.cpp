/*
 * Reports the player's training state to the lobby, and counts battle scenes other than matches as
 * training.
 */
#include "lobby/training/training_state.h"
#include "net/ask_lobby.h"
#include "protocol/messages/training_rooms.h"

void TrainingStateHelper::NotifyState(State state, int seconds) {
    TellLobby<&GameMsg::TrainingNotifyStateRequest::Event, &GameMsg::TrainingNotifyStateRequest::Time>(
        state, seconds);
}

bool TrainingStateHelper::IsTrainingScene(SceneType type) {
    return SceneHelper::IsBattle(type) && !SceneHelper::IsMatch(type);
}
