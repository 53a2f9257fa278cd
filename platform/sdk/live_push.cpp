/*
 * Controls the player's live broadcast and shows its state on a floating ball. The panel's buttons
 * raise lobby events; LivePushBusiness passes them to AnySDK, changes the state in LivePushManager
 * and raises LOBBY_LIVEPUSH_UPDATE, upon which the panel reads that state again. The time takes
 * another path: RecordClock increases RecordTime, and the panel listens to it directly. State and
 * clock are singletons, so a panel or business of a new scene finds them as the last one left
 * them.
 */
#include "platform/sdk/live_push.h"
#include "base/timer.h"
#include "core/app/core_util.h"
#include "core/assets/prefs_data_manager.h"
#include "core/assets/prefs_define.h"
#include "core/settings/lobby_timer_format.h"
#include "core/settings/setting_mgr.h"
#include "core/ui/ui_root.h"
#include "engine/engine.h"
#include "platform/sdk/any_sdk.h"
#include "platform/sdk/events.h"

namespace {
constexpr const char* panelName = "LobbyLivePushPanel";

LivePushManager& Live() { return LivePushManager::Instance(); }
void Update() { Raise(LobbyEvent::LOBBY_LIVEPUSH_UPDATE); }

// One clock for the whole program, so that any scene's business can stop it when the broadcast ends.
struct RecordClock : TSingleton<RecordClock>, Object {
    void Restart() {
        // Opening calls this twice, once for the request and once for the platform's response.
        // Without stopping first, two timers would count each second double.
        Stop();
        timer_ = TimerManager::Instance().AddTimer(1000, bind<&RecordClock::OnSecond>(this), true);
    }

    // Clears timer_ in the same step, so that a second Stop doesn't hand over a timer that was
    // already removed.
    void Stop() { TimerManager::Instance().RemoveTimer(std::exchange(timer_, nullptr)); }

private:
    void OnSecond() {
        // The timer keeps ticking during a pause, but the time stands still. That's why OnPause
        // and OnResume needn't touch the clock.
        if (Live().RecordState == LivePushManager::RecordState_Running)
            Live().RecordTime.SetValue(Live().RecordTime.Value() + 1);
    }

    Ref<ITimer> timer_;
};
}   // namespace

void LivePushManager::OnLoad() {
    const Vector2 screen = Engine::Get().ScreenSize();
    // The fractions come from a layout of 1280 x 720. On a screen of 1920 x 1080, the ball starts
    // at 1800, 975.
    default_ = {screen.x * 1200 / 1280, screen.y * 650 / 720};   // near the upper right corner
    // Needs default_, which stands in for a coordinate that was never saved.
    FloatBall = {PrefsDataManager::ReadFloat(PrefsDefine::LivePushBallPosX, default_.x),
                 PrefsDataManager::ReadFloat(PrefsDefine::LivePushBallPosY, default_.y)};
}

void LivePushManager::OnUnload() {
    // Must come before the position is reset, or zeros would be stored.
    SavePosition();
    FloatBall = default_ = {};
    RecordState = RecordState_Closed;
    MicrophoneOpen = false;
    RecordTime.Clear();
}

void LivePushManager::SavePosition() {
    PrefsDataManager::WriteData(PrefsDefine::LivePushBallPosX, FloatBall.x);
    PrefsDataManager::WriteData(PrefsDefine::LivePushBallPosY, FloatBall.y);
}

void LivePushBusiness::OnStart() {
    using This = LivePushBusiness;
    // The setting starts and ends the whole feature: OnBall shows the panel or closes the
    // broadcast.
    SettingMgr::Instance().CurrentSetting().LivePushBall.AddListener(whileRunning.bind<&This::OnBall>(this));
    Listen<&This::OnOpen>(LobbyEvent::LOBBY_LIVEPUSH_OPEN);
    Listen<&This::OnClose>(LobbyEvent::LOBBY_LIVEPUSH_CLOSE);
    Listen<&This::OnOpenMic>(LobbyEvent::LOBBY_LIVEPUSH_OPEN_MIC);
    Listen<&This::OnCloseMic>(LobbyEvent::LOBBY_LIVEPUSH_CLOSE_MIC);
    Listen<&This::OnPause>(LobbyEvent::LOBBY_LIVEPUSH_PAUSE);
    Listen<&This::OnResume>(LobbyEvent::LOBBY_LIVEPUSH_RESUME);
    // These three come from the platform. The first two repeat what the request already did, the
    // last one takes it back.
    Listen<&This::OnOpened>(LobbyEvent::LOBBY_LIVEPUSH_OPEN_SUCCESS);
    Listen<&This::OnClosed>(LobbyEvent::LOBBY_LIVEPUSH_CLOSE_SUCCESS);
    Listen<&This::OnMicFailed>(LobbyEvent::LOBBY_LIVEPUSH_OPEN_MIC_FAIL);
}

// Updates the screens at once. The platform's response does the same again.
void LivePushBusiness::OnOpen() {
    AnySDK::Instance().OpenLivePush();
    OnOpened();
}

void LivePushBusiness::OnOpened() {
    Live().RecordState = LivePushManager::RecordState_Running;
    // The platform's confirmation sets the time to 0 again, so it counts from there and not from
    // the click.
    Live().RecordTime.SetValue(0);
    Live().MicrophoneOpen = false;
    RecordClock::Instance().Restart();
    Update();
}

void LivePushBusiness::OnClose() {
    AnySDK::Instance().CloseLivePush();
    OnClosed();
}

void LivePushBusiness::OnClosed() {
    // Also runs when nothing was being broadcast, for example when the ball is switched off. The
    // steps only restore the closed state, so repeating them does no harm.
    RecordClock::Instance().Stop();
    Live().RecordState = LivePushManager::RecordState_Closed;
    Live().RecordTime.SetValue(0);
    Live().MicrophoneOpen = false;
    Update();
}

void LivePushBusiness::OnPause() {
    AnySDK::Instance().PauseLivePush();
    Live().RecordState = LivePushManager::RecordState_Pause;
    Update();
}

void LivePushBusiness::OnResume() {
    AnySDK::Instance().ResumeLivePush();
    // RecordTime isn't reset, unlike in OnOpened: the count goes on from where the pause began.
    Live().RecordState = LivePushManager::RecordState_Running;
    Update();
}

void LivePushBusiness::OnMicrophone(bool open) {
    if (open)
        AnySDK::Instance().OpenLivePushMic();
    else
        AnySDK::Instance().CloseLivePushMic();
    // Assumes that the platform succeeds. OnMicFailed corrects the flag if it reports otherwise.
    Live().MicrophoneOpen = open;
    Update();
}

void LivePushBusiness::OnMicFailed() {
    Live().MicrophoneOpen = false;
    Update();
}

void LivePushBusiness::OnBall(bool shown) {
    if (shown) return Core().UI().Show(panelName);
    if (Core().UI().HasPanel(panelName)) Core().UI().Hide(panelName);
    // Without the ball the player couldn't end the broadcast, so it ends too. This goes through
    // the event and thus OnClose, which also tells the platform.
    Raise(LobbyEvent::LOBBY_LIVEPUSH_CLOSE);
    // The next time it is switched on, the ball appears at its default place, not where it was
    // dragged.
    Live().FloatBall = Live().DefaultFloatBall();
}

namespace GameUI {
void LobbyLivePushPanel::OnInit(UIPanel&) {
    // Off until OnUpdateViews finds a running broadcast.
    openFlagIcon->SetActive(false);
    floatBall->onTouchDrag.Add(bind<&This::OnDrag>(this));
    floatBall->onTouchTap.Add(bind<&This::OnTap>(this));
}

void LobbyLivePushPanel::OnShow() {
    SetFloatBallPosition(Live().FloatBall);
    // The listener is bound to whileShown, and so belongs to this showing of the panel; the next
    // OnShow adds it again.
    Live().RecordTime.AddListener(whileShown.bind<&This::OnLiveTime>(this));
    Listen<&This::OnUpdateViews>(LobbyEvent::LOBBY_LIVEPUSH_UPDATE);
    OnUpdateViews();   // a broadcast from the previous scene may still be running
}

void LobbyLivePushPanel::SetFloatBallPosition(const Vector2& onScreen) {
    const UIRoot& root = UIRoot::Instance();
    // If the point can't be converted, the ball stays where it is, but the position is still
    // remembered below.
    if (const auto local = ScreenPointToLocal(root.Mount(), onScreen, root.Camera()))
        floatBall->UiRect().SetPositionLocal({local->x, local->y, 0});
    // Kept in screen pixels, not local coordinates, as SavePosition stores it and OnShow passes it
    // back in here.
    Live().FloatBall = onScreen;
}

void LobbyLivePushPanel::OnDrag(const Gesture& gesture) {
    // Only movement counts; the other phases of the gesture leave the ball in place.
    if (gesture.phase == GesturePhase::Updated) SetFloatBallPosition(gesture.position);
}

void LobbyLivePushPanel::ShowFloatControl(bool shown) {
    // Ball and controls replace each other: a tap opens the controls, and a click beside them or
    // on a broadcast button brings the ball back.
    floatControl->SetActive(shown);
    floatBall->SetActive(!shown);
}

void LobbyLivePushPanel::OnUpdateViews() {
    const auto state = Live().RecordState;
    const bool closed = state == LivePushManager::RecordState_Closed,
               isRunning = state == LivePushManager::RecordState_Running,
               isPaused = state == LivePushManager::RecordState_Pause,
               isMicrophoneOpen = Live().MicrophoneOpen;
    // Derived from the state alone, so this can run at any time and as often as needed. For
    // example, during a pause liveTime stays, openFlagIcon disappears and resumeButton takes the
    // place of pauseButton.
    const std::pair<UIComponent*, bool> views[] = {{liveTime.get(), !closed},
                                                   {openFlagIcon.get(), isRunning},
                                                   {normalControls.get(), closed},
                                                   {livingControls.get(), isRunning},
                                                   {pauseButton.get(), !isPaused},
                                                   {resumeButton.get(), isPaused},
                                                   {livingCloseMicButton.get(), isMicrophoneOpen},
                                                   {normalCloseMicButton.get(), isMicrophoneOpen},
                                                   {livingOpenMicButton.get(), !isMicrophoneOpen},
                                                   {normalOpenMicButton.get(), !isMicrophoneOpen}};
    for (const auto& [view, shown] : views) view->SetActive(shown);
}

void LobbyLivePushPanel::OnLiveTime(int seconds) {
    liveTimeText->SetText(LobbyTimerFormat::SetClockFormatMS(seconds));
}
}   // namespace GameUI
