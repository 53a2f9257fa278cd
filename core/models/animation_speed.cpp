/*
 * Keeps the playback speed of a model's clips in step with two attributes of an actor. SetContext
 * subscribes to the attribute group; a reported change then reaches OnDataChange, which turns the
 * value into a factor by a curve, multiplies it by the clip's own factor and writes it to the
 * animation states. Nothing runs per frame, so a speed stays until the next report.
 */
#include "core/models/animation_speed.h"
#include "base/fields.h"

FIELDS(AnimationSpeed, FIELD_AS("moveSpeedRate", moveSpeedRate.keys),
       FIELD_AS("attackSpeedRate", attackSpeedRate.keys))

namespace {
constexpr int attackTime = 2073, attackBonus = 2074, moveSpeed = 2076;   // indexes of EACTORDATA
}

void AnimationSpeed::Reset() {
    Animation* const animation = Owner().Get<Animation>();
    if (!animation) return;
    animation_ = animation;
    // Factors that were set for single clips are lost here; each clip starts again at 1.
    clipSpeed.clear();
    for (const Animation::State& state : animation->States()) clipSpeed.push_back({state.name, 1});
}

void AnimationSpeed::SetContext(Object* actor, DecorateDataGroup* numbers) {
    // numbers_ is a plain pointer that can't tell whether the group still exists, so the weak
    // reference to the actor decides whether it may still be used.
    if (actor_ && numbers_)
        for (const int type : {moveSpeed, attackBonus}) numbers_->RemoveDataChangeListener(type, this);
    actor_ = actor;
    numbers_ = actor ? numbers : nullptr;
    if (!numbers_) return;
    // The context can arrive before this component has started.
    if (!animation_) Reset();
    for (const int type : {moveSpeed, attackBonus}) numbers_->AddDataChangeListener(type, this);
}

float AnimationSpeed::ClipSpeed(std::string_view clip) const {
    for (const ClipSpeedData& data : clipSpeed)
        if (data.clip == clip) return data.speed;
    return 1;
}

float AnimationSpeed::GetAttackSpeed(std::string_view clip) const {
    const Animation::State* const state =
        animation_ && clip.find("attack") != clip.npos ? animation_->Find(clip) : nullptr;
    return state ? state->speed : 1;
}

void AnimationSpeed::CopyTo(AnimationSpeed& other) const {
    other.moveSpeedRate = moveSpeedRate;
    other.attackSpeedRate = attackSpeedRate;
}

void AnimationSpeed::OnDataChange(int dataIndex, int value, int) {
    if (!animation_ || !numbers_) return;
    if (dataIndex == moveSpeed) {
        if (Animation::State* const run = animation_->Find("run"))
            run->speed = EvaluateMoveSpeed(float(value)) * ClipSpeed(run->name);
        return;
    }
    const std::optional<int> base = numbers_->GetValue(attackTime);
    if (dataIndex != attackBonus || !base || *base < 0) return;
    // With a base of 100 and a bonus of 50, the rate is 1 / (1 / 1.5) = 1.5 attacks per second,
    // which the curve turns into the factor. A base of 0 would make the rate infinite, so it gets
    // the factor 1.
    const float speed = *base == 0 ? 1 : EvaluateAttackSpeed(AttacksPerSecond(*base, value));
    for (Animation::State& state : animation_->States())
        if (state.name.find("attack") != std::string::npos) state.speed = speed * ClipSpeed(state.name);
}
