/*
 * Announces damage, healing and similar numbers as events and shows a number above its actor.
 * NumberEffectHelper only raises MSG_NUMBER_EFFECT; a NumberEffectEntity does the display, from
 * Play until its owner calls Stop. In between it follows the actor on the screen and slides
 * upwards when GiveWay makes room for another number.
 */
#include "battle/effects/number_effects.h"
#include "battle/actors/character_helper.h"
#include "battle/effects/events.h"
#include "battle/view/battle_camera_model.h"
#include "core/events/game_event_manager.h"
#include "core/ui/ui_root.h"

namespace GameUtil {
std::span<const EnumText> EnumTexts(NumberEffectType) {
    static constexpr EnumText texts[] = {
        {"None", 0}, {"PhysicsDamage", 1}, {"MagicDamage", 2}, {"CritDamage", 3}, {"RealDamage", 4},
        {"Heal", 5}, {"Gold", 6},          {"BigGold", 7},     {"ManaDamage", 8}, {"MagicCritDamage", 9}};
    return texts;
}
FIELDS_ON(NumberEffectEntity, UIComponent, FIELD_AS("text", text_), FIELD_AS("animation", animation_),
          FIELD_AS("type", type_))
FIELDS(UINumberEffectSet, FIELD(assets))

namespace {
void Raise(NumberEffectArgs args) { Raise(LevelEventDefine::MSG_NUMBER_EFFECT, args); }
}   // namespace

void NumberEffectHelper::PlayNumberEffect(int power, const ActorRef& actor, NumberEffectType effectType) {
    Raise({{.power = power, .actor = actor, .dummy = Dummy_middle_0, .type = effectType},
           NumberEffectMode::Normal});
}

void NumberEffectHelper::PlayNumberEffectMix(int from, int to, int power, const ActorRef& actor,
                                             DummyType dummy, NumberEffectType effectType) {
    Raise({{from, to, power, actor, dummy, effectType}, NumberEffectMode::Mix});
}

// When there are few frames in a second, actions take longer than their time: old numbers would hide the
// fight.
bool NumberEffectEntity::IsPlaying() const {
    constexpr double maxSeconds = 1.2;
    return animation_ && animation_->IsPlaying() && Engine::Get().GameTime() - startedAt_ < maxSeconds;
}

void NumberEffectEntity::Play(const ActorRef& actor, DummyType dummy, const std::string& msg) {
    SetActive(true);
    actor_ = actor.get();
    dummy_ = dummy;
    // An entity can be played again, so the rise of the previous number must not carry over.
    targetRise_ = currentRise_ = 0;
    if (text_) text_->SetText(msg);
    play_ = true;
    startedAt_ = Engine::Get().GameTime();
    if (animation_) animation_->Play(1);
    UpdatePosition();
}

void NumberEffectEntity::Stop() {
    SetActive(false);
    if (animation_) animation_->Stop();
    play_ = false;
}

void NumberEffectEntity::GiveWay(const ActorRef& actor) {
    constexpr float line = 30;
    // Adds up over several calls: two newer numbers on the same actor raise this one by 60.
    // Numbers of other actors stay.
    if (actor_.get() == actor.get()) targetRise_ += line;
}

void NumberEffectEntity::UpdatePosition() {
    if (!actor_) return;
    const Vector2 screen = BattleCameraHelper::WorldToScreenPoint(GetDummyPosition(*actor_, dummy_));
    // The rise is added after the division, so it is in UI units. At a scale of 2, the screen
    // point (800, 600) with a rise of 30 becomes (400, 330).
    UiRect().SetPositionUi(screen / UIRoot::Instance().Scale() + Vector2{0, currentRise_});
}

void NumberEffectEntity::OnUpdate(float elapse) {
    UIComponent::OnUpdate(elapse);
    // Covers a share of the remaining way: at 60 frames per second a quarter, so a rise to 30 goes
    // 7.5, then about 13.1. The cap at 1 prevents overshooting when a frame takes longer than 1/15
    // second.
    currentRise_ += (targetRise_ - currentRise_) * std::min(1.f, 15 * elapse);
    if (play_) UpdatePosition();
}
}   // namespace GameUtil
