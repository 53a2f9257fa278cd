/*
 * Tasks and conditions that connect the guide's behavior trees with the rest of the lobby. Some
 * record progress, others check rooms, rewards and open features, and a few show something or use
 * the device. Each reads the shared managers when it runs, so a result holds only for that moment.
 * The room tasks share RoomState, which turns the current room into one state that trees can
 * compare or receive as an event. A task has to be registered at the end, and its fields listed,
 * before trees can use it.
 */
#include "core/app/universe.h"
#include "core/app/user_info_manager.h"
#include "core/behavior/calculate_helper.h"
#include "core/behavior/novice_behavior_player.h"
#include "core/behavior/tree_tasks.h"
#include "core/panels/windows/window.h"
#include "lobby/activities/activity.h"
#include "lobby/games/dice_board.h"
#include "lobby/guide/guide_room_states.h"
#include "lobby/guide/novice_guide_manager.h"
#include "lobby/guide/novice_panels.h"
#include "lobby/lobby_module.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/ports/offline.h"
#include "lobby/records/personal_records.h"
#include "lobby/role/user_save_mgr.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/share/share_data.h"
#include "lobby/training/training_item_data.h"
#include "net/ask_lobby.h"
#include "platform/device/device.h"
#include "platform/sdk/any_sdk.h"
#include "protocol/messages/tasks.h"

namespace {
// The player's progress.
struct StepNode : BaseNode {
    int step = 0;
    HAS_FIELDS;
};

struct RecordingStep : StepNode {   // records a step of the guide; never goes back
    void Do() override {
        UserInfoManager& user = UserInfoManager::Instance();
        // With GuideStep at 5, a task for step 5 or 3 does nothing, while step 6 is stored and
        // sent.
        if (user.GuideStep >= step) return;
        // Raised before the lobby answers, so that running the task again doesn't send a second
        // request.
        user.GuideStep = step;
        const auto* const guide = Context->core->Context()->FindTool<NoviceBehaviorPlayer>();
        const auto request = make<GameMsg::CompleteNewbieTeachStepRequest>();
        request->Step = step;
        // Without a behavior player, or with an ability of 0 or less, the player is reported as a
        // newcomer.
        request->IsNewBie = !guide || guide->GetData(BehaviorDataDicDef::PlayerAbility) <= 0;
        Ports::LocalServerMgr::AddLSCommand(GameMsg::ELobbyMsgProto::CompleteNewbieTeachStep, request);
    }
};

struct RecordingStepLocal : StepNode {   // only on the device, and for the platform's statistics
    void Do() override {
        // Unlike RecordingStep, this sets the step unconditionally, so it can also lower it.
        UserInfoManager::Instance().GuideStep = step;
        LogRoleInfo info = LogRoleInfo::AutoCreateInstance();
        info.TutorialId = step;
        info.Result = 1;
        AnySDK::Instance().OnFinishTutorial(info);
    }
};

// Guides that have been shown are stored by the lobby as a list: "1|3".
struct ShownRecorder : Object {
    explicit ShownRecorder(int step) : step(step) {}

    // Receives the stored list and writes it back with the step at its end: "1" and step 3 become
    // "1|3", and an empty list becomes "3". The old entries have to be read first because the
    // whole text is written.
    void OnRead(int type, const std::string& steps) {
        UserSaveMgr::Instance().SetDataAsync(type, (steps.empty() ? "" : steps + "|") + std::to_string(step));
    }

    const int step;
};

// Setting is the key under which the list is stored. Reading and writing are two separate
// requests, so Do returns before the step is recorded.
template <int Setting> struct RecordingShown : StepNode {
    void Do() override {
        // The callback gets only a plain pointer, so this member is what keeps the recorder alive.
        recorder_ = make<ShownRecorder>(step);
        UserSaveMgr::Instance().GetDataAsync(Setting, bind<&ShownRecorder::OnRead>(recorder_.get()));
    }

private:
    Ref<ShownRecorder> recorder_;   // until the lobby has responded
};

struct RecordingNoticeGuide : RecordingShown<120> {};
struct RecordingTriggerGuide : RecordingShown<121> {};

// Rewards of trainings.
struct HasTrainingReward : BaseNode {   // whether there is one to take
    bool Holds() override { return TrainingItemDataMgr::FindRewardGuide() > 0; }
};

struct GetTrainingReward : BaseNode {   // takes the reward without going there
    int trainingId = 0;
    HAS_FIELDS;

    bool Holds() override {
        const TrainingItemData* const training = TrainingItemDataMgr::Instance().Get(trainingId);
        // The request is the last operand: it is sent only if the training exists and has a
        // reward.
        return training && training->HasReward() &&
               AskLobby<&GameMsg::RewardTrainingRequset::TrainingId>(trainingId);
    }
};

struct HasRisen : BaseNode {   // above the initial level
    bool Holds() override { return UserInfoManager::Instance().Level.Value() > 1; }
};

// Waits for some seconds, not counting the time in which something opened by the player hides the guide's
// words.
struct WaitUntilRead : BaseNode {
    // Compared with a clock in milliseconds, so 1.5 means a wait of 1500.
    float seconds = 1;
    HAS_FIELDS;
    void Start() override { start_ = last_ = Clocks::Client().Now(); }

    TaskStatus Update() override {
        const std::int64_t now = Clocks::Client().Now(), frame = now - std::exchange(last_, now);
        // Moving the start by the length of a hidden frame cancels that frame. With a wait of 1000
        // ms and words hidden from 400 to 900, the task ends at about 1500.
        if (GameUI::NoviceBattlePanel::IsHidden(Context->core->UI())) start_ += frame;
        return now - start_ < std::int64_t(seconds * 1000) ? TaskStatus::Running : TaskStatus::Success;
    }

private:
    std::int64_t start_ = 0, last_ = 0;
};

struct CloseNovicePanels : BaseNode {
    void Do() override { NoviceGuideManager::CloseAllNoviceUI(); }
};

// The state of the player's current room.
EGuideRoomState RoomState(const BehaviorTreeRole& tree) {
    using enum EGuideRoomState;
    const Ref<MobaRoom::Room> room = MobaRoom::RoomMgr::Instance().CurRoom();
    if (!room) {
        // Having no room means Idle only once the login messages are complete. Before that, or
        // without the blackboard's data, the state is Invalid, so that a tree doesn't take a room
        // that is still to be reported for none.
        const auto data = tree.blackBoard ? tree.blackBoard->Read<BehaviorDataDic>() : nullptr;
        return data && data->GetData(BehaviorDataDicDef::LobbyMsgDone) >= 1 ? Idle : Invalid;
    }
    using MobaRoom::RoomStates;
    switch (room->RoomInfo->States) {
    case RoomStates::Idle: return Idle;
    case RoomStates::Teaming:
        // Every target except Combat counts as social.
        return room->RoomInfo->RoomTarget == MobaRoom::RoomTarget::Combat ? Teaming_Combat : Teaming_Soclial;
    case RoomStates::SelectHeroSelect: return SelectHeroSelect;
    case RoomStates::SelectHeroReady: return SelectHeroReady;
    case RoomStates::Matching: return Matching;
    case RoomStates::ConfirmMatch: return ConfirmMatch;
    case RoomStates::EnterBS: return EnterBS;
    // Room states without a counterpart for the guide look the same to a tree as an unknown room.
    default: return Invalid;
    }
}

struct GetRoomTrigger : BaseNode {   // reports each change while it runs
    // Forgetting the last state makes the first Update report the current one, unless that is
    // Invalid.
    void Start() override { lastState_ = EGuideRoomState::Invalid; }

    TaskStatus Update() override {
        const EGuideRoomState state = RoomState(*Context);
        const auto events = Context->blackBoard ? Context->blackBoard->Read<BehaviorEventMgr>() : nullptr;
        // The exchange comes first, so the state is remembered even if there is nowhere to report
        // it. The event carries the state's printed name. A change back to Invalid is reported,
        // too.
        if (std::exchange(lastState_, state) != state && events)
            events->WriteData(BehaviorEventDef::RoomEvent, PrintField(shapeOf<EGuideRoomState>, &state));
        // Never finishes by itself: the tree has to end it.
        return TaskStatus::Running;
    }

private:
    EGuideRoomState lastState_ = EGuideRoomState::Invalid;
};

struct IsRoomState : BaseNode {
    EGuideRoomState cursor = EGuideRoomState::Idle;
    HAS_FIELDS;
    bool Holds() override { return RoomState(*Context) == cursor; }
};

struct IsRoomType : BaseNode {
    MobaRoom::RoomType type{};
    HAS_FIELDS;

    // Without a room, no type matches.
    bool Holds() override {
        const Ref<MobaRoom::Room> room = MobaRoom::RoomMgr::Instance().CurRoom();
        return room && room->RoomInfo->Type == type;
    }
};

struct IsSelectedHero : BaseNode {
    bool Holds() override {
        // The player may have no seat, and a seat may have no summoner. Both count as no hero
        // selected, as does hero id 0.
        const auto* const seat = MobaRoom::RoomMgr::Instance().MySeatInfo();
        const Ref<Summoner> player = seat ? seat->Summoner() : nullptr;
        return player && player->SummonerInfo->HeroId() != 0;
    }
};

// Whether features are open.
struct IsAcitvityOpening : BaseNode {
    int Id = 0;
    HAS_FIELDS;
    bool Holds() override { return ActivityManager::Instance().IsOpenActivity(Id); }
};

struct IsRichBossOpening : BaseNode {
    bool Holds() override {
        const RichBossDataMgr& board = RichBossDataMgr::Instance();
        // An open board whose collection reward has been taken counts as closed for the guide.
        return board.IsActiveOpen() && !board.IsHaveGotCollectReward();
    }
};

struct ShowRichBossHint : BaseNode {   // why the dice board isn't open
    std::string messageActiveClose, messageHaveGot;
    HAS_FIELDS;

    void Do() override {
        // Meant for when IsRichBossOpening doesn't hold: if the board is open nevertheless, the
        // reward must have been taken.
        GameUI::Window::Hint(RichBossDataMgr::Instance().IsActiveOpen() ? messageHaveGot
                                                                        : messageActiveClose);
    }
};

// Start looks up the player's own row in the record, and Holds returns what it found. Without a
// record or such a row, exist keeps its value.
struct CheckHonourExist : BaseNode {   // whether the player did exceptionally well in the battle shown
    bool exist = false;
    HAS_FIELDS;

    void Start() override {
        const Ref<BattleRecordsData> record = LobbyPersonalRecordsMgr::Instance().OtherTmpData;
        if (!record) return;
        const auto found = std::ranges::find(record->records, SummonerMgr::Instance().PlayerUid,
                                             &BattleRecordsData::RecordData::uid);
        // Either limit is enough: a serialKill of 7 or a onceKill of 3 counts, but 6 together with
        // 2 doesn't.
        if (found != record->records.end()) exist = found->serialKill >= 7 || found->onceKill > 2;
    }

    bool Holds() override { return exist; }
};

struct ShowURL : BaseNode {
    std::string url;
    HAS_FIELDS;

    void Do() override {
        AnySDK::Instance().WebLoadUrl(AnySDK::WebViewStyle::NewPageWebView, AnySDK::WebUrlType::WebLink, url);
    }
};

struct SetSharePanel : BaseNode {
    ShareType shareType{};
    HAS_FIELDS;
    void Do() override { Context->core->UI().Show("LobbySharePanel", {sharedKind = shareType}); }
};

struct SetVibrate : BaseNode {
    int time = 0;   // milliseconds
    HAS_FIELDS;

    void Do() override {
        // Zero or a negative time means no vibration.
        if (time > 0) Device::Instance().Vibrate(time);
    }
};

// The recording tasks get their step through this base and need no entries of their own.
FIELDS(StepNode, FIELD(step))
FIELDS(GetTrainingReward, FIELD(trainingId))
FIELDS(WaitUntilRead, FIELD(seconds))
FIELDS(IsRoomState, FIELD(cursor))
FIELDS(IsRoomType, FIELD(type))
FIELDS(IsAcitvityOpening, FIELD(Id))
FIELDS(ShowRichBossHint, FIELD(messageActiveClose), FIELD(messageHaveGot))
FIELDS(CheckHonourExist, FIELD(exist))
FIELDS(ShowURL, FIELD(url))
FIELDS(SetSharePanel, FIELD(shareType))
FIELDS(SetVibrate, FIELD(time))
}   // namespace

// Trees create tasks by name, so a new task has to be added here. Bases such as StepNode are left
// out because they do nothing themselves.
void RegisterGuideLobbyTasks() {
    TreeTasks::Add<RecordingStep, RecordingStepLocal, RecordingNoticeGuide, RecordingTriggerGuide>();
    TreeTasks::Add<HasTrainingReward, GetTrainingReward, HasRisen, WaitUntilRead, CloseNovicePanels>();
    TreeTasks::Add<GetRoomTrigger, IsRoomState, IsRoomType, IsSelectedHero>();
    TreeTasks::Add<IsAcitvityOpening, IsRichBossOpening, ShowRichBossHint, CheckHonourExist, ShowURL,
                   SetSharePanel, SetVibrate>();
}
