#include "lobby/training/training_item_data.h"
#include "base/fields.h"
#include "core/app/universe_classes.h"
#include "core/app/user_info_manager.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/panel_classes.h"
#include "core/panels/windows/window.h"
#include "engine/text/localization.h"
#include "lobby/items/events.h"
#include "lobby/items/reward_items.h"
#include "lobby/training/events.h"
#include "lobby/training/hero_practice.h"
#include "lobby/training/lobby_training_panel.h"
#include "lobby/training/offline_play_panel.h"
#include "net/message_args.h"
#include "net/receivers.h"
#include "protocol/messages/tasks.h"

FIELDS(TrainingItemData, FIELD(ID), FIELD(name), FIELD(OpenFlag), FIELD(RewardFlag), FIELD(DoneFlag),
       FIELD(Scene), FIELD(rewardText), FIELD(RewardNotice), FIELD(UiTransform), FIELD(Opend))
FIELDS(TrainingItemDataObj, FIELD(m_datas))

static std::string TextOr(const std::string& key) {
    const std::string text = LocalText(key);
    return text.empty() ? key : text;
}

std::string TrainingItemData::Name() const { return TextOr(name); }
std::string TrainingItemData::RewardText() const { return TextOr(rewardText); }

static int Step() { return UserInfoManager::Instance().TrainingId.Value(); }

static bool Has(int flag) {
    return flag >= 0 && std::uint32_t(UserInfoManager::Instance().TrainingFlag.Value()) >> (flag % 32) & 1;
}

bool TrainingItemData::Passed() const { return Step() >= OpenFlag || Has(DoneFlag); }
bool TrainingItemData::IsCurrent() const { return Opend && Step() + 1 == OpenFlag; }
bool TrainingItemData::HasReward() const { return RewardFlag >= 0 && Passed() && !Has(RewardFlag); }

template <class Is> static int First(Is is) {
    for (const TrainingItemData& item : TrainingItemDataMgr::Instance().All())
        if (is(item)) return item.ID;
    return -1;
}

int TrainingItemDataMgr::FindRewardGuide() { return First(std::mem_fn(&TrainingItemData::HasReward)); }

int TrainingItemDataMgr::FindBattleGuide() {
    return First([](const TrainingItemData& item) { return !item.Passed(); });
}

int TrainingItemDataMgr::FindBattleAndHaveRewardGuide() {
    constexpr int guidedItemId = 5;
    const TrainingItemData* const item = Instance().Get(guidedItemId);
    return item && Step() < item->OpenFlag && !item->RewardNotice.empty() ? guidedItemId : -1;
}

// Keeps the player's progress up to date with the lobby.
class TrainingBusiness final : public BaseSceneBusiness {
    void OnStart() override {
        Listen<&TrainingBusiness::OnUpdateTraining>(LevelEventDefine::TRAINING_UPDATE);
        Listen<&TrainingBusiness::OnGetReward>(LevelEventDefine::TRAINING_REWARD);
    }

    void OnUpdateTraining(const TrainingUpdateArgs& args) {
        UserInfoManager& user = UserInfoManager::Instance();
        if (args.step > 0) user.TrainingId.SetValue(args.step);
        if (args.flag > 0) user.TrainingFlag.SetValue(args.flag);
        Raise(LobbyEvent::Lobby_Training_Update);
    }

    void OnGetReward(const RewardItemArgs& args) {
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
    if (answer.Reward.empty()) return;
    RewardItemArgs args;
    for (const auto& reward : answer.Reward) args.rewards.push_back({reward.Type, reward.Data, reward.Num});
    Raise(LevelEventDefine::TRAINING_REWARD, args);
}

static constexpr GameMsg::Receiver receivers[] = {
    GameMsg::Receive<GameMsg::PushTrainingUpdate>().Call<OnUpdate>(),
    GameMsg::Receive<GameMsg::RewardTrainingResponse>().Hint().Call<OnReward>()};

void RegisterTraining() {
    RegisterHeroPractice();
    RegisterOfflinePlay();
    GameMsg::Receivers::Add(receivers);
    UniverseClasses::Add<TrainingBusiness>();
    PanelClasses::Add<GameUI::LobbyTrainingPanel>();
    UniverseClasses::Add<TrainingItemDataMgr>("TrainingItemDataMgr");
}
