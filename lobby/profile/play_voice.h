#pragma once
#include "base/subscriptions.h"
#include "core/ui/ctl.h"
#include "core/ui/graphics/ui_image.h"
#include "core/ui/text/ui_text.h"
#include "core/ui/ui_button.h"

class AudioAsset;
enum class MediaState;

namespace GameUI {
// Plays a recording: a voice message from a chat, or a player's introduction. Only one plays at a time, and
// the game's music pauses meanwhile.
class UIPlayVoice : public UIContainer, public ControlOwner {
public:
    HAS_FIELDS;
    enum PlayType { voiceType, talkType };           // a file on the web, or from the voice message service
    enum class TimeTextState : int { Show, Hide };   // while it plays
    void SetVoiceInfo(int seconds, const std::string& path, PlayType playType);
    bool isPlaying() const { return isPlaying_; }
    void OnUpdate(float elapse) override;

protected:
    void OnInit() override;
    void OnShow() override;
    void OnHide() override;

private:
    void SetIsPlaying(bool playing);
    void ShowPlaying();
    void ShowStopped();
    void OnPlay();
    void OnFile(Ref<AudioAsset> file);
    void OnBegin(const Ref<UIPlayVoice>& player);   // that recording is playing now
    void OnState(MediaState state);
    void OnResult(int code);
    void OnTalk(const std::string& result);

    Ctl<UIButton> playButton{this, "PlayButton", click<&UIPlayVoice::OnPlay>};
    Ctl<UIImage> playingEffect{this, "PlayingEffect"}, playingFill{this, "PlayingFill"};
    Ctl<UIText> timeText{this, "TimeText"};
    TimeTextState keepTimeTextActive_ = TimeTextState::Hide;
    bool keepPlayingEffectActive_ = false;   // also while nothing plays

    std::string recordPath_;
    PlayType playType_ = voiceType;
    bool isPlaying_ = false, startedByOwnButton_ = false;
    std::size_t fill_ = 0;   // the next of SocietyMgr::FillPercent
    float secondsSinceFill_ = 0;
    Subscriptions listening_;
};

std::span<const EnumText> EnumTexts(UIPlayVoice::TimeTextState);
}   // namespace GameUI
