#pragma once
#include "base/multicast.h"
#include "core/ui/actions/ua_nodes.h"
#include "core/ui/graphics/ui_image.h"

namespace GameUI {
// Plays UI actions on its control: by itself, when the control is shown, or when the screen's logic says so;
// forwards or, with a negative scale, backwards.
//
//     Card Back size=720,420
//         + UAComponent id=1
class UAComponent : public UIToolComponent {
public:
    HAS_FIELDS;
    enum class EPlayStage : int { Begin, Finish, Stop };
    enum class EUAAutoPlayMode : int { None, PlayOnStart, PlayOnShow };

    void Play(float tScale = 1);
    void Play(int id, float tScale);   // another action, if it has another one now
    void Pause(bool value) { pause_ = value; }
    void Finish();   // at once, with the control as it is in the end
    void Stop();     // with the control as it was in the beginning
    void Break();    // with the control as it is
    void SetTime(float time);
    void SetAction(const Ref<UABase>& node);
    void SetUA(int id);

    int Id() const { return id_; }
    EUAAutoPlayMode AutoMode() const { return playMode_; }
    void SetAutoMode(EUAAutoPlayMode mode) { playMode_ = mode; }
    bool HideInverse() const { return hideInverse_; }   // takes part when its screen goes backwards
    float MinTime() const { return -0.0001f; }
    float MaxTime() const { return duration_ + 0.0001f; }
    float TimeScale() const { return runScale_; }
    void SetTimeScale(float scale) { runScale_ = scale; }
    bool IsPlaying() const { return playing_; }
    bool IsPaused() const { return pause_; }

    Multicast<UAComponent&, EPlayStage, int> OnStageAction;     // with the action's id
    Multicast<UAComponent&, const std::string&> UaCallAction;   // from nodes that call

    // What the nodes act on. Colour and fill are an image's.
    UIRect Rect() const { return control_.get()->UiRect(); }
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
    Weak<UIComponent> control_;   // also once it was disposed of, in a call from a node
};
std::span<const EnumText> EnumTexts(UAComponent::EUAAutoPlayMode);

// On a screen: plays the actions of all its controls backwards, quickly, before the screen is hidden.
class UAGroupController : public UIToolComponent {
public:
    using UAGroupInverseDelegate = Callback<void(UIComponent& control, bool played)>;
    void InverseBack(const UAGroupInverseDelegate& callback);
    void InverseFinish();   // at once, without a call
    bool IsInversing() const { return !inverseList_.empty(); }

    void OnInit(UIComponent& host) override;

private:
    void OnStage(UAComponent& action, UAComponent::EPlayStage stage, int);

    std::vector<Weak<UAComponent>> uaOnHide_, inverseList_;
    UAGroupInverseDelegate inverseCallback_;
};
}   // namespace GameUI
