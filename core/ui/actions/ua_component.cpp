/*
 * Drives a tree of action nodes with one clock, currtime_. Play places the clock just inside the
 * action, OnUpdate moves it by the scaled frame time, and Run hands it to the root node, which
 * changes the control through the property methods at the end. Finish, Stop and Break move the
 * clock themselves and then report through End, which tells the listeners of OnStageAction.
 */
#include "core/ui/actions/ua_component.h"
#include "core/ui/actions/ua_script.h"
#include "engine/render/canvas.h"

namespace GameUI {
std::span<const EnumText> EnumTexts(UAComponent::EUAAutoPlayMode) {
    static constexpr EnumText texts[] = {{"None", 0}, {"PlayOnStart", 1}, {"PlayOnShow", 2}};
    return texts;
}
FIELDS(UAComponent, FIELD_AS("id", id_), FIELD_AS("playMode", playMode_), FIELD_AS("timeScale", timeScale_),
       FIELD_AS("loop", loop_), FIELD_AS("hideInverse", hideInverse_))

void UAComponent::OnInit(UIComponent& host) {
    UIToolComponent::OnInit(host);
    control_ = &host;
    if (id_ > 0) SetAction(UAManager::Instance().GetUaBase(id_));
}

void UAComponent::SetAction(const Ref<UABase>& node) {
    if (!node) return;
    uaBase_ = node;
    duration_ = node->Init(*this, 0);
}

void UAComponent::SetUA(int id) {
    // Must come before the change of id_: it rewinds the old action, and its listeners get the old
    // id.
    if (playing_) Stop();
    id_ = id;
    SetAction(UAManager::Instance().GetUaBase(id));
}

void UAComponent::OnStart() {
    if (playMode_ == EUAAutoPlayMode::PlayOnStart && uaBase_) Play(timeScale_);
}

void UAComponent::OnShow() {
    if (playMode_ == EUAAutoPlayMode::PlayOnShow && uaBase_) Play(timeScale_);
}

void UAComponent::OnHide() {
    if (playing_) Finish();
}

void UAComponent::Play(float tScale) {
    playing_ = true;
    pause_ = false;
    runScale_ = tScale;
    if (tScale >= 0) {
        if (currtime_ > MinTime()) SetTime(MinTime());   // reverts what was played before
        // Nodes begin only when the clock is past their start, so a clock at exactly 0 would not
        // start a node that begins at 0.
        currtime_ = 0.001f;
    } else {
        if (currtime_ < MaxTime()) SetTime(MaxTime());
        currtime_ = duration_ - 0.001f;
    }
    OnStageAction(*this, EPlayStage::Begin, id_);
    SetTime(currtime_);
}

void UAComponent::Play(int id, float tScale) {
    if (id != id_) SetUA(id);
    Play(tScale);
}

void UAComponent::SetTime(float time) {
    if (!uaBase_) return;
    // The limits lie 0.0001 outside the action, because a node leaves its running state only when
    // the clock is beyond its time. A duration of 0.5 allows -0.0001 to 0.5001.
    currtime_ = std::clamp(time, MinTime(), MaxTime());
    Run();
}

// Listeners called by a node may move the clock, start another action or close the screen. This takes effect
// when the nodes have finished with the current time.
void UAComponent::Run() {
    if (running_) return;
    // Clears running_ on every way out, also when a node throws; otherwise later calls of Run
    // would return at once.
    const struct Running {
        bool& on;
        ~Running() { on = false; }
    } running{running_ = true};
    for (bool changed = true; changed;) {
        const Ref<UABase> node = uaBase_;
        const float time = currtime_;
        if (node && std::exchange(broken_, false)) node->Reset();
        if (!node || !node->IsRun(time)) return;
        node->Update(time);
        changed = broken_ || node != uaBase_ || time != currtime_;
    }
}

void UAComponent::OnUpdate(float elapse) {
    if (!playing_ || pause_) return;
    if (!uaBase_) return End(EPlayStage::Finish);
    // A long frame counts as at most 0.04, so a stall does not skip much of the action.
    currtime_ += std::min(elapse, 0.04f) * runScale_;
    const float below = MinTime() - currtime_, above = currtime_ - MaxTime();
    if (below > 0 || above > 0) {
        if (loop_) {
            // Keeps the part that went too far: with a duration of 1, a clock at 1.0301 continues
            // at 0.0299.
            currtime_ = below > 0 ? MaxTime() - below : MinTime() + above;
        } else {
            currtime_ = below > 0 ? MinTime() : MaxTime();
            End(EPlayStage::Finish);
        }
    }
    Run();
}

void UAComponent::End(EPlayStage stage) {
    pause_ = false;
    // playing_ is cleared before the listeners are called, so one of them can call Play again, and
    // a second End reports nothing.
    if (std::exchange(playing_, false)) OnStageAction(*this, stage, id_);
}

void UAComponent::Finish() {
    SetTime(runScale_ >= 0 ? MaxTime() : MinTime());
    End(EPlayStage::Finish);
}

void UAComponent::Stop() {
    SetTime(MinTime());
    End(EPlayStage::Stop);
}

void UAComponent::Break() {
    // The nodes are reset without an update at this time, so the control keeps its current values.
    // If a node's listener calls this, the Run already in progress does the reset.
    currtime_ = MinTime();
    broken_ = true;
    Run();
    End(EPlayStage::Stop);
}

float UAComponent::Alpha() const {
    const CanvasGroup* const group = Owner().Get<CanvasGroup>();
    return group ? group->alpha : 1;
}

void UAComponent::SetAlpha(float opacity) {
    CanvasGroup* const group = Owner().Get<CanvasGroup>();
    (group ? *group : Owner().Add<CanvasGroup>()).alpha = std::clamp(opacity, 0.f, 1.f);
}

Color UAComponent::GetColor() const { return Image() ? Image()->color() : Color(); }

void UAComponent::SetColor(const Color& color) {
    if (Image()) Image()->SetColor(color);
}

float UAComponent::FillAmount() const { return Image() ? Image()->fillAmount() : 1; }

void UAComponent::SetFillAmount(float amount) {
    if (Image()) Image()->SetFillAmount(amount);
}
}   // namespace GameUI
