/*
 * Registers the training classes and panels, and carries the lobby's messages about trainings to
 * them. The static receivers turn a message into plain arguments and raise a level event;
 * TrainingBusiness listens for it, stores the progress in UserInfoManager or shows the collected
 * items. After storing progress it raises Lobby_Training_Update, which makes an open training
 * panel redraw its rows.
 */
#include "core/app/universe_classes.h"
#include "core/app/user_info_manager.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/panel_classes.h"
#include "core/panels/windows/window.h"
#include "engine/text/localization.h"
#include "lobby/items/events.h"
#include "lobby/items/reward_items.h"
#include "lobby/lobby_module.h"
#include "lobby/training/events.h"
#include "lobby/training/hero_practice.h"
#include "lobby/training/lobby_training_panel.h"
#include "lobby/training/offline_play_panel.h"
#include "lobby/training/training_item_data.h"
#include "net/message_args.h"
#include "net/receivers.h"
#include "protocol/messages/tasks.h"

// Keeps the player's progress up to date with the lobby.
class TrainingBusiness final : public BaseSceneBusiness {
    void OnStart() override {
        Listen<&TrainingBusiness::OnUpdateTraining>(LevelEventDefine::TRAINING_UPDATE);
        Listen<&TrainingBusiness::OnGetReward>(LevelEventDefine::TRAINING_REWARD);
    }

    void OnUpdateTraining(const TrainingUpdateArgs& args) {
        UserInfoManager& user = UserInfoManager::Instance();
        // A step or flag of 0 leaves the stored value alone, so an update with step 4 and flag 0
        // moves the step and keeps the reward bits.
        if (args.step > 0) user.TrainingId.SetValue(args.step);
        if (args.flag > 0) user.TrainingFlag.SetValue(args.flag);
        // Raised even if neither value was stored, so listeners must cope with unchanged progress.
        Raise(LobbyEvent::Lobby_Training_Update);
    }

    void OnGetReward(const RewardItemArgs& args) {
        // No window opens if the rewards yield no items to show.
        if (auto items = ItemHelper::CreateItems(args.rewards); !items.empty())
            GameUI::Window::GetItemHint(
                {.title = LocalText("WindowGetItem.Title.CongratulationGet"), .itemData = std::move(items)});
    }
};

// Messages about trainings.
static void OnUpdate(const GameMsg::PushTrainingUpdate& push) {
    TrainingUpdateArgs args{push.TrainingId, push.TrainingFlag};
    Raise(LevelEventDefine::TRAINING_UPDATE, args);
}

static void OnReward(const GameMsg::RewardTrainingResponse& answer) {
    // An answer without rewards raises no event.
    if (answer.Reward.empty()) return;
    RewardItemArgs args;
    for (const auto& reward : answer.Reward) args.rewards.push_back({reward.Type, reward.Data, reward.Num});
    Raise(LevelEventDefine::TRAINING_REWARD, args);
}

static constexpr GameMsg::Receiver receivers[] = {
    GameMsg::Receive<GameMsg::PushTrainingUpdate>().Call<OnUpdate>(),
    GameMsg::Receive<GameMsg::RewardTrainingResponse>().Hint().Call<OnReward>()};

// Both ends of the message path are registered here: without the receivers no level event is
// raised, and without TrainingBusiness nothing in this module handles it.
void RegisterTraining() {
    RegisterHeroPractice();
    GameMsg::Receivers::Add(receivers);
    UniverseClasses::Add<TrainingBusiness>();
    PanelClasses::Add<GameUI::LobbyTrainingPanel, GameUI::OfflinePlayPanel>();
    UniverseClasses::Add<TrainingItemDataMgr>("TrainingItemDataMgr");
}
