/*
 * Gathers the inputs of a run and hands them as bytes to the writer's thread. OnFrameData numbers
 * the incoming data and collects it in package_ until data of another frame arrives; PushPackage
 * then turns the collected frame into bytes. Fingers and key taps are first brought into one list
 * per call and passed to RecordHelper. The end of a battle closes the current part, and the end of
 * the run writes what is still collected.
 */
#include "battle/records/recorder.h"
#include "base/game_time.h"
#include "battle/records/events.h"
#include "battle/records/record_helper.h"
#include "core/app/user_info_manager.h"
#include "core/ui/forms/ui_hotkey.h"
#include "core/ui/touch/input_dispatcher.h"
#include "engine/engine.h"
#include "net/transport/socket_event_handler.h"
#include "platform/diagnostics/debug_console.h"

static RecordInfoManager& Info() { return RecordInfoManager::Instance(); }

void RecordRecBusiness::OnStart() {
    writer_ = std::make_unique<RecordWriter>(RecordDefine::curCacheRecPath());
    SocketEventHandler::withRecord = true;
    Listen<&RecordRecBusiness::OnFrameData>(NormalEvent::RECORD_REC_FRAMEDATA);
    Engine::Get().Input().OnFingers.Add(whileRunning.bind<&RecordRecBusiness::OnFingers>(this));
    GameUI::UIKeyboard::Instance().onPress.Add(whileRunning.bind<&RecordRecBusiness::OnKeyTap>(this));
    UserInfoManager::Instance().UserState.AddListener(
        whileRunning.bind<&RecordRecBusiness::OnUserState>(this));
}

void RecordRecBusiness::OnEnd() {
    SocketEventHandler::withRecord = false;
    // The last frame has no successor that would push it, so it is pushed here, while writer_
    // still exists. Resetting writer_ then waits for the writing to end.
    PushPackage();
    writer_ = nullptr;
    if (RecordInfoManager::CanRec()) RecordInfoManager::SetModel(SimulationPlayState::RecEnd);
}

void RecordRecBusiness::OnFrameData(FrameData data) {
    if (!RecordInfoManager::CanRec()) return;
    data.Num = ++inputCount_;
    data.Frame = Clocks::Client().Frame();
    // The exchange returns the old flag: the first heartbeat finds false and is kept, later ones
    // find true and are dropped until OnUpdate clears it. Dropped ones still use up a number, so
    // Num rises but may have gaps.
    if (data.DataType == RecordDataType::CombatHeart && std::exchange(hasHeartbeat_, true)) return;
    if (data.DataType == RecordDataType::RunScene) return writer_->WriteContents(WriteContents(data));
    if (data.Frame != package_.Frame) PushPackage();
    package_.Frame = data.Frame;
    package_.lstFrameData.push_back(std::move(data));
}

void RecordRecBusiness::PushPackage() {
    // The exchange leaves an empty package_ behind, so a second call without new data writes
    // nothing.
    const RecordFramePackageData package = std::exchange(package_, {});
    if (package.lstFrameData.empty()) return;
    std::string bytes = WritePackage(package);
    // The size must be read before the bytes are moved away.
    Info().CurWriteFileStreamPosition += std::int64_t(bytes.size());
    writer_->WritePackage(std::move(bytes));
}

// Completes the part at the end of a battle.
void RecordRecBusiness::OnUserState(UIEnum::UserState state) {
    if (state != UIEnum::UserState::BattleResult || !RecordInfoManager::CanRec()) return;
    // Must come before NextPart, or the battle's last frame would land in the next part.
    PushPackage();
    writer_->NextPart();
    ++Info().fileIndex;
    Info().CurWriteFileStreamPosition = 0;
}

// Input into the console isn't recorded.
static bool InConsole() { return DebugConsole::Reference() && DebugConsole::Reference()->IsOpen(); }

void RecordRecBusiness::OnKeyTap(const Vector2& place) {
    if (!InConsole()) keyTaps_.push_back(place);
}

void RecordRecBusiness::OnFingers(std::span<const GestureRecognizer::Finger> fingers) {
    FingerDataList recorded;
    const Vector2 screen = Engine::Get().ScreenSize();
    for (const GestureRecognizer::Finger& finger : fingers) {
        using enum GestureRecognizer::FingerPhase;
        // A touch that begins in the console or on an ignored finger isn't tracked; one already
        // tracked is followed until its release, even if the console opens meanwhile.
        if (finger.down && !InConsole() && !InputDispatcher::Instance().Ignores(finger.index))
            pressedFingers_.insert(finger.index);
        if (!pressedFingers_.contains(finger.index)) continue;
        if (finger.phase == None) pressedFingers_.erase(finger.index);   // recorded one last time
        recorded.list.push_back({.index = finger.index + FingerData::RelativeIndexOffset,
                                 .down = finger.down,
                                 .x = finger.position.x / screen.x,
                                 .y = finger.position.y / screen.y});
    }
    if (!keyTaps_.empty()) {
        constexpr int finger = 9;   // the highest finger index
        // A tap takes two calls: the first records the front place as down, the second as up and
        // removes it. Two waiting taps thus take four calls.
        isTapping_ = !isTapping_;
        const Vector2 place = keyTaps_.front();
        recorded.list.push_back({.index = finger + FingerData::RelativeIndexOffset,
                                 .down = isTapping_,
                                 .x = place.x / screen.x,
                                 .y = place.y / screen.y});
        if (!isTapping_) keyTaps_.pop_front();
    }
    if (!recorded.list.empty()) RecordHelper::Record(recorded);
}
