#pragma once
#include "base/data_value.h"
#include "base/key_curve.h"
#include "engine/animation/animation.h"

// Sits on the root of a model and adapts the speed of its clips to the actor: "run" to its movement speed,
// and clips with "attack" in their names to its attack speed.
class AnimationSpeed : public Component, public IDataEvent {
public:
    HAS_FIELDS;

    struct ClipSpeedData {
        std::string clip;
        float speed = 1;   // additional factor for this clip
    };

    std::vector<ClipSpeedData> clipSpeed;
    KeyCurve moveSpeedRate{{0, 0, 0.0021178627f, 0.0021178627f},
                           {440, 1.15f, 0.0023625686f, 0.0015571347f},
                           {1500, 2, 0.00018599047f, 0.00018599047f}};
    // By attacks per second.
    KeyCurve attackSpeedRate{{0, 1, 0, 0}, {0.588f, 1, 0, 1.7f}, {2.5f, 4.25f, 1.7f, 0.5f}};

    void Reset();
    // Sets the actor whose attributes are followed; null: none.
    void SetContext(Object* actor, DecorateDataGroup* numbers);
    float ClipSpeed(std::string_view clip) const;
    float EvaluateMoveSpeed(float speed) const { return moveSpeedRate(speed); }
    float EvaluateAttackSpeed(float speed) const { return attackSpeedRate(speed); }
    float GetAttackSpeed(std::string_view clip) const;   // speed at which it is played now
    void CopyTo(AnimationSpeed& other) const;
    void OnDataChange(int dataIndex, int value, int lastValue) override;

    // Attacks per second, from the time between two attacks in 1/100 s and a bonus in percent.
    static float AttacksPerSecond(int baseSpeed, int bonus) {
        return 1 / ((float(baseSpeed) / 100) / (float(bonus) / 100 + 1));
    }

    void WhenStarted() override { Reset(); }

private:
    Weak<Animation> animation_;
    Weak<Object> actor_;
    DecorateDataGroup* numbers_ = nullptr;
};
