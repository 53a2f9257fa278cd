#pragma once
#include "base/multicast.h"
#include "core/ui/actions/ua_nodes.h"
#include "core/ui/graphics/ui_image.h"

namespace GameUI {
// Plays UI actions on its control: when the control starts or is shown, or when the screen's logic calls it.
// With a negative scale, actions are played backwards.
//
//     Card Back size=720,420
//         + UAComponent id=1
class UAComponent : public UIToolComponent {
public:
    HAS_FIELDS;
    enum class EPlayStage : int { Begin, Finish, Stop };
    enum class EUAAutoPlayMode : int { None, PlayOnStart, PlayOnShow };

    void Play(float tScale = 1);
    void Play(int id, float tScale);   // loads action `id` first if another one is loaded
    void Pause(bool value) { pause_ = value; }
    void Finish();   // ends at once, in the final state
    void Stop();     // ends at once, in the initial state
    void Break();    // ends at once, in the current state
    void SetTime(float time);
    void SetAction(const Ref<UABase>& node);
    void SetUA(int id);

    int Id() const { return id_; }
    EUAAutoPlayMode AutoMode() const { return playMode_; }
    void SetAutoMode(EUAAutoPlayMode mode) { playMode_ = mode; }
    bool HideInverse() const { return hideInverse_; }   // whether UAGroupController plays it backwards
    float MinTime() const { return -0.0001f; }
    float MaxTime() const { return duration_ + 0.0001f; }
    float TimeScale() const { return runScale_; }
    void SetTimeScale(float scale) { runScale_ = scale; }
    bool IsPlaying() const { return playing_; }
    bool IsPaused() const { return pause_; }

    Multicast<UAComponent&, EPlayStage, int> OnStageAction;     // with the action's id
    Multicast<UAComponent&, const std::string&> UaCallAction;   // raised by UACallFunc nodes

    // The properties that nodes change. Only images have a color and a fill amount.
    UIRect Rect() const { return control_->UiRect(); }
    float Alpha() const;
    void SetAlpha(float opacity);
    Color GetColor() const;
    void SetColor(const Color& color);
    float FillAmount() const;
    void SetFillAmount(float amount);
    void OnCallFunc(const std::string& parameter) { UaCallAction(*this, parameter); }

    void OnInit(UIComponent& host) override;
    void OnStart() override;
    void OnShow() override;
    void OnHide() override;
    void OnUpdate(float elapse) override;

private:
    void Run();
    void End(EPlayStage stage);
    UIImage* Image() const { return dynamic_cast<UIImage*>(control_.get()); }

    int id_ = 0;   // below 1: none
    EUAAutoPlayMode playMode_ = EUAAutoPlayMode::PlayOnShow;
    float timeScale_ = 1;
    bool loop_ = false, hideInverse_ = true;

    float runScale_ = 1, currtime_ = 0, duration_ = 0;
    Ref<UABase> uaBase_;
    bool playing_ = false, pause_ = false, running_ = false, broken_ = false;
    Weak<UIComponent> control_;   // stays set if it is disposed while a node calls a listener
};

std::span<const EnumText> EnumTexts(UAComponent::EUAAutoPlayMode);
}   // namespace GameUI
