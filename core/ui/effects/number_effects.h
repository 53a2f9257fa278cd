#pragma once
#include "core/assets/ui_asset_set.h"
#include "core/ui/actions/ua_component.h"
#include "core/ui/effects/ui_sprite_text.h"

// The numbers that float over actors in a battle: damage, healing, gold.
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
    Ref<Object> actor;   // a DynamicCharacter
    int dummy = 0;       // the point of its body, a CharacterDataDefine::DummyType
    NumberEffectType type = NumberEffectType::None;
};
// What MSG_NUMBER_EFFECT brings.
struct NumberEffectArgs : NumberEffectInfo {
    NumberEffectMode action = NumberEffectMode::None;
};

// Asks the battle's number panel to show one.
struct NumberEffectHelper {
    static constexpr int middle = 6;   // of a body: Dummy_middle_0
    static void PlayNumberEffect(int power, const Ref<Object>& actor, NumberEffectType effectType);
    static void PlayNumberEffectMix(int from, int to, int power, const Ref<Object>& actor, int dummy,
                                    NumberEffectType effectType);
};

// One such number. It stays over its actor while its action runs.
class NumberEffectEntity : public GameUI::UIComponent {
public:
    HAS_FIELDS;
    NumberEffectType EffectType() const { return type_; }
    bool IsPlaying() const { return animation_ && animation_.get()->IsPlaying(); }

    virtual void Play(const Ref<Object>& actor, int dummy, const std::string& msg);
    virtual void Stop();
    void UpdatePosition();
    void OnUpdate(float elapse) override;

private:
    Weak<GameUI::UISpriteText> text_;
    Weak<GameUI::UAComponent> animation_;   // of the text
    NumberEffectType type_ = NumberEffectType::None;
    bool play_ = false;
    Weak<Object> actor_;
    int dummy_ = 0;
};

// Has the numbers of the battle's number panel: one to copy for each kind.
class UINumberEffectSet : public TUIAssetSet<NumberEffectEntity> {
public:
    HAS_FIELDS;
};
}   // namespace GameUtil
