#pragma once
#include "battle/actors/character.h"
#include "core/assets/ui_asset_set.h"
#include "core/ui/actions/ua_component.h"
#include "core/ui/effects/ui_sprite_text.h"

// The numbers that appear above actors in a battle: damage, healing, gold.
namespace GameUtil {
struct NumberEffectDefine {
    enum class NumberEffectType : int {
        None,
        PhysicsDamage,
        MagicDamage,
        CritDamage,
        RealDamage,
        Heal,
        Gold,
        BigGold,
        ManaDamage,
        MagicCritDamage
    };

    enum class NumberEffectMode : int { None, Normal, Mix };
};

using NumberEffectType = NumberEffectDefine::NumberEffectType;
using NumberEffectMode = NumberEffectDefine::NumberEffectMode;
std::span<const EnumText> EnumTexts(NumberEffectType);

struct NumberEffectInfo {
    int from = 0, to = 0, power = 0;
    ActorRef actor;
    DummyType dummy{};   // the point of its body
    NumberEffectType type = NumberEffectType::None;
};

// Argument of MSG_NUMBER_EFFECT.
struct NumberEffectArgs : NumberEffectInfo {
    NumberEffectMode action = NumberEffectMode::None;
};

// Shows a number on the battle's number panel.
struct NumberEffectHelper {
    static void PlayNumberEffect(int power, const ActorRef& actor, NumberEffectType effectType);
    static void PlayNumberEffectMix(int from, int to, int power, const ActorRef& actor, DummyType dummy,
                                    NumberEffectType effectType);
};

// A floating number. It stays above its actor while its action plays.
class NumberEffectEntity : public GameUI::UIComponent {
public:
    HAS_FIELDS;
    NumberEffectType EffectType() const { return type_; }
    bool IsPlaying() const;

    virtual void Play(const ActorRef& actor, DummyType dummy, const std::string& msg);
    virtual void Stop();
    void GiveWay(const ActorRef& actor);   // to a new number: rises by a line if that has the same actor
    void UpdatePosition();
    void OnUpdate(float elapse) override;

private:
    Weak<GameUI::UISpriteText> text_;
    Weak<GameUI::UAComponent> animation_;   // the text's action
    NumberEffectType type_ = NumberEffectType::None;
    bool play_ = false;
    double startedAt_ = 0;   // by the engine's game time
    Weak<DynamicCharacter> actor_;
    DummyType dummy_{};
    float targetRise_ = 0, currentRise_ = 0;   // units by which newer numbers make it rise
};

// The number templates of the battle's number panel, one for each kind.
class UINumberEffectSet : public TUIAssetSet<NumberEffectEntity> {
public:
    HAS_FIELDS;
};
}   // namespace GameUtil
