#pragma once
#include "base/notifier.h"
#include "core/app/universe_parts.h"
#include "core/panels/panel.h"
#include "core/ui/touch/ui_gesture.h"
#include "platform/sdk/events.h"

// The player's own live broadcast of the game, in editions that support it (SupportLivePush). The player
// controls it with a ball that floats above all screens while the setting LivePushBall is on.
class LivePushManager : public TDataSingleton<LivePushManager> {
public:
    enum LiveState { RecordState_Closed = -1, RecordState_Running, RecordState_Pause };
    LiveState RecordState = RecordState_Closed;
    bool MicrophoneOpen = false;
    TSimpleNotifier<int> RecordTime;   // whole seconds
    Vector2 FloatBall;                 // its position, in pixels from the lower left corner
    Vector2 DefaultFloatBall() const { return default_; }
    void SavePosition();

private:
    void OnLoad() override;
    void OnUnload() override;
    Vector2 default_;
};

// Handles the ball's buttons. Each scene has its own; the broadcast and its clock continue between scenes.
class LivePushBusiness : public BaseSceneBusiness {
    void OnStart() override;
    void OnOpen();
    void OnOpened();
    void OnClose();
    void OnClosed();
    void OnPause();
    void OnResume();
    void OnMicrophone(bool open);
    void OnOpenMic() { OnMicrophone(true); }
    void OnCloseMic() { OnMicrophone(false); }
    void OnMicFailed();
    void OnBall(bool shown);
};

namespace GameUI {
class LobbyLivePushPanel final : public UIPanelBusinessBase {
    using This = LobbyLivePushPanel;
    Ctl<UIGesture> floatBall{this, "FloatBall"};
    Ctl<UIImage> openFlagIcon{this, "IconOpenFlag"};
    Ctl<UIText> liveTimeText{this, "LiveTimeText"};
    Ctl<UIComponent> liveTime{this, "LiveTimeGO"}, floatControl{this, "FloatControl"},
        normalControls{this, "NormalControls"}, livingControls{this, "LivingControls"};
    Ctl<UIButton> unusefulAreaButton{this, "UnusefulArea", click<&This::HideFloatControl>},
        openButton{this, "OpenLiveButton", click<&This::Tell<LobbyEvent::LOBBY_LIVEPUSH_OPEN>>},
        endButton{this, "EndLiveButton", click<&This::Tell<LobbyEvent::LOBBY_LIVEPUSH_CLOSE>>},
        pauseButton{this, "PauseLiveButton", click<&This::Tell<LobbyEvent::LOBBY_LIVEPUSH_PAUSE>>},
        resumeButton{this, "ResumeLiveButton", click<&This::Tell<LobbyEvent::LOBBY_LIVEPUSH_RESUME>>},
        normalOpenMicButton{this, "NormalOpenMicButton", click<&This::OpenMic>},
        normalCloseMicButton{this, "NormalCloseMicButton", click<&This::CloseMic>},
        livingOpenMicButton{this, "LivingOpenMicButton", click<&This::OpenMic>},
        livingCloseMicButton{this, "LivingCloseMicButton", click<&This::CloseMic>};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void SetFloatBallPosition(const Vector2& onScreen);
    void OnDrag(const Gesture& gesture);
    void ShowFloatControl(bool shown);
    void HideFloatControl() { ShowFloatControl(false); }
    void OnTap() { ShowFloatControl(true); }

    template <auto event> void Tell() {
        Raise(event);
        HideFloatControl();
    }

    void OpenMic() { Raise(LobbyEvent::LOBBY_LIVEPUSH_OPEN_MIC); }
    void CloseMic() { Raise(LobbyEvent::LOBBY_LIVEPUSH_CLOSE_MIC); }
    void OnUpdateViews();
    void OnLiveTime(int seconds);
};
}   // namespace GameUI
