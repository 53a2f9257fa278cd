/*
 * Replays a record by moving a frame number forward and playing the inputs stored for each number.
 * RecordTimeLineBusiness sets FrameNotifier; its listener RecordPlayBusiness::OnFrame looks up the
 * package of that frame and plays its inputs in order. The two also steer each other through flags
 * in RecordInfoManager, which let the clock run through frames without inputs.
 * SimulationPlayBusiness starts, pauses and stops this through the shared model.
 */
#include "battle/records/replay.h"
#include "base/game_logging.h"
#include "battle/records/events.h"
#include "core/app/core_util.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "engine/engine.h"
#include "net/battle/play_connections.h"
#include "net/net_manager.h"
#include "protocol/messages/battle_msg_proto.h"

namespace Event = SimulationPlayEventDefine;
using enum SimulationPlayState;
static RecordInfoManager& Info() { return RecordInfoManager::Instance(); }

// ---- Fingers

int FGMouseAndTouchInputProvider::MaxSimultaneousFingers() const {
    return Engine::Get().Input().Screen().MaxSimultaneousFingers();
}

bool FGMouseAndTouchInputProvider::GetInputState(int finger, Vector2& position) {
    // A recorded finger decides even when it is up, so the player's finger with the same index
    // counts only if the record has none in this frame.
    for (const FingerData& recorded : SimulationInput::TouchesData)
        if (recorded.index == finger) {
            position = {recorded.x, recorded.y};
            return recorded.down;
        }
    return Engine::Get().Input().Screen().GetInputState(finger, position);
}

// ---- The clock

void RecordTimeLineBusiness::OnStart() {
    UserInfoManager::Instance().UserState.AddListener(
        whileRunning.bind<&RecordTimeLineBusiness::OnUserState>(this));
}

void RecordTimeLineBusiness::OnUpdate(float elapse) {
    // LastFrame is 0 as long as no frame is loaded; the clock then stands still.
    if (RecordInfoManager::Model() == Pause || !Info().startPlay || !Info().LastFrame) return;
    using enum UIEnum::UserState;
    if (userState_ == Lobby_SelectHero || userState_ == BattleResult || userState_ == BattleLoading ||
        userState_ == BattleEnd) {
        // Repeated in every update of these states, so a higher speed chosen meanwhile doesn't
        // last.
        Info().PlayVelocity.SetValue(1);
        Info().Play_Intelligent = false;
    }
    if (Info().FastForward_Intelligent)
        OnFastForward_Intelligent();
    else
        NormalPlay(elapse);
}

void RecordTimeLineBusiness::NormalPlay(float elapse) {
    RecordInfoManager& info = Info();
    const int frame = info.FrameNotifier.Value(), last = info.LastFrame;
    // Jumps to the first recorded frame at once, without stepping through the empty numbers before
    // it.
    if (frame < info.FirstFrame) return info.FrameNotifier.SetValue(info.FirstFrame);
    constexpr float maxWaitSeconds = 60;
    // Time is added up only while there is something to wait for. After 60 seconds the replay goes
    // on anyway, so a step that this client never reaches can't block it forever.
    if (MustWait(frame + 1) && (waitedSeconds_ += elapse) < maxWaitSeconds) return;
    waitedSeconds_ = 0;
    // With speed 4 at frame 98 of 100, two steps are taken. frame still holds 98, so the end is
    // handled in the next update, after the inputs of frame 100 had a frame of the client to take
    // effect.
    for (int step = 0; step < info.PlayVelocity.Value() && info.FrameNotifier.Value() < last; ++step)
        info.FrameNotifier.SetValue(info.FrameNotifier.Value() + 1);
    if (frame != last) return;
    GameLogging::Info("The recording ended at frame {0} of {1} ({2} loaded)", frame, last,
                      info.totalCacheNum);
    info.startPlay = false;
    SimulationInput::TouchesData.clear();   // releases the last finger
    Raise(Event::SimulationPlay_PlayState, info.damage.empty() ? "Play End" : info.damage);
}

// The loading step that the recording client reported in this message: map loaded, or everything loaded.
static std::optional<GameMsg::MsgLoginBSRate::ACTIONTYPE> LoadedStep(const FrameData& data) try {
    CombatMsgData message;
    if (DecodeData(message, data) != AnyInputError::Success ||
        message.IMsgID != GameMsg::EGameMsgProto::_MSG_LOGIN_BS)
        return {};
    // The message follows a header of fixed length. If the content is shorter than that, substr
    // throws and the handler below treats it as no loading step.
    GameMsg::MsgLoginBSRate progress;
    progress.Deserialize(std::string_view(message.content).substr(CombatPackage::HeaderLength));
    using enum GameMsg::MsgLoginBSRate::ACTIONTYPE;
    const bool loaded = progress.Action == ACTION_RATE_MAP_OK || progress.Action == ACTION_RATE_DONE;
    return loaded ? std::optional(progress.Action) : std::nullopt;
} catch (const std::exception&) {
    return {};   // damaged data
}

// True if this client hasn't finished the loading step that was recorded in this frame, so that the following
// messages would come too early.
bool RecordTimeLineBusiness::MustWait(int frame) const {
    const RecordFramePackageData* const package = RecordDataMgr::Instance().Find(frame);
    if (!package) return false;
    const Ref<Remote> remote = NetManager::Instance().GetRemote(RemoteType::COMBAT);
    // Without a battle connection of the replay, battle is null and a recorded loading step counts
    // as not yet reached.
    const auto* const battle =
        remote ? dynamic_cast<PlayCombatSocketEventHandler*>(remote->EventHandler().get()) : nullptr;
    return std::ranges::any_of(package->lstFrameData, [&](const FrameData& data) {
        const auto step = LoadedStep(data);
        return step && !(battle && battle->HasLoaded(*step));
    });
}

void RecordTimeLineBusiness::OnFastForward_Intelligent() {
    RecordInfoManager& info = Info();
    // OnFrame runs inside SetValue and clears the flag at the first frame with inputs, which ends
    // the loop. If frame 11 is empty and the next inputs are in frame 50, one update goes from 11
    // to 50.
    while (info.FastForward_Intelligent && info.FrameNotifier.Value() < info.LastFrame)
        info.FrameNotifier.SetValue(info.FrameNotifier.Value() + 1);
    // Needed if the loop ran to LastFrame without finding inputs: NormalPlay must run again to end
    // the replay.
    info.FastForward_Intelligent = false;
}

// ---- Replay

void RecordPlayBusiness::OnStart() {
    Info().FrameNotifier.AddListener(whileRunning.bind<&RecordPlayBusiness::OnFrame>(this));
    Info().PlayVelocity.AddListener(whileRunning.bind<&RecordPlayBusiness::RaiseLog>(this));
}

void RecordPlayBusiness::OnEnd() {
    // The engine holds a pointer to the member fingers_, so it must be taken back before this
    // object goes.
    Engine::Get().Input().SetFingerProvider(nullptr);
    SimulationInput::Clear();
}

void RecordPlayBusiness::OnFrame(int frame) {
    if (!frame) return;
    Engine::Get().Input().SetFingerProvider(&fingers_);
    // Touches hold for one frame of the record. In a frame without finger data the player's own
    // fingers count again.
    SimulationInput::TouchesData.clear();
    auto package = RecordDataMgr::Instance().GetFramePackageData(frame);
    if (!package) {
        // Skipping starts at an empty frame, and only if Play_Intelligent is on; the clock sees
        // the flag in its next update.
        Info().FastForward_Intelligent |= Info().Play_Intelligent;
        return;
    }
    Info().FastForward_Intelligent = false;
    // Num is the order in which the inputs were recorded, and they must be played in that order.
    std::ranges::stable_sort(package->lstFrameData, {}, &FrameData::Num);
    for (const FrameData& data : package->lstFrameData) {
        // Caught for each input, so that a damaged one doesn't cost the rest of the frame.
        try {
            PlayFrameData(data);
        } catch (const std::exception& error) {
            GameLogging::Error("Can't replay a frame: {0}", error.what());
        }
    }
    // Counts frames that had inputs, not the inputs themselves.
    Info().PlayNumNotifier.SetValue(Info().PlayNumNotifier.Value() + 1);
    RaiseLog();
}

void RecordPlayBusiness::RaiseLog() {
    if (RecordInfoManager::Model() != Play) return;
    Raise(Event::SimulationPlay_PlayState,
          Format("_OnPlayNum  ->>cacheNum = {0} playNum = {1} PlayVelocity = {2}", Info().totalCacheNum,
                 Info().PlayNumNotifier.Value(), Info().PlayVelocity.Value()));
}

// ---- Requests from the tester's panels

void SimulationPlayBusiness::OnStart() {
    Listen<&SimulationPlayBusiness::OnRunScenePanel>(Event::SimulationPlay_RunScenePanel);
    Listen<&SimulationPlayBusiness::OnRec>(Event::SimulationPlay_OnRec);
    Listen<&SimulationPlayBusiness::OnStop>(Event::SimulationPlay_OnStop);
    Listen<&SimulationPlayBusiness::OnSelectFilePath>(Event::SimulationPlay_SelectFilePath);
    Listen<&SimulationPlayBusiness::OnFindAssets>(Event::SimulationPlay_FindAssets);
}

void SimulationPlayBusiness::OnRunScenePanel() {
    Core().UI().Show("RunScenePanel");
    RecordInfoManager::SetModel(Pause);
}

void SimulationPlayBusiness::OnRec() {
    // A request to record is ignored during a replay.
    if (!RecordInfoManager::IsPlay()) RecordInfoManager::SetModel(Rec);
}

void SimulationPlayBusiness::OnStop() {
    // Must be asked before the model is set to NONE below, since IsPlay would then no longer tell
    // whether the connections belong to a replay.
    if (RecordInfoManager::IsPlay()) NetManager::Instance().DisposeAllRemote();   // the record's connections
    SimulationInput::Clear();
    Info().startPlay = false;
    RecordInfoManager::SetModel(NONE);
}

void SimulationPlayBusiness::OnFindAssets(
    const std::function<void(const std::vector<std::string>& folders)>& found) {
    const std::vector<std::string> folders = RecordDefine::FindAssets();
    RecordInfoManager::SetModel(folders.empty() ? NotFindAssets : FindAssetsDone);
    found(folders);
}
